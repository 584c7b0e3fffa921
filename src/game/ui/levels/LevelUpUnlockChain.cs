namespace Wendmoor.SimpleUI;

/// <summary>Shows how something new fits into the game, such as a medicine between the machine that makes it and the disease that it cures.</summary>
public sealed class LevelUpUnlockChain : Element
{
    public const float TileWidth = 160, Height = 116, Gap = 28;

    public LevelUpUnlockChain(string name, SceneObject parent) : base(name, parent)
    {
        Layout = Platform.Ui.Layout.Row(Gap, along: Align.Centre);
        Size = new(3 * TileWidth + 2 * Gap, Height);
    }

    public static bool ShouldShow(MedicineDatabaseEntry medicine) => medicine.reference.type is not (MedicineType.Special or MedicineType.Fake)
        && GameData.Current.ObjectInfos.Find(medicine.ProducedInTag)?.ComingSoonTextKey is null;

    public void SetChain(MedicineDatabaseEntry medicine)
    {
        if (GameData.Current.ObjectInfos.Find(medicine.ProducedInTag) is { } machine) Add(machine, IsMachineNew(machine));
        var reference = medicine.reference;
        Add("Medicine", PictureTile.CreatePicture(reference), medicine.Name, IsMedicineNew(medicine))
            .PointerDown = _ => TextTooltip.Open(reference, cures: false, producedIn: true, showProductionTime: true);
        if (medicine.Disease is { } disease)
            Add("Disease", PictureTile.CreatePicture(disease.DiseasePicSmall), disease.Name, isNew: true).PointerDown = _ => TextTooltip.Open(disease, reference);
        else if (GameData.Current.ObjectInfos.Find(medicine.DoctorRoomTag) is { } room) Add(room, isNew: true);
    }

    /// <summary>Shows that the first elixir is made from the collector's panacea at a test tube table.</summary>
    public void SetPanaceaChain()
    {
        Add("Collector", PictureTile.CreatePicture("PanCollector"), "PANACEA_COLLECTOR_TITLE", isNew: false)
            .PointerDown = _ => TextTooltip.Open(Texts.Get("PANACEA_COLLECTOR_TITLE"), Texts.Get("PANACEA_COLLECTOR_INFO_SHORT_TEXT"));
        Add("Table", PictureTile.CreatePicture("ProbTab"), "SHOP_TITELS/TEST_TUBE_TABLE", isNew: false)
            .PointerDown = _ => TextTooltip.Open(Texts.Get("SHOP_TITELS/TEST_TUBE_TABLE"), Texts.Get("SHOP_DESCRIPTIONS/TEST_TUBE_TABLE"));
        var elixir = GameData.Current.Medicines.cures[0].medicines[1];
        Add("Medicine", PictureTile.CreatePicture(elixir.reference), elixir.Name, isNew: true)
            .PointerDown = _ => TextTooltip.Open(elixir.reference, cures: false, producedIn: true, showProductionTime: true);
    }

    public void SetMaternityChain(ShopRoomInfo room, ShopRoomInfo labourRoom)
    {
        Add(room, isNew: true);
        Add(labourRoom, isNew: true);
    }

    static int Level => Game.Instance.gameState().GetHospitalLevel();

    public static bool IsMachineNew(ShopRoomInfo machine) => machine.unlockLVL >= Level;
    public static bool IsMedicineNew(MedicineDatabaseEntry medicine) => medicine.minimumLevel >= Level;

    void Add(ShopRoomInfo info, bool isNew) => Add(info.Tag, PictureTile.CreatePicture(info.ShopImage), info.ShopTitle, isNew)
        .PointerDown = _ => TextTooltip.Open(Texts.Get(info.ShopTitle), Texts.Get(info.ShopDescription));

    PictureTile Add(string name, Element picture, string titleKey, bool isNew)
    {
        var isFirst = Children.Count == 0;
        var tile = new PictureTile(name, this, Theme.BlueTile, picture, Texts.Get(titleKey), TileWidth, Height);
        if (isNew) tile.NewBadge.Text = Texts.Get("NEW");
        // The arrow is in the gap before the tile, and overlaps the tiles on both sides.
        if (!isFirst)
            new Button("Arrow", tile, Theme.Green) { IsRound = true, Icon = Symbols.Right, IconSize = 18, BlocksPointer = false }
                .Centre(Anchor.Left, 34, 34, -Gap / 2);
        return tile;
    }
}
