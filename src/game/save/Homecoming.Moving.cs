namespace Wendmoor.Saving;

// Out of one hospital of the player's into another.
public sealed partial class Homecoming
{
    /// <summary>What stands on the map isn't the player's yet, or may have to go again: nothing of it is stored.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>
    /// Takes the player into another hospital. The present one is saved and the other built from its record before anything is written that
    /// the next start would go by, so whatever fails, and whenever the program is killed, one of the two is there as it was.
    /// </summary>
    /// <param name="settle">Writes that the player lives there now. When it fails the present hospital comes back.</param>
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
                // Half a hospital must not be played: nothing of it would be saved.
                Log.Warning($"The hospital {CognitoEntry.Print(own.ID)} has to be loaded anew: {another}");
                SaveSynchronizer.RedirectToLoadingScene();
            }
            throw;
        }
        StopWhenGone(map);
        CognitoEntry.SetSaveID(saveID);
        Begin(map, other, restoreFromVisiting: false);
        // As after a start: another device may still be open.
        saves.InstantSave();
    }

    /// <summary>Meanwhile the game may have begun anew, as after a long pause. Then it has looked up by itself who plays what.</summary>
    static void StopWhenGone(AreaMapController map)
    {
        if (AreaMapController.Map != map) throw new OperationCanceledException("The game has begun anew.");
    }

    /// <summary>The newer record of the device's and the tables', ready to be played.</summary>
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
        row.GoOnFrom(saveID, record);
        record.ID = saveID;
        return record;
    }

    static T OrStay<T>(Func<T> open)
    {
        try { return open(); }
        catch (Exception problem) when (!Content.Stops(problem)) { throw new StayException("ACCOUNT/UNREADABLE", $"The hospital can't be opened: {problem}"); }
    }
}

/// <summary>The player stays in the present hospital.</summary>
/// <param name="textKey">What the player reads about it.</param>
public sealed class StayException(string textKey, string message) : Exception(message)
{
    public string TextKey => textKey;
}
