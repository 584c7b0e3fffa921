using Wendmoor.Maternity;

namespace Wendmoor.Tests;

public sealed class VillaTests : IDisposable
{
    const string SavedTools = "Special(1)#20!Special(2)#20";

    readonly TestHospital hospital = new();
    long secondsAway;

    public void Dispose() => hospital.Dispose();

    MaternityWard LoadVilla(int level, params string[] text)
    {
        var record = SaveLoadController.GenerateDefaultSave();
        record.Level = level;
        record.CoinAmount = 20_000;
        record.MaternityWardData = [.. text];
        record.saveDateTime -= secondsAway;
        hospital.Map.ReloadGame(record, visitingMode: false, reloadGameState: true);
        hospital.CountAndClearErrors();
        return hospital.Map.GetBuilding<MaternityWard>()!;
    }

    // Even if only the first part of the saved villa can be read, players don't pay for the renovation twice.
    [Theory]
    [InlineData("Enabled", "broken", "", "Enabled", "0", null)]
    [InlineData("Renovating", "3600", "Special(1)#20!Nothing(7)#3", "Renovating", "3600", "Special(1)#20")]
    [InlineData("WaitingForRenovation", "0", "", "WaitingForRenovation", "0", SavedTools)]
    [InlineData("Renovating", "86400", "", "WaitingForUser", "86400", null)]
    [InlineData("nonsense", "12", SavedTools, "WaitingForRenovation", "12", SavedTools)]
    public void Each_part_of_the_saved_villa_is_read_separately(string state, string time, string tools, string savedState, string savedTime,
        string? savedTools)
    {
        var villa = LoadVilla(30, state, time, tools);
        Assert.Equal(savedTools is null ? [savedState, savedTime] : [savedState, savedTime, savedTools], villa.SaveToList());
    }

    [Theory]
    [InlineData(1800, "Renovating", "5400")]
    [InlineData(86400, "WaitingForUser", "86400")]
    public void The_renovation_goes_on_while_nobody_plays(long seconds, string state, string time)
    {
        secondsAway = seconds;
        Assert.Equal([state, time], LoadVilla(30, "Renovating", "3600").SaveToList());
    }

    [Theory]
    [InlineData(22, EExternalHouseState.disabled)]
    [InlineData(23, EExternalHouseState.waitingForRenew)]
    public void The_villa_can_be_renovated_from_its_level_on(int level, EExternalHouseState state) => Assert.Equal(state, LoadVilla(level).ExternalHouseState);

    [Fact]
    public void The_renovation_takes_all_coins_and_tools_or_nothing()
    {
        var villa = LoadVilla(30);
        var player = GameState.Get();
        MedicineRef hammer = new(MedicineType.Special, 1), wrench = new(MedicineType.Special, 2);
        player.AddResource(hammer, 25, canExceedLimit: true, EconomySource.DebugCheats);
        player.AddResource(wrench, 19, canExceedLimit: true, EconomySource.DebugCheats);
        villa.confirmRenew();
        Assert.Equal((EExternalHouseState.waitingForRenew, 20_000, 25), (villa.ExternalHouseState, player.GetCoinAmount(), player.GetCureCount(hammer)));

        player.AddResource(wrench, 1, canExceedLimit: true, EconomySource.DebugCheats);
        villa.confirmRenew();
        // A second tap doesn't cost anything.
        villa.confirmRenew();
        Assert.Equal((EExternalHouseState.renewing, 11_000, 5, 0),
            (villa.ExternalHouseState, player.GetCoinAmount(), player.GetCureCount(hammer), player.GetCureCount(wrench)));
    }
}
