using Wendmoor.Vip;

namespace Wendmoor.Tests;

/// <summary>Famous guests, from the helicopter to the bed and away again.</summary>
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
    VIPSystemManager System => Ward.VIPSystem;

    void Load(string? text, long away = 0)
    {
        var now = hospital.Engine.Clock.Now.ToUnixTimeSeconds();
        System.currentVip?.IsoDestroy();
        System.LoadFromString(text, new HospitalTimePassedObject(now - away, now));
    }

    [Fact]
    public void A_villa_that_was_open_before_there_were_guests_gets_one_at_once()
    {
        Load(null);
        hospital.Play(60);
        Assert.Equal((true, "InBed"), (System.VIPinside, System.currentVip!.Doing));
    }

    /// <summary>Each of these is a moment at which the program may be killed: waiting, in the air, on the way, in bed.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    [InlineData(16)]
    [InlineData(50)]
    public void Whenever_the_game_ends_the_guest_still_lies_in_bed_soon(float seconds)
    {
        Load(null);
        hospital.Play(seconds);
        Load(System.SaveToString());
        hospital.Play(60);
        Assert.Equal((true, "InBed"), (System.VIPinside, System.currentVip!.Doing));
    }

    [Fact]
    public void Nobody_comes_twice_before_everybody_has_come_and_the_ward_is_never_forgotten()
    {
        Load(null);
        var seen = new List<string>();
        for (var i = 0; i < 18; i++)
        {
            hospital.Play(60);
            Assert.True(System.VIPinside);
            seen.Add(System.VIPDefinition!);
            // Out of patience, and then another six hours.
            Load(System.SaveToString(), away: 5 * 3600);
            hospital.Play(60);
            Assert.True(System.secondsLeft > 0);
            Load(System.SaveToString(), away: 7 * 3600);
        }
        Assert.Equal(18, seen.Distinct().Count());
    }

    [Fact]
    public void A_guest_is_examined_cured_and_flown_home()
    {
        Load(null);
        hospital.Play(60);
        RotatableObject.CreateRotatableObject("Xray", new Vector2i(33, 37), Rotation.South, RotatableObject.State.working);
        var bed = hospital.Map.hospitalBedController.Beds[0];
        var hidden = GameData.Current.Medicines.KnownAt(20).First(static medicine => medicine.DiagnosedInTag == "Xray");
        bed.Info!.SetRequiredMedicines([KeyValuePair.Create(hidden, 1)]);
        GameState.Get().PositiveEnergyAmount = 10;
        Assert.True(bed.SetPatientToDiagnose());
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

    /// <summary>Nobody can be asked for so many, and what that would pay couldn't be saved.</summary>
    [Fact]
    public void A_guest_whose_needs_are_damaged_stops_no_save()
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
