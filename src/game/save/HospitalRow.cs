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

    public bool IsSending => sending.CurrentCount == 0;

    /// <summary>The hospital goes on elsewhere: nothing of this one is stored any more.</summary>
    public bool IsOvertaken { get; private set; }

    static string WhatWasSent(string id) => id + ":sent";
    static string LatestKnown(string id) => id + ":sent-as";
    static string SetAsideOf(string id) => id + ":set-aside";

    /// <summary>The highest number that any record of the player's has had here.</summary>
    long lastNumber;

    readonly string run = LocalIdentity.NewGuid(Engine.Current.LooksChance).ToString("N")[..12];

    /// <summary>The run before this one, and the last number that it has stored here, by save ids.</summary>
    readonly Dictionary<string, (string Run, long Number)> runsBefore = [];

    /// <summary>This device has a record of its own from an earlier run.</summary>
    public void Remember(string id, Save? stored)
    {
        if (stored is not null && RowStamp.Of(stored).Run is { } before && before != run) runsBefore[id] = (before, stored.SaveNumber);
    }

    /// <summary>That is what the tables have now.</summary>
    public void See(string id, Save? row) => known[id] = row is null ? null : RowStamp.Of(row);

    /// <summary>The hospital is about to be played on from one of these.</summary>
    public void Begin(string id, Save? there, Save? own)
    {
        See(id, there);
        (lastNumber, IsOvertaken) = (Math.Max(lastNumber, own?.SaveNumber ?? 0), false);
    }

    /// <summary>
    /// This device wrote the row, and nobody has changed it since. What the run before has written after its last record here comes from
    /// a copy of the player's data, or from where they were copied.
    /// </summary>
    public bool IsOwn(Save row) => RowStamp.Of(row).Run is { } by
        && (by == run || runsBefore.TryGetValue(row.ID!, out var before) && by == before.Run && row.SaveNumber <= before.Number);

    /// <summary>The latest rows of other runs from which this one goes on, by save ids.</summary>
    readonly Dictionary<string, RowStamp?> builtOn = [];

    /// <summary>Says in the record that this run saves it, and what it goes on from.</summary>
    public void Sign(Save record)
    {
        var row = known.GetValueOrDefault(record.ID!);
        lastNumber = Math.Max(lastNumber, row?.Number ?? 0) + 1;
        if (row?.Run != run) builtOn[record.ID!] = row;
        RowStamp.Sign(record, run, lastNumber, builtOn.GetValueOrDefault(record.ID!));
    }

    /// <summary>
    /// Puts the record into the tables. Throws what a failed request throws, and <see cref="OvertakenException"/> when somebody else has saved.
    /// </summary>
    public async Task Replace(Save record)
    {
        await sending.WaitAsync();
        try
        {
            if (IsOvertaken || !await ReplaceRow(record))
            {
                Overtake(record, hasUnsent: true);
                throw new OvertakenException();
            }
            known[record.ID!] = RowStamp.Of(record);
            NoteWealth(record.ID!, record);
            NoteAsKnown(record);
            if (BackendSettings.Current.SharesTables) secured(record);
        }
        finally { sending.Release(); }
    }

    async Task<bool> ReplaceRow(Save record)
    {
        var id = record.ID!;
        try
        {
            while (true)
            {
                var last = known.GetValueOrDefault(id);
                if (await SaveConnector.Replace(record, last)) return true;
                var there = await CloudTables.Load<Save>(id);
                if (there is not null && !IsOwn(there)) return false;
                // A save whose answer was lost meets itself here.
                known[id] = there is null ? null : RowStamp.Of(there);
                if (known[id] == last) throw new InvalidOperationException($"The row of {id} is as it was, and refuses the next record.");
                if (there?.SaveNumber >= record.SaveNumber) Sign(record);
            }
        }
        catch (UnreadableItemException problem)
        {
            Log.Warning($"{problem.Message} A copy of it is kept.");
            await SaveConnector.SaveAsync(record);
            return true;
        }
    }

    /// <summary>The tables know all of it but the time that has passed since.</summary>
    /// <remarks>On the disk at once: after a kill the player must not read that it is lost.</remarks>
    public static void NoteAsKnown(Save record) => _ = Preferences.SetLater(LatestKnown(record.ID!), () => record.SavedBy ?? "");

    /// <summary>Whether somebody else has saved since this device last saw the row.</summary>
    /// <param name="there">The row as it is now.</param>
    /// <param name="last">As it was known before the tables were asked.</param>
    public bool IsFromElsewhere(Save there, RowStamp? last) =>
        RowStamp.Of(there) != last && known.GetValueOrDefault(there.ID!) == last && !IsOwn(there);

    public bool Knows(string id, out RowStamp? row) => known.TryGetValue(id, out row);

    /// <summary>What is earned from here on counts as news.</summary>
    public static void NoteWealth(string id, Save record) => Preferences.SetString(WhatWasSent(id), Wealth.Of(record).ToString());

    /// <summary>The hospital was played elsewhere since this device knew it: the player reads so, and nothing is stored any more.</summary>
    public void Overtake(Save own, bool hasUnsent)
    {
        if (IsOvertaken) return;
        IsOvertaken = true;
        BaseGameState.Display.Alert(AlertType.PLAYED_ELSEWHERE, hasUnsent ? SetAside(own) : "");
        // The next start needn't tell it again.
        NoteWealth(own.ID!, own);
    }

    public RecordChoice Choose(Save? own, Save? there) =>
        RecordChoice.Between(own, there, there is not null && IsOwn(there), own is null ? null : Preferences.GetString(LatestKnown(own.ID!)));

    /// <summary>Keeps a copy of a record that isn't played on, though the tables don't know all of it.</summary>
    /// <returns>What the player had earned with it since it was last sent; empty when that is nothing, or was told already.</returns>
    public static string SetAside(Save record)
    {
        var id = record.ID!;
        var copy = SaveLoadController.ToJson(record);
        if (Preferences.GetString(SetAsideOf(id)) == copy) return "";
        var earned = Wealth.Of(record).Since(Wealth.Read(Preferences.GetString(WhatWasSent(id))));
        Preferences.SetString(SetAsideOf(id), copy);
        Preferences.Flush();
        return earned;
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
