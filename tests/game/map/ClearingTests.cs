using Wendmoor.Vip;

namespace Wendmoor.Tests;

public sealed class ClearingTests : IDisposable
{
    readonly TestHospital hospital = new();

    public void Dispose() => hospital.Dispose();

    void LoadPlayer(int level, int coins = 5000, int experience = 0, int diamonds = 0) =>
        GameState.Get().LoadData(new Save { Level = level, CoinAmount = coins, DiamondAmount = diamonds, Experience = experience });

    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(4, 0, 5)]
    [InlineData(5, 0, 1)]
    public void Scenery_is_tidied_away_from_level_4_on(int level, int experience, int reward)
    {
        LoadPlayer(level, experience: experience);
        var pond = RotatableObject.CreateRotatableObject("pond", new Vector2i(47, 40), Rotation.North, RotatableObject.State.working)!;
        pond.SetAnchored(true);
        pond.OnClick(forceClick: true);
        Assert.Equal(reward, GameState.Get().GetExperienceAmount());
        Assert.Equal(reward > 0, hospital.Map.FindRotatableObject("duck_pond") is { IsDummy: false, position: (47, 40) });
        Assert.Equal(reward == 0, hospital.Map.FindRotatableObjectExist("pond"));
    }

    [Theory]
    [InlineData(8, null, "disabled$0$0")]
    [InlineData(9, "", "waitingForRenew$0$0")]
    [InlineData(9, "renewing$35990$0", "waitingForUser$36000$0")]
    [InlineData(9, "enabled$36000$1", "enabled$36000$1")]
    [InlineData(9, "renewing$-5$0", "renewing$15$0")]
    [InlineData(9, "open$1$0", "waitingForRenew$0$0")]
    [InlineData(9, "enabled$36000$1$kids?", "enabled$36000$1$kids?")]
    public void A_saved_building_is_restored_and_invalid_values_are_corrected(int level, string? saved, string expected)
    {
        LoadPlayer(level);
        var house = hospital.Map.GetBuilding<VipRoom>()!;
        house.LoadFromString(saved, new Absence(seconds: 20));
        if (expected.StartsWith("waitingForUser")) hospital.PlaySeconds(0.1f);
        Assert.Equal(expected, house.SaveToString());
    }

    sealed class Absence(int seconds) : TimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0)
    {
        public override long GetSaveTime() => 0;
        public override long GetTimePassed() => seconds;
    }

    [Theory]
    [InlineData("Coin/500", 700, 50)]
    [InlineData("Diamonds/30", 1200, 20)]
    public void A_renovation_is_paid_once_and_ends_in_an_open_house(string price, int coinsLeft, int diamondsLeft)
    {
        VipWardConfig.Initialize(new Dictionary<string, object?> { ["vip_unlock_cost"] = price });
        LoadPlayer(level: 9, coins: 1200, diamonds: 50);
        var house = hospital.Map.GetBuilding<VipRoom>()!;
        house.LoadFromString(save: null, new NullableTimePassedObject());
        house.confirmRenew();
        house.confirmRenew();
        Assert.Equal((coinsLeft, diamondsLeft, EExternalHouseState.renewing),
            (GameState.Get().GetCoinAmount(), GameState.Get().GetDiamondAmount(), house.ExternalHouseState));
        house.EmulateTime(new Absence(seconds: 40000));
        hospital.PlaySeconds(0.1f);
        house.Clicked();
        house.Clicked();
        hospital.PlaySeconds(1);
        Assert.Equal((true, 60), (house.IsOpened, GameState.Get().GetExperienceAmount()));
    }

    [Fact]
    public void A_renovation_can_be_finished_at_once_for_diamonds()
    {
        LoadPlayer(level: 9, diamonds: 1000);
        UIController.CreateHospitalUI();
        var house = hospital.Map.GetBuilding<VipRoom>()!;
        house.LoadFromString("renewing$0$0", new NullableTimePassedObject());
        house.Clicked();
        hospital.PlaySeconds(1);
        var price = house.GetSpeedUpCost();
        hospital.Click("ExternalBuildingHover/Speed up", times: 2);
        Assert.Equal((1000 - price, EExternalHouseState.waitingForUser), (GameState.Get().GetDiamondAmount(), house.ExternalHouseState));
    }
}
