namespace Wendmoor.Saving;

// Moves the player from one of their hospitals to another.
public sealed partial class HospitalLoader
{
    /// <summary>Whether a move is under way. The hospital isn't saved during the move, because the move may still fail and be undone.</summary>
    public bool IsSwitchingHospital { get; private set; }

    /// <summary>
    /// Moves the player to another hospital. The move is stored only after the other hospital has been built. So if anything fails or the program
    /// is killed, the player still has a working hospital.
    /// </summary>
    /// <param name="commit">Called after the other hospital has been built, to store the move. If it throws, the previous hospital is loaded again.</param>
    public async Task SwitchToHospital(string saveID, Func<Save, Task> commit)
    {
        if (AreaMapController.Map is not { Reconstructed: true, VisitingMode: false } map || IsSwitchingHospital)
            throw new HospitalSwitchException("ACCOUNT/NOT_NOW", "The player isn't at home.");
        var currentRecord = await saves.SaveEverywhere();
        var newRecord = await LoadBestRecord(saveID);
        ThrowIfRestarted(map);
        IsSwitchingHospital = true;
        try
        {
            CognitoEntry.SaveID = saveID;
            ConvertErrorsToSwitchException(() => { map.ReloadGame(newRecord, visitingMode: false, reloadGameState: true); return map; });
            await commit(newRecord);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            ThrowIfRestarted(map);
            Log.Warning($"The player stays in the hospital {CognitoEntry.GetHash(currentRecord.ID)}: {exception.Message}");
            CognitoEntry.SaveID = currentRecord.ID;
            try { LoadRecord(RepairAndUpgrade(currentRecord), restoreFromVisiting: false); }
            catch (Exception reloadFailure) when (!Content.MustEndProgram(reloadFailure))
            {
                // A partly loaded hospital must not be played, because nothing in it would be saved.
                Log.Warning($"The hospital {CognitoEntry.GetHash(currentRecord.ID)} has to be loaded again: {reloadFailure}");
                SaveSynchronizer.RedirectToLoadingScene();
            }
            throw;
        }
        ThrowIfRestarted(map);
        CognitoEntry.SetSaveID(saveID);
        StartGame(map, newRecord, restoreFromVisiting: false);
        // Save immediately, because the hospital may still be open on another device. Once this device has saved the row, the other one can't overwrite it.
        saves.InstantSave();
    }

    /// <summary>
    /// Throws if the game has restarted while the player was being moved to another hospital, for example after a long pause. The restarted game
    /// decides by itself which hospital to load, so the move must not continue.
    /// </summary>
    static void ThrowIfRestarted(AreaMapController map)
    {
        if (AreaMapController.Map != map) throw new OperationCanceledException("The game has restarted.");
    }

    /// <summary>
    /// Chooses between this device's record of a hospital and the one in the tables, and returns the chosen one, repaired and upgraded. If it
    /// can't be upgraded, the other one is used instead, if there is one.
    /// </summary>
    async Task<Save> LoadBestRecord(string saveID)
    {
        var remote = await SaveConnector.LoadAsync(saveID);
        Save? local = null;
        try { local = SaveLoadController.LoadSaveFromFile(saveID); }
        catch (UnreadableRecordException exception) { Log.Warning($"This device's record of {CognitoEntry.GetHash(saveID)} is left out. {exception.Message}"); }
        conflictResolver.RememberPreviousRun(saveID, local);
        conflictResolver.RememberRemoteRow(saveID, remote);
        var choice = conflictResolver.ChooseRecord(local, remote);
        var (record, older) = choice.UsesLocal ? (local, remote) : (remote, local);
        if (record is null) throw new HospitalSwitchException("ACCOUNT/UNREADABLE", $"There is no hospital {CognitoEntry.GetHash(saveID)}.");
        if (IsFromNewerVersion(record) || IsFromNewerVersion(older))
            throw new HospitalSwitchException(HospitalSwitchException.NewerVersionKey,
                $"The hospital {CognitoEntry.GetHash(saveID)} was played with a newer game.");
        if (choice.AbandonsLocal) conflictResolver.KeepAbandonedRecord(local!, remote);
        if (choice.AbandonsRemote) ReplacedRecords.StoreCopy(remote!);
        var original = Snapshot.Of(record);
        record = ConvertErrorsToSwitchException(() =>
        {
            try { return RepairAndUpgrade(record); }
            catch (Exception exception) when (!Content.MustEndProgram(exception) && older is not null)
            {
                Log.Warning($"The newer record of {CognitoEntry.GetHash(saveID)} is left out: {exception.Message}");
                var otherRecord = RepairAndUpgrade(older);
                BackUpDamaged(saveID, original, isLocal: record == local);
                return otherRecord;
            }
        });
        conflictResolver.RememberSaveHistory(saveID, record);
        record.ID = saveID;
        return record;
    }

    static T ConvertErrorsToSwitchException<T>(Func<T> open)
    {
        try { return open(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { throw new HospitalSwitchException("ACCOUNT/UNREADABLE", $"The hospital can't be opened: {exception}"); }
    }
}

/// <summary>Thrown when the player can't move to another hospital or link an account, and stays in the current hospital.</summary>
/// <param name="textKey">The key of the text that explains this to the player.</param>
public sealed class HospitalSwitchException(string textKey, string message) : Exception(message)
{
    /// <summary>The key of the text for a hospital that was played with a newer version of the game.</summary>
    public const string NewerVersionKey = "ACCOUNT/NEWER";

    public string TextKey => textKey;
}
