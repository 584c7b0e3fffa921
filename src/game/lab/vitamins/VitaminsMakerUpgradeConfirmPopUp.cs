namespace Wendmoor.Lab;

/// <summary>Sells the next level of a vitamin glass for tools and positive energy.</summary>
public sealed class VitaminsMakerUpgradeConfirmPopUp : BaseUpgradeConfirmPopup
{
    public override UIElementType uiElementType => UIElementType.vitaminMakerUpgradeConfirmation;

    protected override EconomySource diamondSpendEconomySource => EconomySource.MissingResourcesVitaminsMaker;
    protected override EconomySource addResourceEconomySource => EconomySource.VitaminsMakerUpgrade;

    public void Open(VitaminCollectorModel model, Action onUpgrade)
    {
        var level = model.collectorLevel;
        var tools = model.GetAmountOfSpecialItemForUpgrade();
        Title = Texts.Get(model.med.Entry.Name);
        Info = Texts.Get("UPGRADE_VIT_COLLECTOR_LEVEL", model.nextLevel);
        Open(() =>
        {
            model.Upgrade();
            SoundsController.Instance.PlayObjectUpgrade();
            onUpgrade();
        }, [.. model.GetMedicinesForUpgrade().Select(tool => new MedicineCardModel(tools, tool)),
            new PositiveEnergyCardModel(model.GetAmountOfPositiveEnergyForUpgrade())],
            isPossible: () => model.collectorLevel == level);
    }
}
