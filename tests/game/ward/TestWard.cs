using Wendmoor.Wards;

namespace Wendmoor.Tests;

/// <summary>A hospital with people and one ward, which is loaded from a line of a save.</summary>
sealed class TestWard : IDisposable
{
    readonly TestHospital hospital = new();

    /// <param name="savedWard">The part of the ward's line after the semicolon, or null for an old save that doesn't have this part.</param>
    public TestWard(string? savedWard = "2?0%0?WaitForPatient%WaitForPatient?", long secondsAway = 0, int level = 4)
    {
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
        GameState.Get().LoadData(new Save { Level = level, CoinAmount = 100, DiamondAmount = 100 });
        var now = hospital.Engine.Clock.Now.ToUnixTimeSeconds();
        Room = (HospitalRoom)RotatableObject.GenerateSingleFromSave($"2xBedsRoom$(35,29)/South/working/null{(savedWard is null ? "" : ";" + savedWard)}",
            new HospitalTimePassedObject(now - secondsAway, now))!;
        hospital.Map.AddRotatableObject(Room);
    }

    public HospitalRoom Room { get; set; }
    public IReadOnlyList<HospitalBed> Beds => Room.Beds;
    public HospitalAreasMapController Map => hospital.Map;
    public Engine Engine => hospital.Engine;

    public void PlaySeconds(float seconds) => hospital.PlaySeconds(seconds);
    public void Click(string button, int times = 1) => hospital.Click(button, times);

    /// <summary>Runs the game until there is a patient in each bed.</summary>
    public void WaitForPatients()
    {
        for (var i = 0; i < 240 && Room.Beds.Any(static bed => bed.Patient is null); i++) PlaySeconds(1);
        Assert.All(Room.Beds, static bed => Assert.NotNull(bed.Patient));
    }

    /// <summary>Gives the player exactly the medicines that a patient needs.</summary>
    public void StockMedicinesFor(HospitalBed bed)
    {
        foreach (var (medicine, amount) in bed.Info!.requiredMedicines)
            GameState.Get().AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.Tutorial);
    }

    public string SavedState => Room.SaveObject().Split(';', 2)[1];

    public void Dispose() => hospital.Dispose();
}
