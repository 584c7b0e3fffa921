namespace Wendmoor.Tests.Boxes;

public sealed class BoxPopupTests : FullGameTest
{
    [Fact]
    public void A_saved_up_box_reaches_the_shelf_before_the_level_that_it_brought_is_celebrated() => RunWithBox(static () =>
    {
        var player = GameState.Get();
        player.AddExperience(player.GetExpForLevel(8) - 1, EconomySource.DebugCheats);
        ClickButton("Right/Boxes");
        ClickButton("Tier 1/Collect");
        Assert.Equal((9, true), (player.GetHospitalLevel(), Engine.Current.Ui.Find("Tier 2/Shelf") is not null));
        var celebration = UIController.get.Popup<LevelUpPopUpController>();
        Assert.False(celebration.IsVisible);
        ClickButton("CasesPopUpController/Close");
        WaitUntil(() => celebration.IsVisible);
    });

    [Fact]
    public void A_flying_box_disappears_when_the_popup_is_closed() => RunWithBox(static () =>
    {
        ClickButton("Right/Boxes");
        ClickButton("Tier 1/Collect", steps: 10);
        var flyingBox = (Element)Engine.Current.Ui.Find("Flying box")!;
        Assert.Equal(1, flyingBox.Alpha);
        ClickButton("CasesPopUpController/Close", steps: 10);
        Assert.Equal((false, 0), (flyingBox.IsDestroyed, flyingBox.Alpha));
    });

    void RunWithBox(Action action) => RunGame(action, new TestClock(), static () =>
    {
        var save = SaveLoadController.GenerateDefaultSave();
        save.Level = 8;
        save.Cases = "5?1700000000?0!0!0";
        return save;
    });

    static void ClickButton(string path, int steps = 60)
    {
        ((Button)Engine.Current.Ui.Find(path)!).Click();
        Step(steps);
    }
}
