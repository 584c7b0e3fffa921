using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>
/// Lets the player choose how many medicines or decorations to hand over. If progress is counted automatically, explains how to contribute
/// instead.
/// </summary>
sealed class GEContributionPanelUI : Panel
{
    /// <summary>The number of seconds between repetitions while a button is held down.</summary>
    const float RepeatInterval = 0.02f;

    readonly Element itemHolder, rewardRow, contributeBox;
    readonly Label stockText, contributionCounterText, hintText;
    readonly Button minusButton, plusButton, contributeButton;
    readonly DragHandle dragHandle;
    GEContributionPanelData? data;
    string? shownPicture;
    int itemsCount;

    public GEContributionPanelUI(SceneObject parent, IDropArea dropArea) : base("Bring", parent, Theme.HighlightedTile)
    {
        var well = new Panel("Well", this, Theme.PictureWell).Pin(Anchor.Left, 96, 96, 14, -1);
        itemHolder = new Element("Thing", well).Fill();
        dragHandle = new DragHandle(well, () => SetAmount(itemsCount + 1)) { DragBegan = _ => DragItem(dropArea) };
        contributeBox = new Element("Choice", this).Fill();
        stockText = new Label("Stock", contributeBox, Theme.Bold(18, Theme.HighlightedTextColour)) { Align = Align.Left }.Pin(Anchor.TopLeft, 240, 30, 126, 12);
        minusButton = new Button("Less", contributeBox, Theme.Blue) { IsRound = true, Icon = Symbols.Minus }.Pin(Anchor.BottomLeft, 52, 52, 122, -16);
        contributionCounterText = new Label("Chosen",
            new Panel("Amount", contributeBox, new PanelStyle(Colour.White, 14) { Border = 2.5f, BorderColour = Theme.HighlightedTile.BorderColour })
            .Pin(Anchor.BottomLeft, 74, 50, 182, -17), Theme.Bold(27)).Fill();
        plusButton = new Button("More", contributeBox, Theme.Blue) { IsRound = true, Icon = Symbols.Plus }.Pin(Anchor.BottomLeft, 52, 52, 264, -16);
        contributeButton =
            new Button("Bring now", contributeBox, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = Contribute }.WithTextKey("EVENTS/BRING");
        hintText = new Label("How", this, Theme.Body(19, Theme.HighlightedTextColour)) { Wraps = true, Align = Align.Left };
        rewardRow = new Element("Pays", this) { Layout = Layout.Row(5, along: Align.Centre) };
        AutoRepeat.AddTo(minusButton, () => SetAmount(itemsCount - 1), RepeatInterval);
        AutoRepeat.AddTo(plusButton, () => SetAmount(itemsCount + 1), RepeatInterval);
    }

    /// <summary>Shows what the player can contribute, and resets the amount that the player has chosen.</summary>
    public void Show(GEContributionPanelData newData)
    {
        data = newData;
        if (shownPicture != newData.picture)
        {
            while (itemHolder.Children.Count > 0) itemHolder.Children[^1].Destroy();
            PictureTile.CreatePicture(shownPicture = newData.picture).Fill(6).SetParent(itemHolder);
        }
        contributeBox.Active = dragHandle.Active = newData.availableAmount is not null;
        // Players who can hand something over now don't need an explanation.
        hintText.Active = newData.availableAmount is null or 0;
        hintText.WithTextKey(newData.hintTerm);
        if (newData.availableAmount is null)
        {
            hintText.Fill(126, 10, 236, 12);
            rewardRow.Pin(Anchor.Right, 190, 44, -22);
        }
        else
        {
            var offsetY = hintText.Active ? 26 : 0;
            hintText.Pin(Anchor.TopRight, 456, 48, -16, 8);
            rewardRow.Pin(Anchor.Middle, 190, 44, 36, offsetY);
            contributeButton.Pin(Anchor.Right, 236, hintText.Active ? 54 : 72, -16, offsetY);
        }
        SetAmount(0);
    }

    void SetAmount(int amount)
    {
        if (data is not { availableAmount: var availableAmount }) return;
        itemsCount = Math.Clamp(amount, 0, availableAmount ?? 0);
        stockText.Text = Texts.Get("EVENTS/IN_STOCK", Texts.FormatNumber(availableAmount ?? 0));
        contributionCounterText.Text = $"x{Texts.FormatNumber(itemsCount)}";
        minusButton.IsGrey = itemsCount < 1;
        plusButton.IsGrey = itemsCount >= availableAmount;
        contributeButton.IsGrey = itemsCount < 1;
        while (rewardRow.Children.Count > 0) rewardRow.Children[^1].Destroy();
        // While nothing is chosen, the reward for a single unit is shown.
        var (coins, experience) = data.getReward(Math.Max(1, itemsCount));
        foreach (var (icon, rewardAmount) in new[] { (Icons.Coin, coins), (Icons.Star, experience) })
        {
            if (rewardAmount == 0) continue;
            new Icon("What", rewardRow, icon).Sized(40, 40);
            new Label("Much", rewardRow, Theme.Bold(21, Theme.HighlightedTextColour)) { Text = $"+{Texts.FormatNumber(rewardAmount)}", Align = Align.Left }.Sized(52, 40);
        }
    }

    void Contribute()
    {
        if (itemsCount > 0) data?.contribute(itemsCount);
    }

    void DragItem(IDropArea dropArea)
    {
        if (data is not { availableAmount: > 0 }) dropArea.EndDrag(isDropped: false);
        else DraggedItem.StartDrag(dragHandle, PictureTile.CreatePicture(shownPicture).Centre(Anchor.TopLeft, 84, 84), dropArea,
            () => SetAmount(Math.Max(itemsCount, 1)));
    }

    /// <summary>The picture of an item that the player is dragging in order to hand it over.</summary>
    sealed class DraggedItem(IDropArea dropArea, Action onContribute) : DraggedPicture
    {
        public static void StartDrag(Element source, Element picture, IDropArea dropArea, Action onContribute)
        {
            picture.SetParent(Engine.Current.Ui.Tooltips);
            StartDrag(source, picture, new DraggedItem(dropArea, onContribute) { DragEnded = () => dropArea.EndDrag(isDropped: false) });
        }

        protected override void UpdateDrag()
        {
            if (dropArea.IsOpen) dropArea.SetDragOver(dropArea.IsUnderPointer); else EndDrag();
        }

        protected override void OnDropped()
        {
            if (!dropArea.IsUnderPointer) return;
            dropArea.EndDrag(isDropped: true);
            onContribute();
        }
    }
}

interface IDropArea
{
    /// <summary>Whether the page is still open. The player may have closed it with Escape while dragging something.</summary>
    bool IsOpen { get; }

    bool IsUnderPointer { get; }

    /// <summary>Called while the player is dragging something.</summary>
    void SetDragOver(bool isOver);

    /// <summary>Called when a drag has ended, or couldn't begin because the player has nothing to hand over.</summary>
    void EndDrag(bool isDropped);
}
