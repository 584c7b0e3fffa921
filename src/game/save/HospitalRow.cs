using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Prevents several devices from overwriting each other's saves. A hospital may be played on several devices but has only one row in the tables.
/// A save replaces this row only if no other device has changed it in the meantime. Otherwise, the game continues from the changed row, this
/// device's record is set aside, and the player is told what was earned here since the last successful save.
/// </summary>
/// <param name="secured">Called with each record that has been stored in tables shared between devices.</param>
public sealed class HospitalRow(Action<Save> secured)
{
    /// <summary>For each save id, the row as this device last saw or wrote it; null if there was no row.</summary>
    readonly Dictionary<string, RowStamp?> known = [];

    // Records are sent one at a time, so that an older one can't replace a newer one. In addition, each save has to know which row the previous one wrote.
    readonly SemaphoreSlim sending = new(1);

    /// <summary>Whether another device has played the hospital in the meantime. If so, this device no longer stores anything.</summary>
    public bool IsOvertaken { get; private set; }

    static string WhatWasSent(string id) => id + ":sent";
    static string LatestKnown(string id) => id + ":sent-as";
    static string LatestSetAside(string id) => id + ":set-aside-as";

    /// <summary>The highest save number that this device has used so far. The next save gets a higher one.</summary>
    long lastNumber;

    readonly string run = LocalIdentity.NewGuid(Engine.Current.LooksChance).ToString("N")[..12];

    /// <summary>For each save id, the previous run of the program that saved the hospital on this device, and the last save number that it used.</summary>
    readonly Dictionary<string, (string Run, long Number)> runsBefore = [];

    /// <summary>Notes which earlier run wrote the record that is stored on this device.</summary>
    public void Remember(string id, Save? stored)
    {
        if (stored is not null && RowStamp.Of(stored).Run is { } before && before != run) runsBefore[id] = (before, RowStamp.NumberOf(stored));
    }

    /// <summary>Notes which row is in the tables now.</summary>
    public void NoteStored(string id, Save? row) => known[id] = row is null ? null : RowStamp.Of(row);

    /// <summary>Called before the hospital is loaded from one of its two records, the one in the tables or the one on this device.</summary>
    public void Begin(string id, Save? there, Save? own)
    {
        NoteStored(id, there);
        (lastNumber, IsOvertaken) = (Math.Max(lastNumber, Math.Max(own is null ? 0 : RowStamp.NumberOf(own), SentAs(id).Number)), false);
    }

    /// <summary>
    /// Whether this device wrote the row, in this run of the program or the previous one. If the row is marked as saved by the previous run, but
    /// has a higher number than that run's last save, it was written by another device that uses a copy of this device's data.
    /// </summary>
    public bool IsOwn(Save row) => RowStamp.Of(row).Run is { } by
        && (by == run || runsBefore.TryGetValue(row.ID!, out var before) && by == before.Run && RowStamp.NumberOf(row) <= before.Number);

    /// <summary>For each save id, the history of the record from which this run continues. See <see cref="RowStamp.PastOf"/>.</summary>
    readonly Dictionary<string, string> builtOn = [];

    /// <summary>Notes that this run continues from the given record. Called before that record is loaded.</summary>
    public void ContinueFrom(string id, Save record) => builtOn[id] = RowStamp.Of(record).Run == run ? record.BuiltOn ?? "" : RowStamp.PastOf(record);

    /// <summary>Marks the record as saved by this run, and notes which earlier saves it continues from.</summary>
    public void Sign(Save record)
    {
        lastNumber = Math.Max(lastNumber, known.GetValueOrDefault(record.ID!)?.Number ?? 0) + 1;
        RowStamp.Sign(record, run, lastNumber, builtOn.GetValueOrDefault(record.ID!, ""));
    }

    /// <summary>
    /// Writes the record to the tables. Throws <see cref="OvertakenException"/> if another device has saved in the meantime. If the request
    /// fails, its exception is passed on.
    /// </summary>
    public async Task Replace(Save record)
    {
        await sending.WaitAsync();
        try
        {
            if (IsOvertaken) throw new OvertakenException();
            if (await ReplaceRow(record) is { } other)
            {
                Overtake(record, hasUnsent: !RowStamp.Of(record).IsBefore(other));
                throw new OvertakenException();
            }
            known[record.ID!] = RowStamp.Of(record);
            NoteWealth(record.ID!, record);
            Note(record.ID!, new(record.SavedBy!, RowStamp.Of(record)));
            if (BackendSettings.Current.SharesTables) secured(record);
        }
        finally { sending.Release(); }
    }

    /// <returns>Null if the record has replaced the row. Otherwise, the row that another device has written, which stays as it is.</returns>
    async Task<Save?> ReplaceRow(Save record)
    {
        var id = record.ID!;
        try
        {
            while (true)
            {
                var last = known.GetValueOrDefault(id);
                if (await SaveConnector.Replace(record, last)) return null;
                var there = await CloudTables.Load<Save>(id);
                if (there is not null && !IsOwn(there) && !IsOutdated(there)) return there;
                if (there is not null && !IsOwn(there) && !RowStamp.Of(there).IsBefore(record)) GivenUpRecords.Keep(there);
                // The row may come from an earlier save of this device that succeeded although the answer was lost.
                known[id] = there is null ? null : RowStamp.Of(there);
                if (known[id] == last) throw new InvalidOperationException($"The row of {CognitoEntry.Print(id)} hasn't changed but refuses the next record.");
                if (known[id]?.Number >= record.SaveNumber) Sign(record);
            }
        }
        catch (UnreadableItemException problem)
        {
            Log.Warning($"{problem.Message} A copy of it is kept.");
            await SaveConnector.SaveAsync(record);
            return null;
        }
    }

