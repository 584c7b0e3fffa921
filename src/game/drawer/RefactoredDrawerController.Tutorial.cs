namespace Wendmoor.Drawer;

// Lets the tutorial guide the player to one type of object. During this time, the player can't switch to another tab.
public sealed partial class RefactoredDrawerController
{
    string? currentTutorialMachine;

    public bool InTutorialMode { get; set; }
    public bool InPatioTutorialMode { get; set; }

    bool IsGuidedByTutorial => InTutorialMode || InPatioTutorialMode;

    /// <summary>Starts or stops guiding the player to one type of object. Players who have switched the tutorial off aren't guided.</summary>
    public void SetDrawerTutorialMode(bool tutorialModeOn, string? targetMachineTag)
    {
        InTutorialMode = tutorialModeOn && TutorialStatus.ShowTutorials;
        currentTutorialMachine = InTutorialMode ? targetMachineTag : null;
        ShowTutorialTarget();
    }

    public void SetDrawerPatioMode(bool patioModeOn)
    {
        InPatioTutorialMode = patioModeOn && TutorialStatus.ShowTutorials;
        ShowTutorialTarget();
    }

    /// <summary>If the drawer is open, shows the object to which the tutorial is guiding the player.</summary>
    void ShowTutorialTarget()
    {
        list.IsLocked = false;
        if (!IsVisible || !IsGuidedByTutorial) return;
        Engine.Current.Input.IgnoreNextDoubleClick();
        ShowAreaTab();
    }

    Rotations? FindFocusedType() =>
        InTutorialMode ? ItemsBySubTab.Values.SelectMany(static items => items).FirstOrDefault(type => type.infos.Tag == currentTutorialMachine)
        : InPatioTutorialMode ? FindFirstOwnedDeco() : null;

    /// <summary>Returns the first type of decoration in the drawer that the player has in storage, or null if there is none.</summary>
    public Rotations? FindFirstOwnedDeco() => Enumerable.Range(0, MaxSubTabs).SelectMany(subTab => GetSubTabItems(plan.DecorationTab, subTab))
        .FirstOrDefault(static type => BaseGameState.StoredObjects.GetValueOrDefault(type.infos.Tag) > 0);

    public void OpenDrawer()
    {
        if (TutorialStatus.ShowTutorials && !IsVisible) ToggleVisible();
    }

    public void CloseDrawer()
    {
        if (TutorialStatus.ShowTutorials && IsVisible) ToggleVisible();
    }

    public static bool ObjectAlreadyBuilt(string tag) => BaseGameState.BuildedObjects.ContainsKey(tag);
    public static bool ObjectAlreadyFinishedBuilding(string tag) =>
        AreaMapController.Map?.FindRotatableObject(tag)?.state is RotatableObject.State.waitingForUser or RotatableObject.State.working;
    public static bool ObjectAlreadyUnwrapped(string tag) => AreaMapController.Map?.FindRotatableObject(tag)?.state == RotatableObject.State.working;
    public static bool NumberOfDecorationsBuilt(int num) => AreaMapController.Map?.allDecorationsOnMap.Count >= num;
}
