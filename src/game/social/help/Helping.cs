namespace Wendmoor.Social;

/// <summary>
/// Simulates how neighbours give the player one kind of help, and how they ask for it themselves. Each feature defines which neighbours take part,
/// and where in their hospitals help can be needed.
/// </summary>
public abstract class Helping<T>(PleaKind kind) : Habit where T : Plea, new()
{
    /// <summary>The level from which neighbours can give this kind of help and ask for it.</summary>
    protected abstract int Level { get; }

    /// <summary>Returns the places in a neighbour's hospital where help can be needed. All are equally likely.</summary>
    protected abstract IReadOnlyList<string> Places(Neighbour who);

    /// <summary>
    /// Returns the places that need this type of medicine. Called if no other neighbour is asking for help; see
    /// <see cref="HelpManners.Wish.lastWants"/>.
    /// </summary>
    protected virtual IReadOnlyList<string> PlacesWanting(Neighbour who, string what) => Places(who);

    /// <summary>Whether a neighbour can help with this plea. For example, they can't if they haven't unlocked the medicine that is needed.</summary>
    protected virtual bool CanHelp(Neighbour who, T plea) => true;

    /// <summary>Updates a neighbour's card to show whether they are asking for help.</summary>
    protected abstract void Mark(PublicSaveModel card, bool asks);

    /// <summary>Returns a random generator for details of a neighbour's hospital that should look the same on every visit during the same day.</summary>
    protected static Chance DiceOfDay(string neighbourID, Save hospital) =>
        new(neighbourID.Sum(static letter => letter * 31) + (int)(hospital.saveDateTime / 86400));

    public override async Task Live(Meanwhile meanwhile)
    {
        if (meanwhile.Now < meanwhile.From) return;
        var able = meanwhile.Neighbours.Where(who => who.Level >= Level).ToList();
        var memory = PleaMemory.Of(kind, meanwhile.PlayerID);
        var rows = await CloudTables.QueryAll<T>([meanwhile.PlayerID, .. able.Select(static who => who.ID)]);
        var open = rows.FindAll(static row => !row.helped);
        memory.Notice([.. open.Select(Name)], meanwhile);
        await HelpPlayer(meanwhile, open.Where(row => row.UserID == meanwhile.PlayerID), able, memory);
        await Ask(meanwhile, [.. rows.Where(row => row.UserID != meanwhile.PlayerID)], able, memory);
        memory.Keep();
    }

    static string Name(T plea) => $"{plea.UserID}/{plea.Place}";

    async Task HelpPlayer(Meanwhile meanwhile, IEnumerable<T> pleas, List<Neighbour> able, PleaMemory memory)
    {
        foreach (var plea in pleas)
        {
            var since = memory.Since[Name(plea)];
            var dice = Meanwhile.DiceFor(meanwhile.PlayerID, plea.Place, $"{kind} {since}");
            var answer = HelpManners.Current.AnswerTo(kind, dice);
            if (answer.share <= 0 || since + answer.Seconds(dice) > meanwhile.Now
                || HelpManners.Current.Helper(able.Where(who => CanHelp(who, plea)), dice) is not { } helper)
                continue;
            await Pleas<T>.Help(plea.UserID, plea.Place, helper.ID);
        }
    }

    async Task Ask(Meanwhile meanwhile, List<T> rows, List<Neighbour> able, PleaMemory memory)
    {
        var wish = HelpManners.Current.Of(kind);
        // Pleas that have been answered can be deleted. If a plea has been open for too long, it is treated as if another neighbour had answered it.
        var met = rows.Where(row => row.helped || memory.Since[Name(row)] + wish.OpenSeconds <= meanwhile.Now).ToList();
        List<T> asked = [];
        var asking = rows.Except(met).Select(static row => row.UserID).ToHashSet();
        var dice = Meanwhile.DiceFor(meanwhile.PlayerID, $"{meanwhile.Now}", $"asks {kind}");
        var playerLevel = (await PublicSaveConnector.LoadAsync(meanwhile.PlayerID))?.Level ?? 1;
        while (memory.TakeTurn(asking.Count, wish, meanwhile.Now))
        {
            // Neighbours whose request has just ended don't ask again in this round.
            if (HelpManners.Near(able.Where(who => !asking.Contains(who.ID) && !met.Exists(row => row.UserID == who.ID)),
                playerLevel) is not { Count: > 0 } near)
                break;
            var who = dice.Of(near);
            var places = (asking.Count == 0 && wish.lastWants is { } what ? PlacesWanting(who, what) : Places(who)).ToList();
            dice.Shuffle(places);
            foreach (var place in places.Take(dice.Between(wish.units[0], wish.units[1] + 1))) asked.Add(Pleas<T>.New(who.ID, place));
            if (!asking.Add(who.ID)) break;
        }
        memory.PlanNext(asking.Count, wish, meanwhile.Now, dice);
        await CloudTables.SaveAll(asked, [.. met.Where(row => !asked.Exists(plea => Name(plea) == Name(row))).Select(static row => (row.UserID, row.Place))]);
        foreach (var who in able) Mark(who.Card, asking.Contains(who.ID));
    }
}
