using Wendmoor.Clinics;
using Wendmoor.Storefront;

namespace Wendmoor.Tests;

public sealed class BoosterTests : IDisposable
{
    readonly TestClock clock = new();
    readonly Engine engine;
    readonly GameState player;

    public BoosterTests()
    {
        engine = new(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 12;
    }

    public void Dispose() => engine.Dispose();

    static BoosterManager Boosters => BoosterManager.Instance;

    /// <summary>Returns the text of a record with two boosters of kind 1 and one of kind 4.</summary>
    static string CreateSavedState(long endTime, int booster = 1) =>
        $"{booster};{endTime};{string.Join('?', GameData.Current.Boosters.boosters.Select(static (_, id) => id switch { 1 => 2, 4 => 1, _ => 0 }))}";

    static long Now => (long)ServerTime.getTime();

    [Theory]
    [InlineData(1, 100, 1, 100)]
    [InlineData(1, -5, -1, 0)]      // ended while the game was closed
    [InlineData(99, 100, -1, 0)]    // from a later version
    [InlineData(-4, 100, -1, 0)]
    public void A_running_booster_runs_on_until_its_end(int savedBooster, int savedSecondsLeft, int expectedBooster, int expectedSecondsLeft)
    {
        Boosters.LoadFromString(CreateSavedState(Now + savedSecondsLeft, savedBooster), visitingMode: false);
        Assert.Equal((expectedBooster, expectedSecondsLeft), (Boosters.currentBoosterID, Boosters.BoosterTimeLeft));
        Assert.Equal(CreateSavedState(Now + savedSecondsLeft, expectedBooster), Boosters.SaveToString());
    }

    // In old saves, the end of a booster is stored in local time.
    [Theory]
    [InlineData(1800, 1800)]
    [InlineData(3600 + 1800, 1800, 1)]
    [InlineData(-5 * 3600 + 1800, 1800, -5)]
    [InlineData(2 * 3600 + 1800, 3600, 1)]
    [InlineData(-10, 0, 1)]
    [InlineData(3601, 3600, 1)]     // limited to the duration of a new booster
    public void Neither_time_zones_nor_summer_time_change_how_long_a_booster_lasts(int savedSecondsLeft, int expectedSecondsLeft, int utcOffsetHours = 0)
    {
        clock.UtcOffsetHours = utcOffsetHours;
        Boosters.LoadFromString(CreateSavedState(Now + savedSecondsLeft), visitingMode: false, savedAt: Now);
        Assert.Equal(expectedSecondsLeft, Boosters.BoosterTimeLeft);
    }

    [Theory]
    [InlineData(0, 1, 2, 1, 1)]
    [InlineData(1, 2, 2, 1, 1)]
    [InlineData(2, 2, 1, 1, 1)]
    [InlineData(3, 1, 1, 1, 1)]
    [InlineData(4, 1, 1, 1, 2)]
    [InlineData(5, 1, 1, 2, 2)]
    [InlineData(6, 1, 1, 2, 1)]
    [InlineData(7, 2, 2, 2, 2)]
    public void Each_booster_raises_its_own_rewards(int booster, float bedCoins, float doctorCoins, float bedExperience, float doctorExperience)
    {
        Boosters.SetBooster(7, duration: 60, onLoad: false);
        Boosters.SetBooster(booster, duration: 60, onLoad: false);
        var factors = player.HospitalBoosters;
        Assert.Equal((bedCoins, doctorCoins, bedExperience, doctorExperience),
            (factors.coinsPatientCard, factors.coinsDoctorPatient, factors.xpPatientCard, factors.xpDoctorPatient));
        Assert.Equal((10 * bedCoins, 10 * doctorCoins, 10 * bedExperience, 10 * doctorExperience, booster == 3),
            (BalanceableFactory.CreateGoldForTreatmentRoomsBalanceable(10).GetBalancedValue(),
            BalanceableFactory.CreateGoldForDoctorRoomsBalanceable(10, masterableObject: null).GetBalancedValue(),
            BalanceableFactory.CreateXPForTreatmentRoomsBalanceable(10).GetBalancedValue(),
            BalanceableFactory.CreateXPForDoctorRoomsBalanceable(10, masterableObject: null).GetBalancedValue(), Boosters.NeedsNoIngredients));
        Boosters.SetBooster(booster, duration: 0, onLoad: false);
        Assert.Equal((false, 1f, 1f), (Boosters.boosterActive, factors.coinsDoctorPatient, factors.xpPatientCard));
    }

    [Fact]
    public void A_booster_does_what_its_record_says_whatever_its_id()
    {
        GameData.Current.Boosters.boosters[0] = new()
        {
            id = 0, shortInfo = "A", info = "B", modifier = 3, boosterType = BoosterType.Exp, boosterTarget = BoosterTarget.PatientCard, isPremium = true,
        };
        Boosters.SetBooster(0, duration: 60, onLoad: false);
        Assert.Equal((10, 30), (BalanceableFactory.CreateGoldForDoctorRoomsBalanceable(10, masterableObject: null).GetBalancedValue(),
            BalanceableFactory.CreateXPForTreatmentRoomsBalanceable(10).GetBalancedValue()));
        Assert.DoesNotContain(0, DrawIDs("RSB"));
        Assert.Contains(0, DrawIDs("RPB"));

        static IEnumerable<int> DrawIDs(string kind) => Enumerable.Range(0, 200).Select(_ =>
            ((BoosterResource)BaseResourceParser.CreateGiftableFromString($"booster;||1#{kind}#dynamic", EconomySource.DailyRewards)!).GetBoosterID());
    }

    [Fact]
    public void Only_one_booster_runs_at_a_time_and_it_ends_on_time()
    {
        Boosters.AddBooster(3, EconomySource.Tutorial, updateIndicators: true, amount: 2);
        Assert.Equal((2, 3), (Boosters.NewBoostersCount, Boosters.GetNewBoosterIndex()));
        Assert.True(Boosters.Use(3));
        Assert.False(Boosters.Use(3));
        Assert.Equal((3, 1, 60), (Boosters.currentBoosterID, Boosters.boosterStorage[3], Boosters.BoosterTimeLeft));
        clock.Now += TimeSpan.FromSeconds(59);
        Boosters.EndExpiredBooster();
        Assert.Equal(1, Boosters.BoosterTimeLeft);
        clock.Now += TimeSpan.FromSeconds(1);
        Boosters.EndExpiredBooster();
        Assert.False(Boosters.boosterActive);
    }

    [Fact]
    public void An_owned_booster_is_used_instead_of_sold_and_its_time_is_on_the_main_screen()
    {
        UIController.CreateHospitalUI();
        player.SetDiamondAmount(100);
        Click("Left/Boosters");
        // The menu is still open when the player comes back from the shop, after buying two packs with boosters.
        var shop = UIController.get.Popup<IAPShopUI>();
        shop.Show();
        engine.Step();
        foreach (var id in new[] { 1, 2 })
        {
            Boosters.AddBooster(id, EconomySource.IAP, updateIndicators: true, amount: 1);
            engine.Step();
        }
        shop.Exit();
        engine.Step();
        Assert.All(["Booster 1/New", "Booster 2/New"], mark => Assert.NotNull(engine.Ui.Find(mark)));
        Click("Booster 1/Use");
        Assert.Equal((1, 0, 100), (Boosters.currentBoosterID, Boosters.boosterStorage[1], player.GetDiamondAmount()));
        Assert.True(engine.Ui.Find("Left/Boosters/Time")!.IsActive);

        void Click(string button)
        {
            ((Button)engine.Ui.Find(button)!).Click();
            for (var i = 0; i < 30; i++) engine.Step();
        }
    }

    [Fact]
    public void Pressing_Enter_once_too_often_uses_up_no_booster()
    {
        UIController.CreateHospitalUI();
        Boosters.AddBooster(1, EconomySource.IAP, updateIndicators: true, amount: 1);
        ((Button)engine.Ui.Find("Left/Boosters")!).Click();
        for (var i = 0; i < 30; i++) engine.Step();
        // This makes the keyboard ring appear.
        PressKey(Key.Down);
        Assert.True(engine.Ui.Focus.Element?.IsWithin(engine.Ui.Focus.Scope!));
        PressKey(Key.Enter);
        Assert.Equal((false, 1), (Boosters.boosterActive, Boosters.boosterStorage[1]));

        void PressKey(Key key)
        {
            engine.Input.Press(key);
            engine.Step();
            engine.Input.Release(key);
            engine.Step();
        }
    }

    [Fact]
    public void A_bought_booster_starts_at_once_and_is_paid_for_once()
    {
        var screen = new DoctorHover();
        screen.InitializeID();
        player.SetDiamondAmount(20);
        Boosters.Buy(1, screen, static () => { });
        Boosters.Buy(1, screen, static () => { });
        Assert.Equal((1, 0, 6), (Boosters.currentBoosterID, Boosters.boosterStorage[1], player.GetDiamondAmount()));
        Boosters.ClearBooster();
        Boosters.Buy(1, screen, static () => { });   // too expensive for the diamonds that are left
        Boosters.Buy(8, screen, static () => { });   // this booster isn't for sale
        Assert.Equal((false, 6), (Boosters.boosterActive, player.GetDiamondAmount()));
    }
}
