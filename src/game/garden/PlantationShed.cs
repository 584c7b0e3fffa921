namespace Wendmoor.Garden;

/// <summary>A shed beside the garden, which tells the player when the garden opens.</summary>
sealed class PlantationShed : SuperObjectWithVisiting
{
    protected override void OnClick()
    {
        if (UIController.Current is { IsDrawerOpen: true } hub) hub.CloseDrawers();
        else if (AllFeatures.Of<MedicinalGarden>().Garden is not { IsOpened: true }) Plantation.Announce();
    }
}
