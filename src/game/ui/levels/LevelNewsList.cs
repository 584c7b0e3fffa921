using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Lists the gifts for a level and what the level unlocks.</summary>
public sealed class LevelNewsList : ScrollView
{
    const int Columns = 4, MaxGiftsInOneRow = 6;
    const float TileWidth = 132, TileHeight = 108, GiftHeight = 100, Gap = 10;

    readonly HashSet<string> unlockedItems = [];
    Element gifts = null!, news = null!, singleUnlocks = null!;

    public LevelNewsList(string name, SceneObject parent) : base(name, parent) => Content.Layout = Layout.Column(10, new Insets(0, 8, 0, 10));

    /// <summary>Lists the new rooms of the maternity ward. Each row shows a waiting room and its labour room.</summary>
    public void Show(IReadOnlyList<Rotations> unlockedMachines, string introductionKey)
    {
        Clear();
        new Label("Words", Content, Theme.Body(17)) { Wraps = true }.WithTextKey(introductionKey).Sized(Columns * (TileWidth + Gap) - Gap, 48);
        gifts = AddSection("Gifts", "YOUR_GIFTS", Layout.Grid(Columns, Gap));
        news = AddSection("News", "AREAS/MATERNITY_CLINIC", Layout.Column(10));
        foreach (var type in unlockedMachines)
            if (type.infos is ShopRoomInfo { depeningRoom: ShopRoomInfo labourRoom } room && unlockedItems.Add(room.Tag))
                new LevelUpUnlockChain(room.Tag, news).SetMaternityChain(room, labourRoom);
        news.Parent!.Active = news.Children.Count > 0;
    }

    public void Show(int level, IReadOnlyList<MedicineRef> unlockedMedicines, IReadOnlyList<Rotations> unlockedMachines)
    {
        Clear();
        gifts = AddSection("Gifts", "YOUR_GIFTS", Layout.Grid(Columns, Gap));
        news = AddSection("News", "NEW_IN_HOSPITAL", Layout.Column(10));
        LevelUpNewFeature.AddFor(level, news);
        if (level == 2) AddPanacea();
        foreach (var medicine in unlockedMedicines) AddChain(medicine.Entry);
        singleUnlocks = new Element("Unlocks", news) { Layout = Layout.Grid(Columns, Gap), AutoSize = AutoSize.Both, Active = false };
        foreach (var type in unlockedMachines)
            if (type.infos is ShopRoomInfo info) AddObjectType(info);
        if (level >= 3)
            foreach (var tag in (string[])["ProbTab", "2xBedsRoom"])
                if (GameData.Current.ObjectInfos.Find(tag) is { } info && GetMaxAmount(info, level) != GetMaxAmount(info, level - 1)) AddObjectType(info);
        if (level >= 3)
            foreach (var sign in GameData.Current.SignsAndFlags.signs)
                if (sign.unlockLevel == level)
                    AddTile(sign.signName, sign.Picture, Texts.Get("SIGN_FOR_LEVELUP"), Texts.Get("HOSPITAL_POPUP_TITLE"),
                        Texts.Get(level < SignsAndFlags.GalleryLevel ? sign.signNameKey : "HOSPITAL_SIGN_TOOLTIP_DESC"));
        news.Parent!.Active = news.Children.Any(static child => child.Active);
    }

    public void Clear()
    {
        foreach (var old in Content.Children.ToArray()) old.Destroy();
        unlockedItems.Clear();
        ScrollPosition = 0;
    }

    /// <summary>Returns a height that is at most <paramref name="availableHeight"/>. If possible, no row is cut off at this height.</summary>
    public float GetHeightWithin(float availableHeight)
    {
        var contentHeight = ContentHeight;
        if (contentHeight <= availableHeight) return contentHeight;
        // The popup may still be growing or shrinking, so convert the positions to its final size.
        var list = Content.Area;
        var rows = gifts.Children.Concat(news.Children.SelectMany(row => row == singleUnlocks ? row.Children : Enumerable.Repeat(row, 1)));
        return rows.Select(row => (((Element)row).Area.Bottom - list.Y) * contentHeight / list.Height + 2).Where(bottom => bottom <= availableHeight)
            .DefaultIfEmpty(availableHeight).Max();
    }

    /// <summary>Makes a section with a heading and an element for the content, and returns that element. The section is hidden at first.</summary>
    Element AddSection(string name, string textKey, Layout layout)
    {
        var section = new Element($"{name} section", Content) { Layout = Layout.Column(8), AutoSize = AutoSize.Both, Active = false };
        _ = new SectionHeading("Heading", section, textKey);
        return new Element(name, section) { Layout = layout, AutoSize = AutoSize.Both };
    }

    void AddChain(MedicineDatabaseEntry medicine)
    {
        if (!LevelUpUnlockChain.ShouldShow(medicine) || !unlockedItems.Add(medicine.Name)) return;
        // The machine and the room are part of the medicine's row, so they don't need tiles of their own.
        if (medicine.ProducedInTag is { } machine) unlockedItems.Add(machine);
        if (medicine.DoctorRoomTag is { } room) unlockedItems.Add(room);
        new LevelUpUnlockChain(medicine.reference.ToString(), news).SetChain(medicine);
    }

