namespace Wendmoor.Lab;

/// <summary>Tells the player that the medicine storage or the elixir tank is full, and offers to upgrade it.</summary>
public sealed class StorageFullPopUp : UIElement
{
    Label storageInfo = null!;
    Picture MachineImage = null!;
    bool isTank;

    /// <summary>Whether opening this popup hides an open panel over the map instead of closing the panel.</summary>
    public bool preserveHover { get; set; }

    protected override void Build()
    {
        var sheet = MakeFrame(500, 412);
        var well = new Panel("Well", sheet, Theme.PictureWell) { BlocksPointer = false }.FillWidthAtTop(172, 16, 16).AddGlow();
        MachineImage = new Picture("Store", well).Centre(Anchor.Middle, 190, 190);
        storageInfo = new Label("Info", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtBottom(56, -82, 34);
        new Button("Upgrade", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = UpgradeStorage }.WithTextKey("UPGRADE_U")
            .Pin(Anchor.Bottom, 230, 56, y: -14);
    }

    public void Open(bool isTank, Action? whenDone = null)
    {
        this.isTank = isTank;
        MachineImage.Model = StorageBuilding?.GetModelName() ?? "";
        storageInfo.Text = Texts.Get(isTank ? "TANK_FULL_INFO" : "STORAGE_FULL_INFO");
        Title = Texts.Get(isTank ? "TANK_FULL_TITLE" : "STORAGE_FULL_TITLE");
        Show(preservesHovers: preserveHover, whenDone: whenDone);
    }

    ProductionRotatable? StorageBuilding => (isTank ? Game.Instance.gameState().ElixirTank : Game.Instance.gameState().ElixirStore) as ProductionRotatable;

    public void UpgradeStorage()
    {
        Exit(hidePopupWithShowMainUI: false);
        var store = StorageBuilding;
        UIController.get.Popup<StorageUpgradePopUp>().Open(store is null || store.map.VisitingMode ? null : () => UpgradeConfetti.Show(store), isTank);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        preserveHover = false;
        base.Exit(hidePopupWithShowMainUI);
    }
}
