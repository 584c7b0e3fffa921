namespace Wendmoor.Tests;

public sealed class DailyReportTests
{
    const int Hour = 3600;

    [Theory]
    [InlineData(7, 6, 6, true)]
    [InlineData(6, 6, 6, false)]
    [InlineData(7, 5, 6, false)]
    [InlineData(7, 30, 1, false)] // the player comes from the maternity ward
    [InlineData(7, 6, 6, false, true)]
    public void The_report_appears_after_an_absence_unless_a_level_was_just_gained(int level, int hours, int hoursSinceWard, bool isShown,
        bool gainsLevel = false)
    {
        using var hospital = new TestHospital();
        var hub = ReturnAfterAbsence(level, hours, hoursSinceWard);
        if (gainsLevel) GameState.Get().hospitalLevel++;
        hospital.PlaySeconds(2);
        Assert.Equal(isShown, hub.FindPopup<DailyReportPopUp>() is { IsVisible: true });
    }

    [Fact]
    public void The_report_is_skipped_if_a_lesson_is_shown_when_it_is_due()
    {
        using var hospital = new TestHospital();
        var isLessonShown = true;
        TutorialStatus.SetConditions(static () => false, () => isLessonShown);
        var hub = ReturnAfterAbsence(level: 7, hours: 6, hoursSinceWard: 6);
        hospital.PlaySeconds(2);
        isLessonShown = false;
        hospital.PlaySeconds(5);
        Assert.Null(hub.FindPopup<DailyReportPopUp>());
    }

    static HospitalUIController ReturnAfterAbsence(int level, int hours, int hoursSinceWard)
    {
        GameState.Get().LoadData(new Save { Level = level });
        TutorialStatus.IsTutorialAvailable = true;
        var hub = UIController.CreateHospitalUI();
        var now = Engine.Current.Clock.Now.ToUnixTimeSeconds();
        AllFeatures.Get<DailyReport>()
            .ReadAfterRooms(new LoadContext(new Save(), new HospitalTimePassedObject(now - hours * Hour, now - hoursSinceWard * Hour)));
        return hub;
    }
}
