using System.Text.Json;
using Wendmoor.Achievements;
using Wendmoor.DevTools.Pacing;
using Wendmoor.Platform.Plays;
using Wendmoor.ReputationSystem;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Checks that no goods or achievements are lost, doubled or created from nothing when the player moves between scenes. The command <c>ledger 7
/// 20</c> makes twenty random trips with the seed 7. They lead to the maternity ward, to other players, home, or away from the game for a while.
/// The command does random things between the trips, and logs an error if a trip has changed what the player owns, apart from expected gains. The
/// final count is kept for the next <c>ledger</c> command, even if the program is restarted in between.
/// </summary>
static class OwnershipTest
{
    const int MaxActions = 9, StepsPerSecond = 30, MaxNeighbours = 40;
    const string AchievementSuffix = " among the medals", UnopenedBox = "bought box that is still shut";

    /// <summary>The commands for things to do between two trips. Those that aren't possible in the current scene have no effect.</summary>
    static readonly string[] actions =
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
    static bool IsInMaternityWard => ReferenceHolder.GetMaternity() is not null;

    static string CountFile => Path.Combine(StartOptions.Current.DataFolder, "ledger.json");

    public static void AddCommand(PlayVocabulary plays) =>
        plays.AddCommand("ledger", static line => MakeTrips(new RandomGenerator(line.ReadInt("a seed")), line.ReadInt("a number of trips")));

    static IEnumerable<int> MakeTrips(RandomGenerator random, int tripCount)
    {
        if (File.Exists(CountFile)) ReportChanges(JsonSerializer.Deserialize<Dictionary<string, long>>(File.ReadAllText(CountFile))!, "a new start", []);
        var neighboursTask = PlayerFinder.FindPlayersNearLevel(Game.Instance.gameState().GetHospitalLevel(), MaxNeighbours);
        while (!neighboursTask.IsCompleted) yield return 1;
        // Players who have asked for help are included, because their hospitals offer the most to do.
        string[] saveIDs = ["SuperWise", "puddle-lane", .. neighboursTask.Result.Where(static one => one.HasPlantationHelpRequest || one.HasEpidemyHelpRequest
            || one.HasTreatmentHelpRequest).Select(static one => one.GetSaveID()!)];
        for (; tripCount > 0; tripCount--)
        {
            var actionLog = new List<string>();
            for (var i = random.Below(MaxActions + 1); i > 0; i--)
                foreach (var pause in RandomActions.TryRun(() => RunRandomAction(random, actionLog))) yield return pause;
            // Some trips begin while the player is carrying an object, or while a popup is open.
            if (random.NextBool(0.3f)) foreach (var pause in RandomActions.TryRun(() => RandomActions.LiftRandomObject(random, actionLog))) yield return pause;
            else if (random.NextBool(0.5f)) UIController.Current?.ExitAllPopUps(ignoreUpdateRewardPopup: true);
            var before = CountPossessions();
            var trip = ChooseTrip(random, saveIDs);
            var hasVisitedWard = SaveLoadController.OwnRecord!.MaternityClinicObjectsData is [_, ..];
            foreach (var pause in RandomActions.TryRun(() => Plays.Execute(new PlayLine(trip)))) yield return pause;
            // When the player enters the maternity ward for the first time, a room is added there, so the counts differ.
            if (hasVisitedWard || !IsInMaternityWard) ReportChanges(before, trip, actionLog);
        }
        Map.CancelDrag();
        SaveSynchronizer.Instance.InstantSave();
        yield return StepsPerSecond;
        File.WriteAllText(CountFile, JsonSerializer.Serialize(CountPossessions()));
    }

    static string ChooseTrip(RandomGenerator random, string[] saveIDs)
    {
        if (random.NextBool(0.2f)) return $"away {random.Between(1, 90000)}";
        if (IsInMaternityWard || VisitingController.Visiting) return "home";
        return random.NextBool(0.6f) ? "ward" : $"visit {random.Pick(saveIDs)}";
    }

    // Counting ------------------------------------------------------------------------------------------------------------

