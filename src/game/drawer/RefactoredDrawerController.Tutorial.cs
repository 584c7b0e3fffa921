namespace Wendmoor.Drawer;

// Lets the tutorial lead the player to one type. Meanwhile the tabs don't respond, and the list can't be scrolled away from that type.
public sealed partial class RefactoredDrawerController
{
    string? currentTutorialMachine;

    public bool InTutorialMode { get; set; }
    public bool InPatioTutorialMode { get; set; }

    bool IsLedByTutorial => InTutorialMode || InPatioTutorialMode;

    /// <summary>Starts or ends the lesson for a type. If the player has switched the tutorial off, all shelves stay available.</summary>
    public void SetDrawerTutorialMode(bool tutorialModeOn, string? targetMachineTag)
    {
        InTutorialMode = tutorialModeOn && Guides.ShowTutorials;
        currentTutorialMachine = InTutorialMode ? targetMachineTag : null;
        Lead();
    }

    public void SetDrawerPatioMode(bool patioModeOn)
    {
        InPatioTutorialMode = patioModeOn && Guides.ShowTutorials;
        Lead();
    }

    /// <summary>Shows the shelf that the lesson is about, even if the player is looking at another one, because the tabs no longer respond.</summary>
    void Lead()
    {
        list.IsLocked = false;
        if (!IsVisible || !IsLedByTutorial) return;
        Engine.Current.Input.Spend();
        ShowAreaTab();
    }

    Rotations? FocusedType() =>
        InTutorialMode ? Shelves.Values.SelectMany(static shelf => shelf).FirstOrDefault(type => type.infos.Tag == currentTutorialMachine)
        : InPatioTutorialMode ? FindFirstOwnedDeco() : null;

    /// <summary>Returns the first decoration in the player's storage.</summary>
    public Rotations? FindFirstOwnedDeco() => Enumerable.Range(0, MostSubTabs).SelectMany(subTab => Shelf(plan.Decorations, subTab))
        .FirstOrDefault(static type => BaseGameState.StoredObjects.GetValueOrDefault(type.infos.Tag) > 0);

    public void OpenDrawer()
    {
        if (Guides.ShowTutorials && !IsVisible) ToggleVisible();
    }

    public void CloseDrawer()
    {
        if (Guides.ShowTutorials && IsVisible) ToggleVisible();
    }

    public static bool ObjectAlreadyBuilt(string tag) => BaseGameState.BuildedObjects.ContainsKey(tag);
    public static bool ObjectAlreadyFinishedBuilding(string tag) =>
        AreaMapController.Map?.FindRotatableObject(tag)?.state is RotatableObject.State.waitingForUser or RotatableObject.State.working;
    public static bool ObjectAlreadyUnwrapped(string tag) => AreaMapController.Map?.FindRotatableObject(tag)?.state == RotatableObject.State.working;
    public static bool NumberOfDecorationsBuilt(int num) => AreaMapController.Map?.allDecorationsOnMap.Count >= num;
}
