using Wendmoor.DevTools.Pacing;
using Wendmoor.Maternity;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>What simulated players may do instead of following the tutorial. Anything that isn't possible at the moment is skipped.</summary>
/// <param name="completedMishaps">Receives descriptions of the mishaps that have happened.</param>
sealed partial class Mishaps(RandomGenerator random, bool usesKeys, List<string> completedMishaps)
{
    public static readonly Dictionary<string, Func<Mishaps, IEnumerable<int>>> All = new()
    {
        ["tabs"] = static mishaps => mishaps.BrowseDrawers(),
        ["lists"] = static mishaps => mishaps.BrowseDrawers().Concat(mishaps.ScrollLists()),
        ["buttons"] = static mishaps => mishaps.TapRandomly(),
        ["rebel"] = static mishaps => mishaps.RunAnyOf($"rebel {mishaps.random.Between(3, 15)} {mishaps.random.Below(100000)}"),
        ["map"] = static mishaps => mishaps.MoveMap(),
        ["haste"] = static mishaps => mishaps.ClickRepeatedly(),
        ["lift"] = static mishaps => RandomActions.LiftRandomObject(mishaps.random, mishaps.completedMishaps, TargetTag),
        ["store"] = static mishaps => RandomActions.StoreRandomObject(mishaps.random, mishaps.completedMishaps, TargetTag),
        ["build"] = static mishaps => RandomActions.BuildRandomObject(mishaps.random, mishaps.completedMishaps),
        ["coins"] = static mishaps => mishaps.SpendAll(ResourceType.Coin),
        ["diamonds"] = static mishaps => mishaps.SpendAll(ResourceType.Diamonds),
        ["stock"] = static mishaps => mishaps.ChangeStock(),
        ["typing"] = static mishaps => mishaps.PressRandomKeys(),
        ["settings"] = static mishaps => mishaps.ChangeRandomSetting(),
        ["guide"] = static mishaps => mishaps.RunAnyOf(ToggleTutorial, $"{ToggleTutorial} then key Escape then wait 1 then key Escape then rebel 9"),
        ["language"] = static mishaps => mishaps.RunAnyOf("language German", "language Thai", "language Japanese", "language Russian", "language English"),
        ["size"] = static mishaps => mishaps.RunAnyOf("size 960 600", "size 800 600", "size 1280 720", "size 1920 1080"),
        ["away"] = static mishaps => mishaps.RunAnyOf("away 600", "away 3600", "away 30000"),
        ["visit"] = static mishaps => Map is MaternityAreasMapController ? [] : mishaps.RunAnyOf("visit SuperWise", "visit SuperWise then rebel 6 then home",
            "visit puddle-lane then wait 4", "visit puddle-lane then home",
            "tap ui BottomRight/Friends then wait 1 then tap ui FriendsDrawer/SuperWise then wait 3"),
        ["kill"] = static mishaps => mishaps.RunAnyOf("load then wait 5", "store then wait 1 then load then wait 5"),
        ["purchase"] = static mishaps => mishaps.RunAnyOf("buy coins1", "buy diamonds1"),
        ["ward"] = static mishaps => Map is MaternityAreasMapController ? mishaps.RunAnyOf("home then ward", "home then rebel 6")
            : Map.GetBuilding<MaternityWard>() is { IsOpened: true } ? mishaps.RunAnyOf("ward then home", "ward then rebel 6 then home") : [],
    };

    static readonly string[] mouseOnlyMishaps = ["lists", "buttons", "rebel", "map", "haste"];

    readonly RandomGenerator random = random;
    readonly List<string> completedMishaps = completedMishaps;

    static Engine Engine => Engine.Current;
    static AreaMapController Map => AreaMapController.Map!;

    static string TargetTag => TutorialChain.TutorialController.Instance?.GetCurrentStepData().TargetMachineTag ?? "";

    /// <summary>Chooses a mishap at random from those that are possible at the moment, and lets it happen.</summary>
    /// <param name="allowed">The mishaps to choose from; all of them if this is empty.</param>
    public IEnumerable<int> RunRandomMishap(IReadOnlyCollection<string> allowed)
    {
        var candidates = (allowed.Count > 0 ? allowed : All.Keys).Where(name => !usesKeys || !mouseOnlyMishaps.Contains(name)).ToList();
        random.Shuffle(candidates);
        foreach (var name in candidates)
        {
            var previousCount = completedMishaps.Count;
            foreach (var pause in RandomActions.TryRun(() => All[name](this))) yield return pause;
            // If a mishap has begun but then failed, it still counts, and no other one is chosen.
            if (completedMishaps.Count > previousCount) yield break;
        }
    }

    IEnumerable<int> RunAnyOf(params string[] choices) => RunLines(random.Pick(choices));

    /// <summary>Runs commands of automated plays, separated by " then ". If the simulated player has no mouse, the keyboard is used for each tap.</summary>
    IEnumerable<int> RunLines(string lines)
    {
        var isFirst = true;
        foreach (var line in lines.Split(" then "))
        {
            var command = usesKeys && line.StartsWith("tap ", StringComparison.Ordinal) ? $"reach {line[4..]}" : line;
            foreach (var pause in PlayVocabulary.Current.Execute(new PlayLine(command))) yield return pause;
            if (command != line) foreach (var pause in SimulatedInput.PressKey(Key.Enter)) yield return pause;
            if (isFirst) completedMishaps.Add(lines.Replace(OpenSettings, "settings", StringComparison.Ordinal));
            isFirst = false;
        }
    }

    IEnumerable<int> SpendAll(ResourceType resource)
    {
        var player = BaseGameState.Current!;
        var amount = resource == ResourceType.Coin ? player.Coins : player.Diamonds;
        // Nothing is spent during this step, because the player needs the coins for the first doctor's room.
        if (amount == 0 || TutorialStatus.Runner.CurrentStepTag == StepTag.build_doctor_text) yield break;
        completedMishaps.Add($"{resource} {amount} spent");
        player.RemoveResources(resource, amount, EconomySource.DebugCheats);
        yield return 1;
    }

    /// <summary>Uses up the blue and the white elixir, or fills up the elixirs' storage. Does nothing at the first two levels.</summary>
    IEnumerable<int> ChangeStock()
    {
        var player = BaseGameState.Current!;
        if (player.hospitalLevel < 3) yield break;
        var isFilled = random.NextBool(0.5f);
        for (var i = 1; i <= 2; i++)
        {
            var elixir = new MedicineRef(MedicineType.BaseElixir, i);
            while (isFilled ? player.CanAddAmountForTankStorage(1) : player.GetCureCount(elixir) > 0)
                if (isFilled) player.AddResource(elixir, 1, canExceedLimit: false, EconomySource.DebugCheats);
                else player.GetCure(elixir, 1, EconomySource.DebugCheats);
        }
        completedMishaps.Add(isFilled ? "elixirs filled up" : "elixirs used up");
        yield return 1;
    }
}
