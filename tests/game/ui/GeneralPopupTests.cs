using Wendmoor.Art;
using Wendmoor.Platform.Storage;
using Wendmoor.Tests;

namespace Wendmoor.Game.Tests;

public sealed class GeneralPopupTests : IDisposable
{
    readonly TestEngine engine = new(level: 6);
    readonly HospitalUIController hub;

    public GeneralPopupTests()
    {
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        hub = UIController.CreateHospitalUI();
        engine.Step(20);
    }

    public void Dispose() => engine.Dispose();

    void PressEscape()
    {
        Engine.Current.Input.Press(Key.Escape);
        Engine.Current.Input.Release(Key.Escape);
        engine.Step(15);
    }

    static Element FindElement(string path) => (Element)Engine.Current.Ui.Find(path)!;

    [Fact]
    public void A_level_is_celebrated_before_escape_closes_it_and_its_gifts_come_once()
    {
        var player = engine.Player;
        var celebrations = 0;
        NotificationCenter.Instance.LevelReachedAndClosed.Notification += _ => celebrations++;
        var coins = player.Coins;
        var giftCoins = BaseGameState.GetHospitalLevelGifts(7).Single(reward => reward.Type == ResourceType.Coin).Amount;
        player.AddExperience(player.GetExpForLevel(6), EconomySource.DebugCheats);
        engine.Step(30);
        var popup = hub.Popup<LevelUpPopUpController>();
        Assert.True(popup.IsVisible);
        Assert.True(Engine.Current.Ui.IsOverInterface(new(20, 400)), "the map beside it can be tapped");
        Assert.Equal(coins + giftCoins, player.Coins);
        PressEscape();
        Assert.True(popup.IsVisible);
        engine.Step(60);
        PressEscape();
        Assert.False(popup.IsVisible);
        Assert.Equal((coins + giftCoins, 1), (player.Coins, celebrations));
        Assert.Empty(player.GiftsToShow);
    }

    sealed class TwoPages : UIElementTabController
    {
        public readonly Page FirstPage = new(), SecondPage = new();

        protected override void Build()
        {
            var sheet = MakeFrame(400, 300);
            foreach (var page in new[] { FirstPage, SecondPage }) AddTab(new PopupBookmark("Page", sheet, Icons.Gift, "SOCIAL"), new Element("Page", sheet), page);
        }
    }

    sealed class Page : ITabControllerClient
    {
        public bool CanOpen = true, IsOpen;

        public void SetTabContentActive(Action onOpen, Action onFailOpen)
        {
            IsOpen = CanOpen;
            if (CanOpen) onOpen(); else onFailOpen();
        }

        public void DeactiveTabContent() => IsOpen = false;
    }

    [Fact]
    public void A_page_goes_on_working_if_the_next_one_cannot_be_opened()
    {
        var popup = hub.Popup<TwoPages>();
        popup.SecondPage.CanOpen = false;
        popup.OpenTabContent(0);
        engine.Step(30);
        popup.OpenTabContent(1);
        engine.Step(30);
        Assert.Equal((0, true, false), (popup.currentIndex, popup.FirstPage.IsOpen, popup.SecondPage.IsOpen));
        popup.SecondPage.CanOpen = true;
        popup.OpenTabContent(1);
        engine.Step(30);
        Assert.Equal((1, false, true), (popup.currentIndex, popup.FirstPage.IsOpen, popup.SecondPage.IsOpen));
    }

    sealed class PopupWithoutCross : UIElement
    {
        protected override void Build() => MakeFrame(400, 300, hasCloseButton: false);
    }

    [Fact]
    public void A_popup_without_a_cross_closes_again_if_it_cannot_be_filled()
    {
        hub.Popup<PopupWithoutCross>().Show(whenDone: static () => throw new InvalidOperationException());
        engine.Step(30);
        Assert.Equal((1, false), (engine.CountAndClearErrors(), hub.isAnyPopupActive()));
    }

    [Fact]
    public void A_further_level_replaces_the_one_being_celebrated()
    {
        var player = engine.Player;
        var closedLevels = new List<int>();
        NotificationCenter.Instance.LevelReachedAndClosed.Notification += update => closedLevels.Add(update.level);
        for (var level = 6; level < 8; level++)
        {
            player.AddExperience(player.GetExpForLevel(level), EconomySource.DebugCheats);
            // The celebration only appears when the gifts of the previous level have arrived.
            engine.Step(100);
        }
        var popup = hub.Popup<LevelUpPopUpController>();
        Assert.True(popup.IsVisible);
        Assert.Equal("8", ((Label)FindElement("LevelUpPopUpController/Number")).Text);
        popup.ButtonContinue();
        Assert.Equal(2, closedLevels.Count);
    }

