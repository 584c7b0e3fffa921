using System.Numerics;
using Wendmoor.Friendship;

namespace Wendmoor.Game.Tests;

public sealed class UIControllerTests : IDisposable
{
    readonly Engine engine = new();
    readonly HospitalUIController hub;

    public UIControllerTests()
    {
        hub = UIController.CreateHospitalUI();
        Step(1);
        HospitalUIPrefabController.Instance!.ShowMainUI();
        Step(15);
    }

    public void Dispose() => engine.Dispose();

    abstract class SamplePopup : UIElement
    {
        protected override void Build() => new Label("Text", MakeFrame(460, 300, "OK")) { Text = GetType().Name }.Fill();
    }

    sealed class FirstPopup : SamplePopup;
    sealed class SecondPopup : SamplePopup;

    sealed class FailingPopup : SamplePopup
    {
        public override void Exit(bool hidePopupWithShowMainUI = true)
        {
            base.Exit(hidePopupWithShowMainUI);
            throw new InvalidOperationException("This popup always fails when it closes.");
        }
    }

    sealed class Sale : UIElement
    {
        public int PurchaseCount;
        protected override void Build() => new Button("Buy", MakeFrame(460, 300, "OK")) { Clicked = () => { PurchaseCount++; Exit(); } }.Centre(Anchor.Middle, 200, 56);
    }

    sealed class TestTooltip : SharedTooltip
    {
        protected override void Build() { }

        public static Element ShowBeside(Element panel)
        {
            var tooltip = GetShared<TestTooltip>();
            tooltip.Show(200, 80);
            tooltip.Avoid(panel);
            return (Element)tooltip.Object;
        }
    }

    sealed class TestHover : BaseHover { protected override void Build() => MakeBubble(300, 200); }

    sealed class OtherHover : BaseHover { protected override void Build() => MakeBubble(200, 100); }

    sealed class Lesson : IBackKeyOverlay
    {
        public bool IsActive => false;
        public bool HandlesEnter => true;
        public void BackButtonClicked() { }
    }

    sealed class GoalsPanel : IObjectivesPanel
    {
        public bool IsSlidIn { get; private set; }
        public bool IsHiddenTemporarily { get; private set; }
        public void SlideIn(float delay)
        {
            IsSlidIn = true;
            IsHiddenTemporarily = false;
        }
        public void SlideOut() => IsSlidIn = false;
        public void HideTemporary() => IsHiddenTemporarily = true;
    }

    void Step(int count)
    {
        for (var i = 0; i < count; i++) engine.Step();
    }

    T OpenPopup<T>(bool hasFade = true, bool keepsHovers = false) where T : UIElement, new()
    {
        var popup = hub.Popup<T>();
        popup.Show(hasFade, keepsHovers);
        Step(15);
        return popup;
    }

    void PressEscape()
    {
        engine.Input.Press(Key.Escape);
        engine.Input.Release(Key.Escape);
        Step(15);
    }

    void ClickAt(Vector2 position)
    {
        engine.Input.MovePointer(engine.Ui.ToPixels(position));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        engine.Input.Release(MouseButton.Left);
        Step(2);
    }

    static int FadeIndex => Fade.instance!.Object.SiblingIndex;

    [Fact]
    public void Stars_that_are_still_flying_when_the_player_leaves_dont_change_the_next_scenes_counter()
    {
        var previousPlayer = new SceneObject("Left").Add<GameState>();
        previousPlayer.AddExperience(3, EconomySource.Tutorial, updateCounter: false);
        previousPlayer.Object.Destroy();
        Step(1);
        var currentPlayer = new SceneObject("Now").Add<GameState>();
        currentPlayer.hospitalLevel = 12;
        currentPlayer.ExperienceAmount = 40;
        currentPlayer.RefreshXPBar();
        var bar = (ProgressBar)engine.Ui.Find("XPBar/Experience")!;
        Assert.StartsWith("40/", bar.Text);
        previousPlayer.UpdateCounter(ResourceType.Exp, 3);
        Assert.StartsWith("40/", bar.Text);
    }

