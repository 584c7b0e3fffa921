using System.Globalization;
using Wendmoor.DevTools.Shelf;
using Wendmoor.Goals;
using Wendmoor.Maternity;
using Wendmoor.Platform.Plays;

namespace Wendmoor.DevTools.Workbench;

/// <summary>
/// Tools for developers: a line with facts about the running program, and a panel that accepts the commands of automated plays. Everything is
/// done with these commands, so it can be repeated in a play or a test. Players don't see any of this.
/// </summary>
sealed class Workbench : Feature
{
    public override Scenes Scenes => Scenes.All;

    static bool IsEnabled => StartOptions.Current.IsForDevelopment || DevelopGameParameters.Current.devTestButtonVisible;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        if (!IsEnabled) return;
        var panel = new WorkbenchPanel();
        new StatusLine(panel);
        if (DevelopGameParameters.Current.enableDevTestUIOnStart) panel.Toggle();
    }

    public override void AddPlayCommands(PlayVocabulary plays)
    {
        DeveloperCommands.AddCommands(plays);
        Saves.OwnershipTest.AddCommand(plays);
        plays.AddCommand("speed", static line => SetSpeed(line.ReadWord("slower, faster or a factor")));
        plays.AddCommand("level-up", static _ =>
        {
            BaseGameState.Current!.LevelUp();
            BaseGameState.Current.RefreshXPBar();
        });
        plays.AddCommand("goals", static _ => AllFeatures.Get<LevelGoals>().Goals.CompleteAllObjectives());
        plays.AddCommand("stock", static line => AddAllMedicines(line.ReadInt("how many of each")));
        plays.AddCommand("prize", GiveRewards);
        plays.AddCommand("lesson", static line =>
            TutorialStatus.Runner.SetStep(SaveText.TryParse(line.ReadWord("a step"), out StepTag step) ? step : throw new PlayFailure("there is no such step")));
        plays.AddCommand("alert", static line =>
            BaseGameState.Display.ShowAlert(SaveText.TryParse(line.ReadWord("an alert"), out AlertType type) ? type : throw new PlayFailure("there is no such alert")));
        plays.AddCommand("main-screen", static line =>
        {
            var isOn = line.ReadWord("on or off") == "on";
            if (isOn) HospitalUIPrefabController.Instance?.ShowMainUI(); else HospitalUIPrefabController.Instance?.HideMainUI();
            Engine.Current.Ui.WorldLayer.Active = isOn;
        });
        plays.AddCommand("store", static _ => SaveSynchronizer.Instance.InstantSave());
        plays.AddCommand("load", static _ => LoadingGame.Restart());
        plays.AddCommand("shelf", static _ => ReturnToShelf());
        // Throws an exception on another thread, to check what the program logs when it crashes.
        plays.AddCommand("crash", static _ => new Thread(static () => throw new InvalidOperationException("Button press exception")).Start());
        plays.AddCommand("film", static _ => AdsController.instance.ShowAd(AdsController.AdType.rewarded_ad_billboard,
            static () => Log.Info("The film was watched."), static () => Log.Info("The film was left.")));
        plays.AddCommand("note", static line =>
        {
            if (Game.Instance.gameState() is not MaternityGameState ward) throw new PlayFailure("only the maternity ward keeps a note");
            ward.SampleVariable = line.ReadRestOfLine();
        });
        plays.AddPrintCommand("price", static line => [FormatPrices(line.ReadInt("seconds left"), line.ReadInt("seconds in all"))]);
        plays.AddPrintCommand("upgraded", line =>
            [SaveLoadController.ToJson(HospitalLoader.RepairAndUpgrade(SaveLoadController.FromJson(File.ReadAllText(plays.ResolvePath(line.ReadWord("a record"))))))]);
    }

    /// <summary>Gives the player the rewards in the command, such as "coin;||200#coin3", and shows them in a box.</summary>
    static void GiveRewards(PlayLine line)
    {
        var rewards = new List<BaseGiftableResource>();
        while (line.HasMoreWords)
            rewards.Add(BaseResourceParser.CreateGiftableFromString(line.ReadWord("a reward"), EconomySource.TestModeIAP, isSaved: true)
                ?? throw new PlayFailure("that isn't a reward such as \"coin;||200#coin3\""));
        foreach (var gift in rewards) gift.Collect(updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        new PrizeBox("A test", "Box(goodieBox)", rewards).Show();
    }

    /// <summary>
    /// Saves the current hospital and returns to the choice of test hospitals. This restarts the game, because each test hospital has a player id
    /// of its own.
    /// </summary>
    static IEnumerable<int> ReturnToShelf()
    {
        if (!StartOptions.Current.IsForDevelopment) throw new PlayFailure("the shelf is only available in a run that began there, with --develop");
        DevelopSaveHolder.Instance = null;
        Engine.Current.Restart();
        while (true) yield return 1;
    }

    static void SetSpeed(string word)
    {
        if (word == "faster") GameState.IncreaseGameSpeed();
        else if (word == "slower") GameState.DecreaseGameSpeed();
        else if (SaveText.TryParse(word, out float factor) && factor is >= 0 and <= 100) Engine.Current.Clock.Scale = factor;
        else throw new PlayFailure("the game goes slower, faster, or at 0 to 100 times its speed");
    }

    static void AddAllMedicines(int amount)
    {
        foreach (var medicine in GameData.Current.Medicines.cures.Where(static type => type.type != MedicineType.Fake)
            .SelectMany(static type => type.medicines))
            BaseGameState.Current!.AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.TestModeIAP);
    }

    static string FormatPrices(int secondsLeft, int totalSeconds) => string.Create(CultureInfo.InvariantCulture,
        $"{DiamondCostCalculator.GetCostForAction(secondsLeft, totalSeconds)} diamonds for work, {DiamondCostCalculator.GetCostForBuilding(secondsLeft, totalSeconds)} for building");
}
