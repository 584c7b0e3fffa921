using System.Globalization;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>Records that had to give way to another one of the same hospital: files in the player's folder, where they can be found.</summary>
public static class GivenUpRecords
{
    const string Folder = "set-aside";

    /// <summary>What the player reads of one.</summary>
    /// <param name="earned">What it has that the other one may lack, as "120 coins, 2 diamonds"; empty where that can't be counted.</param>
    public static string Tell(string earned) =>
        (earned.Length > 0 ? Texts.Get("ELSEWHERE/TEXT_LOST", earned) : Texts.Get("ELSEWHERE/TEXT")) + "\n" + Texts.Get("ELSEWHERE/KEPT", Folder);

    /// <summary>Comes before anything takes the record's place.</summary>
    public static void Keep(Save record)
    {
        var text = SaveLoadController.ToJson(record);
        try
        {
            if (PlayerData.Folder is not { } home) return;
            var name = Path.Combine(FileRights.OwnFolder(Path.Combine(home, Folder)), Name(record));
            var path = $"{name}.json";
            for (var i = 2; File.Exists(path) && File.ReadAllText(path) != text; i++) path = $"{name} ({i}).json";
            File.WriteAllText(path, text);
            Log.Info($"A hospital of level {record.Level} was set aside as {path}.");
        }
        catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
        {
            // It reaches the disk together with what takes its place, or both don't.
            Log.Warning($"A hospital of level {record.Level} is set aside among the preferences: {refusal.Message}");
            Preferences.SetString($"{record.ID}:{Folder}", text);
        }
    }

    // "2026-03-02 09.15.30 level 14": when it was saved, and what the player remembers of it.
    static string Name(Save record)
    {
        var saved = DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(Math.Max(record.saveDateTime, record.MaternitySaveDateTime), 0, uint.MaxValue));
        return $"{saved.ToOffset(Engine.Current.Clock.Now.Offset).ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture)} level {record.Level}";
    }
}
