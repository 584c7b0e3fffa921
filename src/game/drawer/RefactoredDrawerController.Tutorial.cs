namespace Wendmoor.Drawer;

// The tutorial leads the player to one type; meanwhile the tabs don't answer, and the list stays at that.
public sealed partial class RefactoredDrawerController
{
    string? currentTutorialMachine;

    public bool InTutorialMode { get; set; }
    public bool InPatioTutorialMode { get; set; }

    bool IsLedByTutorial => InTutorialMode || InPatioTutorialMode;

    /// <summary>Whoever wants no guide any more is led nowhere, and has all shelves again.</summary>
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

    /// <summary>Also whoever looks at another shelf just then: he couldn't leave that any more.</summary>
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

    /// <summary>The first decoration in the player's storage.</summary>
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