    [Fact]
    public void The_fade_lies_behind_the_newest_popup_that_asked_for_it()
    {
        var firstPopup = OpenPopup<FirstPopup>();
        Assert.Equal(firstPopup.Object.SiblingIndex - 1, FadeIndex);
        var secondPopup = OpenPopup<SecondPopup>();
        Assert.Equal(secondPopup.Object.SiblingIndex - 1, FadeIndex);
        secondPopup.Exit();
        Step(15);
        Assert.False(secondPopup.Object.Active);
        Assert.Equal(firstPopup.Object.SiblingIndex - 1, FadeIndex);
        var popupWithoutFade = OpenPopup<SecondPopup>(hasFade: false);
        Assert.True(popupWithoutFade.Object.SiblingIndex > firstPopup.Object.SiblingIndex);
        Assert.Equal(firstPopup.Object.SiblingIndex - 1, FadeIndex);
        popupWithoutFade.Exit();
        firstPopup.Exit();
        Step(15);
        Assert.Equal(0, ((Element)Fade.instance!.Object).Alpha);
        Assert.False(engine.Ui.IsOverInterface(new Vector2(640, 360)));
    }

    [Fact]
    public void A_popup_that_fails_to_close_neither_keeps_others_open_nor_blocks_an_alert()
    {
        var firstPopup = OpenPopup<FirstPopup>();
        OpenPopup<FailingPopup>();
        BaseUIController.ShowInternetConnectionProblemPopup(hub);
        Step(20);
        Assert.Equal((false, true), (firstPopup.IsVisible, hub.alertPopUp.IsVisible));
    }

    [Fact]
    public void Popups_in_any_order_leave_the_main_screen_usable()
    {
        var random = new RandomGenerator(7);
        var objectCount = 0;
        for (var round = 0; round < 1000; round++)
        {
            UIElement popup =
                random.Below(4) switch { 0 => hub.Popup<FirstPopup>(), 1 => hub.Popup<SecondPopup>(), 2 => hub.ExitPopUp, _ => hub.WarningNoFBPopup };
            if (popup.IsVisible) popup.Exit(); else popup.Show(isFadeIn: random.NextBool(0.7f), preservesHovers: random.NextBool(0.5f));
            Step(random.Below(8));
            if (random.NextBool(0.2f)) engine.Input.Press(Key.Escape);
            if (random.NextBool(0.2f)) engine.Input.Release(Key.Escape);
            if (round == 200) objectCount = CountObjects(engine.Ui.Popups);
        }
        engine.Input.Release(Key.Escape);
        Step(15);
        hub.ExitAllPopUps();
        Step(20);
        Assert.Empty(hub.ActivePopUps);
        Assert.Empty(hub.ActivePopUpsWithFade);
        Assert.Equal(objectCount, CountObjects(engine.Ui.Popups));
        Assert.All(engine.Ui.Popups.Children, child => Assert.True(!child.Active || child == Fade.instance!.Object));
        var wasSettingsTapped = false;
        hub.ButtonSettings = () => wasSettingsTapped = true;
        var settingsButton = engine.Ui.Find("Settings")!;
        engine.Input.MovePointer(settingsButton.Area.Centre);
        engine.Input.Press(MouseButton.Left);
        engine.Input.Release(MouseButton.Left);
        Step(2);
        Assert.True(wasSettingsTapped);

        static int CountObjects(SceneObject parent) => 1 + parent.Children.Sum(CountObjects);
    }

    [Fact]
    public void A_popup_that_was_activated_before_it_opens_can_be_seen()
    {
        var popup = hub.Popup<FirstPopup>();
        var opened = 0;
        popup.uiElementOpened += (_, _) => opened++;
        popup.Object.Active = true;
        popup.Show();
        Step(15);
        Assert.Equal((true, 1f, 1), (popup.IsVisible, popup.Screen.Alpha, opened));
    }

