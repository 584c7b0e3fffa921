namespace Wendmoor.Garden;

/// <summary>A shed beside the garden. Until the garden opens, a click on the shed tells the player at which level this will happen.</summary>
sealed class PlantationShed : SuperObjectWithVisiting
{
    protected override void OnClick()
    {
        if (UIController.Current is { IsDrawerOpen: true } hub) hub.CloseDrawers();
        else if (AllFeatures.Get<MedicinalGarden>().Garden is not { IsOpened: true }) Plantation.ShowUnlockLevel();
    }
}