    void AddPanacea()
    {
        unlockedItems.UnionWith(["ProbTab", GameData.Current.Medicines.cures[0].medicines[1].Name]);
        new LevelUpUnlockChain("Panacea", news).SetPanaceaChain();
    }

    void AddObjectType(ShopRoomInfo info)
    {
        if (info.ComingSoonTextKey is null && unlockedItems.Add(info.Tag))
            AddTile(info.Tag, info.ShopImage, Texts.Get(info.ShopTitle), Texts.Get(info.ShopTitle), Texts.Get(info.ShopDescription));
    }

    void AddTile(string name, string picture, string label, string title, string description)
    {
        singleUnlocks.Active = true;
        new PictureTile(name, singleUnlocks, Theme.Tile, PictureTile.CreatePicture(picture), label, TileWidth, TileHeight).PointerDown = _ =>
            TextTooltip.Open(title, description);
    }

    static int GetMaxAmount(ShopRoomInfo info, int level) => info.MaxAmountOnLVL.Length == 0 ? info.multipleMaxAmount : info.GetMaxAmountOnLvl(level);

    // Gifts ---------------------------------------------------------------------------------------------------------------

    public void AddGift(Gift gift)
    {
        if (gift.Amount <= 0) return;
        var tile = AddGift(GetTileName(gift), gift.Medicine is { } given ? PictureTile.CreatePicture(given) : new Icon("Picture", parent: null, GetIcon(gift.Type)),
            $"+ {Texts.FormatNumber(gift.Amount)}");
        if (gift.Medicine is { } medicine) tile.PointerDown = _ => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: true);
        else if (gift.Type == ResourceType.PositiveEnergy)
            tile.PointerDown = _ => TextTooltip.Open(Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY"), Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
    }

    static string GetTileName(Gift gift) => gift.Medicine?.ToString() ?? gift.Type.ToString();

    /// <summary>Returns where a gift is shown, or the middle of the list if the gift isn't visible.</summary>
    public Vector2? GetPosition(Gift gift)
    {
        var list = Area;
        return gifts?.Find(GetTileName(gift)) is Element tile && tile.Area.Centre is var position && list.Contains(position) ? position : list.Centre;
    }

    public PictureTile AddGift(string name, Element picture, string label)
    {
        gifts.Parent!.Active = true;
        var tile = new PictureTile(name, gifts, Theme.HighlightedTile, picture, label, TileWidth, GiftHeight,
            label.StartsWith('+') ? Theme.HighlightedText : Theme.Bold(Theme.MinTextSize, Theme.HighlightedTextColour));
        LayOutGifts();
        return tile;
    }

    /// <summary>If there are only a few gifts, puts them all into one row, so that the news below them is visible too.</summary>
    void LayOutGifts()
    {
        const float rowWidth = Columns * (TileWidth + Gap);
        var columns = gifts.Children.Count is > Columns and <= MaxGiftsInOneRow and var giftCount ? giftCount : Columns;
        gifts.Layout = Layout.Grid(columns, Gap);
        foreach (var gift in gifts.Children) ((Element)gift).Size = new(rowWidth / columns - Gap, GiftHeight);
    }

    /// <summary>Lets all tiles pop up one by one, the gifts first.</summary>
    /// <param name="maxSeconds">The maximum number of seconds between the first and the last tile.</param>
    public IEnumerator<float> PopIn(float delay, float maxSeconds)
    {
        const float TileInterval = 0.15f;
        Element[] tiles = [.. gifts.Children.Concat(news.Children.SelectMany(
            row => row == singleUnlocks || row is LevelUpUnlockChain ? row.Children : Enumerable.Repeat(row, 1))).OfType<Element>()];
        foreach (var tile in tiles)
        {
            tile.Alpha = 0;
            tile.Pivot = Anchor.Middle;
        }
        yield return Routines.Seconds(delay);
        foreach (var tile in tiles)
        {
            if (tile.IsDestroyed) yield break;
            tile.Animate(Durations.PopupIn, t => (tile.Zoom, tile.Alpha) = (t, 1), Ease.OutBack, channel: nameof(tile.Zoom));
            if (tile.Parent == gifts) SoundsController.Instance.PlayPopUp();
            yield return Routines.Seconds(MathF.Min(TileInterval, maxSeconds / tiles.Length));
        }
    }

    /// <summary>Scrolls to the end of the list and back, to show what is further down.</summary>
    public IEnumerator<float> ScrollToEndAndBack()
    {
        if (ScrollRange <= 0) yield break;
        yield return Routines.Seconds(0.8f);
        ScrollTo(ScrollRange, seconds: 1);
        yield return Routines.Seconds(1);
        ScrollTo(0, seconds: 1);
    }

    static IconArt GetIcon(ResourceType type) => type switch
    {
        ResourceType.Coin => Icons.Coin,
        ResourceType.Diamonds => Icons.Diamond,
        ResourceType.Exp => Icons.Star,
        ResourceType.PositiveEnergy => Icons.Energy,
        _ => Icons.Gift,
    };

    /// <summary>Scrolls from the end of the list to its beginning, so that the player doesn't miss anything.</summary>
    public void ScrollUpEffect()
    {
        _ = Area;
        if (ScrollRange > 0) this.Animate(seconds: 2, t => NormalisedPosition = 1 - t, channel: nameof(ScrollPosition));
    }
}
