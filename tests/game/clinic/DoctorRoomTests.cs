using System.Numerics;
using Wendmoor.Clinics;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

public class DoctorRoomTests
{
    const string Patient = TestClinic.SavedPatient;

    // A cure by the blue doctor takes 89 seconds, one second less than players are told.
    [Theory]
    [InlineData($"3/2/10.00/{Patient}/0", 0, 2, 10, 0, 0)]            // loaded right after it was saved
    [InlineData($"3/2/10.00/{Patient}/0", 50, 2, 60, 0, 0)]
    [InlineData($"3/2/10.00/{Patient}/7", 79, 1, -1, 1, 8)]           // the cure ends at this very moment
    [InlineData($"5/5/81.00/{Patient}?{Patient}?{Patient}/0", 600, 0, -1, 3, 3)]  // two elixirs are used up although there are no more patients
    [InlineData($"3/3/-1.00/{Patient}?{Patient}/0", 9999, 3, -1, 0, 0)]     // nobody had been called in
    public void A_room_keeps_working_while_nobody_plays_as_long_as_it_has_elixirs(string saved, long secondsAway, int elixirs, float curationTime, int coins,
        int cured)
    {
        using var hospital = new TestClinic(saved, secondsAway);
        var room = hospital.Room;
        Assert.Equal((elixirs, curationTime, coins, cured), (room.cureAmount, room.curationTime, room.Collectables.Count, room.CuredPatients));
        // Cures that happened while nobody was playing also count towards mastery.
        Assert.Equal(cured, room.masterableProperties!.MasteryProgress);
    }

    [Theory]
    [InlineData("12/40/x/None/-5;", "9/9/-1.00/None/0;0/0")]
    [InlineData("1/-3/-1.00/None/2;1/4", "3/0/-1.00/None/2;1/4")]
    [InlineData("3/0/-1.00/C(1)!PS^^0^False?rubbish/2;0/0", "3/0/-1.00/None/2;0/0")]
    public void Values_that_would_prevent_every_save_are_corrected(string saved, string expected)
    {
        using var hospital = new TestClinic(saved);
        Assert.EndsWith("/working/null;" + expected, hospital.Room.SaveObject());
    }