    /// <summary>Counts what the player owns. Placed objects that aren't on the current map are counted in the record.</summary>
    static Dictionary<string, long> CountPossessions()
    {
        var counts = new Dictionary<string, long>();
        var player = BaseGameState.Current!;
        counts["coins"] = player.Coins;
        counts["diamonds"] = player.Diamonds;
        counts["energy"] = player.PositiveEnergyAmount;
        counts["hospital's level"] = player.hospitalLevel;
        counts[UnopenedBox] = Game.Instance.gameState().AddLootBoxReward ? 1 : 0;
        foreach (var (medicine, amount) in player.EnumerateResourcesMedRef()) Add($"{medicine}", amount);
        foreach (var (tag, amount) in BaseGameState.StoredObjects) Add($"{tag} in storage", amount);
        foreach (var (booster, amount) in BoosterManager.Instance.boosterStorage.Index()) Add($"booster {booster}", amount);
        var record = SaveLoadController.OwnRecord!;
        // The objects are counted in the scene instead of in the map's lists, because an error could be in those lists.
        if (!VisitingController.Visiting)
            foreach (var placedObject in Map.Object.GetAllInChildren<RotatableObject>(includeInactive: true))
                if (placedObject.IsAlive() && placedObject.state != RotatableObject.State.fresh) Add($"{placedObject.Tag} in the {(IsInMaternityWard ? "ward" : "hospital")}", 1);
        if (IsInMaternityWard || VisitingController.Visiting)
            AddLines("hospital", record.ClinicObjectsData, record.LaboratoryObjectsData, record.PatioObjectsData);
        if (!IsInMaternityWard) AddLines("ward", record.MaternityClinicObjectsData, record.MaternityPatioObjectsData);
        if (!VisitingController.Visiting && Map.DraggedObject is null) CheckPrices(counts);
        foreach (var category in AllFeatures.Get<Reputation>().Controller.Categories) counts[$"good name for {category.Name}"] = category.CurrentReputationAmount;
        foreach (var achievement in AllFeatures.Get<AchievementFeature>().Achievements.AchievementList)
            if (achievement.achievementInfo is { requiredTimes: null, achievementID: not "i_love_bubbles" and var id }) counts[id + AchievementSuffix] = achievement.TotalProgress;
        return counts;

        void Add(string name, long amount) => counts[name] = counts.GetValueOrDefault(name) + amount;
        void AddLines(string building, params ReadOnlySpan<List<string>?> areas)
        {
            foreach (var lines in areas)
                foreach (var line in lines ?? []) Add($"{line[..line.IndexOf(AreaMapController.PARSING_SPLIT)]} in the {building}", 1);
        }
    }

    /// <summary>Checks that the prices of decorations take account of every copy that the player owns, wherever it is.</summary>
    static void CheckPrices(Dictionary<string, long> counts)
    {
        foreach (var type in Map.rotationsIDs.Select(static type => type.infos).OfType<DecorationInfo>())
            if (counts.GetValueOrDefault($"{type.Tag} in storage") + counts.GetValueOrDefault($"{type.Tag} in the hospital")
                + counts.GetValueOrDefault($"{type.Tag} in the ward") is var copies && copies != type.OwnedCount)
                Log.Error($"There are {copies} of {type.Tag}, but the next one costs as if there were {type.OwnedCount}");
    }

    static void ReportChanges(Dictionary<string, long> before, string trip, List<string> actionLog)
    {
        var current = CountPossessions();
        // If the player has reached a new level, the gifts for it change the counts.
        if (current["hospital's level"] != before["hospital's level"]) return;
        // If a bought box was opened during the trip, the player has received its contents.
        var isOpened = current[UnopenedBox] < before[UnopenedBox];
        var changes = before.Keys.Union(current.Keys).Order(StringComparer.Ordinal)
            .Select(name => (Name: name, Difference: current.GetValueOrDefault(name) - before.GetValueOrDefault(name)))
            // Coins and achievements may increase during the trip, because friends may have packed boxes for an outbreak and machines may have
            // continued to work.
            .Where(change => change.Name != UnopenedBox
                && (change.Difference < 0 || change.Difference > 0 && !isOpened && change.Name != "coins" && !change.Name.EndsWith(AchievementSuffix, StringComparison.Ordinal)))
            .Select(static change => $"{change.Name} {change.Difference:+0;-0}").ToList();
        if (changes.Count > 0) Log.Error($"After {string.Join(", ", actionLog.Append(trip))}: {string.Join(", ", changes)}");
    }

    // Random actions ------------------------------------------------------------------------------------------------------

    static IEnumerable<int> RunRandomAction(RandomGenerator random, List<string> actionLog)
    {
        if (random.NextBool(0.25f)) return RandomActions.BuildRandomObject(random, actionLog);
        if (random.NextBool(0.25f)) return RandomActions.StoreRandomObject(random, actionLog);
        if (random.NextBool(0.1f) && !IsInMaternityWard && !VisitingController.Visiting) return PlayRound(actionLog);
        var action = random.NextBool(0.2f) ? $"rebel {random.Between(3, 15)} {random.Below(10000)}" : random.Pick(actions);
        actionLog.Add(action);
        // Wait after a purchase, because it isn't delivered immediately.
        return action.Split(" then ").SelectMany(static line => Plays.Execute(new PlayLine(line)))
            .Append(action.StartsWith("buy", StringComparison.Ordinal) ? 3 * StepsPerSecond : 1).Concat(WaitForStore());
    }

    static IEnumerable<int> WaitForStore()
    {
        while (IAPFade.IsVisible) yield return 1;
    }

    /// <summary>Does the usual work in the hospital, such as curing patients, brewing elixirs and building rooms.</summary>
    static IEnumerable<int> PlayRound(List<string> actionLog)
    {
        actionLog.Add("a round");
        SimulatedPlayer.PlayRound();
        // Wait until the market has answered, because a medicine that is put up for sale may stay in the stock until then.
        yield return Math.Max(3 * StepsPerSecond, PlayVocabulary.RetrySteps);
    }
}
