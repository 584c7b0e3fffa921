using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>All that a level brings, in one list: the new feature, medicines on their way to the patient, new types, and the gifts.</summary>
public sealed class LevelNewsList : ScrollView
{
    const int Columns = 4;
    const float TileWidth = 126, TileHeight = 108, Space = 10;

    readonly HashSet<string> unlockedItems = [];
    Element singleUnlocks = null!;
    Element? gifts;

    public LevelNewsList(string name, SceneObject parent) : base(name, parent) => Content.Layout = Layout.Column(10, new Insets(0, 10, 0, 10));

    public void Show(int level, IReadOnlyList<MedicineRef> unlockedMedicines, IReadOnlyList<Rotations> unlockedMachines)
    {
        Clear();
        LevelUpNewFeature.AddFor(level, Content);
        foreach (var medicine in unlockedMedicines) AddChain(medicine.Entry);
        if (level == 2) new LevelUpUnlockChain("Panacea", Content).SetPanaceaChain();
        (singleUnlocks, gifts) = (Grid("Unlocks"), Grid("Gifts"));
        foreach (var type in unlockedMachines)
            if (type.infos is ShopRoomInfo info) AddType(info);
        if (level >= 3)
            foreach (var tag in (string[])["ProbTab", "2xBedsRoom"])
                if (GameData.Current.Shop.Find(tag) is { } info && AmountOnLevel(info, level) != AmountOnLevel(info, level - 1)) AddType(info);
    }

    public void Clear()
    {
        foreach (var old in Content.Children.ToArray()) old.Destroy();
        unlockedItems.Clear();
        Scroll = 0;
    }

    Element Grid(string name) => new(name, Content) { Layout = Layout.Grid(Columns, Space), Fits = Fit.Both, Active = false };

    void AddChain(MedicineDatabaseEntry medicine)
    {
        if (!LevelUpUnlockChain.Shows(medicine.reference) || !unlockedItems.Add(medicine.Name)) return;
        // What stands in the row needs no tile of its own.
        if (medicine.ProducedInTag is { } machine) unlockedItems.Add(machine);
        if (medicine.DoctorRoomTag is { } room) unlockedItems.Add(room);
        new LevelUpUnlockChain(medicine.reference.ToString(), Content).SetChain(medicine);
    }

    void AddType(ShopRoomInfo info)
    {
        if (!unlockedItems.Add(info.Tag)) return;
        singleUnlocks.Active = true;
        new NewsTile(info.Tag, singleUnlocks, Theme.Tile, NewsTile.PictureOf(info.ShopImage), Texts.Get(info.ShopTitle), TileWidth, TileHeight, Theme.Bold(14))
            .PointerDown = _ => TextTooltip.Open(Texts.Get(info.ShopTitle), Texts.Get(info.ShopDescription));
    }

    static int AmountOnLevel(ShopRoomInfo info, int level) => info.MaxAmountOnLVL.Length == 0 ? info.multipleMaxAmount : info.GetMaxAmountOnLvl(level);

    // Gifts ---------------------------------------------------------------------------------------------------------------

    public void AddGift(Gift gift)
    {
        if (gift.Amount <= 0) return;
        var tile = AddGift(NameOf(gift), gift.Medicine is { } given ? NewsTile.PictureOf(given) : new Icon("Picture", null, IconOf(gift.Type)), $"+ {Texts.Number(gift.Amount)}");
        if (gift.Medicine is { } medicine) tile.PointerDown = _ => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: true);
        else if (gift.Type == ResourceType.PositiveEnergy)
            tile.PointerDown = _ => TextTooltip.Open(Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY"), Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
    }

    static string NameOf(Gift gift) => gift.Medicine?.ToString() ?? gift.Type.ToString();

    /// <summary>Where a gift is shown; in the middle of the list when it is scrolled away.</summary>
    public Vector2? PlaceOf(Gift gift)
    {
        var list = Area;
        return gifts?.Find(NameOf(gift)) is Element tile && tile.Area.Centre is var place && list.Contains(place) ? place : list.Centre;
    }

    public NewsTile AddGift(string name, Element picture, string label)
    {
        if (gifts!.Children.Count == 0)
        {
            var heading = new Label("Gifts heading", Content, Theme.Heading).Says("YOUR_GIFTS").Sized(400, 24);
            heading.SiblingIndex = gifts.SiblingIndex;
            gifts.Active = true;
        }
        return new NewsTile(name, gifts, Theme.GiftTile, picture, label, TileWidth, TileHeight - 12, label.StartsWith('+') ? Theme.GiftText : Theme.Bold(14, Theme.TextGift));
    }

    static IconArt IconOf(ResourceType type) => type switch
    {
        ResourceType.Coin => Icons.Coin,
        ResourceType.Diamonds => Icons.Diamond,
        ResourceType.Exp => Icons.Star,
        ResourceType.PositiveEnergy => Icons.Energy,
        _ => Icons.Gift,
    };

    /// <summary>Glides from the end of the list to its beginning in two seconds, so that nothing is missed.</summary>
    public void ScrollUpEffect()
    {
        _ = Area;
        if (Range > 0) this.Animate(2, t => NormalisedPosition = 1 - t, channel: nameof(Scroll));
    }
}
