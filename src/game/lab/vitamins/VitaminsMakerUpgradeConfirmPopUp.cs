namespace Wendmoor.Lab;

/// <summary>Takes tools and positive energy for the next level of a vitamin glass.</summary>
public sealed class VitaminsMakerUpgradeConfirmPopUp : BaseUpgradeConfirmPopup
{
    public override UIElementType uiElementType => UIElementType.vitaminMakerUpgradeConfirmation;

    protected override EconomySource diamondSpendEconomySource => EconomySource.MissingResourcesVitaminsMaker;
    protected override EconomySource addResourceEconomySource => EconomySource.VitaminsMakerUpgrade;

    /// <param name="onUpgrade">Called when the level has been paid for and reached.</param>
    public void Open(VitaminCollectorModel model, Action onUpgrade)
    {
        var (level, tools) = (model.collectorLevel, model.GetAmountOfSpecialItemForUpgrade());
        Title = Texts.Get(model.med.Entry.Name);
        Info = Texts.Get("UPGRADE_VIT_COLLECTOR_LEVEL", model.nextLevel);
        Open(() =>
        {
            model.Upgrade();
            SoundsController.Instance.PlayObjectUpgrade();
            onUpgrade();
        }, [.. model.GetMedicinesForUpgrade().Select(tool => new MedicineCardModel(tools, tool)),
            new PositiveEnergyCardModel(model.GetAmountOfPositiveEnergyForUpgrade())],
            stands: () => model.collectorLevel == level);
    }
}
