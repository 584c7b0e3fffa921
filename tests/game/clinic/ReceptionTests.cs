using Wendmoor.Clinics;

namespace Wendmoor.Tests;

public class ReceptionTests
{
    [Theory]
    [InlineData(new[] { 0, 1, 2 }, 3)]
    [InlineData(new[] { 0, 2 }, 3)]     // nobody jumps the queue
    [InlineData(new int[0], 0)]
    [InlineData(new[] { 24 }, -1)]
    public void New_patients_join_the_end_of_the_queue(int[] takenSpots, int expected)
    {
        using var hospital = new TestClinic();
        foreach (var spot in takenSpots) hospital.Reception.TakeSpotInQueue(spot);
        Assert.Equal(expected, hospital.Reception.GetWaitingSpotInQueue(out var tile));
        Assert.Equal(expected < 0, tile == Vector2i.zero);
    }

    [Fact]
    public void The_queue_moves_up_until_nobody_stands_in_it()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        hospital.PlaySeconds(200);
        Assert.Equal((9, false), (hospital.Room.WaitingPatients.Count, hospital.Reception.isBusy));
        Assert.Equal(0, hospital.Reception.GetWaitingSpotInQueue(out _));
    }

    [Fact]
    public void Patients_without_a_place_in_the_queue_dont_crowd_the_door()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        for (var spot = 0; spot < 23; spot++) hospital.Reception.TakeSpotInQueue(spot);
        hospital.PlaySeconds(100);
        Assert.Equal(9, hospital.Room.WaitingPatients.Count);
        Assert.DoesNotContain(hospital.Room.WaitingPatients, static patient => patient.position == PeoplePlaces.Read().beforeReception);
    }

    [Fact]
    public void A_double_click_that_opens_the_reception_doesnt_ask_for_the_achievements()
    {
        using var hospital = new TestHospital();
        var input = hospital.Engine.Input;
        var reception = hospital.Map.reception;
        reception.SetLevel(0, showParticles: false);
        hospital.Root.MainCamera!.LookingAt = reception.Object.Position;
        hospital.PlaySeconds(0.1f);
        var pixel = hospital.Engine.World.Camera.WorldToPixel(reception.Object.Position);
        input.MovePointer(pixel);
        input.Press(MouseButton.Left);
        hospital.PlaySeconds(0.1f);
        input.Release(MouseButton.Left);
        hospital.PlaySeconds(0.1f);
        Assert.Equal((1, true), (reception.actualLevel, input.WouldIgnoreAsDoubleClick(pixel)));
    }

    [Fact]
    public void The_reception_grows_with_claimed_achievements_and_its_occupied_chairs_stay_occupied()
    {
        using var hospital = new TestClinic();
        var reception = hospital.Reception;
        Assert.Equal(0, reception.GetWaitingSpotOnChairs(out _));
        GameState.Get().AchievementsDone = 4;
        Assert.Equal(1, reception.actualLevel);
        GameState.Get().AchievementsDone = 5;
        Assert.Equal((2, 1), (reception.actualLevel, reception.GetWaitingSpotOnChairs(out _)));
        Assert.Throws<IsoException>(() => reception.GetWaitingSpotOnChairs(0));
    }

    [Fact]
    public void The_reception_no_longer_grows_after_the_player_has_switched_hospitals()
    {
        using var hospital = new TestClinic();
        var otherSave = SaveLoadController.GenerateDefaultSave();
        otherSave.ReceptionLevel = 1;
        otherSave.AchievementsDone = 5;
        hospital.Map.ReloadGame(otherSave, visitingMode: false, reloadGameState: true);
        Assert.Equal(1, hospital.Reception.actualLevel);
    }

    [Fact]
    public void Each_level_that_unlocks_a_doctor_brings_a_patient_who_needs_that_doctor()
    {
        using var hospital = new TestClinic(level: 1);
        hospital.PlaySeconds(0.1f);
        var player = GameState.Get();
        var newPatients = new List<(int, string)>();
        while (player.hospitalLevel < 33)
        {
            var patientCount = ClinicPatientAI.Patients.Count;
            player.LevelUp();
            newPatients.AddRange(ClinicPatientAI.Patients.Skip(patientCount)
                .Select(patient => (player.hospitalLevel, ((ClinicCharacterInfo)patient.sprites!).CuredIn!.Tag)));
        }
        Assert.Equal([(4, "YellowDoc"), (5, "GreenDoc"), (6, "WhiteDoc"), (7, "SunnyDoc"), (9, "RedDoc"), (10, "PinkDoc"), (16, "SkyDoc"),
            (32, "PurpleDoc")], newPatients);
    }

    [Fact]
    public void Nobody_is_told_to_build_what_is_being_built_or_to_wait_for_what_is_ready()
    {
        using var hospital = new TestClinic(level: 3);
        var hub = UIController.CreateHospitalUI();
        hospital.PlaySeconds(0.1f);
        GameState.Get().LevelUp();
        var patient = (ClinicCharacterInfo)ClinicPatientAI.Patients[^1].sprites!;
        Assert.Equal("Grasshopper Hiccups? We can cure that. Build the Hiccup Practice!", GetAdvice());
        hospital.Map.AddRotatableObject(RotatableObject.GenerateSingleFromSave("YellowDoc$(24,34)/East/building/60", new NullableTimePassedObject())!);
        Assert.Equal("The builders are still at work here. It opens soon!", GetAdvice());
        hospital.PlaySeconds(60);
        Assert.Equal("Hiccup Practice: finished! The doctor is trying out the swivel chair.", GetAdvice());

        string GetAdvice()
        {
            patient.ButtonCloud();
            hospital.PlaySeconds(1);
            var text = ((Label)Engine.Current.Ui.Find("PatientZeroPopUp/Info")!).Text;
            hub.Popup<PatientZeroPopUp>().Exit();
            hospital.PlaySeconds(1);
            return text;
        }
    }

    [Fact]
    public void The_desk_shows_the_achievements_and_the_chairs_what_a_waiting_patient_suffers_from()
    {
        using var hospital = new TestClinic();
        UIController.CreateHospitalUI();
        ReferenceHolder.GetHospital()!.ClinicAI.LoadFromStringList(["A(25,43)!WIRS!0^^3^False"]);
        hospital.PlaySeconds(1);
        hospital.Map.Object.GetAllInChildren<ReceptionChairs>().Single().Clicked();
        hospital.PlaySeconds(1);
        Assert.Equal("Caramel Tooth", ((Label)Engine.Current.Ui.Find("PatientZeroPopUp/Title")!).Text);
        UIController.get.ExitAllPopUps();
        hospital.PlaySeconds(1);
        hospital.Reception.Clicked();
        hospital.PlaySeconds(1);
        Assert.NotNull(Engine.Current.Ui.Find("AchievementPopUpController"));
    }

    [Fact]
    public void A_free_chair_goes_to_the_patient_who_has_waited_longest()
    {
        using var hospital = new TestClinic();
        ReferenceHolder.GetHospital()!.ClinicAI.LoadFromStringList(["A(25,43)!WIRS!0^^0^False", "A(25,43)!WARS^^0^False", "A(25,43)!WARS^^0^False"]);
        string[] GetStates() => [.. ClinicPatientAI.Patients.Select(static patient => patient.CurrentActivity)];
        Assert.Equal(["WaitingInReceptionState", "WanderingAroundReceptionState", "WanderingAroundReceptionState"], GetStates());
        ClinicPatientAI.Patients[0].GoHome(withHurray: false);
        Assert.Equal(["GoingHomeState", "WaitingInReceptionState", "WanderingAroundReceptionState"], GetStates());
    }

    [Fact]
    public void Patients_who_need_a_new_doctor_wait_on_a_chair_until_the_doctor_arrives()
    {
        using var hospital = new TestClinic();
        var spawner = ReferenceHolder.GetHospital()!.ClinicAI;
        spawner.LoadFromStringList(["A(22,43)!GTR!Default!-1^^0^False", "A(25,43)!WIRS!0^^0^False", "no patient at all"]);
        hospital.PlaySeconds(60);
        Assert.Equal([true, true], ClinicPatientAI.Patients.Select(patient => patient.IsWaitingForNewDoctor));
        Assert.Equal(2, ClinicAISpawner.SaveToStringList().Count(line => line.Contains("!WIRS!")));

        hospital.Reception.SetLevel(0, showParticles: false);
        var room = (DoctorRoom)RotatableObject.CreateRotatableObject("BlueDoc", new Vector2i(24, 34), Rotation.East, RotatableObject.State.waitingForUser)!;
        room.OnClickWaitForUser();
        hospital.PlaySeconds(60);
        Assert.Equal(["SittingOnRoomWaitingSpot", "SittingOnRoomWaitingSpot"], room.WaitingPatients.Select(patient => patient.CurrentActivity));
        Assert.Empty(ClinicAISpawner.SaveToStringList());
        Assert.Equal(0, hospital.Reception.GetWaitingSpotOnChairs(out _));
    }
}
