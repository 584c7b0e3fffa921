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

    static string Unread(string id) => $"{id}:{Folder}-unread";

    /// <summary>The player shall read this of the hospital, at the next start if the program ends before.</summary>
    public static void Note(string id, string earned) => Preferences.SetString(Unread(id), Tell(earned));

    /// <summary>What nobody has read yet of those of the hospital in play; null when there is nothing.</summary>
    public static string? News => CognitoEntry.SaveID is { } id && Preferences.GetString(Unread(id)) is { Length: > 0 } news ? news : null;

    /// <summary>The player has the news before him, or there are none.</summary>
    public static void ForgetNews()
    {
        Preferences.Delete(Unread(CognitoEntry.SaveID!));
        Preferences.Flush();
    }

    /// <summary>Comes before anything takes the record's place.</summary>
    public static void Keep(Save record)
    {
        if (PlayerData.Folder is null || TryWrite(record)) return;
        // It reaches the disk together with what takes its place, or both don't.
        Preferences.SetString(Waiting(record.ID!), $"{Preferences.GetString(Waiting(record.ID!))}{SaveLoadController.ToJson(record)}\n");
    }

    static string Waiting(string id) => $"{id}:{Folder}";

    /// <summary>Those that found no place in the folder, as on a full disk, try again.</summary>
    public static void BringOut(string id)
    {
        if (Preferences.GetString(Waiting(id)) is not { Length: > 0 } waiting) return;
        try
        {
            if (!waiting.Split('\n', StringSplitOptions.RemoveEmptyEntries).All(static text => TryWrite(SaveLoadController.FromJson(text)))) return;
            Preferences.Delete(Waiting(id));
        }
        catch (UnreadableRecordException problem) { Log.Warning($"A hospital that was set aside stays among the preferences. {problem.Message}"); }
    }

    static bool TryWrite(Save record)
    {
        var text = SaveLoadController.ToJson(record);
        try
        {
            var name = Path.Combine(FileRights.OwnFolder(Path.Combine(PlayerData.Folder!, Folder)), Name(record));
            var path = $"{name}.json";
            for (var i = 2; File.Exists(path) && File.ReadAllText(path) != text; i++) path = $"{name} ({i}).json";
            File.WriteAllText(path, text);
            Log.Info($"A hospital of level {record.Level} was set aside as {path}.");
            return true;
        }
        catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A hospital of level {record.Level} is set aside among the preferences: {refusal.Message}");
            return false;
        }
    }

    // "2026-03-02 09.15.30 level 14": when it was saved, and what the player remembers of it.
    static string Name(Save record)
    {
        var saved = DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(Math.Max(record.saveDateTime, record.MaternitySaveDateTime), 0, uint.MaxValue));
        return $"{saved.ToOffset(Engine.Current.Clock.Now.Offset).ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture)} level {record.Level}";
    }
}
