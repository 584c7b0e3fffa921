using Wendmoor.DevTools.Shelf;

namespace Wendmoor.Tests;

public sealed class DeveloperToolTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Opens one of the prepared hospitals, tries out the developer tools, saves the hospital and leaves it again. Returns the player's id and
    /// coins.
    /// </summary>
    (string? Identity, int Coins) PlayPreparedHospital(string hospital, int addedCoins = 0)
    {
        using var engine = new Engine();
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder, IsForDevelopment = true, ShowsWelcome = true });
        Step(5);
        Click($"Shelf/{hospital.Split('-')[^1]}");
        Click($"Shelf/{hospital}");
        for (var i = 0; i < 300 && AreaMapController.Map is not { Reconstructed: true }; i++) engine.Step();
        var player = GameState.Get();
        Assert.Equal(1, engine.Clock.Scale);
        Step(60);
        Click("Workbench");
        Click("Offered/speed faster");
        Assert.Equal(2, engine.Clock.Scale);
        Step(30);
        Assert.Contains("speed 2 ", ((Button)engine.Ui.Find("Workbench")!).Text, StringComparison.Ordinal);
        Assert.Equal(["> speed faster  # at twice its speed", "> print \"day", "a closing quote is missing"], RunCommand("print \"day")[^3..]);
        player.Coins += addedCoins;
        SaveSynchronizer.Instance.InstantSave();
        Step(10);
        var result = (CognitoEntry.UserID, player.Coins);
        Click("Offered/shelf");
        for (var i = 0; i < 300 && !engine.CanExit; i++) engine.Step();
        Assert.Equal((true, true, null), (engine.CanExit, engine.IsRestarting, DevelopSaveHolder.Instance));
        return result;

        string[] RunCommand(string command)
        {
            var field = (TextField)engine.Ui.Find("Tools/Word")!;
            field.Text = command;
            field.EnterPressed!();
            return ((Label)engine.Ui.Find("Answers/Text")!).Text.Split('\n');
        }

        void Click(string name) => ((Button)engine.Ui.Find(name)!).Click();
        void Step(int steps)
        {
            for (var i = 0; i < steps; i++) engine.Step();
        }
    }

    [Fact]
    public void A_prepared_hospital_gets_its_own_identity_and_keeps_its_progress()
    {
        var (identity, coins) = PlayPreparedHospital("rowan-house-19", addedCoins: 7);
        Assert.EndsWith("_19_rowan-house-19", identity, StringComparison.Ordinal);
        Assert.Equal(18257, coins);
        Assert.Equal((identity, coins), PlayPreparedHospital("rowan-house-19"));
    }

    [Fact]
    public void There_is_a_prepared_hospital_of_each_old_version()
    {
        using var engine = new Engine();
        var versions = DevelopSaveLoadController.Versions;
        Assert.Equal(VersionManager.Versions.Select(static version => $"{version - 1}").Append("260").Order(),
            versions.Select(static version => version.Version).Order());
        Assert.All(versions, static version => Assert.Equal(version.Version, DevelopSaveLoadController.Read(version.Saves[0])!.version));
        Assert.Empty(DevelopSaveLoadController.GetSaves("3", versions));
        Assert.Null(DevelopSaveLoadController.Read("nobody"));
    }

    [Fact]
    public void The_calculation_of_a_reward_is_reported_to_listeners()
    {
        using var game = new TestEngine(level: 12);
        game.Player.patientsHealedEver = 5;
        var report = "";
        HospitalCharacterInfo.RewardExplained += text => report = text;
        var patient = new SceneObject("patient").Add(new HospitalCharacterInfo());
        patient.SetRequiredMedicines([KeyValuePair.Create(new MedicineRef(MedicineType.Syrop, 0).Entry, 2)]);
        Assert.StartsWith("2 Syrop(0) for ", report, StringComparison.Ordinal);
        Assert.EndsWith($"{patient.CoinsForCure} coins, {patient.EXPForCure} experience", report, StringComparison.Ordinal);
    }
}
