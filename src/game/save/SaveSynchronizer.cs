using System.Text.Json;
using Wendmoor.Hospital.Connectors;

namespace Wendmoor.Hospital;

/// <summary>
/// Brings the player's record into the hospital, and decides when it is saved: at once, or when what has happened weighs
/// enough.
/// </summary>
public sealed class SaveSynchronizer
{
    static readonly PerRun<SaveSynchronizer> Current = new(() => new());
    static readonly JsonSerializerOptions RecordFields = new() { IncludeFields = true };

    int savePriority;

    public static SaveSynchronizer Instance => Current.Value;

    /// <summary>A record, as JSON, that stands in for the stored one; used once.</summary>
    public string? GivenRecord { private get; set; }

    // Loading ---------------------------------------------------------------------------------------------------------

    /// <summary>The record to play: the stored one, or that of a new player.</summary>
    public async Task<Save> FindRecord()
    {
        var player = await CognitoEntry.IdentityKnown;
        if (GivenRecord is { } given)
        {
            GivenRecord = null;
            var record = JsonSerializer.Deserialize<Save>(given, RecordFields) ?? throw new JsonException("The given record is empty.");
            record.ID = player;
            CognitoEntry.SetSaveID(record.ID);
            return record;
        }
        var found = new TaskCompletionSource<Save?>();
        AccountManager.Instance.GetCurrentSaveByUserId(player, found.SetResult, null, found.SetException);
        var stored = await found.Task;
        if (stored is null) Log.Info("Generate default save");
        return stored ?? SaveLoadController.GenerateDefaultSave();
    }

    /// <summary>The record could not be had: loading begins anew and tells the player what is wrong.</summary>
    public static void RedirectToLoadingScene(Exception? reason)
    {
        Log.Warning($"The hospital can't be loaded now: {reason?.GetBaseException().Message}");
        Engine.Current.Scenes.Load("LoadingScene");
    }

    /// <summary>Makes a record the one that is played from now on.</summary>
    public void Begin(Save record)
    {
        SaveCacheSingleton.CacheSave(record);
        SaveLoadController.SaveState = record;
        GameState.Get().LoadData(record);
        StopSaving();
        Routines.Run(Synchronizing(), tag: this, realTime: true);
        AlertEvents.GameStopped -= StopSaving;
        AlertEvents.GameStopped += StopSaving;
    }

    /// <summary>Until the hospital is loaded again.</summary>
    void StopSaving() => Routines.StopTagged(this);

    // Saving ----------------------------------------------------------------------------------------------------------

    /// <summary>Adds one of the <see cref="SavePriorities"/>; possible at any time, also before a hospital is loaded.</summary>
    public void MarkToSave(int priority) => savePriority += priority;

    /// <summary>For what must not be lost: purchases, level-ups, scene changes.</summary>
    public void InstantSave() => SaveGameState();

    public void SaveGameState()
    {
        savePriority = 0;
        if (WriteRecord() is { } record) Engine.Current.FinishBeforeEnd(SendSave(record));
    }

    /// <summary>The live record with everything as it stands now, not yet stored; null before a hospital is loaded.</summary>
    public Save? WriteRecord()
    {
        if (SaveCacheSingleton.GetCachedSave() is not { } record) return null;
        GameState.Get().SaveData(record, isVisiting: false);
        record.saveDateTime = (long)ServerTime.getTime();
        return record;
    }

    static async Task SendSave(Save record)
    {
        try
        {
            await SaveConnector.SaveAsync(record);
            Log.Info("[SYNCHRONIZER] save successfull");
        }
        catch (Exception exception) { Log.Warning($"The hospital could not be saved; the next save tries again: {exception.Message}"); }
    }

    IEnumerator<float> Synchronizing()
    {
        while (true)
        {
            yield return Routines.RealSeconds(SavePriorities.MinimumSaveInterval);
            // Playing on is worth a save each minute even when nothing else happens.
            MarkToSave(SavePriorities.MinimumSaveInterval);
            if (savePriority >= SavePriorities.SaveThreshold) SaveGameState();
        }
    }
}
