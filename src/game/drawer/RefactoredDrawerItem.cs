using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Drawer;

/// <summary>
/// A row of the build drawer with one type of object. The player takes out an object by dragging it to the right, clicking it or pressing Enter.
/// </summary>
public sealed class RefactoredDrawerItem : Panel
{
    const string PulseChannel = "new";
    const float TextLeft = 146, TextWidth = 230;

    static readonly PanelStyle AmountStyle = Theme.Well with { Radius = 13 }, FullAmountStyle = AmountStyle with { Face = 0xD8F3CC };

    readonly RefactoredDrawerController drawer;
    readonly Button dragHandle;
    readonly Panel well, amountPill;
    readonly Picture mainImage;
    readonly Icon arrowImage, lockImage, currencyImage;
    readonly Label title, description, priceOrOwnedText, amountText;
    readonly Badge newBadge;
    Rotations? type;
    Vector2 pressPosition;
    bool buildingStarted, isLimitReached;

    public RefactoredDrawerItem(RefactoredDrawerController drawer, Element parent) : base("Item", parent, Theme.Tile)
    {
        this.drawer = drawer;
        this.FillWidthAtTop(0, sideMargin: 12);
        well = new Panel("Well", this, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.Left, 122, 98, 7, -1);
        mainImage = new Picture("Picture", well);
        lockImage = new Icon("Lock", this, Icons.Lock) { HasWhiteRim = true }.Centre(Anchor.Left, 52, 52, 68, -1);
        arrowImage = new Icon("Arrow", well, Symbols.Right) { Recolour = Theme.Green.Face, HasWhiteRim = true }.Centre(Anchor.Right, 32, 32, -2);
        title = new Label("Title", this, Theme.Heading) { Align = Align.Left }.Pin(Anchor.TopLeft, TextWidth, 28, TextLeft, 6);
        description = new Label("Description", this, Theme.SmallText) { Align = Align.Left, Wraps = true, IsTextAtTop = true }.Fill(TextLeft, 34, 10, 38);
        currencyImage = new Icon("Currency", this).Centre(Anchor.BottomLeft, 27, 27, 159, -22);
        priceOrOwnedText = new Label("Price", this) { Align = Align.Left };
        amountPill = new Panel("Amount", this) { BlocksPointer = false }.Pin(Anchor.BottomRight, 50, 26, -10, -9);
        amountText = new Label("Text", amountPill).Fill(4, 0, 4, 0);
        dragHandle = new Button("Hand", this)
        {
            Colours = null, DragAxis = Vector2.UnitX, PointerDown = HandlePress, PointerUp = _ => mainImage.Zoom = 1, Dragged = HandleDrag,
            DragEnded = _ => mainImage.Zoom = 1, Clicked = TakeOutObject,
            ClickedWhileDisabled = ShowWhyLocked, IsDefaultFocus = true,
        }.Fill();
        newBadge = new Badge("New", this) { AnchorMin = Anchor.TopLeft, AnchorMax = Anchor.TopLeft, Offset = new(24, 6) };
    }

    bool CanBuild { get; set; }

    public void Initialize(Rotations rotations, int currentLevel, bool shouldBeBadged)
    {
        var info = (ShopRoomInfo)rotations.infos;
        var offer = new BuildOffer(info, currentLevel);
        isLimitReached = offer.State == BuildOffer.ItemBuildState.UnlockedCantBuild;
        // An object in the player's storage can be placed even if its type isn't available yet.
        var isComingSoon = info.ComingSoonTextKey is not null && offer.numberStored < 1 && !isLimitReached;
        type = rotations;
        Name = info.Tag;
        CanBuild = offer.State == BuildOffer.ItemBuildState.CanBuild && !isComingSoon;
        var isLocked = offer.State == BuildOffer.ItemBuildState.Locked || isComingSoon;
        lockImage.Art = isComingSoon ? Icons.Clock : Icons.Lock;
        dragHandle.IsDisabled = !CanBuild;
        // If the drawer was opened to show one object, keyboard navigation starts there.
        dragHandle.IsDefaultFocus = drawer.SearchedTag is null || drawer.SearchedTag == info.Tag;
        var isSearched = CanBuild && drawer.SearchedTag == info.Tag;
        Style = isLocked ? Theme.LockedTile : isSearched ? Theme.HighlightedTile : Theme.Tile;
        mainImage.Model = info.ShopImage;
        mainImage.Zoom = 1;
        well.IsGrey = isLocked;
        lockImage.Active = isLocked;
        arrowImage.Active = CanBuild;
        // Pictures of rooms get more space.
        var pictureSize = BuildableModels.Find(info.Tag) is { Style: not null } ? 114 : 105;
        mainImage.Centre(Anchor.Middle, pictureSize, pictureSize, -5);
        title.Text = Texts.Get(info.ShopTitle);
        title.Style = isLocked ? Theme.Bold(18, Theme.SoftTextColour) : Theme.Heading;
        var unavailableReason = isComingSoon || CanBuild ? info.ComingSoonTextKey : currentLevel >= info.unlockLVL && !isLimitReached
            ? info.MissingBuildingTextKey
            : null;
        description.Text = Texts.Get(unavailableReason ?? info.ShopDescription);
        description.Style = unavailableReason is null ? Theme.SmallText : Theme.Body(15, Theme.HighlightedTextColour);
        newBadge.Text = shouldBeBadged && CanBuild ? Texts.Get("NEW") : "";
        Engine.Current.Ui.Motions.Stop(mainImage, PulseChannel);
        if (isSearched || shouldBeBadged && CanBuild) PulsePicture();
        amountPill.Active = offer.HasLimit && !isComingSoon;
        var possession = CanBuild ? info.GetPossession(drawer.ShownArea) : Possession.None;
        if (isComingSoon) ReplacePriceWith(Texts.Get("COMING_SOON"), Theme.Bold(16, Theme.SoftTextColour));
        else if (possession == Possession.Ready) ReplacePriceWith(Texts.Get("DRAWER/READY_TO_USE"), Theme.Bold(16, Theme.GoodTextColour));
        else ShowPrice(info, offer);
        if (possession == Possession.InUse)
        {
            priceOrOwnedText.Text = "";
            currencyImage.Art = Symbols.Check;
            currencyImage.Recolour = Theme.GoodTextColour;
        }
        amountPill.Style = isLimitReached ? FullAmountStyle : AmountStyle;
        amountText.Text = $"{offer.numberBuilt}/{offer.maxNumberOnThisLevel}";
        amountText.Style = Theme.Bold(15, isLimitReached ? Theme.GoodTextColour : Theme.SoftTextColour);
    }

