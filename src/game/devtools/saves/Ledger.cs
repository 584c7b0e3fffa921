using System.Text.Json;
using Wendmoor.Achievements;
using Wendmoor.DevTools.Pacing;
using Wendmoor.Platform.Plays;
using Wendmoor.ReputationSystem;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Finds goods and merits that are lost, doubled or made from nothing where scenes and features meet. <c>ledger 7 20</c> goes to the ward, on visits, home
/// and away, twenty times by the seed 7, and does a few deeds in between; what differs after a way is logged as an error. What was there at the
/// end is compared once more by the next such line, so that <c>restart</c> and <c>close</c> can stand between them.
/// </summary>
static class Ledger
{
    const int MostDeeds = 9, Second = 30, Neighbours = 40;
    const string Medal = " among the medals", ShutBox = "bought box that is still shut";

    /// <summary>As plays write them; what can't be done where the player is, is left out.</summary>
    static readonly string[] deeds =
    [
        "prize decoration;||2#R#dynamic", "prize booster;||1#RSB#dynamic", "prize medicine;||3#R#dynamic", "prize positiveEnergy;||5#dynamic coin;||90#coin1",
        "buy specialpack_1", "buy bundlepack_1", "buy pink_ribbon_deco_1", "buy box_1", "buy diamonds2", "experience 700", "film", "unbox", "unbox", "wait 20",
        "away 5000", "away 5000",
        "care", "care", "care", "goodbye", "garden collect", "garden renew", "garden help", "outbreak 2", "outbreak 5 ask", "quest 1", "contribute 3", "pop 2",
        "guest", "examine", "supply", "chest", "tap chest", "goals", "donate 1 1 1", "donate 1 1 1",
        "tap plot 1 then wait 1 then tap ui ExpandPopUpController/Confirm",
    ];

    static AreaMapController Map => AreaMapController.Map!;
    static PlayVocabulary Plays => PlayVocabulary.Current;
    static bool IsInWard => ReferenceHolder.GetMaternity() is not null;

    /// <summary>The last count, which outlives the program.</summary>
    static string Book => Path.Combine(StartOptions.Current.DataFolder, "ledger.json");

    public static void Teach(PlayVocabulary plays) =>
        plays.Add("ledger", static line => Play(new Chance(line.Whole("a seed")), line.Whole("a number of ways")));

    static IEnumerable<int> Play(Chance chance, int ways)
    {
        if (File.Exists(Book)) Compare(JsonSerializer.Deserialize<Dictionary<string, long>>(File.ReadAllText(Book))!, "a new start", []);
        var near = Strangers.Near(Game.Instance.gameState().GetHospitalLevel(), Neighbours);
        while (!near.IsCompleted) yield return 1;
        // One can do most at those who want help.
        string[] people = ["SuperWise", "puddle-lane", .. near.Result.Where(static one => one.HasPlantationHelpRequest || one.HasEpidemyHelpRequest
            || one.HasTreatmentHelpRequest).Select(static one => one.GetSaveID()!)];
        for (; ways > 0; ways--)
        {
            var done = new List<string>();
            for (var i = chance.Below(MostDeeds + 1); i > 0; i--)
                foreach (var pause in Whims.Try(() => Do(chance, done))) yield return pause;
            // Also in the middle of an unwrapping, or with something in the hand.
            if (chance.Happens(0.3f)) foreach (var pause in Whims.Try(() => Whims.Lift(chance, done))) yield return pause;
            else if (chance.Happens(0.5f)) UIController.Current?.ExitAllPopUps(true);
            var (before, way, knowsWard) = (Count(), Way(chance, people), SaveLoadController.OwnRecord!.MaternityClinicObjectsData is [_, ..]);
            foreach (var pause in Whims.Try(() => Plays.Do(new PlayLine(way)))) yield return pause;
            // Whoever comes into the ward for the first time finds a room there.
            if (knowsWard || !IsInWard) Compare(before, way, done);
        }
        Map.TakeFromHand();
        SaveSynchronizer.Instance.InstantSave();
        yield return Second;
        File.WriteAllText(Book, JsonSerializer.Serialize(Count()));
    }

    static string Way(Chance chance, string[] people)
    {
        if (chance.Happens(0.2f)) return $"away {chance.Between(1, 90000)}";
        if (IsInWard || VisitingController.Visiting) return "home";
        return chance.Happens(0.6f) ? "ward" : $"visit {chance.Of(people)}";
    }

    // What there is -------------------------------------------------------------------------------------------------------

