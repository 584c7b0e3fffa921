using Wendmoor.Accounts;
using Wendmoor.Art;
using Wendmoor.LiveOps;
using Wendmoor.Tests;

namespace Wendmoor.Game.Tests;

public sealed class UnexpectedPopupTests
{
    [Fact]
    public void A_news_banner_waits_until_the_previous_one_has_been_read()
    {
        using var engine = new TestEngine(level: 9);
        UIController.CreateHospitalUI();
        NewsBanner.Show("Achievement", Icons.Trophy, "", "");
        NewsBanner.Show("Goal", Icons.Target, "", "");
        engine.Step(3 * 30);
        Assert.Equal((1, 0), (CountBanners("Achievement"), CountBanners("Goal")));
        engine.Step(2 * 30);
        Assert.Equal((0, 1), (CountBanners("Achievement"), CountBanners("Goal")));

        static int CountBanners(string name) => Engine.Current.Ui.FindAll(name).Count();
    }

    [Fact]
    public void A_news_banner_waits_until_a_new_level_has_been_celebrated()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        NewsBanner.Show("Achievement", Icons.Trophy, "", "");
        // The celebration opens just when the banner would have appeared.
        hospital.PlaySeconds(0.2f);
        GameState.Get().LevelUp();
        hospital.PlaySeconds(3);
        var celebration = Assert.IsType<LevelUpPopUpController>(Assert.Single(hub.ActivePopUps));
        Assert.Null(Engine.Current.Ui.Find("Achievement"));
        celebration.Exit();
        hospital.PlaySeconds(1);
        Assert.NotNull(Engine.Current.Ui.Find("Achievement"));
    }

    [Fact]
    public void Two_waiting_popups_open_one_after_the_other()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        Routines.Run(HospitalUIController.OpenWhenIdle(static hub => hub.Popup<SettingsPopup>().Show()), realTime: true);
        Routines.Run(HospitalUIController.OpenWhenIdle(static hub => hub.Popup<CreditsPopup>().Show()), realTime: true);
        hospital.PlaySeconds(3);
        Assert.IsType<SettingsPopup>(Assert.Single(hub.ActivePopUps)).Exit();
        hospital.PlaySeconds(3);
        Assert.IsType<CreditsPopup>(Assert.Single(hub.ActivePopUps));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_promised_present_opens_before_other_waiting_popups(float delay)
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        Routines.Run(HospitalUIController.OpenWhenIdle(static hub => hub.Popup<SettingsPopup>().Show()), realTime: true);
        hospital.PlaySeconds(0.5f);
        new PrizeBox("", "Case(3)", Array.Empty<BaseGiftableResource>()) { WaitsForIdle = true }.Show(delay);
        hospital.PlaySeconds(2);
        Assert.IsType<UnboxingPoUpController>(Assert.Single(hub.ActivePopUps));
    }

    [Fact]
    public void No_popup_opens_while_the_player_keeps_clicking()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        Routines.Run(HospitalUIController.OpenWhenIdle(static hub => hub.Popup<SettingsPopup>().Show()), realTime: true);
        for (var click = 0; click < 8; click++)
        {
            Engine.Current.Input.Press(MouseButton.Left);
            Engine.Current.Input.Release(MouseButton.Left);
            hospital.PlaySeconds(0.9f);
            Assert.Empty(hub.ActivePopUps);
        }
        // The popup also waits while the player moves the view with an arrow key.
        Engine.Current.Input.Press(Key.Right);
        hospital.PlaySeconds(4);
        Assert.Empty(hub.ActivePopUps);
        Engine.Current.Input.Release(Key.Right);
        hospital.PlaySeconds(1.5f);
        Assert.Single(hub.ActivePopUps);
    }

    [Fact]
    public void A_popup_that_opens_by_itself_ignores_clicks_begun_before_it_could_be_seen()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        Routines.Run(HospitalUIController.OpenWhenIdle(static hub => hub.Popup<SettingsPopup>().Show()), realTime: true);
        while (hub.ActivePopUps.Count == 0) hospital.PlaySeconds(0.05f);
        hospital.PlaySeconds(0.4f);
        Assert.False(hub.ActivePopUps[0].Screen.IsInteractive);
        // A click beside the popup is ignored too, because it would close the popup before the player has read it.
        Engine.Current.Input.ClickAt(new(10, 360));
        hospital.PlaySeconds(0.4f);
        Assert.True(hub.ActivePopUps[0].Screen.IsInteractive);
    }

    /// <summary>Some popups can't wait until the player pauses, for example alerts and the choice between two hospitals.</summary>
    [Theory]
    [InlineData(typeof(ChooseAccountPopUp))]
    // New players may click more than once to leave the title screen.
    [InlineData(typeof(WelcomePopupController))]
    public void An_important_popup_isnt_answered_by_a_click_that_was_meant_for_something_else(Type popup)
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        hospital.PlaySeconds(2);
        Engine.Current.Input.ClickAt(new(640, 360));
        hospital.PlaySeconds(0.2f);
        if (popup == typeof(WelcomePopupController)) hub.Popup<WelcomePopupController>().OpenPopup(); else hub.Popup<ChooseAccountPopUp>().Show();
        hospital.PlaySeconds(0.5f);
        Assert.False(hub.ActivePopUps[0].Screen.IsInteractive);
        hospital.PlaySeconds(0.4f);
        Assert.True(hub.ActivePopUps[0].Screen.IsInteractive);
    }

    [Fact]
    public void A_film_that_the_player_has_asked_for_can_be_cancelled_at_once()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        hospital.PlaySeconds(2);
        Engine.Current.Input.ClickAt(new(640, 360));
        hospital.PlaySeconds(0.1f);
        hub.Popup<FilmPopUp>().Show();
        hospital.PlaySeconds(0.4f);
        hospital.Click("FilmPopUp/Cancel");
        Assert.Empty(hub.ActivePopUps);
    }
}
