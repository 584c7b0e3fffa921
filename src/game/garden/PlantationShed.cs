namespace Wendmoor.Garden;

/// <summary>Leans beside the garden, and tells when that opens.</summary>
sealed class PlantationShed : SuperObjectWithVisiting
{
    protected override void OnClick()
    {
        if (UIController.Current is { IsDrawerOpen: true } hub) hub.CloseDrawers();
        else if (AllFeatures.Of<MedicinalGarden>().Garden is not { IsOpened: true }) Plantation.Announce();
    }
}
