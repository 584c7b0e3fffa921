using Wendmoor.Clinics;

namespace Wendmoor.Tests;

/// <summary>A hospital with people and an open reception. To add a blue doctor's room, pass the part of its saved text after the first semicolon.</summary>
sealed class TestClinic : IDisposable
{
    public const string SavedPatient = "A(30,40)!WAS^^0^False";

    readonly TestHospital hospital = new();

    public TestClinic(string? savedRoom = null, long secondsAway = 0, int level = 3)
    {
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
        GameState.Get().LoadData(new Save { Level = level, CoinAmount = 100, DiamondAmount = 100 });
        Reception.SetLevel(1, showParticles: false);
        if (savedRoom is null) return;
        var now = hospital.Engine.Clock.Now.ToUnixTimeSeconds();
        Room = (DoctorRoom)RotatableObject.GenerateSingleFromSave($"BlueDoc$(24,34)/East/working/null;{savedRoom}",
            new HospitalTimePassedObject(now - secondsAway, now))!;
        hospital.Map.AddRotatableObject(Room);
    }

    public Reception Reception => hospital.Map.reception;
    public DoctorRoom Room { get; } = null!;
    public HospitalAreasMapController Map => hospital.Map;

    public void PlaySeconds(float seconds)
    {
        hospital.PlaySeconds(seconds);
    }

    public void Click(string button) => hospital.Click(button);

    public void Dispose() => hospital.Dispose();
}
