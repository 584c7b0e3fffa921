using Wendmoor.Lab;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

public sealed class VitaminNeedTests
{
    static readonly MedicineRef Apple = new(MedicineType.Vitamins, 0);

    [Fact]
    public void The_card_of_a_patient_who_lacks_a_vitamin_leads_to_the_glasses()
    {
        using var hospital = new TestWard(level: 20);
        var hub = UIController.CreateHospitalUI();
        hospital.WaitForPatients();
        var vitaminMaker = RotatableObject.CreateRotatableObject(VitaminMaker.ObjectTag, new Vector2i(54, 49), Rotation.North, RotatableObject.State.working)!;
        hospital.Beds[0].Info!.SetRequiredMedicines([KeyValuePair.Create(Apple.Entry, 15)]);
        hospital.Beds[0].HandleTap();
        hospital.PlaySeconds(1);
        Assert.NotNull(Engine.Current.Ui.Find("PatientCardController/Vitamins/Vitamin"));
        Assert.Null(Engine.Current.Ui.Find("PatientCardController/Vitamins/All there"));
        ((Button)Engine.Current.Ui.Find("PatientCardController/Make")!).Click();
        // The machine gains mastery while its page is opening.
        vitaminMaker.masterableProperties!.AddMasteryProgress(1);
        hospital.PlaySeconds(2);
        Assert.True(Engine.Current.Ui.Find("InfoPopUp/Own page/Vitamins(0)/Collect")!.IsActive);
        Assert.False(hub.PatientCard.IsVisible);
        Assert.Equal(RotatableObject.State.working, vitaminMaker.state);
    }

    [Fact]
    public void Some_patients_need_15_to_20_vitamins()
    {
        using var game = new TestEngine(level: 25);
        var randomizer = new RequiredMedicinesRandomizer(game.Player);
        var vitamins = Enumerable.Range(0, 400).SelectMany(_ => randomizer.GetRandomMedicines(isVIP: false))
            .Where(static need => need.Key.reference.type == MedicineType.Vitamins).ToList();
        Assert.NotEmpty(vitamins);
        Assert.All(vitamins, static need => Assert.InRange(need.Value, 15, 20));
    }
}
