using System.Diagnostics;
using Wendmoor.Events;
using static Wendmoor.Balance.BoosterDatabase.Booster.BoosterID;
using static Wendmoor.Hospital.MasterableMutator;

namespace Wendmoor.Balance;

/// <summary>Measures how long it takes to calculate a balance number with all its factors.</summary>
public static class BalanceBenchmark
{
    const int ReadCount = 1_000_000, RoundCount = 15;

    public static string Run()
    {
        using var engine = new Engine();
        BalancableConfig.InitializeBalancable([new("vipCure_TIME", "1800")]);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 20;
        StandardEventConfig.SetCurrentEvent(new StandardEventGeneralData("", engine.Clock.Now.AddDays(-1), engine.Clock.Now.AddDays(1)),
            new StandardEventPartialData(StandardEventKeys.coinsForDoctorRooms_FACTOR, eventValue: 1.5f, minLevel: 10));
        var number = BalanceableInt.CreateCeiledBalanceableInt(100, new BalanceableMutator(BalancableKeys.vipCure_TIME),
            new MasterableMutator(new DoctorRoomMasterableProperties("BlueDoc"), MasteryType.Coin),
            new EventableMutator(StandardEventKeys.coinsForDoctorRooms_FACTOR),
            new BoosterableMutator(DoctorCoins, HospitalCoins, HospitalCoinsAndExp));
        var times = new double[RoundCount];
        var sum = 0L;
        var bytes = 0L;
        for (var round = 0; round < RoundCount; round++)
        {
            bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < ReadCount; i++) sum += number.GetBalancedValue();
            times[round] = Stopwatch.GetElapsedTime(start).TotalNanoseconds / ReadCount;
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        }
        Array.Sort(times);
        return FormattableString.Invariant(
            $"A number with all four factors: {times[RoundCount / 2]:0} ns per read (best {times[0]:0}), {bytes} bytes for {ReadCount} reads");
    }
}
