using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Describes a vitamin glass, shows what its next level brings, and has a button for upgrading it.</summary>
public sealed class VitamineCollectorInfoPopup : UIElement
{
    Label StoryText = null!, shortInfoText = null!;
    VitaminGlass glass = null!;
    Label CapacityText = null!, currentLevelText = null!, nextLevelText = null!, fromCapacityNumber = null!,
        toCapacityNumber = null!, fromCollectRateNumber = null!, toCollectRateNumber = null!;
    Icon MedicineImage = null!;
    VitaminCollectorModel? model;
    Action? onSuccess;

    public override UIElementType uiElementType => UIElementType.vitamineCollectorInfo;

    protected override void Build()
    {
        var sheet = MakeFrame(680, 484);
        glass = new VitaminGlass("Glass", sheet).Pin(Anchor.TopLeft, 132, 216, 34, 24);
        MedicineImage = new Icon("Vitamin", glass) { HasWhiteRim = true }.Centre(Anchor.Middle, 70, 70, 0, -8);
        CapacityText = new Label("Amount", glass, Theme.Outlined(28, Theme.TextColour)).FillWidthAtBottom(34, -12, 4);
        StoryText = new Label("Story", sheet, Theme.BodyText) { Wraps = true }.Pin(Anchor.TopLeft, 190, 66, 6, 252);
        shortInfoText = new Label("Info", sheet, Theme.SmallText) { Wraps = true, Align = Align.Left }.Pin(Anchor.TopRight, 420, 52, -20, 14);
        (currentLevelText, nextLevelText) = AddRow("Level", Icons.GoldStar, captionKey: "", y: 72);
        (fromCapacityNumber, toCapacityNumber) = AddRow("Capacity", Icons.Flask, "VITAMINS/HOLDS", y: 156);
        (fromCollectRateNumber, toCollectRateNumber) = AddRow("Rate", Icons.Clock, "VITAMINS/PER_HOUR", y: 240);
        new Button("Upgrade", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = Upgrade }.WithTextKey("UPGRADE_U").Pin(Anchor.Bottom, 240, 56, y: -14);

        (Label From, Label To) AddRow(string name, IconArt icon, string captionKey, float y)
        {
            var row = new Panel(name, sheet, Theme.BlueTile).Pin(Anchor.TopRight, 420, 74, -20, y);
            new Icon("Icon", row, icon).Pin(Anchor.Left, 42, 42, 14);
            var numbers = new Element("Numbers", row).Fill(66, captionKey.Length > 0 ? 28 : 0, 10, 0);
            if (captionKey.Length > 0) new Label("What", row, Theme.SmallText) { Align = Align.Left }.WithTextKey(captionKey).Pin(Anchor.TopLeft, 330, 22, 72, 9);
            var from = new Label("From", numbers, Theme.Bold(20)) { Align = Align.Left }.Pin(Anchor.Left, 130, 36, 6);
            new Icon("Arrow", numbers, Symbols.Right) { Recolour = Theme.Blue.Face }.Pin(Anchor.Left, 26, 26, 146);
            return (from, new Label("To", numbers, Theme.Bold(23, Theme.GoodTextColour)) { Align = Align.Left }.Pin(Anchor.Left, 150, 38, 190));
        }
    }

    /// <param name="onSuccess">Called after an upgrade, when this popup has closed.</param>
    public void Open(VitaminCollectorModel model, Action? onSuccess)
    {
        StopListening();
        this.model = model;
        this.onSuccess = onSuccess;
        model.capacityChanged += OnCapacityChanged;
        var vitamin = model.med.Entry;
        Title = Texts.Get(vitamin.Name);
        StoryText.Text = Texts.Get(vitamin.StoryKey);
        MedicineImage.Art = MedicineIcons.Of(model.med);
        shortInfoText.Text = Texts.Get("UPGRADE_VIT_ANY", Texts.Get(vitamin.Name));
        glass.Show(model.med, model.maxCapacity);
        currentLevelText.Text = Texts.Get("VIP_UPGRADE/LEVEL", model.collectorLevel);
        nextLevelText.Text = Texts.Get("VIP_UPGRADE/LEVEL", model.nextLevel);
        fromCapacityNumber.Text = $"{model.maxCapacity}";
        toCapacityNumber.Text = $"{model.GetNextLevelMaxCapacity()}";
        fromCollectRateNumber.Text = $"{(int)model.FillRatio}/H";
        toCollectRateNumber.Text = $"{(int)model.GetNextLevelFillRatio()}/H";
        ShowAmount();
        Show(preservesHovers: true);
    }

    void OnCapacityChanged(float fill, float current, int max, int producedAmount, MedicineRef vitamin,
        int timeToDrop, VitaminCollectorModel.VitaminSource source) => ShowAmount();

    void ShowAmount()
    {
        glass.Show(model!.GetNormalizedFill());
        CapacityText.Text = $"{model.ReadyCount}/{model.maxCapacity}";
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsVisible) glass.UpdateAnimation(Engine.Current.Clock.Delta);
    }

    void Upgrade()
    {
        if (model is not { } glassModel) return;
        UIController.get.Popup<VitaminsMakerUpgradeConfirmPopUp>().Open(glassModel, () =>
        {
            var celebrate = onSuccess;
            Exit();
            // Wait until this popup has closed, because it would hide the celebration.
            Routines.RunAfter(Durations.PopupOut, () => celebrate?.Invoke());
        });
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        StopListening();
        base.Exit(hidePopupWithShowMainUI);
    }

    protected override void OnDestroyed() => StopListening();

    void StopListening()
    {
        if (model is not null) model.capacityChanged -= OnCapacityChanged;
        model = null;
        onSuccess = null;
    }
}