    void PulsePicture() => mainImage.Animate(seconds: 1.4f, t => mainImage.Zoom = 1 + 0.06f * MathF.Sin(t * MathF.PI), channel: PulseChannel).Finished = () =>
    {
        if (drawer.IsVisible) PulsePicture();
    };

    void ShowPrice(ShopRoomInfo info, BuildOffer offer)
    {
        var isForSale = CanBuild && offer.numberStored < 1;
        (priceOrOwnedText.Text, priceOrOwnedText.Style) = offer.State switch
        {
            BuildOffer.ItemBuildState.Locked when info.MissingBuildingTextKey is not null && info.CurrentLevel >= info.unlockLVL => ("", Theme.SmallText),
            BuildOffer.ItemBuildState.Locked => (Texts.Get("UNLOCKS_AT", info.unlockLVL), Theme.Bold(16, Theme.SoftTextColour)),
            // No text is needed, because the row also shows the number of objects and the limit.
            BuildOffer.ItemBuildState.UnlockedCantBuild => ("", Theme.SmallText),
            _ when !isForSale => (Texts.Get("DRAWER/OWNED", offer.numberStored), Theme.Bold(16, Theme.GoodTextColour)),
            _ when info.isFree && offer.GetItemCost() == 0 => (Texts.ToCapitals(Texts.Get("FREE")), Theme.Bold(19, Theme.GoodTextColour)),
            _ => (Texts.FormatNumber(offer.GetItemCost()), Theme.Bold(19, CanAfford(offer) ? Theme.TextColour : Theme.BadTextColour)),
        };
        currencyImage.Active = isForSale && !(info.isFree && offer.GetItemCost() == 0);
        currencyImage.Art = offer.costsDiamonds ? Icons.Diamond : Icons.Coin;
        currencyImage.Recolour = null;
        PositionPrice();
    }

    static bool CanAfford(BuildOffer offer)
    {
        var player = Game.Instance.gameState();
        return offer.GetItemCost() <= (offer.costsDiamonds ? player.GetDiamondAmount() : player.GetCoinAmount());
    }

    void ReplacePriceWith(string text, TextStyle style)
    {
        priceOrOwnedText.Text = text;
        priceOrOwnedText.Style = style;
        currencyImage.Active = false;
        PositionPrice();
    }

    void PositionPrice()
    {
        var leftMargin = currencyImage.Active ? 32 : 0;
        var rightMargin = amountPill.Active ? 54 : 0;
        priceOrOwnedText.Pin(Anchor.BottomLeft, TextWidth - leftMargin - rightMargin, 32, TextLeft + leftMargin, -8);
    }

    void HandlePress(Vector2 position)
    {
        pressPosition = position;
        buildingStarted = false;
        Engine.Current.Ui.Motions.Stop(mainImage, PulseChannel);
        mainImage.Zoom = CanBuild ? 1.12f : 0.94f;
    }

    void HandleDrag(Vector2 position)
    {
        if (!CanBuild || buildingStarted || position.X <= pressPosition.X + drawer.DragThreshold || type is null) return;
        buildingStarted = true;
        // The length of the drag is measured from the threshold, even if the pointer has already moved far beyond it.
        DrawerDraggableItem.StartDragging(dragHandle, drawer, type, Engine.Current.Ui.ToPixels(pressPosition + new Vector2(drawer.DragThreshold, 0)));
    }

    void ShowWhyLocked() => BaseGameState.Display.ShowMessage(Texts.Get("PATTERN/COLON", title.Text,
        isLimitReached ? Texts.Get("DRAWER/BUILT") : priceOrOwnedText.Text.Length > 0 ? priceOrOwnedText.Text : description.Text));

    void TakeOutObject()
    {
        if (CanBuild && type is not null) drawer.StartCarrying(type);
    }
}
