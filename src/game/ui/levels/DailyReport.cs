namespace Wendmoor.Hospital;

/// <summary>
/// Comes out of the fax machine for whoever was away for a while: after the thanks for an update, and before anything is offered. A lesson takes its
/// place. It also stands behind the level's star, as <see cref="NextLevelPopUp"/>.
/// </summary>
public sealed class DailyReport : Feature
{
    public const int FirstLevel = 7, LeastAbsence = 6 * 3600;

    Routine? coming;

    public override void ReadLast(Arrival arrival)
    {
        coming?.Stop();
        // Whoever comes over from the maternity ward was there all the time.
        if (Guides.AreThere && arrival.IsMoveIn && arrival.Away.GetSmallestTimePassedFromAllTimes() >= LeastAbsence) coming = Run(Come(), realTime: true);
    }

    static IEnumerator<float> Come()
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        while (UIController.getHospital is not { IsGreeting: false })
        {
            if (IsTaught) yield break;
            yield return Routines.RealSeconds(0.5f);
        }
        foreach (var pause in HospitalUIController.Surprise(hub =>
        {
            // A lesson, or the celebration of a level, is more than enough for one morning.
            if (IsTaught || level < FirstLevel || Game.Instance.gameState().GetHospitalLevel() != level) return false;
            hub.Popup<DailyReportPopUp>().Open();
            return true;
        }))
        {
            if (IsTaught) yield break;
            yield return pause;
        }
    }

    static bool IsTaught => Guides.IsPointing || Guides.IsSpeaking;

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("daily-report", static hub => hub.Popup<DailyReportPopUp>().Open())];
}

/// <summary>The report by itself, which rolls up slowly.</summary>
public sealed class DailyReportPopUp : UIElement
{
    const float Width = 640, Highest = 632, Pause = 1.75f, Rolls = 2.5f;

    ReportPopupController content = null!;

    protected override void Build() =>
        content = new ReportPopupController("Daily report", MakeFrame(Width, Highest, "DAILY_REPORTS/TITLE"), this).Fill(8, 4, 8, 4);

    public void Open() => Show(whenDone: () =>
    {
        content.SetData();
        Frame.Size = Frame.Size with { Y = MathF.Min(Highest, HeightOf(content.WholeHeight + 8)) };
        SoundsController.Instance.PlayFaxMachine();
        // Only what has been laid out can roll.
        _ = content.Area;
        if (content.Range <= 0) return;
        content.NormalisedPosition = 1;
        content.Animate(Rolls, t => content.NormalisedPosition = 1 - t, delay: Pause, channel: nameof(content.Scroll));
    });
}
