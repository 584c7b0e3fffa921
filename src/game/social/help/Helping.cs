using System.Text.Json;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Social;

/// <summary>
/// What neighbours do for one kind of pleas: they help the player, ask for help themselves, so that there is always somebody whom the player can
/// help, and take it home. A feature says who has such a thing at all, and where in their hospital help may be wanting.
/// </summary>
public abstract class Helping<T>(PleaKind kind) : Habit where T : Plea, new()
{
    /// <summary>
    /// The tables don't tell since when somebody asks, so this device remembers it. By "owner/place", as a player's neighbours are theirs alone.
    /// </summary>
    sealed record Memory(Dictionary<string, long> Since)
    {
        /// <summary>When the next neighbour asks; 0 while enough do.</summary>
        public long Next { get; set; }
    }

    /// <summary>From this level on they have such a thing.</summary>
    protected abstract int Level { get; }

    /// <summary>Where help may be wanting in somebody's hospital, all equally likely.</summary>
    protected abstract IReadOnlyList<string> Places(Neighbour who);

    /// <summary>Those where exactly this is wanted, as <see cref="HelpManners.Wish.lastWants"/> has it, for who asks alone.</summary>
    protected virtual IReadOnlyList<string> PlacesWanting(Neighbour who, string what) => Places(who);

    /// <summary>Not everybody knows what is asked for.</summary>
    protected virtual bool CanHelp(Neighbour who, T plea) => true;

    /// <summary>Shows on somebody's card whether they ask.</summary>
    protected abstract void Mark(PublicSaveModel card, bool asks);

    public override async Task Live(Meanwhile meanwhile)
    {
        if (meanwhile.Now < meanwhile.From) return;
        var able = meanwhile.Neighbours.Where(who => who.Level >= Level).ToList();
        var key = $"help:{kind}:{meanwhile.PlayerID}";
        var memory = Read(Preferences.GetString(key));
        var rows = await CloudTables.QueryAll<T>([meanwhile.PlayerID, .. able.Select(static who => who.ID)]);
        var open = rows.FindAll(static row => !row.helped);
        foreach (var met in memory.Since.Keys.Except(open.Select(Name)).ToList()) memory.Since.Remove(met);
        // Whoever asked and left at once has asked when the neighbours were last looked at.
        foreach (var row in open) memory.Since[Name(row)] = Math.Min(memory.Since.GetValueOrDefault(Name(row), meanwhile.From), meanwhile.Now);
        await HelpPlayer(meanwhile, open.Where(row => row.UserID == meanwhile.PlayerID), able, memory);
        await Ask(meanwhile, [.. rows.Where(row => row.UserID != meanwhile.PlayerID)], able, memory);
        Preferences.SetString(key, JsonSerializer.Serialize(memory));
    }

    static Memory Read(string text)
    {
        try { if (text.Length > 0 && JsonSerializer.Deserialize<Memory>(text) is { Since: not null } memory) return memory; }
        catch (JsonException) { Log.Warning($"Nobody remembers since when help is wanted: {text}"); }
        return new([]);
    }

    static string Name(T plea) => $"{plea.UserID}/{plea.Place}";

    async Task HelpPlayer(Meanwhile meanwhile, IEnumerable<T> pleas, List<Neighbour> able, Memory memory)
    {
        foreach (var plea in pleas)
        {
            var since = memory.Since[Name(plea)];
            var dice = Meanwhile.Nature(meanwhile.PlayerID, plea.Place, $"{kind} {since}");
            var answer = HelpManners.Current.AnswerTo(kind, dice);
            if (answer.share <= 0 || since + answer.Seconds(dice) > meanwhile.Now || HelpManners.Current.Helper(able.Where(who => CanHelp(who, plea)), dice) is not { } helper) continue;
            await Pleas<T>.Help(plea.UserID, plea.Place, helper.ID);
        }
    }

    async Task Ask(Meanwhile meanwhile, List<T> rows, List<Neighbour> able, Memory memory)
    {
        var wish = HelpManners.Current.Of(kind);
        // Who was helped has seen it by now, and what nobody has met another neighbour has.
        var met = rows.Where(row => row.helped || memory.Since[Name(row)] + wish.OpenSeconds <= meanwhile.Now).ToList();
        List<T> asked = [];
        var asking = rows.Except(met).Select(static row => row.UserID).ToHashSet();
        var dice = Meanwhile.Nature(meanwhile.PlayerID, $"{meanwhile.Now}", $"asks {kind}");
        var playerLevel = (await PublicSaveConnector.LoadAsync(meanwhile.PlayerID))?.Level ?? 1;
        while (asking.Count < wish.atOnce && (asking.Count == 0 || memory.Next > 0 && memory.Next <= meanwhile.Now))
        {
            memory.Next = 0;
            if (Next(able.Where(who => !asking.Contains(who.ID)), playerLevel, dice) is not { } who) break;
            var places = (asking.Count == 0 && wish.lastWants is { } what ? PlacesWanting(who, what) : Places(who)).ToList();
            dice.Shuffle(places);
            foreach (var place in places.Take(dice.Between(wish.units[0], wish.units[1] + 1))) asked.Add(new() { UserID = who.ID, Place = place });
            if (!asking.Add(who.ID)) break;
        }
        if (asking.Count >= wish.atOnce) memory.Next = 0;
        else if (memory.Next == 0) memory.Next = meanwhile.Now + wish.UntilNext(dice);
        await CloudTables.SaveAll(asked, [.. met.Where(row => !asked.Exists(plea => Name(plea) == Name(row))).Select(static row => (row.UserID, row.Place))]);
        foreach (var who in able) Mark(who.Card, asking.Contains(who.ID));
    }

    /// <summary>Friends ask first, and then those whom the player meets in the drawer, as they are of about the same level.</summary>
    static Neighbour? Next(IEnumerable<Neighbour> able, int playerLevel, Chance dice)
    {
        const int Near = 5;
        var near = able.OrderByDescending(static who => FriendsDataZipper.CheckIfPresent(who.ID)).ThenBy(who => Math.Abs(who.Level - playerLevel)).Take(Near).ToList();
        return near.Count == 0 ? null : dice.Of(near);
    }
}
