using System.Text.Json;

namespace Wendmoor.Donations;

/// <summary>A row of the cloud tables that can be kept in the player's save while a change to it is pending.</summary>
public interface ITransaction<T> where T : ITransaction<T>
{
    string GetKey();
    string Stringify();
    static abstract T Parse(string text);
}

/// <summary>
/// Keeps changes to the cloud tables until they have been written. Each change is saved together with its effects on the hospital, such as
/// medicine that has left the stock. Only then is it written to the tables, and it is removed from the save when they have answered. If an answer
/// is lost, the change is written again. This doesn't create a duplicate, because the key stays the same.
/// </summary>
public abstract class BaseTransactionController<T> where T : class, ITransaction<T>
{
    const char Separator = '*';

    /// <summary>The pending rows as text, by their keys.</summary>
    OrderedDictionary<string, string> unparsedTransactions = [];

    bool isSending;

    /// <summary>
    /// A number that increases whenever a pending change is added or removed. If it has increased since a query was sent, the answer may be out
    /// of date.
    /// </summary>
    public int ChangeCount { get; private set; }

    public IEnumerable<T> PendingRows => unparsedTransactions.Values.Select(T.Parse);
    public bool HasPendingChanges => unparsedTransactions.Count > 0;

    /// <summary>Makes the changes in the tables, which may already contain some of them.</summary>
    protected abstract Task WriteToTables(IReadOnlyCollection<T> rows);

    /// <summary>Adds a pending change. It replaces any earlier change of the same row.</summary>
    public void AddTransaction(T row)
    {
        unparsedTransactions[row.GetKey()] = row.Stringify();
        ChangeCount++;
    }

    /// <summary>Removes a pending change, because it has been written to the tables or is no longer wanted. Returns false if there was none.</summary>
    public bool CompleteTransaction(string key)
    {
        if (!unparsedTransactions.Remove(key)) return false;
        ChangeCount++;
        return true;
    }

    /// <summary>Writes all pending changes to the tables. If this fails, they are kept for the next attempt.</summary>
    public async Task SendChanges()
    {
        if (isSending) return;
        isSending = true;
        try
        {
            while (HasPendingChanges)
            {
                var snapshot = unparsedTransactions.ToArray();
                if (!await SaveSynchronizer.Instance.SaveBeforeRequest()) return;
                // Some of the changes may have been removed in the meantime.
                var rows = snapshot.Where(IsStillPending).ToArray();
                if (rows.Length > 0) await WriteToTables([.. rows.Select(static entry => T.Parse(entry.Value))]);
                foreach (var entry in rows.Where(IsStillPending)) CompleteTransaction(entry.Key);
                SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
            }
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"{typeof(T).Name} has to wait because the tables don't answer: {exception.GetBaseException().Message}");
        }
        finally { isSending = false; }
    }

    bool IsStillPending(KeyValuePair<string, string> entry) => unparsedTransactions.TryGetValue(entry.Key, out var text) && text == entry.Value;

    // Example: "me1772442000000*{...}" contains the key and the row.
    public List<string> Save() => [.. unparsedTransactions.Select(static entry => entry.Key + Separator + entry.Value)];

    public void Load(IEnumerable<string?>? savedEntries)
    {
        unparsedTransactions = [];
        foreach (var entry in savedEntries ?? [])
            try
            {
                var row = T.Parse(entry?.Split(Separator, 2)[^1] ?? "");
                unparsedTransactions[row.GetKey()] = row.Stringify();
            }
            catch (JsonException) { Log.Warning($"A damaged {typeof(T).Name} is left out."); }
        ChangeCount++;
    }
}

public sealed class AddRequestInTreatmentRoomTransactionController : BaseTransactionController<TreatmentHelpPackageModel>
{
    protected override Task WriteToTables(IReadOnlyCollection<TreatmentHelpPackageModel> rows) => CloudTables.SaveAll(rows);
}

public sealed class RemoveRequestInTreatmentRoomTransactionController : BaseTransactionController<TreatmentHelpPackageModel>
{
    protected override Task WriteToTables(IReadOnlyCollection<TreatmentHelpPackageModel> rows) => CloudTables.DeleteAll(rows);
}

public sealed class AddDonationInTreatmentRoomTransactionController : BaseTransactionController<TreatmentHelpCureModel>
{
    protected override Task WriteToTables(IReadOnlyCollection<TreatmentHelpCureModel> rows) => CloudTables.SaveAll(rows);
}