    [Theory]
    [InlineData("WAS", null, CloudsManager.MessageType.wandering)]
    [InlineData("SOWS!1", null, CloudsManager.MessageType.aDocQueue)]
    [InlineData("SOWS!7", "GTR!Default!-1")]     // no such seat
    [InlineData("GTDR!2")]
    [InlineData("RCIS!1.5")]
    [InlineData("GTR!WaitnQueue!3")]
    [InlineData("WIDRS")]
    [InlineData("HS")]
    [InlineData("GHS", null, CloudsManager.MessageType.cured)]
    [InlineData("DANCES", "GTR!Default!-1")]
    public void Patients_continue_where_they_were_saved(string saved, string? expected = null, CloudsManager.MessageType? expectedMessage = null)
    {
        using var hospital = new TestClinic($"3/0/-1.00/A(30,40)!{saved}^^0^False/0;0/0");
        var patient = hospital.Room.WaitingPatients.First();
        Assert.Equal(expected ?? saved, patient.SaveToString().Split('!', 2)[1].Split('^')[0]);
        Assert.Equal(saved == "GHS" ? Art.Mood.Happy : Art.Mood.Ill, patient.anim!.Mood);
        Assert.Equal(expectedMessage, patient.CloudState == CloudsManager.CloudState.notActive ? patient.CloudMessage : null);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]   // for example because a visit begins
    public void Closing_the_offer_of_an_elixir_returns_to_the_panel_unless_everything_is_closed(bool isEverythingClosed, bool isPanelShown)
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        var hub = UIController.CreateHospitalUI();
        hospital.Room.ShowQueuePopup();
        hospital.Room.AddCure();
        hospital.PlaySeconds(1);
        Assert.True(hub.isAnyPopupActive());
        hub.CloseActiveHover();
        if (isEverythingClosed) hub.ExitAllPopUps(); else hub.TopPopUp!.Exit();
        hospital.PlaySeconds(1);
        Assert.Equal((false, isPanelShown), (hub.isAnyPopupActive(), hub.ActiveHover is not null));
    }

    [Fact]
    public void The_information_about_a_room_leads_to_the_next_room_and_to_its_mastery()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0", level: 20);
        UIController.CreateHospitalUI();
        var nextRoom = RotatableObject.CreateRotatableObject("PinkDoc", new(24, 40), Rotation.East, RotatableObject.State.working)!;
        nextRoom.masterableProperties!.AddMasteryProgress(nextRoom.masterableProperties.MasteryGoal);
        InfoPopUp.ShowFor(hospital.Room);
        hospital.PlaySeconds(1);
        ((Button)Find("InfoPopUp/Next")!).Click();
        Assert.Equal(Texts.Get(nextRoom.GetRoomInfo().ShopTitle), ((Label)Find("InfoPopUp/Title")!).Text);
        Assert.Equal((true, false), (Find("Picture/Stars/Star 1") is not null, Find("Picture/Stars/Star 2") is not null));
        ((Button)Find("InfoPopUp/Mastery")!).Click();
        Assert.NotNull(Find("InfoPopUp/Mastery page"));

        static Element? Find(string path) => Engine.Current.Ui.Find(path);
    }

    [Fact]
    public void After_going_on_to_another_room_in_the_information_its_panel_is_beside_it()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        var hub = UIController.CreateHospitalUI();
        var room = hospital.Room;
        hospital.Map.engineController.MainCamera!.LookingAt = room.Object.WorldPosition;
        room.ShowPanel();
        InfoPopUp.ShowFor(room);
        PlayAndDraw();
        // There is only one room, so this leads back to it.
        hospital.Click("InfoPopUp/Next");
        hub.TopPopUp!.Exit();
        PlayAndDraw();
        var front = room.Object.WorldPosition - new Vector3(0.5f, 0, 0.5f);
        Vector3[] corners = [front, front + new Vector3(room.actualData.tilesX, 0, room.actualData.tilesY)];
        Assert.All(corners.Select(Engine.Current.Ui.WorldToCanvas), corner =>
            Assert.Equal((true, false), (Engine.Current.Ui.IsInView(corner), hub.ActiveHover!.Holder.Area.Contains(corner))));

        static void PlayAndDraw()
        {
            for (var i = 0; i < 60; i++)
            {
                Engine.Current.Step();
                Engine.Current.BeginDraw(Engine.StepSeconds);
            }
        }
    }

    [Fact]
    public void Patients_with_a_disease_that_is_new_in_the_game_can_be_saved()
    {
        using var hospital = new TestClinic($"3/0/-1.00/{Patient}/0;0/0");
        var diseases = (ClinicDiseaseDatabaseEntry[])GameData.Current.Medicines.ClinicDiseases;
        diseases[^1] = diseases[^1] with { id = diseases.Length };
        var patient = hospital.Room.WaitingPatients.First();
        patient.Get<ClinicCharacterInfo>()!.Initialize(diseases[^1]);
        Assert.EndsWith($"^{diseases.Length}^False", patient.SaveToString());
    }

    [Fact]
    public void Each_kind_of_practice_has_a_doctor_who_looks_different()
    {
        using var hospital = new TestClinic();
        var creator = hospital.Map.Object.Parent!.GetAllInChildren<CharacterCreator>().Single();
        Assert.Distinct(GameData.Current.ObjectInfos.DrawerItems.OfType<DoctorRoomInfo>()
            .Select(room => creator.CreateDoctor(room.Tag).Get<BaseCharacterInfo>()!.Looks));
    }

    [Fact]
    public void Patients_with_the_right_disease_appear_one_by_one()
    {
        using var hospital = new TestClinic();
        var room = (DoctorRoom)RotatableObject.CreateRotatableObject("PinkDoc", new Vector2i(24, 34), Rotation.East, RotatableObject.State.working)!;
        hospital.PlaySeconds(3.5f);
        Assert.All(room.WaitingPatients, static patient => Assert.Equal("PinkDoc", patient.Get<ClinicCharacterInfo>()!.CuredIn?.Tag));
        Assert.Equal((9, 3), (room.WaitingPatients.Count, room.WaitingPatients.Count(static patient => patient.Object.IsActive)));
    }

    [Fact]
    public void Patients_gather_wait_for_an_elixir_and_leave_a_coin()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        var room = hospital.Room;
        var player = GameState.Get();
        hospital.PlaySeconds(60);
        Assert.Equal((9, true), (room.WaitingPatients.Count, room.currentPatient is null));
        room.AddCure();
        Assert.Equal(0, room.cureAmount);
        player.AddResource(room.Kind.cure, 5, canExceedLimit: true, EconomySource.Tutorial);
        for (var i = 0; i < 5; i++) room.AddCure();
        Assert.Equal((3, 2), (room.cureAmount, player.GetCureCount(room.Kind.cure)));
        hospital.PlaySeconds(1);
        Assert.NotNull(room.currentPatient);
        Assert.Equal(9, room.WaitingPatients.Count + 1);
        hospital.PlaySeconds(90);
        Assert.Equal((2, 1, 1), (room.cureAmount, room.Collectables.Count, player.PatientsCount.PatientsCuredCountDoctor));
        var coins = player.GetCoinAmount();
        var experience = player.GetExperienceAmount();
        room.OnClickWorking();
        hospital.PlaySeconds(1);
        Assert.Equal((coins + room.CoinRewardMastered, experience + room.ExpRewardMastered, 0),
            (player.GetCoinAmount(), player.GetExperienceAmount(), room.Collectables.Count));
    }

    [Fact]
    public void Diamonds_finish_only_the_cure_for_which_they_were_offered()
    {
        using var hospital = new TestClinic($"3/3/88.00/{Patient}?{Patient}/0");
        var room = hospital.Room;
        var player = GameState.Get();
        var panel = new DoctorHover();
        panel.InitializeID();
        DiamondTransactionController.Instance.ToggleSystem(true);
        room.HealNow(panel);
        hospital.PlaySeconds(1.5f);
        room.HealNow(panel);
        Assert.Equal((100, 1), (player.GetDiamondAmount(), room.CuredPatients));
        Assert.True(room.IsCuring());

        var price = room.SpeedUpCost;
        room.HealNow(panel);
        room.HealNow(panel);
        hospital.PlaySeconds(0.1f);
        Assert.Equal((100 - price, 2), (player.GetDiamondAmount(), room.CuredPatients));
    }

    [Fact]
    public void A_patient_whose_cure_is_paid_for_on_the_way_there_is_cured_in_the_practice()
    {
        using var hospital = new TestClinic("3/1/5.00/A(21,56)!WIDRS^^0^False?/0");
        var room = hospital.Room;
        var panel = new DoctorHover();
        var patient = room.currentPatient!;
        hospital.PlaySeconds(1);
        Assert.True(patient.position.y > 50);
        panel.InitializeID();
        room.HealNow(panel);
        hospital.PlaySeconds(0.1f);
        Assert.Equal((1, room.GetMachineSpot()), (room.CuredPatients, patient.position));
    }

    [Theory]
    [InlineData("HS", true)]
    [InlineData("WIDRS", false)]
    public void Only_a_patient_in_the_machine_is_lifted_with_the_practice_even_after_loading(string state, bool isLifted)
    {
        using var hospital = new TestClinic($"3/1/5.00/A(21,56)!{state}^^0^False?/0");
        hospital.PlaySeconds(1);
        hospital.Room.Controller.Lift();
        hospital.PlaySeconds(1);
        Assert.Equal(isLifted, hospital.Room.currentPatient!.Object.GetAllInChildren<MovingModel>().First().VisualOffset != default);
    }

    [Fact]
    public void A_patient_stays_in_the_machine_while_the_practice_is_carried_over_a_place_where_it_cant_stand()
    {
        using var hospital = new TestClinic("3/1/5.00/A(21,56)!HS^^0^False?/0");
        var room = hospital.Room;
        hospital.PlaySeconds(1);
        var (patient, rotation) = (room.currentPatient!.Object, room.actualRotation);
        var placeInRoom = patient.WorldPosition - room.Object.WorldPosition;
        room.Controller.Lift();
        room.MoveTo(5, 5, rotation);
        Assert.Equal((true, rotation), (room.IsDummy, room.actualRotation));
        Assert.Equal(0, Vector3.Distance(placeInRoom, patient.WorldPosition - room.Object.WorldPosition), tolerance: 0.001f);
    }

    [Fact]
    public void A_doctor_without_elixirs_says_where_they_come_from_until_there_is_one()
    {
        using var hospital = new TestClinic($"3/0/-1.00/None/{Patient}/0");
        UIController.CreateHospitalUI();
        hospital.Room.ShowQueuePopup();
        hospital.PlaySeconds(1);
        Assert.Equal("Made with the Test-Tube Table", GetStatus());
        hospital.Map.AddRotatableObject(RotatableObject.GenerateSingleFromSave("ProbTab$(58,53)/North/working/null;null", new HospitalTimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0))!);
        hospital.Room.ShowQueuePopup();
        hospital.PlaySeconds(1);
        Assert.Equal("Waits for an elixir from the laboratory", GetStatus());
        // The player collects one while the panel is open.
        GameState.Get().AddResource(hospital.Room.Kind.cure, 1, canExceedLimit: true, EconomySource.DebugCheats);
        hospital.PlaySeconds(0.1f);
        Assert.Equal("Click the elixir or drag it over", GetStatus());

        static string GetStatus() => ((Label)Engine.Current.Ui.Find("DoctorHover/Status")!).Text;
    }

    [Fact]
    public void The_panel_introduces_each_patient_and_sells_another_place()
    {
        using var hospital = new TestClinic($"3/0/-1.00/{Patient}?{Patient}/0;0/0");
        UIController.CreateHospitalUI();
        hospital.Room.ShowQueuePopup();
        hospital.PlaySeconds(1);
        var ui = Engine.Current.Ui;
        var names = hospital.Room.WaitingPatients.Take(2).Select(static patient => patient.sprites!.FullName);
        Assert.Equal(names, ((string[])["DoctorHover/Current", "DoctorHover/Slot 1"]).Select(slot =>
        {
            ui.Find(slot)!.PointerDown!(default);
            hospital.PlaySeconds(0.1f);
            return ((Label)ui.Find("PatientTooltip/Name")!).Text;
        }));
        hospital.Click("DoctorHover/Buy slot");
        Assert.Equal(4, hospital.Room.QueueSize);
    }

    [Fact]
    public void Places_for_elixirs_can_be_bought_up_to_the_maximum()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        var room = hospital.Room;
        var player = GameState.Get();
        var panel = new DoctorHover();
        player.AddDiamonds(100, EconomySource.Tutorial);
        panel.InitializeID();
        room.BuySlot(panel);
        Assert.Equal((4, 200 - 9), (room.QueueSize, player.GetDiamondAmount()));
        for (var i = 0; i < 9; i++) room.BuySlot(panel);
        Assert.Equal((9, 200 - 9 - 12 - 15 - 18 - 21 - 24), (room.QueueSize, player.GetDiamondAmount()));
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(6, 9 + 12 + 15)]
    [InlineData(99, 9 + 12 + 15 + 18 + 21 + 24)]
    public void Bought_places_and_elixirs_are_given_back_when_the_room_has_to_go_into_storage(int slotCount, int diamonds)
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        Assert.Null(RotatableObject.GenerateSingleFromSave($"PinkDoc$(24,34)/East/working/null;{slotCount}/2/-1.00/None/0;0/0", new NullableTimePassedObject()));
        Assert.Equal((1, 100 + diamonds), (BaseGameState.StoredObjects["PinkDoc"], GameState.Get().GetDiamondAmount()));
        Assert.Equal(2, GameState.Get().GetCureCount(((DoctorRoomInfo)GameData.Current.ObjectInfos.Find("PinkDoc")!).cure));
    }

    sealed class Child : Characters.BasePatientAI
    {
        public readonly List<StateNotifications> Notifications = [];
        public override void Notify(int id, object? parameters) => Notifications.Add((StateNotifications)id);
    }

    [Fact]
    public void A_promised_child_comes_first_and_leaves_positive_energy()
    {
        using var hospital = new TestClinic("3/1/-1.00/None/0;0/0");
        var person = new SceneObject("child", hospital.Map.Object);
        person.Add<Art.Person>();
        var child = person.Add(new Child { isKid = true });
        child.Initialize(new Vector2i(30, 42));
        GameState.Get().KidsToSpawn = 1;
        var children = ReferenceHolder.GetHospital()!.Children;
        children.SpawnKid = _ =>
        {
            children.SpawnKid = null;
            return child;
        };
        hospital.PlaySeconds(1);
        Assert.Equal((child, 0), (hospital.Room.currentPatient, GameState.Get().KidsToSpawn));
        hospital.PlaySeconds(90);
        Assert.Equal((true, false), (hospital.Room.Collectables[0].isPositiveEnergy, hospital.Room.Collectables[1].isPositiveEnergy));
        Assert.Equal(StateNotifications.GoHome, child.Notifications[^1]);
        Assert.Equal(1, GameState.Get().PatientsCount.PatientsCuredCountKids);
        hospital.Room.OnClickWorking();
        hospital.PlaySeconds(1);
        Assert.Equal(hospital.Room.PositiveEnergyRewardMastered, GameState.Get().PositiveEnergyAmount);
    }

    sealed class Bystander : Characters.BasePatientAI
    {
        public readonly List<StateNotifications> Notifications = [];
        public override void Notify(int id, object? parameters) => Notifications.Add((StateNotifications)id);
    }

    [Fact]
    public void People_are_told_once_that_a_room_was_placed_and_not_that_it_changes()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        var person = new SceneObject("bystander", hospital.Map.Object);
        person.Add<Art.Person>();
        var bystander = person.Add(new Bystander());
        bystander.Initialize(new Vector2i(30, 42));
        var room = RotatableObject.GenerateRotatableObject(24, 38, hospital.Map.GetPrefabInfo("BlueDoc")!, Rotation.East);
        room.SetAnchored(true);
        bystander.Notifications.Clear();
        room.StartBuilding();
        Assert.Equal([StateNotifications.OfficeUnAnchored, StateNotifications.OfficeAnchored], bystander.Notifications);
        bystander.Notifications.Clear();
        hospital.PlaySeconds(60);
        room.OnClickWaitForUser();
        hospital.PlaySeconds(1);
        Assert.Equal((RotatableObject.State.working, true), (room.state, ((DoctorRoom)room).shouldWork));
        Assert.Equal([StateNotifications.DoctorRoomUnpacked], bystander.Notifications);
    }

    [Fact]
    public void A_level_gained_while_loading_brings_a_patient_for_the_new_doctor()
    {
        using var hospital = new TestClinic();
        var level = GameData.Current.ObjectInfos.Find("PinkDoc")!.unlockLVL - 1;
        hospital.Map.ReloadGame(new Save { Level = level, Experience = GameState.Get().GetExpForLevel(level), ReceptionLevel = 1 },
            visitingMode: false, reloadGameState: true);
        hospital.PlaySeconds(1);
        Assert.Equal(level + 1, GameState.Get().hospitalLevel);
        Assert.Single(ClinicPatientAI.Patients, static patient => patient.room is null);
    }

    [Fact]
    public void The_first_patient_ever_waits_on_the_street_until_called_in()
    {
        using var hospital = new TestClinic();
        var spawner = ReferenceHolder.GetHospital()!.ClinicAI!;
        var firstPatient = spawner.SpawnFirstEverClinicPatient()!;
        Assert.Null(spawner.SpawnFirstEverClinicPatient());
        hospital.PlaySeconds(3);
        Assert.Equal((new Vector2i(21, 56), true), (firstPatient.position, firstPatient.isFirstEver));
        ClinicPatientAI.SendFirstPatientToReception();
        hospital.PlaySeconds(3);
        Assert.NotEqual(new Vector2i(21, 56), firstPatient.position);
        firstPatient.GoHome(withHurray: true);
        hospital.PlaySeconds(1);
        Assert.Equal((false, "GHS"), (firstPatient.IsStandNearSignState(), firstPatient.AI.State!.SaveToString()));
    }

    [Fact]
    public void A_free_seat_goes_to_a_patient_who_has_had_to_stand()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        var room = hospital.Room;
        int[] GetSeats() => [.. room.WaitingPatients.OfType<ClinicPatientAI>().Where(static patient => patient.CurrentActivity == "SittingOnRoomWaitingSpot")
            .Select(static patient => patient.waitingSpotID).Order()];
        hospital.PlaySeconds(200);
        Assert.Equal([1, 2], GetSeats());
        GameState.Get().AddResource(room.Kind.cure, 3, canExceedLimit: true, EconomySource.Tutorial);
        for (var i = 0; i < 3; i++) room.AddCure();
        hospital.PlaySeconds(360);
        Assert.Equal(3, room.CuredPatients);
        Assert.Equal([1, 2], GetSeats());
    }

    [Fact]
    public void A_patient_called_to_a_seat_gets_up_from_the_bench()
    {
        using var hospital = new TestClinic($"3/0/-1.00/{string.Join('?', Enumerable.Repeat(Patient, 9))}/0;0/0");
        RotatableObject.CreateRotatableObject("wooden_bench", new Vector2i(34, 36), Rotation.South, RotatableObject.State.working);
        ClinicPatientAI? FindOnBench() => hospital.Room.WaitingPatients.OfType<ClinicPatientAI>()
            .FirstOrDefault(static patient => patient is { CurrentActivity: "WanderingAroundState", anim.Animation: AnimHash.Sit_Idle });
        for (var i = 0; i < 300 && FindOnBench() is null; i++) hospital.PlaySeconds(1);
        var patient = FindOnBench()!;
        patient.Notify(Characters.StateNotifications.GoToDoctorWaitingSpot, 0);
        hospital.PlaySeconds(30);
        Assert.Equal("SittingOnRoomWaitingSpot", patient.CurrentActivity);
    }

    [Fact]
    public void A_cheering_patient_does_nothing_more_once_the_hospital_is_left()
    {
        using var hospital = new TestClinic($"3/0/-1.00/{string.Join('?', Enumerable.Repeat(Patient, 9))}/0;0/0");
        hospital.PlaySeconds(2);
        var patient = hospital.Room.WaitingPatients.OfType<ClinicPatientAI>().First(static patient => patient.CurrentActivity == "WanderingAroundState");
        patient.Notify(Characters.StateNotifications.DoctorRoomUnpacked);
        var state = patient.AI.State;
        patient.Object.Destroy();
        hospital.PlaySeconds(5);
        Assert.Same(state, patient.AI.State);
    }

    [Fact]
    public void A_closed_reception_sends_no_patients()
    {
        using var hospital = new TestClinic("3/2/-1.00/None/0;0/0");
        hospital.Reception.SetLevel(0, showParticles: false);
        hospital.PlaySeconds(5);
        Assert.Empty(hospital.Room.WaitingPatients);
    }

    [Fact]
    public void A_room_can_be_moved_with_all_its_patients()
    {
        using var hospital = new TestClinic($"3/3/10.00/{Patient}?{Patient}?{Patient}?{Patient}/0");
        var room = hospital.Room;
        hospital.PlaySeconds(60);
        room.SetAnchored(false);
        room.MoveTo(28, 34);
        hospital.PlaySeconds(5);
        Assert.True(room.ProperlySet);
        room.SetAnchored(true);
        hospital.PlaySeconds(120);
        Assert.True(room.CuredPatients > 0);
        room.SetAnchored(false);
        room.IsoDestroy();
        hospital.PlaySeconds(1);
        Assert.DoesNotContain(Characters.BasePatientAI.patients, person => person is ClinicPatientAI { isGoHome: false });
    }

    [Fact]
    public void The_doctor_and_the_machine_of_a_mastered_room_move_with_it()
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;2/0", level: 20);
        var room = hospital.Room;
        var doctor = hospital.Map.Object.Parent!.GetAllInChildren<DoctorController>().Single();
        var (machinePosition, doctorPosition) = (hospital.Room.GetMachinePosition(kids: 0), doctor.Object.WorldPosition);
        room.SetAnchored(false);
        room.MoveTo(28, 34);
        var distance = new Vector3(4, 0, 0);
        Assert.Equal((machinePosition + distance, doctorPosition + distance), (room.GetMachinePosition(kids: 0), doctor.Object.WorldPosition));
    }

    [Theory]
    [InlineData("BlueDoc", "goes back")]
    [InlineData("potted_fern", "goes back")]
    [InlineData("potted_fern", "is stored")]
    [InlineData("SkyDoc", "is too dear")]
    public void Everybody_walks_on_after_the_object_in_the_players_hand_is_gone(string tag, string outcome)
    {
        using var hospital = new TestClinic($"3/0/-1.00/{string.Join('?', Enumerable.Repeat(Patient, 9))}/0;0/0");
        hospital.PlaySeconds(5);
        var carriedObject = RotatableObject.GenerateRotatableObject(34, 36, hospital.Map.GetPrefabInfo(tag)!, Rotation.East);
        carriedObject.Controller.StartDragging(isFromShop: true, isCarried: true);
        hospital.PlaySeconds(2);
        switch (outcome)
        {
            case "goes back": carriedObject.Controller.CancelDrag(); break;
            case "is stored": carriedObject.Controller.StoreItem(); break;
            default: carriedObject.Controller.StopDragging(); break;
        }
        Assert.False(carriedObject.IsAlive());
        var initialPositions = hospital.Room.WaitingPatients.Select(static patient => patient.Object.Position).ToArray();
        hospital.PlaySeconds(60);
        Assert.True(hospital.Room.WaitingPatients.Zip(initialPositions).Count(static pair => pair.First.Object.Position != pair.Second) > 3);
    }
}
