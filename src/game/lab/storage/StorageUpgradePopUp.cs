using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>
/// Enlarges the medicine storage or the elixir tank in exchange for three kinds of tools. An upgrade from level 5, for example, costs five of
/// each. Missing tools can be bought with diamonds.
/// </summary>
public sealed class StorageUpgradePopUp : UIElement
{
    static readonly int[] storageToolIDs = [0, 1, 2], tankToolIDs = [4, 5, 6];

    readonly UpgradeItemUI[] items = new UpgradeItemUI[3];
    Label UpdateText = null!, AmountText = null!;
    ProgressBar AmountIndicator = null!;
    Button UpgradeButton = null!;
    Action? onUpgrade;
    bool isElixirTank;

    static GameState Player => GameState.Get();
    ElixirContainer? StorageBuilding => (isElixirTank ? Player.ElixirTank : Player.ElixirStore) as ElixirContainer;
    MedicineRef GetTool(int itemID) => new(MedicineType.Special, (isElixirTank ? tankToolIDs : storageToolIDs)[itemID]);

    protected override void Build()
    {
        var sheet = MakeFrame(600, 480, "UPGRADE_U");
        sheet.Style = ShopStyle.Wall;
        UpdateText = new Label("Info", sheet, Theme.NameText).FillWidthAtTop(34, 12, 24);
        AmountText = new Label("Amount", sheet, Theme.Heading).FillWidthAtTop(24, 50, 24);
        AmountIndicator = new ProgressBar("Bar", sheet).FillWidthAtTop(20, 78, 120);
        var row = new Element("Tools", sheet) { Layout = Layout.Row(14, along: Align.Centre) }.FillWidthAtTop(204, 110, 20);
        for (var i = 0; i < items.Length; i++)
        {
            var itemID = i;
            items[i] = new UpgradeItemUI($"Tool {i + 1}", row) { BuyClicked = () => BuyMissing(itemID) };
        }
        ShopStyle.AddShelf(sheet).FillWidthAtTop(24, 306, 12);
        UpgradeButton = new Button("Upgrade", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = Upgrade }
            .WithTextKey("UPGRADE_U").Pin(Anchor.Bottom, 230, 56, y: -14);
    }

    public void Open(Action? onUpgrade, bool isElixirTank)
    {
        this.onUpgrade = onUpgrade;
        this.isElixirTank = isElixirTank;
        UpgradeButton.IsInteractive = true;
        ActualizeInfo();
        Show();
    }

    public void ActualizeInfo()
    {
        if (StorageBuilding is not { } store) return;
        UpgradeButton.IsInteractive = store.actualLvl < store.GetMaxLevel();
        ShowState();
    }

    // Players who need diamonds for a tool are sent to the shop, where some packs contain tools.
    protected override void ShowState()
    {
        if (StorageBuilding is not { } store) return;
        var canUpgrade = store.actualLvl < store.GetMaxLevel();
        UpdateText.Text = canUpgrade ? Texts.Get(isElixirTank ? "INCREASE_TANK" : "INCREASE_STORAGE", store.GetAmountOnLevel(atNextLevel: true)) : Texts.Get("MAX");
        StoragePopup.ShowAmount(AmountText, AmountIndicator, store);
        UpgradeButton.IsDisabled = !canUpgrade;
        var neededAmount = canUpgrade ? store.actualLvl : store.actualLvl - 1;
        for (var i = 0; i < items.Length; i++)
        {
            var tool = GetTool(i);
            var availableAmount = canUpgrade ? Player.GetCureCount(tool) : neededAmount;
            items[i].Show(Texts.Get(tool.Entry.Name), MedicineIcons.Of(tool), $"{availableAmount}/{neededAmount}", availableAmount >= neededAmount, tool.Entry.diamondPrice * (neededAmount - availableAmount));
        }
    }

    public void Upgrade()
    {
        if (!IsVisible || StorageBuilding is not { } store || store.actualLvl >= store.GetMaxLevel()) return;
        UpgradeButton.IsInteractive = false;
        var level = store.actualLvl;
        var missing = Enumerable.Range(0, items.Length).Select(GetTool).Where(tool => Player.GetCureCount(tool) < level)
            .Select(tool => (level - Player.GetCureCount(tool), tool.Entry)).ToArray();
        if (missing.Length > 0)
        {
            UIController.get.Popup<BuyResourcesPopUp>().Open(new MissingResources(medicines: missing) { IsStillNeeded = () => store.actualLvl == level },
                onBought: ActualizeInfo, onResigned: () => UpgradeButton.IsInteractive = true);
            return;
        }
        for (var i = 0; i < items.Length; i++) Player.GetCure(GetTool(i), level, EconomySource.StorageUpgrade);
        SoundsController.Instance.PlayObjectUpgrade();
        store.Upgrade(byLevel: 1);
        Exit();
        onUpgrade?.Invoke();
    }

    public void BuyMissing(int itemID)
    {
        if (StorageBuilding is not { } store) return;
        var tool = GetTool(itemID);
        var level = store.actualLvl;
        var needed = level - Player.GetCureCount(tool);
        if (needed <= 0) return;
        new DiamondOffer(tool.Entry.diamondPrice * needed, EconomySource.MissingResourcesStorage)
        {
            Item = tool,
            IsValid = () => store.actualLvl == level && level - Player.GetCureCount(tool) == needed,
            Deliver = () =>
            {
                Player.Give(new Gift(tool, needed), EconomySource.StorageUpgrade);
                ActualizeInfo();
            },
        }.Buy(this);
    }
}
