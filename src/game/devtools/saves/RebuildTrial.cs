using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using Wendmoor.TownEvents;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Finds what a save loses. At every look at saving, and at every step of the tutorial, it writes the hospital, throws everything away, loads
/// it, writes it again, and logs an error for each field that has changed.
/// </summary>
public static partial class RebuildTrial
{
    static readonly FieldInfo[] Fields = typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public);

    // After so many looks every tenth must do: a rebuild of a large hospital costs as much as 20 seconds of play, and a lesson that takes its time, as
    // when somebody flies by, would begin anew for ever.
    const int LooksWithoutPause = 60, LooksAtLesson = 4;

    // They count on although nothing happens.
    static readonly string[] Clocks = [nameof(Save.saveDateTime), nameof(Save.GameplayTimer)];

    // A lesson that was left in the middle begins again with an earlier step, and whoever wants no guide walks to the last one.
    static readonly string[] MayGoOnElsewhere = [nameof(Save.TutorialStepTag), nameof(Save.MaternityTutorialStepTag)];

    public static void Begin() => Routines.Run(Watch(), tag: typeof(RebuildTrial), realTime: true);

    static IEnumerator<float> Watch()
    {
        const int GlancesOfLook = 6;
        var (last, glances, looks) = ("", 0, 0);
        var (step, tidied) = (StepTag.None, StepTag.None);
        while (true)
        {
            yield return Routines.RealSeconds(SavePriorities.MinimumSaveInterval / (float)GlancesOfLook - 2.5f * Engine.StepSeconds);
            // What a click opens is there two steps later, and would sell something of the hospital that is thrown away.
            for (var still = 0; still < 2; still = Engine.Current.Input.IsBusy ? 0 : still + 1) yield return Routines.NextFrame;
            var isLook = ++glances % GlancesOfLook == 0;
            var now = Guides.ShowTutorials ? Guides.Engine.CurrentStepTag : StepTag.None;
            if (now != tidied && now != StepTag.None) CloseAll();
            tidied = now;
            if (!IsQuiet()) continue;
            if (now != step) (step, looks) = (now, 0);
            else if (!isLook || ++looks > (now == StepTag.None ? LooksWithoutPause : LooksAtLesson) && looks % 10 != 0) continue;
            if (SaveSynchronizer.Instance.WriteRecord() is not { } record || !BaseGameState.saveFilePrepared) continue;
            var before = Texts(record);
            // A hospital in which nothing has happened has been tried already.
            var news = string.Join('\n', before.Where(static field => !Clocks.Contains(field.Key)).Select(static field => field.Value));
            if (news == last) continue;
            last = news;
            Log.Info($"Trying what a save loses, at {now}");
            Rebuild(record);
            var after = Texts(SaveSynchronizer.Instance.WriteRecord()!);
            foreach (var (name, text) in before)
                if (after[name] != text && !MayGoOnElsewhere.Contains(name)) Log.Error($"A save loses something: {name} was {text} and loads as {after[name]}");
        }
    }

    /// <summary>The player has nothing open, nothing in hand and nothing chosen by key; none of that would come back.</summary>
    static bool IsQuiet() =>
        Engine.Current.Scenes.IsLoaded && !Engine.Current.Ui.Focus.IsVisible && AreaMapController.Map is { Dragged: null, VisitingMode: false }
        && AreaMapController.HomeMapLoaded
        && (UIController.Current is not { } hub
            || !hub.isAnyPopupActive() && hub.ActiveHover is null && !hub.IsDrawerOpen && hub.ObjectivesPanel is not { IsSlidIn: true });

    /// <summary>Each step must go on from wherever the player has left it.</summary>
    static void CloseAll()
    {
        if (UIController.Current is not { } hub || AreaMapController.Map is not { Dragged: null, VisitingMode: false }) return;
        hub.ExitAllPopUps(true);
        hub.CloseActiveHover();
        hub.CloseDrawers();
        hub.ObjectivesPanel?.GoBack();
    }

    /// <summary>Throws the hospital away, and loads this one in its place.</summary>
    internal static void Rebuild(Save record)
    {
        var (map, text, town) = (AreaMapController.Map!, SaveLoadController.ToJson(record), AllFeatures.Of<Town>());
        var isInvited = town.IsInviting;
        // What a reader forgets to read would otherwise still be there: the player becomes a new one, in another hospital.
        Forget(BaseGameState.Running!);
        BaseGameState.StoredObjects.Clear();
        map.ReloadGame(SaveLoadController.GenerateDefaultSave(), visitingMode: false, reloadGameState: true);
        map.ReloadGame(SaveLoadController.FromJson(text), visitingMode: false, reloadGameState: true);
        // Nobody has arrived whom the town's news could wait for.
        if (!isInvited) town.StopInviting();
    }

    static void Forget(BaseGameState player)
    {
        var fresh = Activator.CreateInstance(player.GetType());
        for (var type = player.GetType(); type != typeof(Component); type = type.BaseType!)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!field.FieldType.IsAssignableTo(typeof(Delegate))) field.SetValue(player, field.GetValue(fresh));
    }

    internal static Dictionary<string, string> Texts(Save record) => Fields.ToDictionary(static field => field.Name, field =>
        field.Name == nameof(Save.Cases) ? WithBoxesInPlace(record.Cases) : WithPatientsInPlace(JsonSerializer.Serialize(field.Name.EndsWith("ObjectsData", StringComparison.Ordinal)
            ? Sorted((List<string>?)field.GetValue(record)) : field.GetValue(record))));

    // What was on the courier's car stands at the depot after loading.
    static string WithBoxesInPlace(string? text) => text?.Replace("?!", "?", StringComparison.Ordinal) ?? "";

    // Rooms load after the rest, and a list of rewards that has become empty is as good as none.
    static IEnumerable<string>? Sorted(List<string>? lines) => lines?.Select(WithoutEmptyRewards).Order(StringComparer.Ordinal);

    // Whoever walks up in the queue stands there after loading, the first one at the desk, and who strolls before it anywhere there.
    // A mother between two rooms has arrived.
    static string WithPatientsInPlace(string text) =>
        MotherInPlace().Replace(InPlace().Replace(text.Replace("!GTR!WaitnQueue!0", "!RCIS!3", StringComparison.Ordinal), "A!$1"), "$1")
        .Replace("!GTWR!", "!WFSTD!", StringComparison.Ordinal).Replace("!GTLR!", "!IL!", StringComparison.Ordinal)
        .Replace("!RTWR!", "!B!", StringComparison.Ordinal);

    [GeneratedRegex(@"A\(\d+,\d+\)!(GTR!WaitnQueue|RCIS|WARS)")]
    private static partial Regex InPlace();

    [GeneratedRegex(@"(\d+WaitingRoom\w+)!\(\d+,\d+\)")]
    private static partial Regex MotherInPlace();

    static string WithoutEmptyRewards(string line)
    {
        var end = line.IndexOf(';') is >= 0 and var tail ? tail : line.Length;
        return end > 0 && line[end - 1] == '/' ? line.Remove(end - 1, 1) : line;
    }
}
