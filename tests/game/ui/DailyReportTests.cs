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
    public void The_report_appears_after_an_absence_unless_a_level_was_just_gained(int level, int hours, int hoursOfWard, bool isShown, bool gainsLevel = false)
    {
        using var hospital = new TestHospital();
        var hub = ReturnAfterAbsence(level, hours, hoursOfWard);
        if (gainsLevel) GameState.Get().hospitalLevel++;
        hospital.Play(2);
        Assert.Equal(isShown, hub.FindPopup<DailyReportPopUp>() is { IsVisible: true });
    }

    [Fact]
    public void The_report_is_skipped_if_a_lesson_is_shown_when_it_is_due()
    {
        using var hospital = new TestHospital();
        var isTaught = true;
        TutorialStatus.SetConditions(static () => false, () => isTaught);
        var hub = ReturnAfterAbsence(level: 7, hours: 6, hoursOfWard: 6);
        hospital.Play(2);
        isTaught = false;
        hospital.Play(5);
        Assert.Null(hub.FindPopup<DailyReportPopUp>());
    }

    static HospitalUIController ReturnAfterAbsence(int level, int hours, int hoursOfWard)
    {
        GameState.Get().LoadData(new Save { Level = level });
        TutorialStatus.IsAvailable = true;
        var hub = UIController.MakeHospital();
        var now = Engine.Current.Clock.Now.ToUnixTimeSeconds();
        AllFeatures.Get<DailyReport>().ReadAfterRooms(new LoadContext(new Save(), new HospitalTimePassedObject(now - hours * Hour, now - hoursOfWard * Hour)));
        return hub;
    }
}