    [Theory]
    [InlineData(960, 600)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void The_main_screen_has_room_for_the_buttons_of_all_features(int width, int height)
    {
        engine.Ui.Resize(width, height);
        var panel = hub.MainScreen.AddPanel(HudPlace.Left, "Goals", 250, 130);
        List<HudButton> buttons = [];
        foreach (var place in Enum.GetValues<HudPlace>())
            for (var i = 0; i < 6; i++) buttons.Add(hub.MainScreen.AddButton(place, $"{place} {i}", Theme.Blue, Symbols.Plus, "BUILD", () => { }));
        Step(1);
        var screen = new Rect(0, 0, engine.Ui.CanvasSize.X, engine.Ui.CanvasSize.Y);
        foreach (var button in buttons)
        {
            Assert.Null(engine.Ui.FindCoveringElement(button));
            Assert.True(screen.Contains(button.Area.TopLeft) && screen.Contains(button.Area.TopLeft + button.Area.Size), $"{button.Name} leaves the screen");
            Assert.All(buttons.Append<Element>(panel).Where(other => other != button),
                other => Assert.False(Overlap(button.Area, other.Area), $"{button.Name} lies over {other.Name}"));
        }

        static bool Overlap(Rect a, Rect b) => a.X < b.Right && b.X < a.Right && a.Y < b.Bottom && b.Y < a.Bottom;
    }

    [Fact]
    public void Only_excluded_buttons_can_be_tapped_through_a_blocker()
    {
        var taps = "";
        var excludedButton = CreateButton("a", 300);
        var blockedButton = CreateButton("b", 700);
        excludedButton.Parent!.Add(new UIBlocker { excludedGO = [excludedButton] });
        ClickAt(excludedButton.Area.Centre);
        var veil = new Panel("Veil", engine.Ui.Popups, Theme.Darkness).Fill();
        foreach (var button in new[] { excludedButton, blockedButton }) ClickAt(button.Area.Centre);
        Assert.Equal("aa", taps);
        veil.Destroy();

        Button CreateButton(string name, float x) => new Button(name, engine.Ui.Hud) { Clicked = () => taps += name }.Pin(Anchor.TopLeft, 90, 50, x, 300);
    }

    [Fact]
    public void The_counters_have_a_plus_button_only_if_there_is_a_shop()
    {
        Assert.Null(engine.Ui.Find("Coins/Buy"));
        var returnCount = 0;
        hub.OpenDiamondShop(() => hub.AfterStorefrontCloses = () => returnCount++);
        hub.HandleStorefrontClosed();
        Assert.Equal(0, returnCount);
        hub.ButtonBuyCoins = hub.ButtonBuyDiamonds = static () => { };
        Assert.NotNull(engine.Ui.Find("Coins/Buy"));
        hub.OpenDiamondShop(() => hub.AfterStorefrontCloses = () => returnCount++);
        hub.HandleStorefrontClosed();
        hub.HandleStorefrontClosed();
        Assert.Equal(1, returnCount);
    }

    [Fact]
    public void An_idle_main_screen_allocates_no_memory_and_is_not_drawn_again()
    {
        engine.Ui.PrepareQuads();
        Step(30);
        engine.Ui.PrepareQuads();
        var version = engine.Ui.DrawingVersion;
        // An occasional allocation doesn't matter, so only the smallest of eight results counts.
        Assert.InRange(Enumerable.Range(0, 8).Min(_ => MeasureAllocations(100)), 0, 100);
        Assert.Equal(version, engine.Ui.DrawingVersion);
    }

    long MeasureAllocations(int steps)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < steps; i++)
        {
            engine.Step();
            engine.Ui.PrepareQuads();
        }
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    [Fact]
    public void A_popup_hides_or_closes_the_panel_over_the_map()
    {
        var hover = hub.Hover<TestHover>();
        hover.Initialize();
        hover.SetWorldPointHovering(new Vector3(5, 0, 5));
        var popup = OpenPopup<FirstPopup>(keepsHovers: true);
        Assert.False(hover.Object.Active);
        popup.Exit();
        Assert.True(hover.Object.Active);
        OpenPopup<FirstPopup>();
        Assert.Null(hub.ActiveHover);
        hover.Initialize();
        Assert.False(hover.Object.Active && hub.IsHidingActiveHover);
    }

