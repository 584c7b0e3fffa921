using Wendmoor.Lab;

namespace Wendmoor.Tests.Lab;

public sealed class PanaceaTests
{
    static readonly Vector2i Tile = new(56, 54);

    static PanaceaCollector CreateCollector(string savedState, long secondsAway)
    {
        var collector =
            (PanaceaCollector)RotatableObject.CreateRotatableObject(PanaceaCollector.ObjectTag, Tile, Rotation.West, RotatableObject.State.working)!;
        collector.Load("x;" + savedState, new Absence(secondsAway));
        collector.OnLoadEnded();
        return collector;
    }

    // At level 0, the collector makes 60 units of panacea per hour and holds 50. At level 4, it makes 140 per hour.
    [Theory]
    [InlineData("0/10", 0, 10)]
    [InlineData("0/10", 1500, 35)]
    [InlineData("0/10", 1619, 36)]
    [InlineData("0/10", 86400, 50)]
    [InlineData("4/0", 90, 3)]
    [InlineData("0/10", 31536000000, 50)]
    [InlineData("0/-5", 60, 1)]
    public void The_collector_keeps_filling_while_nobody_plays(string saved, long secondsAway, int amount)
    {
        using var hospital = new TestHospital();
        Assert.Equal(amount, CreateCollector(saved, secondsAway).actualAmount);
    }

    [Fact]
    public void An_absence_doesnt_delay_the_collectors_next_unit()
    {
        using var hospital = new TestHospital();
        var collector = CreateCollector("0/10", secondsAway: 40);
        hospital.PlaySeconds(18);
        Assert.Equal(10, collector.actualAmount);
        hospital.PlaySeconds(3);
        Assert.Equal(11, collector.actualAmount);
    }

    // The collector makes one unit of panacea per minute. The program is paused 20 seconds after the collector has been loaded.
    [Theory]
    [InlineData(30, 10, 11)]
    [InlineData(45, 11, 11)]
    [InlineData(300, 15, 16)]
    [InlineData(360, 16, 17)]
    public void The_collector_keeps_filling_during_a_short_pause(long secondsAway, int amount, int amountSoonAfter)
    {
        using var hospital = new TestHospital();
        var collector = CreateCollector("0/10", secondsAway: 0);
        hospital.PlaySeconds(20);
        hospital.Map.EmulateMapObjectTime(new Absence(secondsAway));
        Assert.Equal(amount, collector.actualAmount);
        hospital.PlaySeconds(41);
        Assert.Equal(amountSoonAfter, collector.actualAmount);
    }

    [Fact]
    public void Uncovering_the_tables_fills_a_new_collector_once_and_never_lowers_it()
    {
        using var hospital = new TestHospital();
        RotatableObject.CreateRotatableObject(CoverController.ObjectTag, new Vector2i(58, 52), Rotation.North, RotatableObject.State.working);
        var collector = CreateCollector("0/0", secondsAway: 0);
        Assert.True(collector.blockedByTutorial);
        GameState.Get().UnblockPanacea();
        // The amount rises gradually, but the final amount is saved from the start, so that nothing is lost if the player closes the game in the meantime.
        Assert.Equal("0/45", collector.SaveLevelToString());
        hospital.PlaySeconds(6);
        Assert.Equal(45, collector.actualAmount);
        Assert.False(collector.GetPanacea(46));
        Assert.True(collector.GetPanacea(40));
        GameState.Get().UnblockPanacea();
        hospital.PlaySeconds(3);
        Assert.Equal(5, collector.actualAmount);
    }

    [Fact]
    public void A_loaded_collector_without_a_sheet_works_and_keeps_its_amount()
    {
        using var hospital = new TestHospital();
        var collector = CreateCollector("0/49", secondsAway: 0);
        Assert.Equal((false, 49), (collector.blockedByTutorial, collector.actualAmount));
    }

    [Fact]
    public void An_upgrade_fills_the_collector()
    {
        using var hospital = new TestHospital();
        var collector = CreateCollector("0/3", secondsAway: 0);
        collector.Upgrade(byLevel: 1);
        collector.SetPanaceaFull(forLvlUp: false);
        Assert.Equal(("1/66", 3), (collector.SaveLevelToString(), GameState.Get().ExperienceAmount));
    }

    [Fact]
    public void A_new_level_fills_the_collector()
    {
        using var hospital = new TestHospital();
        var collector = CreateCollector("0/3", secondsAway: 0);
        GameState.Get().hospitalLevel = 2;
        GameState.Get().LevelUp();
        Assert.Equal("0/50", collector.SaveLevelToString());
    }

    [Fact]
    public void After_an_upgrade_of_the_collector_a_touch_still_closes_the_open_panel()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        var collector = CreateCollector("0/3", secondsAway: 0);
        GameState.Get().AddCoins(1000, EconomySource.DailyRewards);
        var table = (ProbeTable)RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag, new Vector2i(58, 52), Rotation.North,
            RotatableObject.State.working, "empty/-")!;
        table.ShowHover();
        hub.Popup<PanaceaUpgradePopUp>().Open(collector, () => { });
        hospital.PlaySeconds(1);
        hub.Popup<PanaceaUpgradePopUp>().Upgrade();
        hospital.PlaySeconds(1);
        Assert.Equal((1, table), (collector.actualLvl, hub.Hover<ProbeTableHover>().table));
        hospital.Map.OnTileTouch(new Vector2i(50, 50));
        Assert.Null(hub.ActiveHover);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Closing_the_upgrade_returns_to_the_collector_unless_all_popups_are_closed(bool areAllClosed, bool isCollectorShown)
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        hub.Popup<PanaceaUpgradePopUp>().Open(CreateCollector("0/3", secondsAway: 0), () => { });
        hospital.PlaySeconds(1);
        if (areAllClosed) hub.ExitAllPopUps(); else hub.Popup<PanaceaUpgradePopUp>().Exit();
        hospital.PlaySeconds(1);
        Assert.Equal(isCollectorShown, hub.Popup<PanaceaPopUp>().IsVisible);
    }
}
