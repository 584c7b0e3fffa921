namespace Wendmoor.Hospital;

/// <summary>
/// Opens the daily report for players past the first few levels who have been away for a few hours, unless the tutorial or a new level comes
/// first. The report is also a page of <see cref="NextLevelPopUp"/>.
/// </summary>
public sealed class DailyReport : Feature
{
    public const int FirstLevel = 7, MinAbsenceSeconds = 6 * 3600;

    Routine? openingRoutine;

    public override void ReadAfterRooms(LoadContext context)
    {
        openingRoutine?.Stop();
        var level = Game.Instance.gameState().GetHospitalLevel();
        if (TutorialStatus.IsTutorialAvailable && context.IsFullLoad && level >= FirstLevel
            // This is the time since the player was last in either the hospital or the maternity ward. Players who have just come back from the
            // ward haven't been away from the game.
            && context.TimeAway.GetSmallestTimePassedFromAllTimes() >= MinAbsenceSeconds)
            openingRoutine = RunUntilSceneEnds(HospitalUIController.OpenWhenIdle(static hub => hub.Popup<DailyReportPopUp>().Open(), isCancelled: () =>
                TutorialStatus.IsGuiding || TutorialStatus.IsWaitingForReader || Game.Instance.gameState().GetHospitalLevel() != level), realTime: true);
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("daily-report", static hub => hub.Popup<DailyReportPopUp>().Open())];
}

/// <summary>
/// Shows the daily report in a popup of its own. If the report is too long for the popup, its end is shown first, and then it scrolls up
/// to the beginning by itself.
/// </summary>
public sealed class DailyReportPopUp : UIElement
{
    const float Width = 640, MaxHeight = 632, ScrollDelay = 1.75f, ScrollSeconds = 2.5f;

    ReportPopupController content = null!;

    protected override void Build() =>
        content = new ReportPopupController("Daily report", MakeFrame(Width, MaxHeight, "DAILY_REPORTS/TITLE"), this).Fill(8, 4, 8, 4);

    public void Open() => Show(whenDone: () =>
    {
        content.SetData();
        Frame.Size = Frame.Size with { Y = MathF.Min(MaxHeight, GetFrameHeight(content.ContentHeight + 8)) };
        SoundsController.Instance.PlayFaxMachine();
        // Reading the area updates the layout, which determines how far the report can scroll.
        _ = content.Area;
        if (content.ScrollRange <= 0) return;
        content.NormalisedPosition = 1;
        content.Animate(ScrollSeconds, t => content.NormalisedPosition = 1 - t, delay: ScrollDelay, channel: nameof(content.ScrollPosition));
    });
}