    /// <summary>What the player sees here, and what the record has of the other house.</summary>
    static Dictionary<string, long> Count()
    {
        var (goods, player) = (new Dictionary<string, long>(), BaseGameState.Running!);
        (goods["coins"], goods["diamonds"], goods["energy"]) = (player.Coins, player.Diamonds, player.PositiveEnergyAmount);
        goods["hospital's level"] = player.hospitalLevel;
        goods[ShutBox] = Game.Instance.gameState().AddLootBoxReward ? 1 : 0;
        foreach (var (medicine, amount) in player.EnumerateResourcesMedRef()) Add($"{medicine}", amount);
        foreach (var (tag, amount) in BaseGameState.StoredObjects) Add($"{tag} in storage", amount);
        foreach (var (booster, amount) in BoosterManager.Instance.boosterStorage.Index()) Add($"booster {booster}", amount);
        var record = SaveLoadController.OwnRecord!;
        // The lists of the map may be what is wrong.
        if (!VisitingController.Visiting)
            foreach (var thing in Map.Object.AllInChildren<RotatableObject>(inactiveToo: true))
                if (thing.IsAlive() && thing.state != RotatableObject.State.fresh) Add($"{thing.Tag} in the {(IsInWard ? "ward" : "hospital")}", 1);
        if (IsInWard || VisitingController.Visiting)
            AddLines("hospital", record.ClinicObjectsData, record.LaboratoryObjectsData, record.PatioObjectsData);
        if (!IsInWard) AddLines("ward", record.MaternityClinicObjectsData, record.MaternityPatioObjectsData);
        if (!VisitingController.Visiting && Map.Dragged is null) CheckPrices(goods);
        // What was done stays done.
        foreach (var known in AllFeatures.Of<GoodName>().Controller.Categories) goods[$"good name for {known.Name}"] = known.CurrentReputationAmount;
        foreach (var medal in AllFeatures.Of<AchievementWall>().Achievements.AchievementList)
            if (medal.achievementInfo is { requiredTimes: null, achievementID: not "i_love_bubbles" and var id }) goods[id + Medal] = medal.Total;
        return goods;

        void Add(string what, long amount) => goods[what] = goods.GetValueOrDefault(what) + amount;
        void AddLines(string house, params ReadOnlySpan<List<string>?> areas)
        {
            foreach (var lines in areas)
                foreach (var line in lines ?? []) Add($"{line[..line.IndexOf(AreaMapController.PARSING_SPLIT)]} in the {house}", 1);
        }
    }

    /// <summary>Each copy makes the next one dearer, wherever it is.</summary>
    static void CheckPrices(Dictionary<string, long> goods)
    {
        foreach (var type in Map.rotationsIDs.Select(static type => type.infos).OfType<DecorationInfo>())
            if (goods.GetValueOrDefault($"{type.Tag} in storage") + goods.GetValueOrDefault($"{type.Tag} in the hospital")
                + goods.GetValueOrDefault($"{type.Tag} in the ward") is var copies && copies != type.Owned)
                Log.Error($"There are {copies} of {type.Tag}, and the next one costs as if there were {type.Owned}");
    }

    static void Compare(Dictionary<string, long> before, string way, List<string> done)
    {
        var now = Count();
        // A level that was reached elsewhere brings its gifts at home.
        if (now["hospital's level"] != before["hospital's level"]) return;
        // Opened on the way, it brings what nobody had before.
        var isOpened = now[ShutBox] < before[ShutBox];
        var changes = before.Keys.Union(now.Keys).Order(StringComparer.Ordinal)
            .Select(what => (What: what, By: now.GetValueOrDefault(what) - before.GetValueOrDefault(what)))
            // Friends may have packed boxes for an outbreak meanwhile, which pay, and machines have worked on.
            .Where(change => change.What != ShutBox
                && (change.By < 0 || change.By > 0 && !isOpened && change.What != "coins" && !change.What.EndsWith(Medal, StringComparison.Ordinal)))
            .Select(static change => $"{change.What} {change.By:+0;-0}").ToList();
        if (changes.Count > 0) Log.Error($"After {string.Join(", ", done.Append(way))}: {string.Join(", ", changes)}");
    }

    // Deeds ---------------------------------------------------------------------------------------------------------------

    static IEnumerable<int> Do(Chance chance, List<string> done)
    {
        if (chance.Happens(0.25f)) return Whims.Build(chance, done);
        if (chance.Happens(0.25f)) return Whims.Store(chance, done);
        if (chance.Happens(0.1f) && !IsInWard && !VisitingController.Visiting) return Round(done);
        var deed = chance.Happens(0.2f) ? $"rebel {chance.Between(3, 15)} {chance.Below(10000)}" : chance.Of(deeds);
        done.Add(deed);
        // What was bought comes a moment later.
        return deed.Split(" then ").SelectMany(static line => Plays.Do(new PlayLine(line)))
            .Append(deed.StartsWith("buy", StringComparison.Ordinal) ? 3 * Second : 1);
    }

    /// <summary>Cures, brews, sells and builds as a player does who knows the game.</summary>
    static IEnumerable<int> Round(List<string> done)
    {
        done.Add("a round");
        Beginner.Look();
        yield return 3 * Second;
    }
}
