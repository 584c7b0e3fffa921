using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Prevents several devices from overwriting each other's saves. A hospital may be played on several devices but has only one row in the tables.
/// A save doesn't replace this row if another device is known to have changed it in the meantime. Instead, the game continues from the changed
/// row. Any progress that this device hadn't sent yet is set aside, and the player is told about it.
/// </summary>
/// <param name="onRecordSecured">Called with each record that has been stored in tables shared between devices.</param>
public sealed class SaveConflictResolver(Action<Save> onRecordSecured)
{
    /// <summary>For each save id, the row as this device last saw or wrote it; null if there was no row.</summary>
    readonly Dictionary<string, RowStamp?> knownRows = [];

    // Records are sent one at a time, so that an older one can't replace a newer one. In addition, each save has to know which row the previous one wrote.
    readonly SemaphoreSlim sendLock = new(1);

    /// <summary>Whether it is known that another device has played the hospital since this one loaded it. If so, this device no longer saves it.</summary>
    public bool IsPlayedElsewhere { get; private set; }

    static string GetSentProgressKey(string id) => id + ":sent";
    static string GetSentSaveKey(string id) => id + ":sent-as";
    static string GetSetAsideKey(string id) => id + ":set-aside-as";

    long highestSaveNumber;

    readonly string runID = LocalIdentity.NewGuid(Engine.Current.VisualRandom).ToString("N")[..12];

    /// <summary>
    /// For each save id, the earlier run of the program in which the hospital was last saved on this device, and the number of that save.
    /// </summary>
    readonly Dictionary<string, (string Run, long Number)> previousRuns = [];

    public void RememberPreviousRun(string id, Save? local)
    {
        if (local is not null && RowStamp.Of(local).RunID is { } previousRun && previousRun != runID) previousRuns[id] =
            (previousRun, RowStamp.GetNumber(local));
    }

    public void RememberRemoteRow(string id, Save? row) => knownRows[id] = row is null ? null : RowStamp.Of(row);

    public void PrepareToLoad(string id, Save? remote, Save? local)
    {
        RememberRemoteRow(id, remote);
        highestSaveNumber = Math.Max(highestSaveNumber, Math.Max(local is null ? 0 : RowStamp.GetNumber(local), GetSentSave(id).Number));
        IsPlayedElsewhere = false;
    }

    /// <summary>
    /// Whether this device wrote the row, in this run of the program or the previous one. If the row is marked as saved by the previous run, but
    /// has a higher number than that run's last save, it was written by another device that uses a copy of this device's data.
    /// </summary>
    public bool IsFromThisDevice(Save row) => RowStamp.Of(row).RunID is { } rowRunID
        && (rowRunID == runID || previousRuns.TryGetValue(row.ID!, out var previousRun) && rowRunID == previousRun.Run
        && RowStamp.GetNumber(row) <= previousRun.Number);

    /// <summary>For each save id, the history of the record from which this run continues. See <see cref="RowStamp.FormatHistory"/>.</summary>
    readonly Dictionary<string, string> histories = [];

    /// <summary>Notes that this run continues from the given record. Called before that record is loaded.</summary>
    public void RememberSaveHistory(string id, Save record) => histories[id] = RowStamp.Of(record).RunID == runID ? record.BuiltOn ?? "" : RowStamp.FormatHistory(record);

    /// <summary>
    /// Whether the game still continues from this record, which was signed in this run. This is false if another device's record has been loaded
    /// since.
    /// </summary>
    bool IsStillPlayed(Save record) => (record.BuiltOn ?? "") == histories.GetValueOrDefault(record.ID!, "");

    /// <summary>Marks the record as saved by this run, and notes which earlier saves it continues from.</summary>
    public void Sign(Save record)
    {
        highestSaveNumber = Math.Max(highestSaveNumber, knownRows.GetValueOrDefault(record.ID!)?.Number ?? 0) + 1;
        RowStamp.Sign(record, runID, highestSaveNumber, histories.GetValueOrDefault(record.ID!, ""));
    }