    [Fact]
    public void A_visit_closes_the_open_panel_and_later_ones_can_be_seen()
    {
        var hover = hub.Hover<TestHover>();
        hover.Initialize();
        hub.SetVisitingUI("Wise", lvl: 12, userID: "id");
        Assert.False(hover.Object.Active);
        hover.Initialize();
        Assert.True(hover.Object.Active);
        hub.SetStandardUI();
        Assert.Null(hub.ActiveHover);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-40, 12)]
    [InlineData(25, 90)]
    public void A_hover_stays_within_the_screen_and_beside_the_buttons(float x, float z)
    {
        HudPlace[] places = [.. Enum.GetValues<HudPlace>(), HudPlace.BottomLeft, HudPlace.BottomRight];
        HudButton[] buttons = [.. places.Select(place => hub.MainScreen.AddButton(place, $"Button {place}", Theme.Blue, Symbols.Info, "BUILD", () => { }))];
        var hover = hub.Hover<TestHover>();
        hover.Initialize();
        hover.SetWorldPointHovering(new Vector3(x, 0, z));
        Step(15);
        var area = hover.Holder.Area;
        var limits = hub.hoverLimits;
        Assert.True(area.X >= limits.X - 0.1f && area.Right <= limits.Right + 0.1f && area.Y >= limits.Y - 0.1f && area.Bottom <= limits.Bottom + 0.1f);
        Assert.DoesNotContain(buttons, button => button.Area.Overlaps(area));
    }

    [Fact]
    public void A_new_panel_closes_the_previous_one_and_moves_with_the_map()
    {
        var previousHover = hub.Hover<TestHover>();
        previousHover.Initialize();
        var hover = hub.Hover<OtherHover>();
        hover.Initialize();
        Assert.Equal((false, true), (previousHover.Object.Active, hover.IsOpen));
        hover.SetWorldPointHovering(Vector3.Zero);
        Step(15);
        Vector2 GetDistance() => hover.Holder.Area.Centre - engine.Ui.WorldToCanvas(Vector3.Zero);
        var distance = GetDistance();
        engine.World.Camera.Target += new Vector3(2, 0, 0);
        Step(1);
        Assert.Equal(0, Vector2.Distance(distance, GetDistance()), 0.5f);
    }

    [Fact]
    public void A_button_that_makes_room_for_another_one_comes_back()
    {
        var button = hub.MainScreen.AddButton(HudPlace.Right, "Event", Theme.Blue, Symbols.Plus, "BUILD", () => { });
        button.HideFor(seconds: 2);
        Step(30);
        Assert.NotEqual(Vector2.Zero, button.VisualOffset);
        Step(60);
        Assert.Equal(Vector2.Zero, button.VisualOffset);
    }

    [Fact]
    public void The_goals_return_only_after_the_panel_that_hid_them_has_closed()
    {
        var goals = new GoalsPanel();
        (hub.ObjectivesPanel = goals).SlideIn(delay: 0);
        var hover = hub.Hover<TestHover>();
        hover.Initialize();
        hover.SetWorldPointHovering(Vector3.Zero);
        OpenPopup<FirstPopup>(keepsHovers: true);
        PressEscape();
        Assert.True(hover.IsOpen && !goals.IsSlidIn);
        PressEscape();
        Assert.True(!hover.IsOpen && goals.IsSlidIn);
    }

    [Fact]
    public void The_back_key_closes_one_thing_at_a_time_and_then_offers_to_leave()
    {
        var hover = hub.Hover<TestHover>();
        hover.Initialize();
        hover.SetWorldPointHovering(Vector3.Zero);
        OpenPopup<FirstPopup>(keepsHovers: true);
        PressEscape();
        Assert.True(hover.IsOpen && !hub.isAnyPopupActive());
        PressEscape();
        Assert.False(hover.IsOpen);
        (hub.ObjectivesPanel = new GoalsPanel()).SlideIn(delay: 0);
        PressEscape();
        Assert.True(hub.ExitPopUp.IsVisible);
        PressEscape();
        Assert.False(hub.ExitPopUp.IsVisible);
        PressEscape();
        ((Button)engine.Ui.Find("ExitPopUp/Leave")!).Click();
        Assert.True(engine.IsQuitting);
    }

    [Fact]
    public void A_double_click_opens_a_popup_and_buys_once()
    {
        var sale = hub.Popup<Sale>();
        hub.ButtonSettings = () => sale.Show();
        var settingsCentre = engine.Ui.Find("Settings")!.Area.Centre;
        ClickAt(settingsCentre);
        ClickAt(settingsCentre);
        Step(15);
        Assert.True(sale.IsVisible);
        var buyButtonCentre = engine.Ui.Find("Sale/Buy")!.Area.Centre;
        var question = new Button("Question", engine.Ui.Hud) { Clicked = () => sale.Show() }.Centre(Anchor.Middle, 200, 56);
        sale.Exit();
        Step(15);
        ClickAt(question.Area.Centre);
        ClickAt(buyButtonCentre);
        Step(15);
        Assert.Equal((0, true), (sale.PurchaseCount, sale.IsVisible));
        ClickAt(buyButtonCentre);
        ClickAt(buyButtonCentre);
        Assert.Equal((1, false), (sale.PurchaseCount, sale.IsVisible));
        Step(15);
        ClickAt(settingsCentre);
        Step(15);
        ClickAt(buyButtonCentre);
        Assert.Equal(2, sale.PurchaseCount);
        sale.Show();
        Step(15);
        ClickAt(new Vector2(40, 400));
        Assert.False(sale.IsVisible);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]   // the panel has closed because the player has dragged the map or a tool
    public void Only_the_second_half_of_a_double_click_is_ignored_when_a_panel_closes(bool isDragged, int expectedTaps)
    {
        var taps = 0;
        new Button("Next row", engine.Ui.WorldLayer) { Clicked = () => taps++ }.Fill();
        var hover = hub.Hover<TestHover>();
        var tool = new Button("Tool", hover.hoverFrame) { Clicked = hover.Close }.Centre(Anchor.Middle, 80, 50);
        hover.Initialize();
        hover.SetWorldPointHovering(Vector3.Zero);
        Step(30);
        var position = tool.Area.Centre;
        if (isDragged)
        {
            engine.Input.MovePointer(engine.Ui.ToPixels(position + new Vector2(300, 0)));
            engine.Input.Press(MouseButton.Left);
            Step(1);
            engine.Input.MovePointer(engine.Ui.ToPixels(position));
            hover.Close();
            Step(1);
            engine.Input.Release(MouseButton.Left);
            Step(2);
            taps = 0;
        }
        else ClickAt(position);
        ClickAt(position);
        Assert.Equal((expectedTaps, null), (taps, hub.ActiveHover));
    }

    [Fact]
    public void Tab_begins_with_the_level_even_if_a_popup_has_shown_it_in_front()
    {
        var buttons = hub.MainScreen;
        buttons.ExpBarToFront();
        buttons.ExpBarToBack();
        buttons.CountersToFront();
        buttons.CountersToBack();
        PressKey(Key.Tab);
        Assert.Equal("Next level", engine.Ui.Focus.Element?.Name);
        PressKey(Key.Tab);
        Assert.True(engine.Ui.Focus.Element?.IsWithin(buttons.Counters));
    }

    [Fact]
    public void A_popup_that_asks_for_a_text_takes_it_from_the_first_letter()
    {
        hub.Popup<PassFriendCodeController>().Open();
        Step(2);
        // The popup isn't ready for clicks yet, so this one doesn't take the focus from the field.
        ClickAt(new(640, 120));
        engine.Input.Type("A2");
        engine.Input.Press(Key.Backspace);
        engine.Input.Release(Key.Backspace);
        engine.Input.Type("1");
        Step(15);
        engine.Input.Type("B2");
        Step(1);
        Assert.Equal("A1B2", ((TextField)engine.Ui.Find("PassFriendCodeController/Code")!).Text);
    }

    [Fact]
    public void The_ring_returns_from_a_popup_that_has_asked_for_a_text()
    {
        hub.ButtonSettings = () => hub.Popup<PassFriendCodeController>().Open();
        while (engine.Ui.Focus.Element?.Name != "Settings") PressKey(Key.Tab);
        PressKey(Key.Enter);
        Step(30);
        Assert.Equal("Code", engine.Ui.Focus.Element?.Name);
        PressKey(Key.Escape);
        Step(30);
        Assert.Equal((0, true, "Settings"), (hub.ActivePopUps.Count, engine.Ui.Focus.IsVisible, engine.Ui.Focus.Element?.Name));
    }

    [Fact]
    public void A_second_Enter_presses_nothing_in_the_popup_opened_by_the_first()
    {
        var sale = hub.Popup<Sale>();
        hub.ButtonSettings = () => sale.Show();
        while (engine.Ui.Focus.Element?.Name != "Settings") PressKey(Key.Tab);
        PressKey(Key.Enter);
        PressKey(Key.Enter);
        Step(15);
        Assert.Equal((0, true, "Buy"), (sale.PurchaseCount, sale.IsVisible, engine.Ui.Focus.Element?.Name));
        PressKey(Key.Enter);
        PressKey(Key.Enter);
        Assert.Equal((1, false), (sale.PurchaseCount, sale.IsVisible));

        Step(15);
        // The first Enter only shows the focus ring, and the second one comes too soon to press anything.
        engine.Ui.Focus.HideRing();
        PressKey(Key.Enter);
        PressKey(Key.Enter);
        Assert.True(engine.Ui.Focus is { IsVisible: true, Element: Button } && !hub.isAnyPopupActive());
        // An element that was selected with Enter loses the keyboard focus when the tutorial starts to wait for Enter.
        var lesson = new Lesson();
        hub.Get<BackButtonController>()!.Overlays.Add(lesson);
        Step(1);
        Assert.False(engine.Ui.Focus.IsVisible);
        hub.Get<BackButtonController>()!.Overlays.Remove(lesson);
        sale.Show();
        Step(15);
        PressKey(Key.Enter);
        PressKey(Key.Enter);
        Assert.Equal((1, "Buy"), (sale.PurchaseCount, engine.Ui.Focus.Element?.Name));
        Step(15);
        PressKey(Key.Enter);
        Assert.Equal((2, false), (sale.PurchaseCount, sale.IsVisible));
    }

    void PressKey(Key key)
    {
        engine.Input.Press(key);
        engine.Input.Release(key);
        Step(2);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]    // the lesson continues in the panel
    [InlineData(false, false, false)]    // opened by a click
    public void A_panel_opened_with_Enter_shows_what_the_next_Enter_does(bool isOpenedByKey, bool lessonContinues, bool hasRing)
    {
        var lesson = new Lesson();
        var overlays = hub.Get<BackButtonController>()!.Overlays;
        overlays.Add(lesson);
        if (isOpenedByKey) engine.Input.Press(Key.Enter);
        Step(2);
        var hover = hub.Hover<TestHover>();
        new Button("Pour", hover.hoverFrame).Centre(Anchor.Middle, 80, 50);
        hover.Initialize();
        hover.SetWorldPointHovering(Vector3.Zero);
        if (!lessonContinues) overlays.Remove(lesson);
        Step(30);
        Assert.Equal(hasRing ? "Pour" : null, engine.Ui.Focus.Element?.Name);
    }

    [Fact]
    public void A_blocked_popup_stays_open_and_popups_without_a_type_are_not_reported()
    {
        var notifications = new List<string>();
        UIElement.onUIElementOpen += type => notifications.Add("+" + type);
        UIElement.onUIElementExit += type => notifications.Add("-" + type);
        var popup = OpenPopup<ExitPopUp>();
        popup.isBlockedGame = true;
        popup.Exit();
        Assert.True(popup.IsVisible && hub.isAnyPopupActive() && popup.GetID() == Guid.Empty);
        popup.isBlockedGame = false;
        popup.Exit();
        UIElement.InvokeOnUIElementOpen(UIElementType.ignore);
        UIElement.InvokeOnUIElementOpen((UIElementType)56);
        Assert.Equal(["+exit", "-exit"], notifications);
    }

    [Fact]
    public void Only_the_message_about_a_long_absence_replaces_an_open_alert()
    {
        var alert = hub.alertPopUp;
        BaseUIController.ShowMaintenancePopup(hub, "");
        Step(20);
        BaseUIController.ShowInternetConnectionProblemPopup(hub);
        Step(20);
        Assert.Equal((AlertType.MAINTENANCE, true), (alert.Type, alert.IsVisible));
        PressEscape();
        hub.FadeClicked();
        Assert.True(alert.IsVisible);
        BaseUIController.ShowNonActivePopup(hub, "");
        Step(20);
        Assert.Equal((AlertType.NON_ACTIVE, true), (alert.Type, alert.IsVisible));
        Assert.Single(hub.ActivePopUps);
    }

    [Fact]
    public void An_offer_to_reload_the_hospital_says_why_in_the_players_language()
    {
        BaseUIController.ShowOptionalRestartPopup(hub, "Shall we move?");
        Step(20);
        Assert.Contains(Texts.Get("OPTIONAL_RESTART"), GetLabels(hub.alertPopUp.Screen));

        static IEnumerable<string> GetLabels(SceneObject parent) => parent.Children.SelectMany(GetLabels).Concat(parent is Label label ? [label.Text] : []);
    }

    [Fact]
    public void If_two_alerts_arrive_at_once_the_first_is_shown()
    {
        BaseUIController.ShowCriticalProblemPopup(hub, "a test");
        BaseUIController.ShowInternetConnectionProblemPopup(hub);
        Step(20);
        Assert.Equal((AlertType.CRITICAL_LOCAL, true), (hub.alertPopUp.Type, Hospital.GlobalDataHolder.instance.IsCriticalErrorOccured));
    }

    [Fact]
    public void An_account_warning_leads_to_the_settings_and_then_back_to_the_main_screen()
    {
        OpenPopup<WarningInfoPopup>().ButtonOK();
        Step(15);
        Assert.IsType<SettingsPopup>(Assert.Single(hub.ActivePopUps));
        PressEscape();
        Assert.Equal(Vector2.Zero, hub.MainScreen.LevelBar.VisualOffset);
    }

    [Fact]
    public void A_counter_that_is_still_rolling_ends_at_the_last_amount()
    {
        var counter = hub.coinCounter;
        var valueLabel = (Label)engine.Ui.Find("Coins/Value")!;
        counter.SetValue(100);
        counter.CountTo(150);
        Step(3);
        var rollingAmount = int.Parse(valueLabel.Text);
        Assert.InRange(rollingAmount, 101, 149);
        counter.CountTo(rollingAmount);
        Step(30);
        Assert.Equal(rollingAmount, int.Parse(valueLabel.Text));
    }

    [Theory]
    [InlineData(GiftType.Coin, "Coins")]
    [InlineData(GiftType.Diamond, "Diamonds")]
    [InlineData(GiftType.PositiveEnergy, "Energy")]
    public void A_reward_flies_to_the_counter_that_shows_it(GiftType type, string counter)
    {
        new SceneObject("gifts").Add<GiftSystem>().CreateGiftParticleUI(type, from: new(640, 600), amount: 1, delay: 0, duration: 1, Vector3.One, Vector3.One);
        var icon = (Element)engine.Ui.Toasts.Find("Gift")!;
        var lastPosition = icon.Offset;
        for (; icon.IsAlive(); Step(1)) lastPosition = icon.Offset;
        Assert.True(((Element)engine.Ui.Find(counter)!).Area.Contains(lastPosition));
    }

    [Fact]
    public void A_critical_alert_stops_saving_and_its_help_button_works()
    {
        // The test runner has replaced the synchronisation context that the engine had set.
        SynchronizationContext.SetSynchronizationContext(engine.MainThread);
        var stopCount = 0;
        AlertEvents.GameStopped += () => stopCount++;
        BaseUIController.ShowCriticalProblemPopup(hub, "a test");
        Step(20);
        Assert.Equal((1, true), (stopCount, Hospital.GlobalDataHolder.instance.IsCriticalErrorOccured));
        hub.alertPopUp.ButtonHelpAndSupport();
        Step(5);
        var supportPopup = hub.Popup<SupportPopup>();
        Assert.True(supportPopup.IsVisible && !supportPopup.Screen.Find("Frame")!.Find("Back")!.Active);
        supportPopup.Exit();
        Step(20);
        Assert.Equal((false, true), (supportPopup.IsVisible, hub.alertPopUp.IsVisible));
    }

    [Fact]
    public void A_toast_waits_until_the_finger_is_lifted_and_disappears_by_itself()
    {
        var toasts = MessageController.instance!;
        engine.Input.Press(MouseButton.Left);
        Step(1);
        toasts.ShowMessageWithoutStacking(55);
        toasts.ShowMessageWithoutStacking(56);
        Step(5);
        Assert.Null(toasts.lastMessage);
        engine.Input.Release(MouseButton.Left);
        Step(1);
        Assert.Equal(Texts.Get("TOAST/56"), toasts.lastMessage!.Text);
        Step(60);
        Assert.False(toasts.lastMessage.isEnded());
        Step(60);
        Assert.True(toasts.lastMessage.isEnded());
        toasts.ShowMessage(100000);
        Assert.Equal("THERE IS NO TEXT", toasts.lastMessage.Text);
    }

    [Theory]
    [InlineData(500, 400, 292)]     // to the left of the panel
    [InlineData(100, 400, 508)]     // no room on the left
    [InlineData(100, 1100, 434)]    // no room on either side, so it is beside the pointer
    public void A_tooltip_beside_a_panel_doesnt_cover_it(float left, float width, float expected)
    {
        var panel = new Panel("Panel", engine.Ui.Popups).Pin(Anchor.TopLeft, width, 300, left, 200);
        engine.Input.MovePointer(engine.Ui.ToPixels(new Vector2(650, 400)));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        var tooltip = TestTooltip.ShowBeside(panel);
        Step(2);
        Assert.Equal(expected, tooltip.Area.X, 1f);
    }

    [Fact]
    public void A_tooltip_beside_a_panel_doesnt_cover_the_level_bar()
    {
        var panel = new Panel("Panel", engine.Ui.Popups).Pin(Anchor.TopLeft, 400, 300, 230, 20);
        engine.Input.MovePointer(engine.Ui.ToPixels(new Vector2(400, 100)));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        var tooltip = TestTooltip.ShowBeside(panel);
        Step(2);
        Assert.True(tooltip.Area.Y >= hub.MainScreen.LevelBar.Area.Bottom, $"{tooltip.Area} lies over {hub.MainScreen.LevelBar.Area}");
    }

    [Theory]
    [InlineData(2, 0, true)]        // a tap, so there must be time to read
    [InlineData(2, 60, false)]      // a quick drag
    [InlineData(30, 0, false)]      // held long enough to read it
    [InlineData(2, 0, false, true)] // a tap that was meant for something else
    public void A_tooltip_opened_by_a_tap_stays_until_the_next_tap(int stepsHeld, float pointerShift, bool staysOpen, bool hasAction = false)
    {
        new Button("Thing", engine.Ui.Popups) { Clicked = hasAction ? static () => { } : null }.Pin(Anchor.TopLeft, 100, 100, 600, 350);
        engine.Input.MovePointer(engine.Ui.ToPixels(new Vector2(650, 400)));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        var tooltip = TestTooltip.ShowBeside(engine.Ui.Popups);
        Step(stepsHeld);
        engine.Input.MovePointer(engine.Ui.ToPixels(new Vector2(650 + pointerShift, 400)));
        engine.Input.Release(MouseButton.Left);
        Step(30);
        Assert.Equal(staysOpen, tooltip.Active);
        var area = tooltip.Area;
        engine.Input.MovePointer(engine.Ui.ToPixels(new Vector2(900, 500)));
        Step(1);
        Assert.Equal(area, tooltip.Area);
        engine.Input.Press(MouseButton.Left);
        Step(2);
        Assert.False(tooltip.Active);
    }

    [Fact]
    public void A_tooltip_closes_with_the_panel_whose_contents_it_explains()
    {
        var panel = hub.Hover<TestHover>();
        panel.Initialize();
        panel.SetWorldPointHovering(Vector3.Zero);
        Step(2);
        engine.Input.Press(MouseButton.Left);
        Step(1);
        var tooltip = TestTooltip.ShowBeside(panel.Holder);
        engine.Input.Release(MouseButton.Left);
        Step(30);
        Assert.True(tooltip.Active);
        PressEscape();
        Assert.False(tooltip.Active);
    }
}
