namespace Wendmoor.Saving;

// Moves the player from one of their hospitals to another.
public sealed partial class Homecoming
{
    /// <summary>Whether a move is under way. Nothing is saved until it is complete, because it may still fail and be undone.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>
    /// Moves the player to another hospital. The move is stored only after the other hospital has been built. So if anything fails or the program
    /// is killed, the player still has a working hospital.
    /// </summary>
    /// <param name="settle">Called after the other hospital has been built, to store the move. If it throws, the previous hospital is loaded again.</param>
    public async Task MoveTo(string saveID, Func<Save, Task> settle)
    {
        if (AreaMapController.Map is not { Reconstructed: true, VisitingMode: false } map || IsMoving)
            throw new StayException("ACCOUNT/NOT_NOW", "The player isn't at home.");
        var own = await saves.SaveEverywhere();
        var other = await Found(saveID);
        StopWhenGone(map);
        IsMoving = true;
        try
        {
            CognitoEntry.SaveID = saveID;
            StayIfUnreadable(() => { map.ReloadGame(other, visitingMode: false, reloadGameState: true); return map; });
            await settle(other);
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            StopWhenGone(map);
            Log.Warning($"The player stays in the hospital {CognitoEntry.Print(own.ID)}: {problem.Message}");
            CognitoEntry.SaveID = own.ID;
            try { Play(Prepared(own), restoreFromVisiting: false); }
            catch (Exception another) when (!Content.Stops(another))
            {
                // A half-built hospital must not be played, because nothing in it would be saved.
                Log.Warning($"The hospital {CognitoEntry.Print(own.ID)} has to be loaded again: {another}");
                SaveSynchronizer.RedirectToLoadingScene();
            }
            throw;
        }
        StopWhenGone(map);
        CognitoEntry.SetSaveID(saveID);
        Begin(map, other, restoreFromVisiting: false);
        // Save immediately, because the hospital may still be open on another device. Once this device has saved the row, the other one can't overwrite it.
        saves.InstantSave();
    }

    /// <summary>
    /// Throws if the game has restarted during the move, for example after a long pause. The restarted game decides by itself which hospital to
    /// load, so the move must not continue.
    /// </summary>
    static void StopWhenGone(AreaMapController map)
    {
        if (AreaMapController.Map != map) throw new OperationCanceledException("The game has restarted.");
    }

    /// <summary>
    /// Chooses between this device's record of a hospital and the one in the tables, and returns the chosen one, repaired and upgraded. If it is
    /// damaged, the other one is used instead.
    /// </summary>
    async Task<Save> Found(string saveID)
    {
        var stored = await SaveConnector.LoadAsync(saveID);
        Save? cached = null;
        try { cached = SaveLoadController.LoadSaveFromFile(saveID); }
        catch (UnreadableRecordException problem) { Log.Warning($"This device's record of {CognitoEntry.Print(saveID)} is left out. {problem.Message}"); }
        row.Remember(saveID, cached);
        row.NoteStored(saveID, stored);
        var choice = row.Choose(cached, stored);
        var (record, older) = choice.PlaysOwn ? (cached, stored) : (stored, cached);
        if (record is null) throw new StayException("ACCOUNT/UNREADABLE", $"There is no hospital {CognitoEntry.Print(saveID)}.");
        if (IsOfNewerGame(record) || IsOfNewerGame(older))
            throw new StayException("ACCOUNT/NEWER", $"The hospital {CognitoEntry.Print(saveID)} was played with a newer game.");
        if (choice.GivesUpOwn) row.SetAside(cached!, stored);
        if (choice.GivesUpRow) GivenUpRecords.Keep(stored!);
        var found = StillCopy.Of(record);
        record = StayIfUnreadable(() =>
        {
            try { return Prepared(record); }
            catch (Exception problem) when (!Content.Stops(problem) && older is not null)
            {
                Log.Warning($"The newer record of {CognitoEntry.Print(saveID)} is left out: {problem.Message}");
                var played = Prepared(older);
                KeepDamaged(saveID, found, isHere: record == cached);
                return played;
            }
        });
        row.ContinueFrom(saveID, record);
        record.ID = saveID;
        return record;
    }

    static T StayIfUnreadable<T>(Func<T> open)
    {
        try { return open(); }
        catch (Exception problem) when (!Content.Stops(problem)) { throw new StayException("ACCOUNT/UNREADABLE", $"The hospital can't be opened: {problem}"); }
    }
}

/// <summary>Thrown when the player can't move to another hospital or link an account, and stays in the current hospital.</summary>
/// <param name="textKey">The key of the text that explains this to the player.</param>
public sealed class StayException(string textKey, string message) : Exception(message)
{
    public string TextKey => textKey;
}
