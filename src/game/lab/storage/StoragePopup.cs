using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Shows the contents of the medicine storage and of the elixir tank, each on its own tab.</summary>
public sealed class StoragePopup : UIElement
{
    const int Columns = 3, FirstLevelWithUpgrades = 4;
    const float CellWidth = 140, CellHeight = 124, Gap = 10, Inset = 6, BoardOffset = 68;

    Label AmountText = null!;
    Element emptyMessage = null!;
    Picture emptyStorePicture = null!;
    ProgressBar AmountIndicator = null!;
    ScrollView scrollRect = null!;
    Button UpgradeButton = null!;
    PopupBookmark[] tabs = [];
    bool isElixirTank;

    static ElixirContainer? GetStorageBuilding(bool isElixirTank) =>
        (isElixirTank ? GameState.Get().ElixirTank : GameState.Get().ElixirStore) as ElixirContainer;

    protected override void Build()
    {
        const float titleHeight = 62, tabsHeight = 62;
        var sheet = MakeFrame(520, 578, "STORAGE_TITLE", titleHeight: titleHeight + tabsHeight);
        var row = new Element("Tabs", Frame) { Layout = Layout.Row(8) }.FillWidthAtTop(70, titleHeight - 4, 30);
        tabs = [new PopupBookmark("Storage", row, Icons.Bottle(Palette.Coral), "CURE_STORAGE_U", 210),
            new PopupBookmark("Tank", row, Icons.Flask, "CREATE_OFFER_TITLE_TANK", 210)];
        tabs[0].Clicked = () => SetTabVisible(0);
        tabs[1].Clicked = () => SetTabVisible(1);
        sheet.Style = ShopStyle.Wall;
        AmountText = new Label("Amount", sheet, Theme.Heading).FillWidthAtTop(26, 12, 24);
        AmountIndicator = new ProgressBar("Bar", sheet).FillWidthAtTop(22, 42, 40);
        scrollRect = new ScrollView("Contents", sheet) { Surface = ShopStyle.Wall.Face }.Fill(20, 76, 20, 84);
        scrollRect.Content.Layout = Layout.Grid(Columns, Gap, padding: Inset);
        emptyMessage = new Element("Empty", sheet).Centre(Anchor.Middle, 340, 230);
        emptyStorePicture = new Picture("Store", emptyMessage).Pin(Anchor.Top, 220, 190);
        new Label("Info", emptyMessage, Theme.BodyText) { Wraps = true }.WithTextKey("STORAGE_EMPTY").FillWidthAtBottom(50, 0, 0);
        UpgradeButton = new Button("Upgrade", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = ButtonUpgrade, ClickedWhileDisabled = ButtonUpgrade }
            .WithTextKey("UPGRADE_U").Pin(Anchor.Bottom, 230, 56, y: -14);
    }

    public void Open(bool isElixirTank)
    {
        this.isElixirTank = isElixirTank;
        if (GetStorageBuilding(isElixirTank) is not { } store) return;
        AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(store.position + new Vector2i(2, 2), time: 1, BlockUser: false, tweakZoom: false,
            finalZoom: 7);
        ShowState();
        scrollRect.ScrollPosition = 0;
        Show();
    }

    public void SetTabVisible(int index)
    {
        if (GetActualTab() != index) Open(index == 1);
    }

    public int GetActualTab() => isElixirTank ? 1 : 0;

    protected override void ShowState()
    {
        if (GetStorageBuilding(isElixirTank) is not { } store) return;
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetBookmarkSelected(i == GetActualTab());
        ShowAmount(AmountText, AmountIndicator, store);
        UpgradeButton.Active = store.actualLvl < store.GetMaxLevel();
        UpgradeButton.IsDisabled = Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithUpgrades;
        emptyStorePicture.Model = store.GetModelName() ?? "";
        var stock = GameState.Get().EnumerateResourcesMedRef()
            .Where(entry => entry.Value > 0 && entry.Key.IsUnlocked() && entry.Key.IsMedicineForTankElixir() == isElixirTank).ToArray();
        emptyMessage.Active = stock.Length == 0;
        scrollRect.Content.ShowContents(stock, FillList);
    }

    internal static void ShowAmount(Label text, ProgressBar bar, ElixirContainer store)
    {
        text.Text = Texts.Get("PATTERN/COLON", Texts.Get(store is ElixirTank ? "CREATE_OFFER_TITLE_TANK" : "CURE_STORAGE_U"),
            $"{store.actualAmount}/{store.maximumAmount}");
        bar.Value = (float)store.actualAmount / store.maximumAmount;
        bar.Colours = store.actualAmount >= store.maximumAmount ? Theme.Red : Theme.Green;
    }

    static void FillList(Element list, KeyValuePair<MedicineRef, int>[] stock)
    {
        foreach (var (medicine, amount) in stock) AddEntry(list, medicine, amount);
        // The shelf boards are drawn behind the medicines.
        for (var row = (list.Children.Count + Columns - 1) / Columns - 1; row >= 0; row--)
        {
            var board = ShopStyle.AddShelf(list)
                .Pin(Anchor.TopLeft, Columns * (CellWidth + Gap) - Gap, 24, Inset, Inset + row * (CellHeight + Gap) + BoardOffset);
            board.IgnoresLayout = true;
            board.SiblingIndex = 0;
        }
    }

    static void AddEntry(Element list, MedicineRef medicine, int amount)
    {
        var tile = new Element(medicine.ToString(), list).Sized(CellWidth, CellHeight);
        new Icon("Icon", tile, MedicineIcons.Of(medicine)).Pin(Anchor.TopLeft, 68, 68, 12, 6);
        new Label("Amount", tile, Theme.Bold(20)) { Text = $"{amount}" }.Pin(Anchor.TopLeft, 56, 30, 80, 28);
        // Many elixirs differ only in their colour, and some players can't tell the colours apart, so the names are shown as well.
        new Label("Name", tile, Theme.Body(15)) { Wraps = true, IsTextAtTop = true }.WithTextKey(medicine.Entry.Name).FillWidthAtBottom(36, 0, 2);
        tile.PointerDown = _ =>
        {
            if (medicine.type == MedicineType.BasePlant) FloraTooltip.Open(medicine);
            else TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: true);
        };
    }

    public void ButtonUpgrade()
    {
        if (GetStorageBuilding(isElixirTank) is not { } store) return;
        if (Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithUpgrades)
        {
            MessageController.instance?.ShowMessage(isElixirTank ? Toast.TankGrowsLater : Toast.StorageGrowsLater);
            return;
        }
        Exit(hidePopupWithShowMainUI: false);
        UIController.get.Popup<StorageUpgradePopUp>().Open(() => UpgradeConfetti.Show(store), isElixirTank);
    }
}
