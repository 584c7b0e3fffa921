using Wendmoor.Wards;

namespace Wendmoor.Tests;

public sealed class RefactoredPatientTests
{
    [Fact]
    public void The_second_kind_of_patient_is_examined_and_leaves()
    {
        using var hospital = new TestWard(level: 20);
        var machine = (DiagnosticRoom)RotatableObject.CreateRotatableObject("Xray", new Vector2i(33, 37), Rotation.South, RotatableObject.State.working)!;
        var patient = ReferenceHolder.GetHospital()!.PersonCreator.RandomHospitalCharacter(race: 0, gender: 0, PersonType.Patient, vip: false)
            .Add(new OrdinaryPatientAI());
        patient.Initialize(new Vector2i(23, 31), hospital.Room, spotID: 0, spawned: false);
        hospital.PlaySeconds(30);
        Assert.Equal(patient.inBed, patient.stateManager.State);
        patient.stateManager.State!.ToInBedState();
        Assert.Single(RefactoredHospitalPatientAI.Patients);

        patient.StateToDiagRoom(machine);
        hospital.PlaySeconds(60);
        Assert.True(machine.isHealing);
        hospital.PlaySeconds(machine.DiagnosisTimeMastered);
        Assert.Equal((patient.inBed, HospitalPatientAI.CharacterStatus.Healed, false), (patient.stateManager.State, patient.state, machine.isHealing));

        patient.GoChange(goingHome: true);
        hospital.PlaySeconds(60);
        Assert.Empty(RefactoredHospitalPatientAI.Patients);
        Assert.False(patient.IsAlive());
    }
}
