using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Whose row it is. A hospital may be played on several devices, and the tables have one row of it: a save takes the place of the row that this
/// device knows, of no other. Whoever meets another one goes on with that; what was earned here meanwhile is named, and its record set aside.
/// </summary>
/// <param name="secured">Hears of each record that has come into tables that devices share.</param>
public sealed class HospitalRow(Action<Save> secured)
{
    /// <summary>The rows as this device last saw or wrote them, by their save ids. Null where there was none.</summary>
    readonly Dictionary<string, RowStamp?> known = [];

    // An older record must not take the place of a newer one, and each goes on from the row that the one before has left.
    readonly SemaphoreSlim sending = new(1);

    /// <summary>The hospital goes on elsewhere: nothing of this one is stored any more.</summary>
    public bool IsOvertaken { get; private set; }

    static string WhatWasSent(string id) => id + ":sent";
    static string LatestKnown(string id) => id + ":sent-as";
    static string LatestSetAside(string id) => id + ":set-aside-as";

    /// <summary>The highest number that any record of the player's has had here.</summary>
    long lastNumber;

    readonly string run = LocalIdentity.NewGuid(Engine.Current.LooksChance).ToString("N")[..12];

    /// <summary>The run before this one, and the last number that it has stored here, by save ids.</summary>
    readonly Dictionary<string, (string Run, long Number)> runsBefore = [];

    /// <summary>This device has a record of its own from an earlier run.</summary>
    public void Remember(string id, Save? stored)
    {
        if (stored is not null && RowStamp.Of(stored).Run is { } before && before != run) runsBefore[id] = (before, RowStamp.NumberOf(stored));
    }

    /// <summary>That is what the tables have now.</summary>
    public void See(string id, Save? row) => known[id] = row is null ? null : RowStamp.Of(row);

    /// <summary>The hospital is about to be played on from one of these.</summary>
    public void Begin(string id, Save? there, Save? own)
    {
        See(id, there);
        (lastNumber, IsOvertaken) = (Math.Max(lastNumber, Math.Max(own is null ? 0 : RowStamp.NumberOf(own), SentAs(id).Number)), false);
    }

    /// <summary>
    /// This device wrote the row, and nobody has changed it since. What the run before has written after its last record here comes from
    /// a copy of the player's data, or from where they were copied.
    /// </summary>
    public bool IsOwn(Save row) => RowStamp.Of(row).Run is { } by
        && (by == run || runsBefore.TryGetValue(row.ID!, out var before) && by == before.Run && RowStamp.NumberOf(row) <= before.Number);

    /// <summary>What each hospital goes on from since this run plays it, by save ids.</summary>
    readonly Dictionary<string, string> builtOn = [];

    /// <summary>This record is about to be played.</summary>
    public void GoOnFrom(string id, Save record) => builtOn[id] = RowStamp.Of(record).Run == run ? record.BuiltOn ?? "" : RowStamp.PastOf(record);

    /// <summary>Says in the record that this run saves it, and what it goes on from.</summary>
    public void Sign(Save record)
    {
        lastNumber = Math.Max(lastNumber, known.GetValueOrDefault(record.ID!)?.Number ?? 0) + 1;
        RowStamp.Sign(record, run, lastNumber, builtOn.GetValueOrDefault(record.ID!, ""));
    }

    /// <summary>
    /// Puts the record into the tables. Throws what a failed request throws, and <see cref="OvertakenException"/> when somebody else has saved.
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

    /// <returns>The row of somebody else, which stays; null when the record has taken its place.</returns>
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
                // A save whose answer was lost meets itself here.
                known[id] = there is null ? null : RowStamp.Of(there);
                if (known[id] == last) throw new InvalidOperationException($"The row of {id} is as it was, and refuses the next record.");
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

    /// <summary>The tables know all of it but the time that has passed since.</summary>
    public void NoteAsKnown(Save record) => Note(record.ID!, SentAs(record.ID!) with { KnownAs = record.SavedBy ?? "" });

    readonly Dictionary<string, SentRecord> sentAs = [];

    // On the disk at once: after a kill the player must not read that it is lost.
    void Note(string id, SentRecord sent)
    {
        sentAs[id] = sent;
        _ = Preferences.SetLater(LatestKnown(id), sent.ToString);
    }

    SentRecord SentAs(string id) => sentAs.TryGetValue(id, out var sent) ? sent : SentRecord.Read(Preferences.GetString(LatestKnown(id)));

    /// <summary>The tables have lost what this device wrote there later: nobody has gone on elsewhere.</summary>
    bool IsOutdated(Save there) => RowStamp.NumberOf(there) is > 0 and var number && number < SentAs(there.ID!).Number;

    /// <summary>Whether somebody else has saved since this device last saw the row.</summary>
    /// <param name="there">The row as it is now.</param>
    /// <param name="last">As it was known before the tables were asked.</param>
    public bool IsFromElsewhere(Save there, RowStamp? last) =>
        RowStamp.Of(there) != last && known.GetValueOrDefault(there.ID!) == last && !IsOwn(there) && !IsOutdated(there);

    public bool Knows(string id, out RowStamp? row) => known.TryGetValue(id, out row);

    /// <summary>What is earned from here on counts as news.</summary>
    public static void NoteWealth(string id, Save record) => Preferences.SetString(WhatWasSent(id), Wealth.Of(record).ToString());

    /// <summary>The hospital was played elsewhere since this device knew it: the player reads so, and nothing is stored any more.</summary>
    public void Overtake(Save own, bool hasUnsent)
    {
        if (IsOvertaken) return;
        IsOvertaken = true;
        if (hasUnsent) SetAside(own);
        BaseGameState.Display.Alert(AlertType.PLAYED_ELSEWHERE);
    }

    public RecordChoice Choose(Save? own, Save? there) => RecordChoice.Between(own, there, own is null ? default : SentAs(own.ID!));

    /// <summary>Keeps a copy of this device's record, from which nobody goes on, and what the player has to know of it.</summary>
    /// <param name="there">The one that is played in its place. It may know of news whose answer was lost: then nobody can say what it lacks.</param>
    public void SetAside(Save record, Save? there = null)
    {
        var id = record.ID!;
        if (RowStamp.Read(Preferences.GetString(LatestSetAside(id))) is { } last && RowStamp.Of(record).IsUpTo(last)) return;
        GivenUpRecords.Keep(record);
        Preferences.SetString(LatestSetAside(id), RowStamp.Of(record).ToString());
        var isKnown = there is null || !RowStamp.Of(record).WasSeenAfter(SentAs(id).Number, there);
        GivenUpRecords.Note(id, isKnown ? Wealth.Of(record).Since(Wealth.Read(Preferences.GetString(WhatWasSent(id)))) : "");
        Preferences.Flush();
    }

    /// <summary>What a player counts by.</summary>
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

/// <summary>The hospital was played on another device since this one knew it.</summary>
public sealed class OvertakenException() : Exception("The hospital was played on another device.");
