using Wendmoor.Platform.Services;
using Wendmoor.ReputationSystem;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Reputations;

public sealed class ReputationTests : FullGameTest
{
    static readonly MedicineRef syrup = new(MedicineType.Syrop, 1);

    static ReputationController Controller => AllFeatures.Get<Reputation>().Controller;
    static int[] ReputationAmounts => [.. Controller.Categories.Select(static category => category.CurrentReputationAmount)];

    [Fact]
    public void Helping_others_raises_the_reputation_from_a_certain_level_on() => RunGame(static () =>
    {
        var player = GameState.Get();
        var bedPatientHooks = ReferenceHolder.GetHospital()!.BedPatientHooks;
        void HelpOthers()
        {
            player.AddResource(syrup, 3, canExceedLimit: true, EconomySource.BedPatientCured);
            player.GetCure(syrup, 2, EconomySource.BedPatient);
            player.GetCure(syrup, 1, EconomySource.PharmacySell);
            player.AddExperience(5, EconomySource.PlantationHelp);
            player.AddExperience(5, EconomySource.BedPatientCured);
            NotificationCenter.Instance.GiftSent.Invoke(new GiftSentEventArgs("anna"));
        }
        HelpOthers();
        Step(10);
        Assert.Equal([0, 0, 0], ReputationAmounts);

        player.hospitalLevel = 19;
        player.ExperienceAmount = player.GetExpForLevel(19);
        player.CheckIfLevelUP();
        List<Save> records = [];
        SaveSynchronizer.Instance.RecordStoredOnDevice += records.Add;
        HelpOthers();
        const int CarePoints = 7;
        Assert.Equal([CarePoints, 0, 28], ReputationAmounts);
        Step(30);
        Assert.NotNull(Engine.Current.Ui.Find("Reputation counter"));
        Assert.All(records, record => Assert.Equal($"{CarePoints};0;28", record.ReputationAmounts));
        Assert.Equal((CarePoints, 28), (WaitFor(CloudTables.Load<ReputationModel>("Care", CognitoEntry.SaveID!))!.Amount,
            WaitFor(CloudTables.Load<ReputationModel>("Kindness", CognitoEntry.SaveID!))!.Amount));
        Assert.Equal($"{CarePoints};0;28", WaitFor(PublicSaveConnector.LoadAsync(CognitoEntry.SaveID!))!.ReputationScores);

        // Helping another player's patient earns points for each requested medicine, however many units of it the patient needs.
        var request = new RequestedMedicineInfo(patientID: 1, syrup, requestedAmount: 3, donatedAmount: 0);
        bedPatientHooks.sendHelpEvent.Invoke(sender: null, new SentHelpEventArgs(info: null!, [request, request]));
        Assert.Equal(28 + CarePoints / 2 * 2, ReputationAmounts[2]);
    });

    [Theory]
    [InlineData("120;0;45", "120;0;45")]
    [InlineData("120;x;-4", "120;0;0")]
    [InlineData("120;45", "0;0;0")]
    [InlineData(null, "0;0;0")]
    public void A_saved_reputation_loads_and_saves_again(string? saved, string expected)
    {
        using var engine = new TestEngine();
        Controller.Load(saved);
        Assert.Equal(expected, Controller.SaveToString());
    }

    [Theory]
    [InlineData(0, 1, 0, 500)]
    [InlineData(499, 1, 499, 500)]
    [InlineData(500, 2, 0, 1500)]
    [InlineData(400_000, 10, 0, 1)]
    [InlineData(400_900, 10, 900, 900)]
    public void Each_level_begins_at_its_threshold_and_the_last_is_full(int amount, int level, int progress, int target)
    {
        using var engine = new TestEngine();
        Controller.Load($"{amount};0;0");
        var careCategory = Controller.Categories[0];
        Assert.Equal((level, progress, target), (careCategory.Level, careCategory.AmountOnCurrentLevel, careCategory.CurrentLevelTargetAmount));
    }

    [Fact]
    public void The_ranking_contains_what_others_gained_while_the_player_was_away() => RunGame(static () =>
    {
        WaitFor(OtherPlayersSync.Completion);
        // The player returns, and the neighbours haven't caught up yet.
        OtherPlayersSync.Restart();
        var ranking = AllFeatures.Get<Reputation>().Leaderboard.GetRanking(Controller.Categories[0]);
        Step(30);
        WaitFor(CloudTables.SaveAll<ReputationModel>([new ReputationModel { CategoryID = "Care", SaveID = "anna", Amount = 3_000_000 }]));
        OtherPlayersSync.SetCompleted();
        Assert.Equal("anna", WaitFor(ranking)[0].GetSaveID());
    });

