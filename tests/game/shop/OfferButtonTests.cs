namespace Wendmoor.Tests.Shop;

public sealed class OfferButtonTests : FullGameTest
{
    [Theory]
    [InlineData(5, null)]
    [InlineData(10, "Starter pack")]    // it is on the same screen as the other offers, which therefore have no button of their own
    [InlineData(11, "Offers")]
    public void The_main_screen_has_a_button_for_the_current_offers(int level, string? expectedButton)
    {
        RunGame(() =>
        {
            Step(300);
            Assert.Equal(expectedButton, new[] { "Starter pack", "Offers" }.SingleOrDefault(static button => Engine.Current.Ui.Find(button) is not null));
        }, new TestClock(), CreateSave);

        Hospital.Save CreateSave()
        {
            var save = SaveLoadController.GenerateDefaultSave();
            save.Level = level;
            return save;
        }
    }
}
