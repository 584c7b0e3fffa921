using Wendmoor.Events;
using Wendmoor.Vip;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

/// <summary>Tests of a VIP's stay, from the helicopter to the bed and back.</summary>
public sealed class GuestTests : IDisposable
{
    readonly TestHospital hospital = new();

    public GuestTests()
    {
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.Enter(hospital.Root.Object);
        GameState.Get().LoadData(new Save { Level = 12, CoinAmount = 100, DiamondAmount = 100 });
        AllFeatures.Settle(hospital.Map, null);
        Ward.LoadFromString("enabled$0$0", new NullableTimePassedObject());
    }

    public void Dispose() => hospital.Dispose();

    VipRoom Ward => hospital.Map.Building<VipRoom>()!;
    HospitalBed Bed => Assert.Single(hospital.Map.hospitalBedController.Beds);
    VIPSystemManager System => Ward.VIPSystem;

    void Load(string? text, long away = 0)
    {
        System.currentVip?.IsoDestroy();
        System.LoadFromString(text, Since(away));
    }

    HospitalTimePassedObject Since(long away) => new(hospital.Engine.Clock.Now.ToUnixTimeSeconds() - away, 0);

    [Fact]
    public void A_villa_that_was_opened_before_there_were_guests_gets_one_at_once()
    {
        Load(null);
        hospital.Play(60);
        Assert.Equal((true, "InBed"), (System.VIPinside, System.currentVip!.Doing));
    }

    /// <summary>
    /// In the four cases, the game is closed during the countdown, or while the guest is in the helicopter, on the way to the bed, or in bed.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    [InlineData(16)]
    [InlineData(50)]
    public void The_guest_is_soon_in_bed_again_whenever_the_game_was_closed(float seconds)
    {
        Load(null);
        hospital.Play(seconds);
        var announced = System.VIPDefinition;
        Load(System.SaveToString());
        hospital.Play(60);
        Assert.Equal((true, "InBed"), (System.VIPinside, System.currentVip!.Doing));
        Assert.Equal(announced ?? System.VIPDefinition, System.VIPDefinition);
    }

    [Fact]
    public void No_guest_returns_before_all_the_others_have_come()
    {
        Load(null);
        var seen = new List<string>();
        for (var i = 0; i < 18; i++)
        {
            hospital.Play(60);
            Assert.True(System.VIPinside);
            seen.Add(System.VIPDefinition!);
            // The guest gives up during the first absence, and the countdown to the next one ends during the second.
            Load(System.SaveToString(), away: 5 * 3600);
            hospital.Play(60);
            Assert.True(System.secondsLeft > 0);
            Load(System.SaveToString(), away: 7 * 3600);
        }
        Assert.Equal(18, seen.Distinct().Count());
    }

    /// <summary>Simulates ten days in which the player plays now and then, cures some guests and sends others home. Sometimes the game is killed.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Within_ten_days_there_is_always_a_guest_or_a_countdown(int seed)
    {
        Load(null);
        var (chance, cured) = (new Random(seed), 0);
        for (var left = 10 * 86400; left > 0;)
        {
            var (here, away) = (chance.Next(1, 90), chance.Next(0, 5 * 3600));
            hospital.Play(here);
            Assert.True(System.VIPinside || System.secondsLeft > 0 || System.VIPInHeli || System.currentVip is { goHome: true });
            if (Bed is { Patient.MoveWithRoom: true } bed && chance.Next(3) is var deed and < 2)
            {
                foreach (var (medicine, amount) in bed.Info!.requiredMedicines)
                    GameState.Get().AddResource(medicine.reference, amount, true, EconomySource.Tutorial);
                bed.Info.RequiresDiagnosis = false;
                if (deed == 0 ? bed.Cure() : !bed.Discharge()) cured++;
                Assert.True(System.secondsLeft > 0);
                hospital.Play(chance.Next(60));
            }
            if (chance.Next(2) == 0) Load(System.SaveToString(), away);
            else Ward.EmulateTime(Since(away));
            left -= here + away;
        }
        Assert.Equal(cured, System.TotalVIPCured);
        Assert.InRange(cured, 4, 40);
    }

    /// <summary>The previous guest is still flying home when the next one is called.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guest_who_is_called_early_is_announced_at_once_and_comes(bool isKilled)
    {
        Load(null);
        hospital.Play(60);
        Assert.Equal("0/0/0", System.VIPDefinition);
        Bed.Discharge();
        while (System.currentVip is not null) hospital.Play(1);
        ((IGuestHouse)System).CallNext();
        var called = System.VIPDefinition;
        Assert.NotEqual("0/0/0", called);
        if (isKilled) Load(System.SaveToString());
        hospital.Play(60);
        Assert.Equal((true, called), (System.VIPinside, System.VIPDefinition));
    }

    [Fact]
    public void The_last_guest_doesnt_return_at_once_even_if_the_game_ends_in_the_last_second()
    {
        Load("2?False?0/0/0?noVIP?True?3;5;11?1");
        hospital.Play(2.5f);
        Assert.Equal((0, true), (System.secondsLeft, System.CanCallNext));
        Load(System.SaveToString());
        hospital.Play(60);
        Assert.True(System.VIPinside);
        Assert.NotEqual("0/0/0", System.VIPDefinition);
    }