    [Theory]
    [InlineData(1, "Panacea")]
    [InlineData(4, "BaseElixir(0)/Disease")]
    [InlineData(8, "Feature")]
    [InlineData(14, "Surprise")]
    [InlineData(49, "Coin")]
    [InlineData(50, "Diamonds")]
    public void The_next_level_shows_what_it_will_bring(int level, string expected)
    {
        engine.Player.hospitalLevel = level;
        hub.ButtonXPBar!();
        engine.Step(4);
        // The second half of a double click is ignored, because the popup is still opening.
        hub.ButtonXPBar();
        engine.Step(15);
        Assert.NotNull(Engine.Current.Ui.Find($"NextLevelPopUp/{expected}"));
        hub.ButtonXPBar();
        engine.Step(15);
        Assert.Equal("MainUI", FindElement("XPBar").Parent!.Name);
    }

    [Fact]
    public void A_building_that_is_still_locked_names_the_level_that_opens_it()
    {
        hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.KidsRoom, canUnlock: false);
        engine.Step(15);
        Assert.Contains("12", ((Label)FindElement("LockedFeatureArtPopUpController/Info")).Text);
    }

    [Fact]
    public void An_option_says_whether_it_is_on()
    {
        hub.Popup<AdvancedSettingsPopup>().Show();
        engine.Step(40);
        var state = (Label)FindElement("DiamondSpendConfirmFloat/State");
        Assert.Equal(Texts.Get("OFF"), state.Text);
        ((Toggle)FindElement("DiamondSpendConfirmFloat/Switch")).Changed!(true);
        Assert.Equal(Texts.Get("ON"), state.Text);
    }

    [Fact]
    public void The_tooltip_of_a_medicine_names_the_illness_that_it_cures()
    {
        var elixir = new MedicineRef(MedicineType.BaseElixir, 0);
        TextTooltip.Open(elixir, cures: true, producedIn: false, showProductionTime: true);
        engine.Step(5);
        Assert.Contains(Texts.Get(elixir.Entry.Disease!.Name), ((Label)FindElement("Tooltip/Description")).Text);
    }

    [Fact]
    public void Level_celebrations_show_only_objects_that_already_do_something()
    {
        var list = new LevelNewsList("News", Engine.Current.Ui.Popups);
        for (var level = 2; level <= 50; level++)
        {
            list.Show(level,
                [.. GameData.Current.Medicines.cures.SelectMany(static type => type.medicines).Where(medicine => medicine.minimumLevel == level)
                    .Select(static medicine => medicine.reference)], []);
            Assert.All(GetDescendants(list).OfType<PictureTile>(), static tile => Assert.Null(GameData.Current.ObjectInfos.Find(tile.Name)?.ComingSoonTextKey));
        }
    }

    [Fact]
    public void A_new_waiting_room_of_the_ward_leads_to_its_labour_room()
    {
        var list = new LevelNewsList("News", Engine.Current.Ui.Popups);
        string[] rooms = ["LabourRoomRose", "WaitingRoomRose", "WaitingRoomRose"];
        list.Show([.. rooms.Select(static tag => new Rotations([], GameData.Current.ObjectInfos.Find(tag)!))], "MATERNITY_LEVEL_UP/LATER");
        Assert.Equal([("WaitingRoomRose", true), ("LabourRoomRose", true)],
            GetDescendants(list).OfType<PictureTile>().Select(static tile => (tile.Name, tile.NewBadge.Text.Length > 0)));
    }

    static IEnumerable<SceneObject> GetDescendants(SceneObject element) => element.Children.SelectMany(static child => GetDescendants(child).Prepend(child));

    [Fact]
    public void Missing_medicines_are_bought_once_and_never_without_diamonds()
    {
        var player = engine.Player;
        var syrup = new MedicineRef(MedicineType.Syrop, 1);
        MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(syrup, amount: 3, producedIn: null, machineExist: true);
        hub.Popup<NextLevelPopUp>().Show(whenDone: () => hub.Popup<NextLevelPopUp>().ShowTab(tabID: 1));
        engine.Step(15);
        var buyButton = (Button)FindElement($"{syrup}/Buy");
        var price = 3 * syrup.Entry.diamondPrice;
        Assert.Equal(("X3", $"{price}"), (((Label)FindElement($"{syrup}/Amount")).Text, buyButton.Text));
        player.Diamonds = price - 1;
        buyButton.Click();
        Assert.Equal((0, price - 1), (player.GetCureCount(syrup), player.Diamonds));
        player.Diamonds = 2 * price;
        // This simulates a patient in bed who has been waiting for the medicine.
        RotatableObject.OnMedicineCollected += static _ => RotatableObject.isNewCureAvailable = true;
        buyButton.Click();
        buyButton.Click();
        Assert.Equal((3, price), (player.GetCureCount(syrup), player.Diamonds));
        Assert.NotNull(Engine.Current.Ui.Find("NextLevelPopUp/Heart"));
        Assert.False(RotatableObject.isNewCureAvailable);
        engine.Step(60);
        Assert.Null(Engine.Current.Ui.Find("NextLevelPopUp/Heart"));
    }

    [Theory]
    [InlineData(false)]
    // By the time the player confirms the purchase with a second tap, some of the medicines are no longer missing.
    [InlineData(true)]
    public void Medicines_that_are_no_longer_missing_are_not_sold(bool needsConfirmation)
    {
        var badges = MedicineBadgeHintsController.Get();
        var syrup = new MedicineRef(MedicineType.Syrop, 1);
        badges.AddOnlyNeededMedicine(syrup, amount: 3, producedIn: null, machineExist: true);
        hub.Popup<DailyReportPopUp>().Open();
        engine.Step(15);
        engine.Player.Diamonds = 500;
        DiamondTransactionController.Instance.ToggleSystem(needsConfirmation);
        if (needsConfirmation) ((Button)FindElement($"{syrup}/Buy")).Click();
        engine.Step(15);
        badges.RemoveOnlyNeededMedicine(syrup, amount: 2);
        ((Button)FindElement($"{syrup}/Buy")).Click();
        Assert.Equal((0, 500, "X1"), (engine.Player.GetCureCount(syrup), engine.Player.Diamonds, ((Label)FindElement($"{syrup}/Amount")).Text));
    }

    /// <summary>
    /// In the first case, a newer version is only needed for visits, so the program doesn't end. In the second, it is needed for the player's own
    /// save.
    /// </summary>
    [Theory]
    [InlineData(AlertType.NEW_VERSION, false)]
    [InlineData(AlertType.SAVE_HAS_MORE_RECENT_SAVE_THAN_CLIENT, true)]
    public void A_required_update_ends_the_program_where_no_store_offers_it(AlertType type, bool endsProgram)
    {
        var hasEnded = false;
        Engine.Current.Quitting += () => hasEnded = true;
        BaseGameState.Display.ShowAlert(type);
        engine.Step(30);
        ((Button)FindElement("AlertPopupController/Confirm")).Click();
        engine.Step(30);
        Assert.Equal((endsProgram, endsProgram, true), (hasEnded, hub.alertPopUp.IsVisible, hub.IsAlive()));
    }

    [Fact]
    public void The_message_about_lost_progress_appears_even_while_another_alert_is_open()
    {
        CognitoEntry.SaveID ??= "me";
        for (var steps = 0; steps < 15; steps++)
        {
            ReplacedRecords.StoreMessage(CognitoEntry.SaveID, "100 coins");
            BaseGameState.Display.ShowAlert(AlertType.NO_INTERNET_CONNECTION);
            engine.Step(steps);
            BaseGameState.Display.ShowAlert(AlertType.PLAYED_ELSEWHERE);
            engine.Step(30);
            Assert.Contains("100 coins", ((Label)FindElement("AlertPopupController/Message")).Text);
            hub.alertPopUp.NoSmoothExit();
            engine.Step(30);
        }
    }

    [Fact]
    public void Settings_are_stored_on_the_disk_as_soon_as_they_change()
    {
        hub.ButtonSettings!();
        engine.Step(15);
        foreach (var muted in (int[])[1, 0])
        {
            ((Button)FindElement("SettingsPopup/Sound")).Click();
            engine.Step(2);
            Assert.Equal(muted, new PreferenceStore(PlayerData.File).GetInt("sound_muted", 7));
        }
    }

    [Theory]
    [InlineData(null, "Garden", true, 10)]
    [InlineData("Garden,0", "Garden", false, 11)]
    [InlineData("Garden,7", "Garden", false, 11)]
    [InlineData("Garden,1|Garden,0", "Garden", true, 11)]
    [InlineData("Nonsense", "Maternity", true, 11)]
    [InlineData("3,0", "Building", true, 11)]
    public void Notification_choices_load_from_any_text(string? saved, string group, bool isOn, int count)
    {
        var groups = new NotificationGroups();
        groups.LoadFromString(saved?.Split('|'));
        Assert.Equal(isOn, groups.GetGroupByType(Enum.Parse<LocalNotificationController.Group>(group))!.AllowNotificationSend);
        Assert.Equal(count, groups.list.Count);
        Assert.Equal(10, groups.SaveToString().Count);
    }

    // Positions are relative to the popup's left edge.
    [Theory]
    [InlineData(-100, -60, false, false)]
    [InlineData(-5, 10, false, false)] // with an unsteady hand
    [InlineData(-100, 200, false, true)] // the press ends on the popup
    [InlineData(-100, 800, false, true)] // the player has swiped across the whole popup
    [InlineData(-100, -60, true, true)] // the player switches to another window
    public void Only_a_whole_tap_beside_a_popup_closes_it(float pressedAt, float releasedAt, bool isInterrupted, bool staysOpen)
    {
        var input = Engine.Current.Input;
        hub.ExitPopUp.Show();
        engine.Step(30);
        var edge = FindElement("ExitPopUp/Frame").Area.X;
        input.MovePointer(new(edge + pressedAt, 360));
        Engine.Current.BeginDraw(Engine.StepSeconds);
        // The whole screen behind the popup isn't a button.
        Assert.Equal(PointerShape.Arrow, Engine.Current.Ui.Pointer.Shape);
        input.Press(MouseButton.Left);
        engine.Step(3);
        input.MovePointer(new(edge + releasedAt, 360));
        if (isInterrupted) input.ReleaseAll(); else input.Release(MouseButton.Left);
        engine.Step(3);
        Assert.Equal(staysOpen, hub.ExitPopUp.IsVisible);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the player has opened the popup with a double click, and holds its second half
    public void A_long_press_on_the_map_doesnt_close_a_popup_that_opened_just_before_it(bool isDoubleClick)
    {
        var input = Engine.Current.Input;
        input.MovePointer(new(60, 360));
        if (isDoubleClick)
        {
            input.Press(MouseButton.Left);
            input.Release(MouseButton.Left);
            engine.Step(2);
        }
        hub.ExitPopUp.Show();
        engine.Step(3);
        for (var press = 0; press < 2; press++)
        {
            input.Press(MouseButton.Left);
            engine.Step(30);
            input.Release(MouseButton.Left);
            engine.Step(15);
            // The second press is meant for the popup.
            Assert.Equal(press == 0, hub.ExitPopUp.IsVisible);
        }
    }

    [Fact]
    public void Only_OK_closes_the_greeting()
    {
        var popup = hub.Popup<WelcomePopupController>();
        // The tutorial goes on when the greeting has closed.
        var closings = 0;
        NotificationCenter.Instance.CloseWelcomePopUp.Notification += _ => closings++;
        popup.OpenPopup();
        engine.Step(15);
        PressEscape();
        hub.FadeClicked();
        hub.ExitAllPopUps();
        Assert.True(popup.IsVisible && !WelcomePopupController.isTermsAccepted);
        popup.ToggleTermsOfServiceAcceptance(isAccepted: false);
        ((Button)FindElement("WelcomePopupController/OK")).Click();
        Assert.Equal((true, 0), (popup.IsVisible, closings));
        popup.ToggleTermsOfServiceAcceptance(isAccepted: true);
        ((Button)FindElement("WelcomePopupController/OK")).Click();
        Assert.Equal((false, true, 1), (popup.IsVisible, WelcomePopupController.isTermsAccepted, closings));
    }

    [Fact]
    public void The_reward_for_a_new_version_is_paid_once()
    {
        engine.Player.maxGameVersion = "0.0.1";
        var initialDiamonds = engine.Player.Diamonds;
        Assert.Equal((true, false), (UpdateRewardPopUp.TryGiveReward(engine.Player), UpdateRewardPopUp.TryGiveReward(engine.Player)));
        hub.Popup<UpdateRewardPopUp>().Open();
        engine.Step(15);
        PressEscape();
        Assert.Equal(initialDiamonds + 5, engine.Player.Diamonds);
    }
}
