namespace Wendmoor.Game.Tests;

public sealed class PopupKindTests : IDisposable
{
    readonly Engine engine = new();
    readonly HospitalUIController hub;

    public PopupKindTests()
    {
        hub = UIController.CreateHospitalUI();
        engine.Step();
    }

    public void Dispose() => engine.Dispose();

    void Step(int count)
    {
        for (var i = 0; i < count; i++) engine.Step();
    }

    sealed class Owner(string name, int entryCount) : IActionBarOwner
    {
        public ActionBarData ActionBarData =>
            new(name, [.. Enumerable.Range(1, entryCount).Select(number => new ActionBarEntry(cash: 0, $"{name} {number}", () => { }))]);
    }

    [Fact]
    public void An_action_bar_switches_to_another_owner_and_closes_when_shown_for_the_same_one_again()
    {
        var bar = hub.Popup<ActionBarController>();
        var bed = new Owner("Bed", entryCount: 2);
        var lamp = new Owner("Lamp", entryCount: 3);
        bar.Show(bed);
        bar.Show(lamp);
        Step(15);
        Assert.NotNull(engine.Ui.Find("ActionBarController/Bed 2"));
        bar.Show(lamp);
        Step(30);
        Assert.NotNull(engine.Ui.Find("ActionBarController/Lamp 3"));
        bar.Show(lamp);
        Step(30);
        Assert.False(bar.IsVisible);
    }

    [Fact]
    public void A_message_box_shows_the_requested_buttons_and_reports_which_was_pressed()
    {
        var messageBox = hub.Popup<MessageBoxController>();
        var answers = new List<MessageBoxController.Answer>();
        messageBox.Ask("Tea?", MessageBoxController.Answer.Yes | MessageBoxController.Answer.No, answers.Add);
        Step(15);
        Assert.Null(engine.Ui.Find("MessageBoxController/OK button"));
        messageBox.OnBackKey();
        Assert.Equal((false, MessageBoxController.Answer.No), (messageBox.IsVisible, messageBox.Result));
        messageBox.Ask("Some more?", MessageBoxController.Answer.Yes | MessageBoxController.Answer.No, answers.Add);
        Step(15);
        ((Button)engine.Ui.Find("MessageBoxController/Yes button")!).Clicked!();
        Assert.Equal([MessageBoxController.Answer.No, MessageBoxController.Answer.Yes], answers);
        Assert.Equal((false, MessageBoxController.Answer.Yes), (messageBox.IsVisible, messageBox.Result));
    }

    sealed class Pages : UIElementTabController
    {
        sealed class Page(Label text) : ITabControllerClient
        {
            public void SetTabContentActive(Action onOpen, Action onFailOpen)
            {
                text.Text = "filled";
                onOpen();
            }

            public void DeactiveTabContent() => text.Text = "";
        }

        protected override void Build()
        {
            var text = new Label("Page", MakeFrame(400, 300));
            AddTab(new PopupBookmark("Tab", Frame, Symbols.Plus, "OK"), text, new Page(text));
        }
    }

    [Fact]
    public void A_tabbed_popup_that_opens_again_while_it_closes_shows_its_page()
    {
        var popup = hub.Popup<Pages>();
        popup.OpenTabContent(0);
        Step(15);
        popup.ButtonExit();
        Step(2);
        popup.OpenTabContent(0);
        Step(15);
        Assert.Equal("filled", ((Label)engine.Ui.Find("Pages/Page")!).Text);
    }

    sealed class Cards : MasterDetailElementUI<string>
    {
        public List<string> Models = ["A", "B", "C"];
        public string? ShownModel;
        protected override void Build() => MakeCards(400, 300, new(60, 60));
        protected override IReadOnlyList<string> GetModels() => Models;
        protected override Action GetDetailCard(string model, Element tile) => static () => { };
        protected override void UpdateMasterCard() => ShownModel = currentModel;
    }

    [Theory]
    [InlineData("C", "A", "B", "A", Direction.NEXT)]
    [InlineData("A", "B", "C", "C", Direction.PREV)]
    [InlineData("A", "B", "C", "B", Direction.NEXT)]
    [InlineData("gone", "A", "C", "B", Direction.NEXT)]
    public void Cards_are_browsed_in_a_circle(string current, string next, string previous, string target, Direction direction)
    {
        var cards = hub.Popup<Cards>();
        cards.SetCurrent(current);
        Assert.Equal((next, previous, direction), (cards.GetNextModel(), cards.GetPrevModel(), cards.GetDirection(target)));
    }

