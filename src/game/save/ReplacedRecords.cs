using System.Globalization;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Records that were replaced by another record of the same hospital. They are kept as files in the player's folder, where the player can find
/// them.
/// </summary>
public static class ReplacedRecords
{
    const string Folder = "set-aside";

    /// <param name="lostProgress">What the player may lose with the replaced record, such as "120 coins, 2 diamonds"; can be empty.</param>
    public static string CreateMessage(string lostProgress) =>
        (lostProgress.Length > 0 ? Texts.Get("ELSEWHERE/TEXT_LOST", lostProgress) : Texts.Get("ELSEWHERE/TEXT")) + "\n" + Texts.Get("ELSEWHERE/KEPT", Folder);

    static string GetMessageKey(string id) => $"{id}:{Folder}-unread";

    /// <summary>Stores the message about a replaced record until the player has seen it, even if the program is restarted before that.</summary>
    public static void StoreMessage(string id, string lostProgress) => Preferences.SetString(GetMessageKey(id), CreateMessage(lostProgress));

    public static string? UnreadMessage =>
        CognitoEntry.SaveID is { } id && Preferences.GetString(GetMessageKey(id)) is { Length: > 0 } message ? message : null;

    /// <summary>Deletes the message. Called when the player has seen it or it no longer applies.</summary>
    public static void DeleteMessage()
    {
        Preferences.Delete(GetMessageKey(CognitoEntry.SaveID!));
        Preferences.Flush();
    }

    /// <summary>Writes a copy of a record to the player's folder. Must be called before the record is replaced.</summary>
    public static void StoreCopy(Save record)
    {
        if (PlayerData.Folder is null || TryWrite(record)) return;
        // If the file can't be written, the record is kept in the preferences until it can.
        Preferences.SetString(GetPendingKey(record.ID!), $"{Preferences.GetString(GetPendingKey(record.ID!))}{SaveLoadController.ToJson(record)}\n");
    }

    static string GetPendingKey(string id) => $"{id}:{Folder}";

    /// <summary>Tries again to write the records that couldn't be written to the player's folder, for example because the disk was full.</summary>
    public static void WritePendingCopies(string id)
    {
        if (Preferences.GetString(GetPendingKey(id)) is not { Length: > 0 } pendingRecords) return;
        try
        {
            if (!pendingRecords.Split('\n', StringSplitOptions.RemoveEmptyEntries).All(static text => TryWrite(SaveLoadController.FromJson(text)))) return;
            Preferences.Delete(GetPendingKey(id));
        }
        catch (UnreadableRecordException exception) { Log.Warning($"A hospital that was set aside is still in the preferences. {exception.Message}"); }
    }

    static bool TryWrite(Save record)
    {
        var text = SaveLoadController.ToJson(record);
        try
        {
            var name = Path.Combine(FilePermissions.CreatePrivateFolder(Path.Combine(PlayerData.Folder!, Folder)), CreateFileName(record));
            var path = $"{name}.json";
            for (var i = 2; File.Exists(path) && File.ReadAllText(path) != text; i++) path = $"{name} ({i}).json";
            File.WriteAllText(path, text);
            Log.Info($"A hospital of level {record.Level} was set aside as {path}.");
            return true;
        }
        catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A hospital of level {record.Level} was set aside in the preferences, because it could not be written as a file: {refusal.Message}");
            return false;
        }
    }

    // Returns a file name that the player will recognise, made of the time of the save and the level, such as "2026-03-02 09.15.30 level 14".
    static string CreateFileName(Save record)
    {
        var savedAt = DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(Math.Max(record.saveDateTime, record.MaternitySaveDateTime), 0, uint.MaxValue));
        return $"{Engine.Current.Clock.ToLocalTime(savedAt).ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture)} level {record.Level}";
    }
}
