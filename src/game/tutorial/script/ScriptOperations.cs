using System.Reflection;
using Wendmoor.Clinics;
using Wendmoor.Drawer;
using Wendmoor.Lab;
using Wendmoor.Maternity;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;

namespace Wendmoor.TutorialSystem;

/// <summary>The operations that steps of the tutorial's script can call by name, either to do something or to check a condition.</summary>
static class ScriptOperations
{
    public sealed record Operation(MethodInfo Method, Func<object?> Target)
    {
        public static implicit operator Operation(Delegate action) => new(action.Method, () => action.Target);

        public object? Invoke(object[] arguments) =>
            Method.IsStatic ? Method.Invoke(null, arguments) : Target() is { } target ? Method.Invoke(target, arguments) : null;
    }

    /// <summary>Operations that reward the player for reading a page. The reward is given only once for each page.</summary>
    public static readonly string[] RewardOperations = ["Listen.SubscribeNewspaperRewardDiamond", "Listen.SubscribeNewspaperRewardExp", "GameState.GivePlayerABooster",
        "GameState.GiveMedicineWithAnimation"];

    static readonly Dictionary<string, Delegate> namedOperations = new()
    {
        // Conditions -----------------------------------------------------------------------------------------------------
        ["Is.Standing"] = (string tag) => AreaMapController.Map?.FindRotatableObject(tag) is not null,
        ["Is.Built"] = (string tag) => RefactoredDrawerController.ObjectAlreadyFinishedBuilding(tag),
        ["Is.Unwrapped"] = (string tag) => RefactoredDrawerController.ObjectAlreadyUnwrapped(tag),
        ["Is.Missing"] = (string element) => Engine.Current.Ui.Find(element) is null,
        // Until the player chooses a name, the hospital has a default name.
        ["Is.Named"] = () => GameState.Get().HospitalName is not (null or "" or HospitalNames.Default),
        ["Is.Open"] = (ExternalRoomType building) => FindBuilding(building) is { IsOpened: true },
        ["Is.Renovated"] = (ExternalRoomType building) => FindBuilding(building) is { ExternalHouseState: > EExternalHouseState.waitingForRenew },
        // Also true if the building is finished but hasn't been unwrapped yet.
        ["Is.Finished"] = (ExternalRoomType building) => FindBuilding(building) is { ExternalHouseState: > EExternalHouseState.renewing },
        // Also true if the mother has left her bed again, for example to give birth.
        ["Is.MotherInBed"] = () => Mothers.Current.All.Any(static mother => mother.Tag != MaternityPatientStateTag.GTWR),
        ["Has.Cured"] = (int patients) => GameState.Get().PatientsCount.PatientsCuredCountDoctor >= patients,
        ["Has.CuredInBed"] = (int patients) => GameState.Get().PatientsCount.PatientsCuredCountBed >= patients,
        ["Has.Level"] = (int level) => GameState.Get().LevelReached(level),
        ["Has.Decorations"] = (int count) => RefactoredDrawerController.NumberOfDecorationsBuilt(count),

        // The player -----------------------------------------------------------------------------------------------------
        ["GameState.UnblockPanacea"] = () => GameState.Get().UnblockPanacea(),
        ["GameState.AllowSpawningFirstPatient"] = () => GameState.Get().AllowSpawningFirstPatient(),
        ["GameState.UnblockTreatmentRoomSpawn"] = () => GameState.Get().UnblockTreatmentRoomSpawn(),
        ["GameState.SetTreatmentRoomTutorialMode"] = (bool isOn) => GameState.Get().SetTreatmentRoomTutorialMode(isOn),
        ["GameState.GiveMedicineWithAnimation"] = (MedicineType type, int id, int amount) => GameState.Get().GiveMedicineWithAnimation(type, id, amount),
        ["GameState.GiveMedicineWithAnimationUpToAmount"] = (MedicineType type, int id, int amount) => GameState.Get()
            .GiveMedicineWithAnimationUpToAmount(type, id, amount),
        ["GameState.GivePlayerABooster"] = () => GameState.Get().GivePlayerABooster(),
        ["GameState.GivePlayerFreeVIPMeds"] = () => GameState.Get().GivePlayerFreeVIPMeds(),

        // Puts finished elixirs on the empty probe tables if the player hasn't produced any yet.
        ["Tables.BringReady"] = () =>
        {
            if (GameState.Get().CuresCount.ProducedElixirsCount == 0) foreach (var table in ProbeTableTool.fillable.OfType<ProbeTable>().ToArray())
                table.AddFinishedElixir(new(MedicineType.BaseElixir, 1));
        },

        ["Land.Give"] = (bool isFree) =>
        {
            Map.ExpansionIsFree = isFree;
            if (isFree && TutorialArrowUI.FindAffordableLand(HospitalArea.Clinic) is { } land)
                TutorialUIController.Instance?.ShowIndictator(TutorialArrowUI.GetSignPosition(land), TutorialPointerAnimationType.tap);
        },

        ["Reminders.Allow"] = (bool isWanted) => { if (isWanted) LocalNotificationController.Instance.TurnOnAllNotifications(); },

        // Things and screens ---------------------------------------------------------------------------------------------
        ["Reception.SetClickable"] = (bool isClickable) => Map.reception.SetClickable(isClickable),
        ["Reception.EnableSpawning"] = () => Map.reception.EnableSpawning(),
        ["Drawer.OpenDrawer"] = () => (UIController.Current?.drawer as RefactoredDrawerController)?.OpenDrawer(),
        ["Drawer.CloseDrawer"] = () => (UIController.Current?.drawer as RefactoredDrawerController)?.CloseDrawer(),
        ["Drawer.SetDrawerTutorialMode"] = (string tag) => (UIController.Current?.drawer as RefactoredDrawerController)?.SetDrawerTutorialMode(tutorialModeOn: true, tag),
        ["Drawer.SetDrawerPatioMode"] = (bool isOn) => (UIController.Current?.drawer as RefactoredDrawerController)?.SetDrawerPatioMode(isOn),
        ["Popups.Close"] = () => UIController.Current?.ExitAllPopUps(ignoreUpdateRewardPopup: true),
        ["Hovers.Close"] = () => UIController.Current?.CloseActiveHover(),
        ["Tutorial.SetWiseVisited"] = () => TutorialController.Instance?.SetWiseVisited(),
    };