    [Fact]
    public void An_event_also_shortens_the_wait_that_has_already_begun()
    {
        Load("20000?False?noVIP?noVIP?True");
        hospital.Play(1);
        StandardEventConfig.Install(new StandardEventGeneralData("sooner", hospital.Engine.Clock.Now.AddDays(-1), hospital.Engine.Clock.Now.AddDays(1)),
            new StandardEventPartialData(StandardEventKeys.nextVIPArriveCooldown_FACTOR, 0.5f, 1));
        StandardEventConfig.OnActivate();
        Assert.InRange(System.secondsLeft, 10700, 10800);
    }

    HospitalBed SendToMachine()
    {
        Load(null);
        hospital.Play(60);
        RotatableObject.CreateRotatableObject("Xray", new Vector2i(33, 37), Rotation.South, RotatableObject.State.working);
        var bed = Bed;
        var hidden = GameData.Current.Medicines.KnownAt(20).First(static medicine => medicine.DiagnosedInTag == "Xray");
        bed.Info!.SetRequiredMedicines([KeyValuePair.Create(hidden, 1)]);
        GameState.Get().PositiveEnergyAmount = 10;
        Assert.True(bed.SetPatientToDiagnose());
        return bed;
    }

    // The guest has just been sent, is on the way to the lift, in the lift, downstairs or in the machine, or is coming back after an examination
    // of ten minutes.
    [Theory]
    [InlineData(0, "GoToElevator")]
    [InlineData(2, "GoToElevator")]
    [InlineData(7, "InLift")]
    [InlineData(9, "GoToDiagRoom")]
    [InlineData(300, "Healing")]
    [InlineData(601, "ReturnToBed")]
    public void A_guest_on_the_way_to_the_machine_is_examined_even_if_the_game_is_killed(int after, string expected)
    {
        SendToMachine();
        hospital.Play(after + 0.1f);
        Assert.Equal(expected, System.currentVip!.Doing);
        // If the player leaves before the end of the examination, there is a reminder for it, wherever the guest is.
        Assert.Equal(after > 600 ? [] : [600 - after], AllFeatures.Reminders.Where(static each => each.Place is ReminderPlace.GuestExamined)
            .Select(each => (int)Math.Round((each.Notification.FireDate - hospital.Engine.Clock.LocalNow).TotalSeconds)));
        var machine = hospital.Map.FindRotatableObject("Xray")!;
        var (line, guest) = (machine.SaveObject(), System.SaveToString());
        System.currentVip.IsoDestroy();
        machine.IsoDestroy();
        hospital.Map.AddRotatableObject(RotatableObject.GenerateSingleFromSave(line, Since(0))!);
        Load(guest);
        hospital.Play(700);
        Assert.Equal(("InBed", false), (System.currentVip!.Doing, System.currentVip.Info.RequiresDiagnosis));
    }

    [Fact]
    public void A_guest_is_examined_cured_and_flown_home()
    {
        var bed = SendToMachine();
        var hidden = bed.Info!.requiredMedicines[0].Key;
        hospital.Play(60);
        Assert.Equal("Healing", System.currentVip!.Doing);
        hospital.Play(900);
        Assert.Equal(("InBed", false), (System.currentVip!.Doing, bed.Info!.RequiresDiagnosis));
        GameState.Get().AddResource(hidden.reference, 1, true, EconomySource.Tutorial);
        Assert.True(bed.Cure());
        Assert.Equal((1, 1, true), (System.TotalVIPCured, System.vipMastership.MasteryProgress, System.LastVIPHealed));
        Assert.Equal((1, 0), (GameState.Get().PatientsCount.PatientsCuredCountVIP, GameState.Get().PatientsCount.PatientsCuredCountBed));
        hospital.Play(90);
        Assert.Null(System.currentVip);
        Assert.True(GameState.Get().GetDiamondAmount() > 100);
    }

    [Fact]
    public void A_saved_wait_for_a_guest_is_limited_to_the_usual_one()
    {
        Load("2000000000?False?noVIP?noVIP?True?3?0?0/0?0/0?");
        Assert.Equal(System.arriveIntervalSecondsBase - 1, System.secondsLeft);
    }

    /// <summary>The damaged save asks for so many medicines that the payment for them couldn't be saved.</summary>
    [Fact]
    public void A_guest_with_damaged_needs_doesnt_prevent_saving()
    {
        var medicine = GameData.Current.Medicines.KnownAt(12).First(static medicine => medicine.maxPrice > 0);
        foreach (var amount in (int[])[200_000_000, 700_000_000, int.MaxValue])
        {
            Load($"0?True?noVIP?noVIP?True?3?0?0/0?0/0?{medicine.reference}!{amount}");
            hospital.Play(60);
            Assert.Contains("!IB", System.SaveToString());
        }
    }
}