    /// <summary>
    /// Writes the record to the tables. If another device has saved in the meantime, tells the player, stops all further saves and throws
    /// <see cref="PlayedElsewhereException"/>. If that device's record has already been loaded here, only throws this exception. If the request
    /// fails, its exception is passed on.
    /// </summary>
    public async Task WriteToTables(Save record)
    {
        await sendLock.WaitAsync();
        try
        {
            if (!IsStillPlayed(record)) throw new PlayedElsewhereException();
            if (IsPlayedElsewhere)
            {
                // This record was still waiting when the other device was noticed, so an earlier copy may lack its progress.
                KeepAbandonedRecord(record);
                throw new PlayedElsewhereException();
            }
            var other = await ReplaceRowUnlessPlayedElsewhere(record);
            // On a slow connection, another device's record may have been loaded in the meantime.
            if (!IsStillPlayed(record)) throw new PlayedElsewhereException();
            if (other is not null)
            {
                HandlePlayedElsewhere(record, hasUnsentChanges: !RowStamp.Of(record).IsContinuedBy(other));
                throw new PlayedElsewhereException();
            }
            knownRows[record.ID!] = RowStamp.Of(record);
            StoreSentProgress(record.ID!, record);
            StoreSentSave(record.ID!, new(record.SavedBy!, RowStamp.Of(record)));
            if (BackendSettings.Current.AreTablesShared) onRecordSecured(record);
        }
        finally { sendLock.Release(); }
    }

    /// <returns>Null if the record has replaced the row. Otherwise, the row that another device has written, which stays as it is.</returns>
    async Task<Save?> ReplaceRowUnlessPlayedElsewhere(Save record)
    {
        var id = record.ID!;
        try
        {
            while (true)
            {
                var lastKnownRow = knownRows.GetValueOrDefault(id);
                if (await SaveConnector.TryReplace(record, lastKnownRow)) return null;
                var remote = await CloudTables.Load<Save>(id);
                // If another device's record has been loaded in the meantime, a newer row than this one is already known.
                if (!IsStillPlayed(record)) throw new PlayedElsewhereException();
                if (remote is not null && !IsFromThisDevice(remote) && !IsOutdated(remote)) return remote;
                if (remote is not null && !IsFromThisDevice(remote) && !RowStamp.Of(remote).IsContinuedBy(record)) ReplacedRecords.StoreCopy(remote);
                // This device may have written the row itself, in an earlier request whose answer was lost.
                knownRows[id] = remote is null ? null : RowStamp.Of(remote);
                if (knownRows[id] == lastKnownRow) throw new InvalidOperationException($"The row of {CognitoEntry.GetHash(id)} hasn't changed but refuses the next record.");
                if (knownRows[id]?.Number >= record.SaveNumber) Sign(record);
            }
        }
        catch (UnreadableItemException exception)
        {
            Log.Warning($"{exception.Message} A copy of it is kept.");
            await SaveConnector.SaveAsync(record);
            return null;
        }
    }

    /// <summary>Notes that the tables already contain everything that matters in this record, so that it doesn't have to be sent.</summary>
    public void MarkAsSent(Save record) => StoreSentSave(record.ID!, GetSentSave(record.ID!) with { Signature = record.SavedBy ?? "" });

    readonly Dictionary<string, SentSave> sentSaves = [];

    // Sent saves are also noted on disk. Otherwise, after a crash, the game could tell the player that a record was lost although it is in the tables.
    void StoreSentSave(string id, SentSave sent)
    {
        sentSaves[id] = sent;
        _ = Preferences.SetInBackground(GetSentSaveKey(id), sent.ToString);
    }

    SentSave GetSentSave(string id) => sentSaves.TryGetValue(id, out var sent) ? sent : SentSave.Parse(Preferences.GetString(GetSentSaveKey(id)));

    /// <summary>
    /// Whether the row is older than the one that this device last wrote. This means that the tables have lost data, not that another device has
    /// saved.
    /// </summary>
    bool IsOutdated(Save remote) => RowStamp.GetNumber(remote) is > 0 and var number && number < GetSentSave(remote.ID!).Number;

