using Wendmoor.Epidemic;
using Wendmoor.Friendship;
using Wendmoor.Garden;
using Wendmoor.Platform.Storage;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

/// <summary>Checks that help from neighbours is there as soon as the player returns, even if the game has to simulate these neighbours first.</summary>
public sealed class HelpWhileAwayTests : FullGameTest
{
    public enum AbsenceKind { Start, Pause, PauseWithoutSave }

    // The saved data of an epidemic for which three boxes of medicine have to be packed.
    static readonly string[] savedOutbreak = ["Enabled", "43200", "True", "True", "80000", "0!2!12!19", "3", "0!0!2!9!10!False!False!!False",
        "2!1!3!18!18!False!False!!False", "12!2!1!23!24!False!False!!False"];

    readonly TestClock clock = new();

    static EpidemicCentre Centre => AllFeatures.Get<EpidemicCentre>();
    static PlantationPatch Patch => AllFeatures.Get<MedicinalGarden>().Garden!.OpenPatches.First();

    static void SetDiskFull(bool isFull) => PlayerData.File.Read(connection =>
    {
        using var command = connection.CreateCommand();
        command.CommandText = $"PRAGMA query_only={(isFull ? 1 : 0)}";
        return command.ExecuteNonQuery();
    });

    [Theory]
    // After 13 hours, the epidemic isn't over yet. After 30 hours, it is. After 60 hours, the next one has begun.
    [InlineData(AbsenceKind.Start, 13)]
    [InlineData(AbsenceKind.Start, 30)]
    [InlineData(AbsenceKind.Start, 60)]
    [InlineData(AbsenceKind.Pause, 13)]
    [InlineData(AbsenceKind.Pause, 30)]
    // In these cases, the game can't save when it is paused.
    [InlineData(AbsenceKind.PauseWithoutSave, 13)]
    [InlineData(AbsenceKind.PauseWithoutSave, 30)]
    public void Help_that_came_while_the_player_was_away_is_there_at_once(AbsenceKind kind, int hours)
    {
        var initialCoins = 0;
        RunGame(() =>
        {
            GameState.Get().hospitalLevel = 19;
            AllFeatures.Get<MedicinalGarden>().Garden!.LoadFromStringList(["BasePlant(0)/0/0/0/fallow"], new NullableTimePassedObject(), CognitoEntry.SaveID,
                isVisit: false);
            Centre.Building!.LoadEpidemyDataFromString(savedOutbreak, new NullableTimePassedObject());
            Assert.True(Patch.HelpAsk());
            Assert.All(Centre.Building.Epidemy.Packages.ToArray(), static box => Assert.True(Centre.PackageHelp.AskForHelpWithCollectingMedicine(box)));
            WaitUntil(static () => Patch.PatchState == EPatchState.waitingForHelp
                && WaitFor(HelpRequestConnector<PackageHelpRequest>.GetRequests(CognitoEntry.SaveID!)).Count == 3);
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            initialCoins = GameState.Get().GetCoinAmount();
            if (kind == AbsenceKind.Start) return;
            SetDiskFull(kind == AbsenceKind.PauseWithoutSave);
            Engine.Current.Pause();
            SetDiskFull(isFull: false);
            clock.UnixSeconds += hours * 3600;
            Engine.Current.Resume();
            CheckHelp();
        }, clock);
        if (kind != AbsenceKind.Start) return;
        clock.UnixSeconds += hours * 3600;
        RunGame(CheckHelp, clock);

        void CheckHelp()
        {
            Step(90);
            Assert.Equal((true, EPatchState.producing), (AreaMapController.HomeMapLoaded, Patch.PatchState));
            Assert.Equal(hours == 13, Centre.Building!.Epidemy.AreAllBoxesPacked);
            // If the epidemic is over, the player has been paid for the boxes that neighbours have packed.
            Assert.Equal(hours == 13 ? 0 : 9 + 18 + 23, GameState.Get().GetCoinAmount() - initialCoins);
        }
    }

    [Fact]
    public void Friends_are_the_ones_who_helped_while_the_player_was_away()
    {
        RunGame(() =>
        {
            GameState.Get().hospitalLevel = 19;
            Centre.Building!.LoadEpidemyDataFromString(savedOutbreak, new NullableTimePassedObject());
            WaitFor(InGameFriendConnector.SaveAsync(InGameFriendModel.CreateInvite("orchid-palace").AsAccepted()));
            Assert.All(Centre.Building.Epidemy.Packages.ToArray(), static box => Assert.True(Centre.PackageHelp.AskForHelpWithCollectingMedicine(box)));
            WaitUntil(static () => WaitFor(HelpRequestConnector<PackageHelpRequest>.GetRequests(CognitoEntry.SaveID!)).Count == 3);
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        }, clock);
        clock.UnixSeconds += 13 * 3600;
        RunGame(static () =>
        {
            Step(90);
            Assert.True(Centre.Building!.Epidemy.AreAllBoxesPacked);
            Assert.Equal(["orchid-palace"], LastHelpersProvider.Instance.Helpers.Select(static helper => helper.GetSaveID()));
        }, clock);
    }
}