    static HospitalAreasMapController Map => HospitalAreasMapController.HospitalMap!;

    static ExternalRoom? FindBuilding(ExternalRoomType type) => Map.ExternalRooms.FirstOrDefault(building => building.roomInfo.ExternalRoomType == type);

    public static IReadOnlyDictionary<string, Operation> All { get; } = new Dictionary<string, Operation>(
    [
        .. namedOperations.Select(static operation => KeyValuePair.Create(operation.Key, (Operation)operation.Value)),
        .. GetOperations<TutorialAnimation>("HowTo", static () => TutorialUIController.Instance?.tutorialAnimation),
        .. GetOperations<TutorialMicroscope>("Microscope", static () => TutorialUIController.Instance?.tutorialMicroscope),
        .. GetOperations<HoverUIController>("Hovers", static () => TutorialUIController.Instance?.Hovers),
        .. GetOperations<NotificationListener>("Listen", static () => NotificationListener.Instance),
    ]);

    /// <summary>Returns the public void methods of a component, so that the script can call them.</summary>
    static IEnumerable<KeyValuePair<string, Operation>> GetOperations<T>(string name, Func<T?> getTarget) where T : Component =>
        typeof(T).GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(static method => method is { IsGenericMethod: false, IsSpecialName: false } && method.ReturnType == typeof(void))
            .DistinctBy(static method => method.Name).Select(method => KeyValuePair.Create($"{name}.{method.Name}", new Operation(method, getTarget)));
}