    [Fact]
    public void A_card_popup_keeps_its_model_or_shows_the_first_one_left()
    {
        var cards = hub.Popup<Cards>();
        cards.SetCurrent("B");
        Assert.Equal("B", cards.ShownModel);
        cards.Models.Remove("B");
        cards.RefreshCollection();
        Assert.Equal("A", cards.ShownModel);
        cards.Models.Clear();
        cards.RefreshCollection();
        Assert.Null(cards.ShownModel);
    }

    [Theory]
    [InlineData(-300, "C")]
    [InlineData(300, "A")]
    public void Cards_are_turned_like_pages_with_a_swipe(float distance, string expected)
    {
        var cards = hub.Popup<Cards>();
        cards.SetCurrent("B");
        cards.Show();
        Step(30);
        engine.Input.MovePointer(new(640, 200));
        engine.Input.Press(MouseButton.Left);
        Step(2);
        engine.Input.MovePointer(new(640 + distance, 200));
        engine.Input.Release(MouseButton.Left);
        Step(2);
        Assert.Equal(expected, cards.ShownModel);
    }

    /// <summary>In the first case, the popup has never been open before. In the second case, it is opened again for other cards.</summary>
    [Theory]
    [InlineData("Card 29")]
    [InlineData("Card 29", "Card 0", "Card 25")]
    public void A_card_popup_opens_with_the_current_small_card_in_view(params string[] openedCards)
    {
        var cards = hub.Popup<Cards>();
        cards.Models = [.. Enumerable.Range(0, 30).Select(static number => $"Card {number}")];
        foreach (var card in openedCards)
        {
            cards.SetCurrent(card);
            cards.Show();
            Step(30);
            var row = (CardSelector)engine.Ui.Find("Cards/Beds/Row")!;
            Assert.True(row.Area.Contains(row.Content.Children.OfType<Element>().ElementAt(row.SelectedIndex).Area.Centre), card);
            cards.Exit();
            Step(30);
        }
    }

    [Fact]
    public void A_row_of_cards_scrolls_to_the_chosen_one_and_reports_it_once()
    {
        var row = new CardSelector("Beds", engine.Ui.Popups).Pin(Anchor.TopLeft, 300, 120);
        var choices = new List<int>();
        row.SelectionChanged = choices.Add;
        var cards = Enumerable.Range(0, 8).Select(i => row.Add($"Bed {i}", 100, 100)).ToList();
        row.Select(7);
        row.Select(7);
        row.Select(8);
        Step(15);
        Assert.Equal([7], choices);
        Assert.True(row.Area.Contains(cards[7].Area.Centre));
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    [InlineData(11, true)]
    public void The_reward_of_a_task_can_be_claimed_when_it_is_done(int progress, bool canClaim)
    {
        new TaskRow("Task", engine.Ui.Popups, Symbols.Plus, Symbols.Plus, rewardAmount: 5).Show("Mix", progress, goal: 10);
        Assert.Equal(canClaim, engine.Ui.Find("Task/Claim") is not null);
    }

    [Fact]
    public void Hints_are_not_repeated_and_one_is_never_shown()
    {
        var hints = new LoadingHintController(hintCount: 16);
        var firstHints = Enumerable.Range(0, 15).Select(_ => hints.GetRandomNoRepHint()).ToList();
        Assert.Equal(15, firstHints.Distinct().Count());
        Assert.DoesNotContain("HINT/13", firstHints);
        Assert.NotEqual(firstHints[^1], hints.GetRandomNoRepHint());
    }

    [Fact]
    public void The_main_screen_of_a_visit_shows_only_what_can_be_done_there()
    {
        var buildButton = hub.MainScreen.AddButton(HudPlace.BottomLeft, "Build", Theme.Orange, Symbols.Plus, "BUILD", () => { });
        var returnButton = hub.MainScreen.AddButton(HudPlace.BottomLeft, "Return", Theme.Blue, Symbols.Left, "BUILD", () => { }, isShownAtHome: false, isShownOnVisits: true);
        hub.SetVisitingUI("Wise", lvl: 12, userID: "id");
        Assert.Equal((false, true, false), (buildButton.Active, returnButton.Active, hub.coinCounter.Active));
        hub.SetStandardUI();
        Assert.Equal((true, false, true), (buildButton.Active, returnButton.Active, hub.coinCounter.Active));
    }
}
