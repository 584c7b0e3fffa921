using System.Numerics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Map;

/// <summary>Adds commands for automated plays, such as "print objects" and "furnish".</summary>
static class MapPlayCommands
{
    public static void AddCommands(AreaMapController map)
    {
        var plays = PlayVocabulary.Current;
        plays.AddTarget("object", line => FindPosition(map, line.ReadWord("an object, such as BlueDoc#1")));
        plays.AddTarget("plot", line =>
            (map.Ground.Object.Get<SaleSigns>()?.SignPositions ?? []).Skip(line.ReadInt("a plot's number") - 1).Cast<Vector3?>().FirstOrDefault()
            ?? throw new PlayFailure("there aren't that many plots for sale"));
        plays.AddPrintCommand("reminders", static _ => LocalNotificationController.Instance.GetPlannedNotifications());
        plays.AddPrintCommand("objects", _ => NumberObjects(map).Select(entry => $"{entry.Name} {entry.Object.position} {entry.Object.actualRotation} {entry.Object.state}"));
        plays.AddPrintCommand("day", static _ =>
            [BaseGameState.Current is GameState player
                ? $"{ServerTime.time.GetServerTime():yyyy-MM-dd}: level {player.hospitalLevel}, {player.GetCoinAmount()} coins, "
                + $"{player.PatientsCount.PatientsCuredCountDoctor} cured by doctors, {player.PatientsCount.PatientsCuredCountBed} in beds, "
                + $"{player.PatientsCount.PatientsCountDischarged} sent home" : ""]);
        DevTools.Pacing.SimulatedPlayer.AddCommands(plays);
        plays.AddCommand("furnish", line =>
        {
            if (line.ReadWord("a sample's name") is not "late-game" and var other) throw new PlayFailure($"there is no sample hospital \"{other}\"");
            map.PlaceSampleObjects();
        });
    }

    static IEnumerable<(string Name, RotatableObject Object)> NumberObjects(AreaMapController map)
    {
        var counts = new Dictionary<string, int>();
        foreach (var rotatable in map.AllObjects)
        {
            counts[rotatable.Tag] = counts.GetValueOrDefault(rotatable.Tag) + 1;
            yield return ($"{rotatable.Tag}#{counts[rotatable.Tag]}", rotatable);
        }
    }

    static Vector3 FindPosition(AreaMapController map, string name)
    {
        if (NumberObjects(map).FirstOrDefault(entry => entry.Name == name).Object is not { } found)
            // Buildings on the site are named after their class.
            return map.Ground.Object.GetAllInChildren<SuperObject>(includeInactive: true)
                .FirstOrDefault(building => $"{building.GetType().Name}#1" == name)?.Object.WorldPosition
                ?? throw new PlayFailure($"there is no \"{name}\" on the map");
        return new Vector3(found.position.x + found.HalfSize.x, 0.4f, found.position.y + found.HalfSize.y);
    }
}