    /// <summary>Notes that the tables already contain everything that matters in this record, so that it doesn't have to be sent.</summary>
    public void NoteAsKnown(Save record) => Note(record.ID!, SentAs(record.ID!) with { KnownAs = record.SavedBy ?? "" });

    readonly Dictionary<string, SentRecord> sentAs = [];

    // This is also written to disk. Otherwise, after a crash, the game could tell the player that a record was lost although it is in the tables.
    void Note(string id, SentRecord sent)
    {
        sentAs[id] = sent;
        _ = Preferences.SetLater(LatestKnown(id), sent.ToString);
    }

    SentRecord SentAs(string id) => sentAs.TryGetValue(id, out var sent) ? sent : SentRecord.Read(Preferences.GetString(LatestKnown(id)));

    /// <summary>
    /// Whether the row is older than the one that this device last wrote. This means that the tables have lost data, not that another device has
    /// saved.
    /// </summary>
    bool IsOutdated(Save there) => RowStamp.NumberOf(there) is > 0 and var number && number < SentAs(there.ID!).Number;

    /// <summary>Whether another device has saved since this device last saw the row.</summary>
    /// <param name="there">The row as it is now.</param>
    /// <param name="last">The row as this device knew it before the tables were asked.</param>
    public bool IsFromElsewhere(Save there, RowStamp? last) =>
        RowStamp.Of(there) != last && known.GetValueOrDefault(there.ID!) == last && !IsOwn(there) && !IsOutdated(there);

    public bool TryGetRow(string id, out RowStamp? row) => known.TryGetValue(id, out row);

    /// <summary>Stores the level, coins and diamonds that are now in the tables. If later progress is lost, the player is told how much.</summary>
    public static void NoteWealth(string id, Save record) => Preferences.SetString(WhatWasSent(id), Wealth.Of(record).ToString());

    /// <summary>
    /// Called when the hospital has been played elsewhere since this device last saw its row. Tells the player, and stops all further saves.
    /// </summary>
    public void Overtake(Save own, bool hasUnsent)
    {
        if (IsOvertaken) return;
        IsOvertaken = true;
        if (hasUnsent) SetAside(own);
        BaseGameState.Display.Alert(AlertType.PLAYED_ELSEWHERE);
    }

    public RecordChoice Choose(Save? own, Save? there) => RecordChoice.Between(own, there, own is null ? default : SentAs(own.ID!));

    /// <summary>Keeps a copy of this device's record when another one replaces it, and prepares the message for the player.</summary>
    /// <param name="there">The record that replaces it, if known.</param>
    public void SetAside(Save record, Save? there = null)
    {
        var id = record.ID!;
        if (RowStamp.Read(Preferences.GetString(LatestSetAside(id))) is { } last && RowStamp.Of(record).IsNoLaterThan(last)) return;
        GivenUpRecords.Keep(record);
        Preferences.SetString(LatestSetAside(id), RowStamp.Of(record).ToString());
        var isKnown = there is null || !RowStamp.Of(record).WasSeenAfter(SentAs(id).Number, there);
        GivenUpRecords.Note(id, isKnown ? Wealth.Of(record).Since(Wealth.Read(Preferences.GetString(WhatWasSent(id)))) : "");
        Preferences.Flush();
    }

    /// <summary>The progress mentioned in the message about a record that was set aside.</summary>
    readonly record struct Wealth(int Level, int Coins, int Diamonds)
    {
        public static Wealth Of(Save record) => new(record.Level, record.CoinAmount, record.DiamondAmount);

        public static Wealth? Read(string text) => text.Split('/') is [var level, var coins, var diamonds]
            && SaveText.Read(level, out int l) && SaveText.Read(coins, out int c) && SaveText.Read(diamonds, out int d) ? new(l, c, d) : null;

        public override string ToString() => SaveText.Join('/', Level, Coins, Diamonds);

        public string Since(Wealth? sent)
        {
            if (sent is not { } before) return "";
            List<string> news = [];
            if (Level > before.Level) news.Add(Texts.Get("ELSEWHERE/LEVEL", Level));
            if (Coins > before.Coins) news.Add(Amount("COIN", Coins - before.Coins));
            if (Diamonds > before.Diamonds) news.Add(Amount("DIAMOND", Diamonds - before.Diamonds));
            return Texts.List(news);

            static string Amount(string of, int amount) => Texts.Get($"ELSEWHERE/{of}{(amount == 1 ? "" : "S")}", Texts.Number(amount));
        }
    }
}

/// <summary>Thrown when the hospital has been played on another device since this one last saw its row.</summary>
public sealed class OvertakenException() : Exception("The hospital was played on another device.");
