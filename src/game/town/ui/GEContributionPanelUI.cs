using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>
/// Lets the player choose how many medicines or decorations to hand over. If progress is counted automatically, explains how to contribute
/// instead.
/// </summary>
sealed class GEContributionPanelUI : Panel
{
    /// <summary>The time between two changes of the amount while a button is held down, in seconds.</summary>
    const float Pace = 0.02f;

    readonly Element wantedPlace, pays, contributeBox;
    readonly Label stock, contributionCounterText, hint;
    readonly Button minusButton, plusButton, contributeButton;
    readonly DragHandle hand;
    GEContributionPanelData? data;
    string? shown;
    int itemsCount;

    public GEContributionPanelUI(SceneObject parent, IGiftStage stage) : base("Bring", parent, Theme.GiftTile)
    {
        var well = new Panel("Well", this, Theme.PictureWell).Pin(At.Left, 96, 96, 14, -1);
        wantedPlace = new Element("Thing", well).Fill();
        hand = new DragHandle(well, () => Choose(itemsCount + 1)) { DragBegan = _ => TakeInHand(stage) };
        contributeBox = new Element("Choice", this).Fill();
        stock = new Label("Stock", contributeBox, Theme.Bold(18, Theme.TextGift)) { Align = Align.Left }.Pin(At.TopLeft, 240, 30, 126, 12);
        minusButton = new Button("Less", contributeBox, Theme.Blue) { IsRound = true, Icon = Signs.Minus }.Pin(At.BottomLeft, 52, 52, 122, -16);
        contributionCounterText = new Label("Chosen",
            new Panel("Amount", contributeBox, new PanelStyle(Colour.White, 14) { Border = 2.5f, BorderColour = Theme.GiftTile.BorderColour })
            .Pin(At.BottomLeft, 74, 50, 182, -17), Theme.Bold(27)).Fill();
        plusButton = new Button("More", contributeBox, Theme.Blue) { IsRound = true, Icon = Signs.Plus }.Pin(At.BottomLeft, 52, 52, 264, -16);
        contributeButton =
            new Button("Bring now", contributeBox, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = Bring }.Says("EVENTS/BRING");
        hint = new Label("How", this, Theme.Body(19, Theme.TextGift)) { Wraps = true, Align = Align.Left };
        pays = new Element("Pays", this) { Layout = Layout.Row(5, along: Align.Centre) };
        Held.Make(minusButton, () => Choose(itemsCount - 1), Pace);
        Held.Make(plusButton, () => Choose(itemsCount + 1), Pace);
    }

    /// <summary>Shows the data. This always resets the amount that the player has chosen.</summary>
    public void Show(GEContributionPanelData news)
    {
        data = news;
        if (shown != news.picture)
        {
            while (wantedPlace.Children.Count > 0) wantedPlace.Children[^1].Destroy();
            NewsTile.PictureOf(shown = news.picture).Fill(6).SetParent(wantedPlace);
        }
        contributeBox.Active = hand.Active = news.available is not null;
        // Players who can hand something over now don't need an explanation.
        hint.Active = news.available is null or 0;
        hint.Says(news.hintTerm);
        if (news.available is null)
        {
            hint.Fill(126, 10, 236, 12);
            pays.Pin(At.Right, 190, 44, -22);
        }
        else
        {
            var below = hint.Active ? 26 : 0;
            hint.Pin(At.TopRight, 456, 48, -16, 8);
            pays.Pin(At.Middle, 190, 44, 36, below);
            contributeButton.Pin(At.Right, 236, hint.Active ? 54 : 72, -16, below);
        }
        Choose(0);
    }

    void Choose(int amount)
    {
        if (data is not { available: var available }) return;
        itemsCount = Math.Clamp(amount, 0, available ?? 0);
        stock.Text = Texts.Get("EVENTS/IN_STOCK", Texts.Number(available ?? 0));
        contributionCounterText.Text = $"x{Texts.Number(itemsCount)}";
        (minusButton.Grey, plusButton.Grey, contributeButton.Grey) = (itemsCount < 1, itemsCount >= available, itemsCount < 1);
        while (pays.Children.Count > 0) pays.Children[^1].Destroy();
        // While nothing is chosen, the reward for a single unit is shown.
        var (coins, experience) = data.pays(Math.Max(1, itemsCount));
        foreach (var (icon, much) in new[] { (Icons.Coin, coins), (Icons.Star, experience) })
        {
            if (much == 0) continue;
            new Icon("What", pays, icon).Sized(40, 40);
            new Label("Much", pays, Theme.Bold(21, Theme.TextGift)) { Text = $"+{Texts.Number(much)}", Align = Align.Left }.Sized(52, 40);
        }
    }

    void Bring()
    {
        if (itemsCount > 0) data?.contribute(itemsCount);
    }

    void TakeInHand(IGiftStage stage)
    {
        if (data is not { available: > 0 }) stage.Leave(isBrought: false);
        else Gift.Take(hand, NewsTile.PictureOf(shown).Centre(At.TopLeft, 84, 84), stage, () => Choose(Math.Max(itemsCount, 1)));
    }

    /// <summary>The picture of an item that the player is dragging in order to hand it over.</summary>
    sealed class Gift(IGiftStage stage, Action bring) : DraggedPicture
    {
        public static void Take(Element source, Element picture, IGiftStage stage, Action bring)
        {
            picture.SetParent(Engine.Current.Ui.Tooltips);
            Take(source, picture, new Gift(stage, bring) { Ended = () => stage.Leave(isBrought: false) });
        }

        protected override void Moved()
        {
            if (stage.IsOpen) stage.Await(stage.IsUnderPointer); else PutAway();
        }

        protected override void Dropped()
        {
            if (!stage.IsUnderPointer) return;
            stage.Leave(isBrought: true);
            bring();
        }
    }
}

/// <summary>The area where the player can drop the items to hand over.</summary>
interface IGiftStage
{
    /// <summary>Whether the page is still open. Escape may have closed it while the player is dragging something.</summary>
    bool IsOpen { get; }

    bool IsUnderPointer { get; }

    /// <summary>Called while the player is dragging something.</summary>
    /// <param name="isNear">Whether the pointer is over this area.</param>
    void Await(bool isNear);

    /// <summary>Called when the player has stopped dragging, or if there was nothing to drag.</summary>
    void Leave(bool isBrought);
}
