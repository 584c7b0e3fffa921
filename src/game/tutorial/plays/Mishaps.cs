using Wendmoor.DevTools.Pacing;
using Wendmoor.Maternity;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>What simulated players may do instead of following the tutorial, by name. Anything that isn't possible at the moment is skipped.</summary>
/// <param name="done">Receives a description of each mishap that has happened.</param>
sealed partial class Mishaps(RandomGenerator chance, bool usesKeys, List<string> done)
{
    public static readonly Dictionary<string, Func<Mishaps, IEnumerable<int>>> All = new()
    {
        ["tabs"] = static one => one.BrowseDrawers(),
        ["lists"] = static one => one.BrowseDrawers().Concat(one.ScrollLists()),
        ["buttons"] = static one => one.TapRandomly(),
        ["rebel"] = static one => one.AnyOf($"rebel {one.chance.Between(3, 15)} {one.chance.Below(100000)}"),
        ["map"] = static one => one.MoveMap(),
        ["haste"] = static one => one.ClickRepeatedly(),
        ["lift"] = static one => RandomActions.Lift(one.chance, one.done, TargetTag),
        ["store"] = static one => RandomActions.Store(one.chance, one.done, TargetTag),
        ["build"] = static one => RandomActions.Build(one.chance, one.done),
        ["coins"] = static one => one.SpendAll(ResourceType.Coin),
        ["diamonds"] = static one => one.SpendAll(ResourceType.Diamonds),
        ["stock"] = static one => one.ChangeStock(),
        ["typing"] = static one => one.PressRandomKeys(),
        ["settings"] = static one => one.ChangeRandomSetting(),
        ["guide"] = static one => one.AnyOf(ToggleTutorial, $"{ToggleTutorial} then key Escape then wait 1 then key Escape then rebel 9"),
        ["language"] = static one => one.AnyOf("language German", "language Thai", "language Japanese", "language Russian", "language English"),
        ["size"] = static one => one.AnyOf("size 960 600", "size 800 600", "size 1280 720", "size 1920 1080"),
        ["away"] = static one => one.AnyOf("away 600", "away 3600", "away 30000"),
        ["visit"] = static one => Map is MaternityAreasMapController ? [] : one.AnyOf("visit SuperWise", "visit SuperWise then rebel 6 then home",
            "visit puddle-lane then wait 4", "visit puddle-lane then home",
            "tap ui BottomRight/Friends then wait 1 then tap ui FriendsDrawer/SuperWise then wait 3"),
        ["kill"] = static one => one.AnyOf("load then wait 5", "store then wait 1 then load then wait 5"),
        ["purchase"] = static one => one.AnyOf("buy coins1", "buy diamonds1"),
        ["ward"] = static one => Map is MaternityAreasMapController ? one.AnyOf("home then ward", "home then rebel 6")
            : Map.GetBuilding<MaternityWard>() is { IsOpened: true } ? one.AnyOf("ward then home", "ward then rebel 6 then home") : [],
    };

    /// <summary>The mishaps that are left out for players without a mouse.</summary>
    static readonly string[] mouseOnly = ["lists", "buttons", "rebel", "map", "haste"];

    readonly RandomGenerator chance = chance;
    readonly List<string> done = done;

    static Engine Engine => Engine.Current;
    static AreaMapController Map => AreaMapController.Map!;

    /// <summary>The tag of the object that the current step is about.</summary>
    static string TargetTag => TutorialChain.TutorialController.Instance?.GetCurrentStepData().TargetMachineTag ?? "";

    /// <summary>Chooses a mishap at random from those that are possible at the moment, and lets it happen.</summary>
    /// <param name="allowed">The mishaps to choose from; all of them if this is empty.</param>
    public IEnumerable<int> RunOne(IReadOnlyCollection<string> allowed)
    {
        var choice = (allowed.Count > 0 ? allowed : All.Keys).Where(name => !usesKeys || !mouseOnly.Contains(name)).ToList();
        chance.Shuffle(choice);
        foreach (var name in choice)
        {
            var before = done.Count;
            foreach (var pause in RandomActions.TryRun(() => All[name](this))) yield return pause;
            // If a mishap has begun but then failed, it still counts, and no other one is chosen.
            if (done.Count > before) yield break;
        }
    }

    IEnumerable<int> AnyOf(params string[] choices) => RunLines(chance.Pick(choices));

    /// <summary>Runs lines of a play. A player without a mouse uses Tab and Enter instead of tapping.</summary>
    IEnumerable<int> RunLines(string lines)
    {
        var isNew = true;
        foreach (var line in lines.Split(" then "))
        {
            var way = usesKeys && line.StartsWith("tap ", StringComparison.Ordinal) ? $"reach {line[4..]}" : line;
            foreach (var pause in PlayVocabulary.Current.Execute(new PlayLine(way))) yield return pause;
            if (way != line) foreach (var pause in SimulatedInput.PressKey(Key.Enter)) yield return pause;
            if (isNew) done.Add(lines.Replace(OpenSettings, "settings", StringComparison.Ordinal));
            isNew = false;
        }
    }

    IEnumerable<int> SpendAll(ResourceType what)
    {
        var player = BaseGameState.Current!;
        var all = what == ResourceType.Coin ? player.Coins : player.Diamonds;
        // While the tutorial is asking the player to build the first doctor's room, the player can't spend coins on anything else.
        if (all == 0 || TutorialStatus.Engine.CurrentStepTag == StepTag.build_doctor_text) yield break;
        done.Add($"{what} {all} spent");
        player.RemoveResources(what, all, EconomySource.DebugCheats);
        yield return 1;
    }

    /// <summary>Uses up the blue and the white elixir, or fills up the elixirs' storage. Does nothing at the first two levels.</summary>
    IEnumerable<int> ChangeStock()
    {
        var player = BaseGameState.Current!;
        if (player.hospitalLevel < 3) yield break;
        var isFilled = chance.Happens(0.5f);
        for (var i = 1; i <= 2; i++)
        {
            var elixir = new MedicineRef(MedicineType.BaseElixir, i);
            while (isFilled ? player.CanAddAmountForTankStorage(1) : player.GetCureCount(elixir) > 0)
                if (isFilled) player.AddResource(elixir, 1, canExceedLimit: false, EconomySource.DebugCheats);
                else player.GetCure(elixir, 1, EconomySource.DebugCheats);
        }
        done.Add(isFilled ? "elixirs filled up" : "elixirs used up");
        yield return 1;
    }
}
