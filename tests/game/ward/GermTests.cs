using Wendmoor.Wards;

namespace Wendmoor.Tests;

/// <summary>Tests of germs, which spread to the next bed if nothing is done about them.</summary>
public sealed class GermTests : IDisposable
{
    const int SpreadTime = 43200, EnergyReward = 2;

    static readonly MedicineRef Antidote = new(MedicineType.Bacteria, 0);

    readonly TestWard hospital = new(level: 20);

    public GermTests()
    {
        hospital.WaitForPatients();
        SetPlainDisease(hospital.Beds[0]);
        hospital.Beds[0].Info!.SetRequiredMedicines([.. hospital.Beds[0].Info!.requiredMedicines, KeyValuePair.Create(Antidote.Entry, 1)]);
        // The countdown to an infection only starts when a patient lies down.
        hospital.Beds[1].Discharge();
        Assert.True(hospital.Map.hospitalBedController.SpeedBedWaitingForID(1));
        hospital.WaitForPatients();
        SetPlainDisease(hospital.Beds[1]);
    }

    static void SetPlainDisease(HospitalBed bed) => bed.Info!.SetRequiredMedicines([KeyValuePair.Create(new MedicineRef(MedicineType.Syrop, 1).Entry, 1)]);

    public void Dispose() => hospital.Dispose();

    HospitalCharacterInfo Carrier => hospital.Beds[0].Info!;
    HospitalCharacterInfo Roommate => hospital.Beds[1].Info!;

    void AdvanceInfection(int seconds)
    {
        Roommate.BacteriaGlobalTime -= seconds;
        hospital.PlaySeconds(1.1f);
    }

    [Fact]
    public void Germs_spread_to_the_next_bed_once_when_their_time_is_up()
    {
        Assert.Equal((true, false, true), (Carrier.HasBacteria, Roommate.HasBacteria, Roommate.CanGetInfection()));
        AdvanceInfection(SpreadTime - 60);
        Assert.False(Roommate.HasBacteria);
        Assert.InRange(Roommate.GetTimeTillInfection(out var carrier), 1, 60);
        Assert.Equal(Carrier, carrier);
        AdvanceInfection(63);
        Assert.True(Roommate.HasBacteria);
        Assert.Single(Roommate.requiredMedicines, static need => need.Key.reference.Equals(Antidote));
        hospital.PlaySeconds(3);
        Assert.Single(Roommate.requiredMedicines, static need => need.Key.reference.Equals(Antidote));
    }

    [Fact]
    public void A_patients_card_tells_whose_germs_are_coming_and_when()
    {
        UIController.CreateHospitalUI();
        AdvanceInfection(SpreadTime - 3600);
        hospital.Beds[1].HandleTap();
        hospital.PlaySeconds(1);
        var secondsLeft = Roommate.GetTimeTillInfection(out _);
        Assert.Equal(Texts.Get("GERMS/MOVES_IN", UIController.GetFormattedShortTime(secondsLeft)),
            ((Label)Engine.Current.Ui.Find("PatientCardController/Microscope/Time")!).Text);
        hospital.Click("PatientCardController/Microscope");
        Assert.Equal(Texts.Get("GERMS/CAUGHT_FROM", Carrier.FullName), ((Label)TextTooltip.Instance!.Object.Find("Description")!).Text);
    }

    // In the first case, the patient is cured before the germs spread. In the other two, the germs have already spread to the second patient.
    [Theory]
    [InlineData(0, 0, EnergyReward)]
    [InlineData(SpreadTime + 60, 0, 0)]
    [InlineData(SpreadTime + 60, 1, 0)]
    public void A_cure_before_the_germs_spread_earns_positive_energy(int secondsWaited, int bed, int energy)
    {
        AdvanceInfection(secondsWaited);
        var initialEnergy = GameState.Get().PositiveEnergyAmount;
        hospital.StockMedicinesFor(hospital.Beds[bed]);
        Assert.True(hospital.Beds[bed].Cure());
        Assert.Equal(initialEnergy + energy, GameState.Get().PositiveEnergyAmount);
    }

    [Fact]
    public void A_patient_who_leaves_takes_the_germs_along()
    {
        hospital.Beds[0].Discharge();
        AdvanceInfection(0);
        Assert.False(Roommate.CanGetInfection());
    }
}
