using Wendmoor.Events;
using static Wendmoor.Hospital.BalanceableInt;

namespace Wendmoor.Tests.Balance;

public sealed class BalanceableTests : IDisposable
{
    readonly Engine engine = new();
    readonly List<LogLine> log = [];

    public BalanceableTests() => Log.SetAsyncContextListener(log.Add);

    public void Dispose()
    {
        Log.SetAsyncContextListener(null);
        engine.Dispose();
    }

    sealed class FirstFactor(float factor) : IMutator { public float GetValue() => factor; }

    sealed class SecondFactor(float factor) : IMutator { public float GetValue() => factor; }

    [Theory]
    [InlineData(IntRoundingType.Ceil, 10, 1.25f, 1.25f, 17)]    // 12.5, 13, 16.25, 17
    [InlineData(IntRoundingType.Ceil, 10, 1.1f, 1f, 11)]        // with a double, this would be 12
    [InlineData(IntRoundingType.Floor, 10, 1.29f, 1f, 12)]
    [InlineData(IntRoundingType.Floor, -3, 0.9f, 1f, -2)]       // towards zero
    [InlineData(IntRoundingType.Round, 5, 0.5f, 1f, 2)]         // a half is rounded to the even neighbour
    [InlineData(IntRoundingType.Round, 7, 0.5f, 1f, 4)]
    [InlineData(IntRoundingType.Round, 10, 1.26f, 1f, 13)]
    public void Whole_numbers_are_rounded_after_every_factor(IntRoundingType rounding, int value, float first, float second, int expected) =>
        Assert.Equal(expected, new BalanceableInt(rounding, value, new FirstFactor(first), new SecondFactor(second)).GetBalancedValue());

    [Fact]
    public void The_first_repeated_kind_of_factor_ends_the_list()
    {
        var number = new BalanceableFloat(1, new FirstFactor(2), new SecondFactor(3), new FirstFactor(5), new SecondFactor(7));
        Assert.Equal(6, number.GetBalancedValue());
    }

    [Fact]
    public void The_remote_table_replaces_the_defaults_at_the_next_read()
    {
        var cureTime = BalanceableFactory.CreateBaseVIPCureTimeBalanceable();
        var kidsChance = BalanceableFactory.CreateSpawnKidsChanceBalanceable();
        var usualTime = cureTime.GetBalancedValue();
        var usualKidsChance = kidsChance.GetBalancedValue();

        BalancableConfig.InitializeBalancable([
            new("vipCure_TIME", "1800"), new("spawnKid_CHANCE", "0.3"),
            new("noSuchNumber", "1"), new("5", "1"), new("shovelDraw_CHANCE", 0.5f), new("nextEpidemy_TIME_INTERVAL", "soon"),
        ]);
        Assert.Equal(1800, cureTime.GetBalancedValue());
        Assert.Equal(0.3f, kidsChance.GetBalancedValue(), 0.00001f);
        Assert.Equal(4, log.Count(line => line.Level == LogLevel.Error));

        BalancableConfig.InitializeBalancable([new("vipCure_TIME", "900")]);
        Assert.Equal((900, usualKidsChance), (cureTime.GetBalancedValue(), kidsChance.GetBalancedValue()));
        BalancableConfig.InitializeBalancable([]);
        Assert.Equal(usualTime, cureTime.GetBalancedValue());
    }

    [Fact]
    public void An_event_changes_numbers_while_it_runs_for_players_who_have_come_far_enough()
    {
        var player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 12;
        var coins = BalanceableFactory.CreateGoldForDoctorRoomsBalanceable(11, masterableObject: null);
        var time = BalanceableFactory.CreateDoctorRoomsCureTime(90, masterableObject: null);
        int[] GetCoinsAndTime() => [coins.GetBalancedValue(), time.GetBalancedValue()];
        void RunEvent(double startMinutes, double endMinutes) => StandardEventConfig.SetCurrentEvent(
            new StandardEventGeneralData("sale", engine.Clock.Now.AddMinutes(startMinutes), engine.Clock.Now.AddMinutes(endMinutes)),
            StandardEventPartialData.Parse(StandardEventKeys.coinsForDoctorRooms_FACTOR, "1.5#10")!,
            StandardEventPartialData.Parse(StandardEventKeys.doctorsWorkingTime_FACTOR, "0.5#15")!);

        RunEvent(startMinutes: 5, endMinutes: 10);
        Assert.Equal([11, 90], GetCoinsAndTime());
        RunEvent(startMinutes: -5, endMinutes: 10);
        Assert.Equal([17, 90], GetCoinsAndTime());
        player.hospitalLevel = 15;
        Assert.Equal([17, 45], GetCoinsAndTime());
        RunEvent(startMinutes: -10, endMinutes: -5);
        Assert.Equal([11, 90], GetCoinsAndTime());
        RunEvent(startMinutes: -5, endMinutes: 10);
        StandardEventConfig.SetCurrentEvent(null);
        Assert.Equal([11, 90], GetCoinsAndTime());
        Assert.Null(StandardEventPartialData.Parse(StandardEventKeys.coinsForAds_FACTOR, "much#3"));
    }

    [Fact]
    public void Reading_a_number_with_all_four_factors_allocates_no_memory()
    {
        var number = new BalanceableInt(IntRoundingType.Ceil, 100,
            new BalanceableMutator(BalancableKeys.vipCure_TIME),
            new MasterableMutator(new DoctorRoomMasterableProperties("BlueDoc"), MasterableMutator.MasteryType.Coin),
            new EventableMutator(StandardEventKeys.coinsForDoctorRooms_FACTOR), new BoosterableMutator(0, 1, 7));
        Assert.Equal(100, number.GetBalancedValue());
        // Only the smallest of five results counts, because a garbage collection sometimes disturbs the measurement. If each read allocated an
        // object, the result would be far above the limit.
        Assert.InRange(Enumerable.Range(0, 5).Min(_ => MeasureAllocations()), 0, 20_000);

        long MeasureAllocations()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 10_000; i++) number.GetBalancedValue();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
