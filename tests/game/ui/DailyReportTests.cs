namespace Wendmoor.Tests;

public sealed class DailyReportTests
{
    const int Hour = 3600;

    [Theory]
    [InlineData(7, 6, 6, true)]
    [InlineData(6, 6, 6, false)]
    [InlineData(7, 5, 6, false)]
    [InlineData(7, 30, 1, false)] // comes over from the maternity ward
    [InlineData(7, 6, 6, false, true)]
    public void The_report_comes_to_whoever_was_away_and_has_not_just_gained_a_level(int level, int hours, int hoursOfWard, bool comes, bool gainsLevel = false)
    {
        using var hospital = new TestHospital();
        GameState.Get().LoadData(new Save { Level = level });
        Guides.AreThere = true;
        var hub = UIController.MakeHospital();
        var now = Engine.Current.Clock.Now.ToUnixTimeSeconds();
        AllFeatures.Of<DailyReport>().ReadLast(new Arrival(new Save(), new HospitalTimePassedObject(now - hours * Hour, now - hoursOfWard * Hour)));
        if (comes) Assert.True(hub is { IsQuiet: true, MayBeSurprised: false }, "An offer could open before the report.");
        if (gainsLevel) GameState.Get().hospitalLevel++;
        hospital.Play(2);
        Assert.Equal(comes, hub.KnownPopup<DailyReportPopUp>() is { IsVisible: true });
    }
}