    [Fact]
    public void The_ranking_shows_the_best_players_friends_and_the_player_and_is_loaded_only_once() => RunGame(static () =>
    {
        var me = CognitoEntry.SaveID!;
        FriendsDataZipper.InGameFriends = static () => [new BaseUserModel("anna")];
        FriendsDataZipper.ZipFbInGameFriends();
        var leaderboard = AllFeatures.Get<Reputation>().Leaderboard;
        var careCategory = Controller.Categories[0];
        WaitFor(CloudTables.SaveAll<ReputationModel>(
            [.. Enumerable.Range(0, 170).Select(static i =>
                new ReputationModel { CategoryID = "Care", SaveID = $"somebody {i:000}", Amount = 3_000_000 - i })]));
        var ranking = WaitFor(leaderboard.GetRanking(careCategory));
        Assert.Equal((151, "somebody 000", "anna", me), (ranking.Count, ranking[0].GetSaveID(), ranking[^2].GetSaveID(), ranking[^1].GetSaveID()));
        Assert.Same(ranking, WaitFor(leaderboard.GetRanking(careCategory)));
        // When the hospital has gained reputation, the ranking is loaded again. If that fails, the old ranking is still used.
        GameState.Get().hospitalLevel = 20;
        Controller.SetReputationActive(true);
        GameState.Get().AddResource(syrup, 1, canExceedLimit: true, EconomySource.DebugCheats);
        GameState.Get().GetCure(syrup, 1, EconomySource.BedPatient);
        Step(10);
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.Same(ranking, WaitFor(leaderboard.GetRanking(careCategory)));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.Equal(careCategory.CurrentReputationAmount,
            WaitFor(leaderboard.GetRanking(careCategory)).Single(static contestant => contestant.IsPlayer).ReputationAmount);
        Assert.Equal((3, null), (leaderboard.GetPlayerPositionInLeaderboard(careCategory, "somebody 003"), leaderboard.GetPlayerPositionInLeaderboard(careCategory, "nobody")));
        // The list begins with the best, but the player's own row is shown as well.
        UIController.get.Popup<ReputationUIController>().Open();
        Step(30);
        Assert.Contains(Engine.Current.Ui.Find("ReputationUIController/Ranking")!.Children, static row => row is { Name: "Entry", Active: true });
    });

    [Fact]
    public void Neighbours_are_ranked_by_the_scores_on_their_cards_and_the_first_can_soon_be_overtaken() => RunGame(static () =>
    {
        WaitFor(Neighbours.NeighbourSimulation.SimulateMissedPeriod());
        var publicSaves = WaitFor(PublicSaveConnector.BatchGetAsync([.. Neighbours.NeighbourProfiles.All.Select(static neighbour => neighbour.id)]));
        foreach (var category in Controller.Categories)
        {
            var rows = WaitFor(CloudTables.GetHighest<ReputationModel>(category.Name, ReputationModel.AmountIndexName, 100));
            var rankedPublicSaves = publicSaves.FindAll(static publicSave => publicSave.Level >= 20);
            Assert.Equal(rankedPublicSaves.Select(static publicSave => publicSave.SaveID).Order(), rows.Select(static row => row.SaveID).Order());
            Assert.All(rows, row =>
                Assert.Equal(row.Amount,
                    Controller.ParseRepValues(rankedPublicSaves.Find(publicSave =>
                    publicSave.SaveID == row.SaveID)!.ReputationScores)[Array.IndexOf(Controller.Categories,
                    category)]));
            Assert.InRange(category.LevelFromRepAmount(rows[^1].Amount), 1, 3);
        }
        // On a visit, the host's levels are shown.
        GameState.Get().hospitalLevel = 20;
        var best = WaitFor(CloudTables.GetHighest<ReputationModel>("Care", ReputationModel.AmountIndexName, 1)).Single();
        var level = Controller.Categories[0].LevelFromRepAmount(best.Amount);
        Assert.True(level > 1);
        VisitingController.Instance.Visit(best.SaveID, OpenPharmacy: false);
        WaitUntil(() => (Engine.Current.Ui.Find("Host's name/Care/Level") as Label)?.Text == $"{level}");
    });
}
