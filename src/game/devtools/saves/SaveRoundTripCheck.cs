using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using Wendmoor.TownEvents;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Checks whether any data is lost when a hospital is saved and loaded. At regular intervals and at new steps of the tutorial, it saves the
/// hospital, discards everything, loads the hospital, saves it again, and logs an error for each field that has changed.
/// </summary>
public static partial class SaveRoundTripCheck
{
    static readonly FieldInfo[] Fields = typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public);

    // After this many checks, nine out of ten are skipped, because loading a large hospital takes a long time. Each check also restarts the
    // current lesson of the tutorial, so a long lesson would otherwise never end.
    const int ChecksBeforeSlowdown = 60, LessonChecksBeforeSlowdown = 4;

    // A popup that a click has opened appears within this many steps.
    const int StepsUntilPopup = 6;

    // These fields change even if nothing happens.
    static readonly string[] TimeFields = [nameof(Save.saveDateTime), nameof(Save.GameplayTimer)];

    // These fields may change, because an interrupted lesson begins again at an earlier step.
    static readonly string[] LessonFields = [nameof(Save.TutorialStepTag), nameof(Save.MaternityTutorialStepTag)];

    public static void Start() => Routines.Run(KeepChecking(), tag: typeof(SaveRoundTripCheck), realTime: true);

    static IEnumerator<float> KeepChecking()
    {
        const int TicksPerCheck = 6;
        var lastContent = "";
        var tickCount = 0;
        var lastCheckedStep = StepTag.None;
        var previousStep = StepTag.None;
        // The checks are counted separately for each step of the tutorial, because loading the hospital may lead back to an earlier step.
        Dictionary<StepTag, int> checkCounts = [];
        while (true)
        {
            yield return Routines.Seconds(SavePriorities.MinimumSaveInterval / (float)TicksPerCheck - 2.5f * Engine.StepSeconds);
            // Wait until all clicks have been handled. Otherwise, a popup could open for an object that this check has just discarded.
            for (var quietSteps = 0; quietSteps < StepsUntilPopup; quietSteps = Engine.Current.Input.IsPlayerActive ? 0 : quietSteps + 1)
                yield return Routines.NextFrame;
            var isRegularCheck = ++tickCount % TicksPerCheck == 0;
            var currentStep = TutorialStatus.ShowTutorials ? TutorialStatus.Runner.CurrentStepTag : StepTag.None;
            if (currentStep != previousStep && currentStep != StepTag.None) CloseAll();
            previousStep = currentStep;
            if (!IsSafeToReload() || currentStep == StepTag.None && IsUnwrapping()) continue;
            if (currentStep == lastCheckedStep && !isRegularCheck) continue;
            lastCheckedStep = currentStep;
            var count = checkCounts[currentStep] = checkCounts.GetValueOrDefault(currentStep) + 1;
            if (count > (currentStep == StepTag.None ? ChecksBeforeSlowdown : LessonChecksBeforeSlowdown) && count % 10 != 0) continue;
            if (SaveSynchronizer.Instance.UpdateRecord() is not { } record || !BaseGameState.saveFilePrepared) continue;
            var before = ToTexts(record);
            var content = string.Join('\n', before.Where(static field => !TimeFields.Contains(field.Key)).Select(static field => field.Value));
            if (content == lastContent) continue;
            lastContent = content;
            Log.Info($"Checking whether a save loses anything, at {currentStep}");
            ReloadHospital(record);
            var after = ToTexts(SaveSynchronizer.Instance.UpdateRecord()!);
            foreach (var (name, text) in before)
                if (after[name] != text && !LessonFields.Contains(name)) Log.Error($"A save loses something: {name} was {text} and loads as {after[name]}");
        }
    }

    /// <summary>
    /// Whether the player is at home and isn't using anything that would be lost when the hospital is loaded again, such as a popup or a carried
    /// object.
    /// </summary>
    static bool IsSafeToReload() =>
        Engine.Current.Scenes.IsLoaded && !Engine.Current.Ui.Focus.IsVisible && AreaMapController.Map is { DraggedObject: null, VisitingMode: false }
        && AreaMapController.HomeMapLoaded
        && (UIController.Current is not { } hub
            || !hub.isAnyPopupActive() && hub.ActiveHover is null && !hub.IsDrawerOpen && hub.ObjectivesPanel is not { IsSlidIn: true });

    /// <summary>
    /// Whether an object that the player has tapped is about to be unwrapped. Loading the hospital at that moment would leave it wrapped, and an
    /// automated play wouldn't tap it again.
    /// </summary>
    static bool IsUnwrapping() => AreaMapController.Map is { } map
        && (map.ExternalRooms.Any(static building => building.IsUnwrapping) || map.AllObjects.Any(static placedObject => placedObject.IsUnwrapping));

    /// <summary>Closes all popups, panels and drawers, so that the hospital can be checked at the beginning of each step of the tutorial.</summary>
    static void CloseAll()
    {
        if (UIController.Current is not { } hub || AreaMapController.Map is not { DraggedObject: null, VisitingMode: false }) return;
        hub.ExitAllPopUps(ignoreUpdateRewardPopup: true);
        hub.CloseActiveHover();
        hub.CloseDrawers();
        hub.ObjectivesPanel?.Collapse();
    }

    /// <summary>Discards the hospital and loads the given record in its place.</summary>
    internal static void ReloadHospital(Save record)
    {
        var map = AreaMapController.Map!;
        var text = SaveLoadController.ToJson(record);
        var town = AllFeatures.Get<TownEventsFeature>();
        var wasWaitingToShowStand = town.IsWaitingToShowStand;
        // The player's data is cleared, and a new hospital is loaded first. Otherwise, fields that the loading code forgets would keep their old values.
        ResetPlayer(BaseGameState.Current!);
        BaseGameState.StoredObjects.Clear();
        map.ReloadGame(SaveLoadController.GenerateDefaultSave(), visitingMode: false, reloadGameState: true);
        map.ReloadGame(SaveLoadController.FromJson(text), visitingMode: false, reloadGameState: true);
        // After loading, the camera would move to the town's stand if there is something new. Cancel this if it was only caused by loading.
        if (!wasWaitingToShowStand) town.CancelShowingStand();
    }

    static void ResetPlayer(BaseGameState player)
    {
        var newPlayer = Activator.CreateInstance(player.GetType());
        for (var type = player.GetType(); type != typeof(Component); type = type.BaseType!)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!field.FieldType.IsAssignableTo(typeof(Delegate))) field.SetValue(player, field.GetValue(newPlayer));
    }

    internal static Dictionary<string, string> ToTexts(Save record) => Fields.ToDictionary(static field => field.Name, field =>
        field.Name == nameof(Save.Cases) ? IgnoreBoxMoves(record.Cases)
            : IgnorePatientMoves(JsonSerializer.Serialize(field.Name.EndsWith("ObjectsData", StringComparison.Ordinal)
                ? SortLines((List<string>?)field.GetValue(record)) : field.GetValue(record))));

    // Boxes that were in the courier's car are at the depot after loading.
    static string IgnoreBoxMoves(string? text) => text?.Replace("?!", "?", StringComparison.Ordinal) ?? "";

    // Loading changes the order of the objects, so the lines are sorted before they are compared. An empty list of rewards is equivalent to none.
    static IEnumerable<string>? SortLines(List<string>? lines) => lines?.Select(RemoveEmptyRewards).Order(StringComparer.Ordinal);

    // Removes differences that loading may cause. After loading, the first patient in the queue is already checking in, and mothers who were
    // walking to a room have arrived. The exact positions of patients in front of the desk are ignored, and so are those of patients who are
    // strolling, walking to a doctor's waiting area or have been called in by a doctor, because they may leave a new building site as soon as
    // they have been loaded.
    static string IgnorePatientMoves(string text) =>
        MotherPosition().Replace(MovablePatient().Replace(text.Replace("!GTR!WaitnQueue!0", "!RCIS!3", StringComparison.Ordinal), "A!$1"), "$1")
        .Replace("!GTWR!", "!WFSTD!", StringComparison.Ordinal).Replace("!GTLR!", "!IL!", StringComparison.Ordinal)
        .Replace("!RTWR!", "!B!", StringComparison.Ordinal);

    [GeneratedRegex(@"A\(\d+,\d+\)!(GTR!WaitnQueue|RCIS|WARS|WAS|GTDR|WIDRS)")]
    private static partial Regex MovablePatient();

    [GeneratedRegex(@"(\d+WaitingRoom\w+)!\(\d+,\d+\)")]
    private static partial Regex MotherPosition();

    static string RemoveEmptyRewards(string line)
    {
        var end = line.IndexOf(';') is >= 0 and var separator ? separator : line.Length;
        return end > 0 && line[end - 1] == '/' ? line.Remove(end - 1, 1) : line;
    }
}
