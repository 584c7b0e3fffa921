namespace Wendmoor.Saving;

// Moving from one of the player's hospitals to another.
public sealed partial class Homecoming
{
    /// <summary>Whether a move is under way. Until it is complete, the hospital on the map may still be replaced, so nothing is stored.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>
    /// Takes the player to another hospital. The current one is saved, and the other one is built from its record, before anything is written
    /// that affects the next start. So one of the two hospitals is left intact, no matter what fails or when the program is killed.
    /// </summary>
    /// <param name="settle">Stores that the player has moved to the other hospital. If this fails, the previous one is restored.</param>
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
            OrStay(() => { map.ReloadGame(other, visitingMode: false, reloadGameState: true); return map; });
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
        // The hospital may still be open on another device, which can't overwrite the row any more once this device has saved it.
        saves.InstantSave();
    }

    /// <summary>
    /// Throws if the game has restarted during the move, for example after a long pause, because the restarted game decides by itself which
    /// hospital to load.
    /// </summary>
    static void StopWhenGone(AreaMapController map)
    {
        if (AreaMapController.Map != map) throw new OperationCanceledException("The game has restarted.");
    }

    /// <summary>
    /// Returns the newer of the records on this device and in the tables, prepared for playing. If that one is damaged, returns the older one.
    /// </summary>
    async Task<Save> Found(string saveID)
    {
        var stored = await SaveConnector.LoadAsync(saveID);
        Save? cached = null;
        try { cached = SaveLoadController.LoadSaveFromFile(saveID); }
        catch (UnreadableRecordException problem) { Log.Warning($"This device's record of {CognitoEntry.Print(saveID)} is left out. {problem.Message}"); }
        row.Remember(saveID, cached);
        row.See(saveID, stored);
        var choice = row.Choose(cached, stored);
        var (record, older) = choice.PlaysOwn ? (cached, stored) : (stored, cached);
        if (record is null) throw new StayException("ACCOUNT/UNREADABLE", $"There is no hospital {CognitoEntry.Print(saveID)}.");
        if (IsOfNewerGame(record) || IsOfNewerGame(older))
            throw new StayException("ACCOUNT/NEWER", $"The hospital {CognitoEntry.Print(saveID)} was played with a newer game.");
        if (choice.GivesUpOwn) row.SetAside(cached!, stored);
        if (choice.GivesUpRow) GivenUpRecords.Keep(stored!);
        var found = StillCopy.Of(record);
        record = OrStay(() =>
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

    static T OrStay<T>(Func<T> open)
    {
        try { return open(); }
        catch (Exception problem) when (!Content.Stops(problem)) { throw new StayException("ACCOUNT/UNREADABLE", $"The hospital can't be opened: {problem}"); }
    }
}

/// <summary>Thrown when a move fails and the player stays in the current hospital.</summary>
/// <param name="textKey">The key of the text that explains this to the player.</param>
public sealed class StayException(string textKey, string message) : Exception(message)
{
    public string TextKey => textKey;
}