    /// <summary>Whether another device has saved since this device last saw the row.</summary>
    /// <param name="remote">The row as it is now.</param>
    /// <param name="lastKnownRow">The row as this device last saw or wrote it before loading <paramref name="remote"/>.</param>
    public bool IsFromOtherDevice(Save remote, RowStamp? lastKnownRow) =>
        RowStamp.Of(remote) != lastKnownRow && knownRows.GetValueOrDefault(remote.ID!) == lastKnownRow && !IsFromThisDevice(remote) && !IsOutdated(remote);

    public bool TryGetKnownRow(string id, out RowStamp? row) => knownRows.TryGetValue(id, out row);

    /// <summary>
    /// Stores the level, coins and diamonds that are now in the tables. If later progress is lost, the player can usually be told how much.
    /// </summary>
    public static void StoreSentProgress(string id, Save record) => Preferences.SetString(GetSentProgressKey(id), Progress.Of(record).ToString());

    /// <summary>
    /// Called when the hospital has been played elsewhere since this device last saw its row. Tells the player, and stops saving until the
    /// hospital is loaded again.
    /// </summary>
    public void HandlePlayedElsewhere(Save local, bool hasUnsentChanges)
    {
        if (IsPlayedElsewhere) return;
        IsPlayedElsewhere = true;
        if (hasUnsentChanges) KeepAbandonedRecord(local);
        BaseGameState.Display.ShowAlert(AlertType.PLAYED_ELSEWHERE);
    }

    public RecordChoice ChooseRecord(Save? local, Save? remote) => RecordChoice.Decide(local, remote, local is null ? default : GetSentSave(local.ID!));

    /// <summary>Keeps a copy of this device's record when another one replaces it, and prepares the message for the player.</summary>
    /// <param name="replacement">The record that replaces it, if known.</param>
    public void KeepAbandonedRecord(Save record, Save? replacement = null)
    {
        var id = record.ID!;
        if (RowStamp.TryParse(Preferences.GetString(GetSetAsideKey(id))) is { } lastAbandoned && RowStamp.Of(record).IsSameOrEarlierThan(lastAbandoned)) return;
        ReplacedRecords.StoreCopy(record);
        Preferences.SetString(GetSetAsideKey(id), RowStamp.Of(record).ToString());
        var isGainKnown = replacement is null || !RowStamp.Of(record).HasNewerSaveFromSameRun(GetSentSave(id).Number, replacement);
        ReplacedRecords.StoreMessage(id, isGainKnown ? Progress.Of(record).DescribeGain(Progress.TryParse(Preferences.GetString(GetSentProgressKey(id)))) : "");
        Preferences.Flush();
    }

    /// <summary>The progress mentioned in the message about a record that was set aside.</summary>
    readonly record struct Progress(int Level, int Coins, int Diamonds)
    {
        public static Progress Of(Save record) => new(record.Level, record.CoinAmount, record.DiamondAmount);

        public static Progress? TryParse(string text) => text.Split('/') is [var level, var coins, var diamonds]
            && SaveText.TryParse(level, out int l) && SaveText.TryParse(coins, out int c) && SaveText.TryParse(diamonds, out int d) ? new(l, c, d) : null;

        public override string ToString() => SaveText.Join('/', Level, Coins, Diamonds);

        public string DescribeGain(Progress? sent)
        {
            if (sent is not { } sentProgress) return "";
            List<string> gains = [];
            if (Level > sentProgress.Level) gains.Add(Texts.Get("ELSEWHERE/LEVEL", Level));
            if (Coins > sentProgress.Coins) gains.Add(FormatAmount("COIN", Coins - sentProgress.Coins));
            if (Diamonds > sentProgress.Diamonds) gains.Add(FormatAmount("DIAMOND", Diamonds - sentProgress.Diamonds));
            return Texts.FormatList(gains);

            static string FormatAmount(string currency, int amount) => Texts.Get($"ELSEWHERE/{currency}{(amount == 1 ? "" : "S")}", Texts.FormatNumber(amount));
        }
    }
}

/// <summary>Thrown when the hospital has been played on another device since this one last saw its row.</summary>
public sealed class PlayedElsewhereException() : Exception("The hospital was played on another device.");
