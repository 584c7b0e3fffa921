using System.Numerics;
using Wendmoor.Goals;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

public sealed class DiagnosisTests : IDisposable
{
    const int EnergyCost = 2, ExaminationSeconds = 600;

    readonly TestWard hospital = new(level: 20);
    DiagnosticRoom machine;

    public DiagnosisTests()
    {
        machine = BuildMachine();
        hospital.WaitForPatients();
        foreach (var bed in hospital.Room.Beds) SetHiddenDisease(bed);
        GameState.Get().PositiveEnergyAmount = 10;
    }

    public void Dispose() => hospital.Dispose();

    static DiagnosticRoom BuildMachine() =>
        Assert.IsType<DiagnosticRoom>(RotatableObject.CreateRotatableObject("Xray", new Vector2i(33, 37), Rotation.South, RotatableObject.State.working));

    /// <summary>Gives the patient a disease that the X-ray machine has to diagnose.</summary>
    static void SetHiddenDisease(HospitalBed bed) =>
        bed.Info!.SetRequiredMedicines(
            [KeyValuePair.Create(GameData.Current.Medicines.GetUnlocked(level: 20).First(static medicine => medicine.DiagnosedInTag == "Xray"), 1)]);

    static int Energy => GameState.Get().PositiveEnergyAmount;

    HospitalPatientAI GetPatient(int bed) => (HospitalPatientAI)hospital.Beds[bed].Patient!;

    void SaveAndReload(int secondsAway = 0, bool withMachine = true)
    {
        var lines = new[] { machine.SaveObject(), hospital.Room.SaveObject() };
        var now = hospital.Engine.Clock.Now.ToUnixTimeSeconds();
        hospital.Room.IsoDestroy();
        machine.IsoDestroy();
        if (withMachine)
        {
            machine = (DiagnosticRoom)RotatableObject.GenerateSingleFromSave(lines[0], new HospitalTimePassedObject(now - secondsAway, now))!;
            hospital.Map.AddRotatableObject(machine);
        }
        hospital.Room = (HospitalRoom)RotatableObject.GenerateSingleFromSave(lines[1], new HospitalTimePassedObject(now - secondsAway, now))!;
        hospital.Map.AddRotatableObject(hospital.Room);
        if (secondsAway > 0 || !withMachine) return;
        Assert.Equal(string.Join("\n", lines), $"{machine.SaveObject()}\n{hospital.Room.SaveObject()}");
    }

    /// <summary>While a patient is being examined for one disease, the medicines for the patient's other diseases are still marked as needed.</summary>
    [Fact]
    public void Badges_still_consider_patients_under_examination_after_a_restart()
    {
        var unlockedMedicines = GameData.Current.Medicines.GetUnlocked(level: 20);
        var medicineBadges = MedicineBadgeHintsController.Get();
        var hiddenMedicine = unlockedMedicines.First(static medicine => medicine.DiagnosedInTag == "Xray");
        var ordinaryMedicine =
            unlockedMedicines.First(medicine => !medicine.IsDiagnosisMedicine()
            && medicineBadges.GetMedicineNeededToHealCountFromNeededMedicines(medicine.reference) == 0);
        hospital.Beds[0].Info!.SetRequiredMedicines([KeyValuePair.Create(hiddenMedicine, 1), KeyValuePair.Create(ordinaryMedicine, 2)]);
        Assert.True(hospital.Beds[0].SetPatientToDiagnose());
        hospital.PlaySeconds(60);
        Assert.Equal("Healing", GetPatient(0).CurrentActivity);
        SaveAndReload();
        Assert.Equal(2, medicineBadges.GetMedicineNeededToHealCountFromNeededMedicines(ordinaryMedicine.reference));
    }

    [Fact]
    public void Two_patients_are_examined_one_after_the_other_and_come_back()
    {
        hospital.StockMedicinesFor(hospital.Beds[0]);
        Assert.False(hospital.Beds[0].CanCure);
        Assert.True(hospital.Beds[0].SetPatientToDiagnose());
        Assert.False(hospital.Beds[0].SetPatientToDiagnose());
        Assert.True(hospital.Beds[1].SetPatientToDiagnose());
        Assert.Equal(10 - 2 * EnergyCost, Energy);
        hospital.PlaySeconds(60);
        Assert.Equal(("Healing", "InBed", true), (GetPatient(0).CurrentActivity, GetPatient(1).CurrentActivity, machine.isHealing));
        Assert.Equal((HospitalPatientAI.CharacterStatus.Diagnose, HospitalPatientAI.CharacterStatus.InQueue), (GetPatient(0).state, GetPatient(1).state));
        hospital.PlaySeconds(ExaminationSeconds);
        Assert.Equal(("InBed", false, 1), (GetPatient(0).CurrentActivity, hospital.Beds[0].Info!.RequiresDiagnosis, machine.DiagnosedPatients));
        Assert.Equal("Healing", GetPatient(1).CurrentActivity);
        hospital.PlaySeconds(ExaminationSeconds);
        Assert.Equal((0, 2, 2, 2), (machine.Queue.Patients.Count, machine.DiagnosedPatients, GameState.Get().PatientsCount.PatientsDiagnosedCount,
            machine.masterableProperties!.MasteryProgress));
        hospital.StockMedicinesFor(hospital.Beds[1]);
        Assert.True(hospital.Beds[1].Cure());
    }

    [Fact]
    public void Energy_is_taken_only_if_a_patient_is_really_sent_to_be_examined()
    {
        GameState.Get().PositiveEnergyAmount = EnergyCost - 1;
        Assert.False(hospital.Beds[0].SetPatientToDiagnose());
        GameState.Get().PositiveEnergyAmount = 10;
        machine.IsoDestroy();
        Assert.False(hospital.Beds[0].SetPatientToDiagnose());
        machine = BuildMachine();
        Assert.True(hospital.Beds[0].SetPatientToDiagnose());
        Assert.Equal(10 - EnergyCost, Energy);
    }

    // When the game is killed, the first patient is still in bed, on the way to the machine, in the machine or on the way back.
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(100)]
    [InlineData(ExaminationSeconds + 2)]
    public void An_examination_goes_on_after_a_kill_at_any_step(int seconds)
    {
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.Beds[1].SetPatientToDiagnose();
        hospital.PlaySeconds(seconds);
        SaveAndReload();
        hospital.PlaySeconds(2 * ExaminationSeconds + 60);
        Assert.All(hospital.Room.Beds, static bed => Assert.Equal(("InBed", false), (bed.Patient!.CurrentActivity, bed.Info!.RequiresDiagnosis)));
        Assert.Equal((2, 0, 10 - 2 * EnergyCost), (machine.DiagnosedPatients, machine.Queue.Patients.Count, Energy));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(100)]
    public void If_the_machine_is_removed_its_patients_return_to_bed_and_the_energy_is_refunded(int seconds)
    {
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.Beds[1].SetPatientToDiagnose();
        hospital.PlaySeconds(seconds);
        machine.IsoDestroy();
        hospital.PlaySeconds(30);
        Assert.Equal(10, Energy);
        Assert.All(hospital.Room.Beds, static bed =>
            Assert.Equal(("InBed", true, HospitalPatientAI.CharacterStatus.None),
                (bed.Patient!.CurrentActivity, bed.Info!.RequiresDiagnosis, ((HospitalPatientAI)bed.Patient!).state)));
        machine = BuildMachine();
        Assert.True(hospital.Beds[1].SetPatientToDiagnose());
        hospital.PlaySeconds(ExaminationSeconds + 60);
        Assert.False(hospital.Beds[1].Info!.RequiresDiagnosis);
    }

    [Fact]
    public void No_patient_is_stranded_if_the_machine_is_gone_after_loading()
    {
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.Beds[1].SetPatientToDiagnose();
        hospital.PlaySeconds(100);
        SaveAndReload(withMachine: false);
        hospital.PlaySeconds(1);
        Assert.All(hospital.Room.Beds,
            static bed => Assert.Equal(("InBed", true, -1), (bed.Patient!.CurrentActivity, bed.Info!.RequiresDiagnosis, bed.Patient!.queueID)));
        machine = BuildMachine();
        Assert.True(hospital.Beds[0].SetPatientToDiagnose());
    }

    /// <summary>Another ward takes this ward's place, either before this ward is loaded or while the player is moving it.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void A_ward_without_its_place_moves_elsewhere_or_refunds_the_energy(bool isLoaded, bool hasRoom)
    {
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.Beds[1].SetPatientToDiagnose();
        hospital.PlaySeconds(100);
        Assert.Equal(10 - 2 * EnergyCost, Energy);
        var ward = (HospitalRoom?)hospital.Room;
        var line = hospital.Room.SaveObject();
        if (isLoaded) ward!.IsoDestroy();
        else
        {
            ward!.SetAnchored(false);
            ward.MoveTo(28, 30);
        }
        Assert.True(
            ((HospitalRoom)RotatableObject.CreateRotatableObject("2xBedsRoom", new Vector2i(35, 29), Rotation.South,
                RotatableObject.State.working)!).ProperlySet);
        if (!isLoaded) ward!.MoveTo(35, 29);
        if (!hasRoom) BuildEverywhere("2xBedsRoom");
        if (isLoaded) ward = (HospitalRoom?)RotatableObject.GenerateSingleFromSave(line, new NullableTimePassedObject());
        else hospital.Map.SaveGame(new Save());
        Assert.Equal(hasRoom ? (10 - 2 * EnergyCost, 0) : (10, 1), (Energy, BaseGameState.StoredObjects.GetValueOrDefault("2xBedsRoom")));
        Assert.Equal(hasRoom ? 2 : 0, machine.Queue.Patients.Count);
        if (!hasRoom) return;
        hospital.PlaySeconds(2 * ExaminationSeconds + 200);
        Assert.All(ward!.Beds, static bed => Assert.Equal(("InBed", false), (bed.Patient!.CurrentActivity, bed.Info!.RequiresDiagnosis)));
    }

    void BuildEverywhere(string tag)
    {
        var map = hospital.Map;
        var type = hospital.Map.GetPrefabInfo(tag)!;
        foreach (var piece in map.GetArea(HospitalArea.Clinic)!.avaiableAreas.Select(static land => land.rect).ToArray())
            for (var i = 0; i < 4 * piece.xSize * piece.ySize; i++)
            {
                var x = piece.x + i / 4 % piece.xSize;
                var y = piece.y + i / 4 / piece.xSize;
                var rotation = (Rotation)(i % 4);
                if (map.CanAddObject(x, y, map.GetObjID(type, rotation, RotatableObject.State.working), type.infos))
                    RotatableObject.CreateRotatableObject(tag, new Vector2i(x, y), rotation, RotatableObject.State.working);
            }
    }

    [Fact]
    public void An_examined_patient_who_is_sent_home_makes_way_for_the_next()
    {
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.Beds[1].SetPatientToDiagnose();
        hospital.PlaySeconds(60);
        hospital.Beds[0].Discharge();
        hospital.PlaySeconds(60);
        Assert.Equal((GetPatient(1), true, 1), (machine.currentPatient, machine.isHealing, machine.Queue.Patients.Count));
    }

    [Fact]
    public void An_examination_pauses_while_its_machine_is_being_moved()
    {
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.PlaySeconds(60);
        machine.SetAnchored(false);
        var secondsDone = machine.ExaminationSecondsDone;
        hospital.PlaySeconds(30);
        Assert.Equal(secondsDone, machine.ExaminationSecondsDone);
        // While the machine is over a place where it can't stand, the patient stays in it.
        var placeInRoom = GetPatient(0).Object.WorldPosition - machine.Object.WorldPosition;
        machine.MoveTo(5, 5, machine.actualRotation);
        Assert.True(machine.IsDummy);
        Assert.Equal(0, Vector3.Distance(placeInRoom, GetPatient(0).Object.WorldPosition - machine.Object.WorldPosition), tolerance: 0.001f);
        machine.MoveTo(25, 37);
        machine.SetAnchored(true);
        hospital.PlaySeconds(1);
        Assert.Equal(machine.GetMachinePosition(kids: 0), GetPatient(0).Object.Position);
        hospital.PlaySeconds(ExaminationSeconds);
        Assert.Equal("InBed", GetPatient(0).CurrentActivity);
    }

    // When the player leaves, the first examination has already taken 100 seconds.
    [Theory]
    [InlineData(300, 0, 400)]
    [InlineData(500, 1, 0)]
    [InlineData(700, 1, 200)]
    [InlineData(1100, 2, 0)]
    [InlineData(90000, 2, 0)]
    public void Examinations_go_on_while_nobody_plays(int secondsAway, int diagnosedCount, int secondsExamined)
    {
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.Beds[1].SetPatientToDiagnose();
        hospital.PlaySeconds(100);
        SaveAndReload(secondsAway);
        hospital.PlaySeconds(0.1f);
        Assert.Equal((diagnosedCount, 2 - diagnosedCount), (machine.DiagnosedPatients, machine.Queue.Patients.Count));
        // The time of a save is rounded to whole seconds.
        Assert.InRange(machine.ExaminationSecondsDone, secondsExamined - 1, secondsExamined + 2);
        Assert.Equal(diagnosedCount == 0, hospital.Beds[0].Info!.RequiresDiagnosis);
    }

    // When the player leaves, the first examination has already taken 200 seconds. Mastery makes examinations faster.
    [Theory]
    [InlineData(0, 2000, 3, 400)]
    [InlineData(50, 2000, 3, 490)]
    [InlineData(50, 300, 0, 500)]
    public void A_long_queue_is_worked_through_while_nobody_plays(int masteryProgress, int secondsAway, int diagnosedCount, int secondsExamined)
    {
        var otherWard = (HospitalRoom)RotatableObject.CreateRotatableObject("2xBedsRoom", new Vector2i(25, 37), Rotation.South, RotatableObject.State.working)!;
        machine.masterableProperties!.AddMasteryProgress(masteryProgress);
        machine.Queue.Capacity.Size = 4;
        foreach (var bed in otherWard.Beds)
        {
            otherWard.SpawnPersonInBedOnID(bed.LocalBedId);
            SetHiddenDisease(bed);
        }
        var beds = hospital.Room.Beds.Concat(otherWard.Beds).ToList();
        foreach (var bed in beds) Assert.True(bed.SetPatientToDiagnose());
        hospital.PlaySeconds(200);
        hospital.Map.EmulateMapObjectTime(new HospitalTimePassedObject(hospital.Engine.Clock.Now.ToUnixTimeSeconds() - secondsAway, maternitySaveTime: 0));
        hospital.PlaySeconds(0.1f);
        Assert.Equal(diagnosedCount, machine.DiagnosedPatients);
        Assert.Equal(beds.Skip(diagnosedCount).Select(static bed => bed.Patient), machine.Queue.Patients);
        Assert.InRange(machine.ExaminationSecondsDone, secondsExamined - 1, secondsExamined + 1);
        Assert.Equal("Healing", machine.currentPatient!.CurrentActivity);
    }

    [Fact]
    public void A_patient_for_whom_a_place_in_the_queue_is_bought_is_sent_at_once()
    {
        UIController.CreateHospitalUI();
        var otherWard = (HospitalRoom)RotatableObject.CreateRotatableObject("2xBedsRoom", new Vector2i(25, 37), Rotation.South, RotatableObject.State.working)!;
        otherWard.SpawnPersonInBedOnID(0);
        SetHiddenDisease(otherWard.Beds[0]);
        foreach (var bed in hospital.Room.Beds) Assert.True(bed.SetPatientToDiagnose());
        otherWard.Beds[0].HandleTap();
        foreach (var button in (string[])["PatientCardController/Examine", "QueuePopUpController/Confirm"])
        {
            hospital.PlaySeconds(1);
            hospital.Click(button);
        }
        Assert.Equal(otherWard.Beds[0].Patient, machine.Queue.Patients[2]);
    }

    /// <summary>When the player buys medicine for an undiagnosed illness, the price in diamonds includes skipping the examination.</summary>
    [Fact]
    public void Mastery_makes_an_examination_cheaper_to_skip()
    {
        var laser = Assert.IsType<DiagnosticRoom>(
            RotatableObject.CreateRotatableObject("Laser", new Vector2i(25, 37), Rotation.South, RotatableObject.State.working));
        var hiddenMedicine = GameData.Current.Medicines.GetUnlocked(level: 52).First(static medicine => medicine.DiagnosedInTag == "Laser");
        int GetPrice() =>
            new MissingResources(medicines: [(1, hiddenMedicine)], diagnosis: MissingResources.DiagnosisState.Paid).Price - hiddenMedicine.diamondPrice;
        Assert.Equal(4, GetPrice());
        laser.masterableProperties!.AddMasteryProgress(140);
        Assert.Equal((2700, 3), (laser.DiagnosisTimeMastered, GetPrice()));
    }

    [Fact]
    public void A_cure_bought_for_a_patient_in_the_queue_doesnt_charge_for_the_examination_again()
    {
        var hub = UIController.CreateHospitalUI();
        string GetPrice(int bed)
        {
            hub.PatientCard.Open(hospital.Beds[bed]);
            hospital.PlaySeconds(1);
            var text = ((Button)Engine.Current.Ui.Find("PatientCardController/Cure")!).Text;
            hub.PatientCard.Exit();
            return text;
        }
        var fullPrice = GetPrice(1);
        foreach (var bed in hospital.Room.Beds) Assert.True(bed.SetPatientToDiagnose());
        hospital.PlaySeconds(60);
        Assert.Equal(("Healing", "InBed"), (GetPatient(0).CurrentActivity, GetPatient(1).CurrentActivity));
        Assert.Equal(GetPrice(0), GetPrice(1));
        Assert.NotEqual(fullPrice, GetPrice(1));
        // The offer is still valid when the patient's examination begins, because this doesn't change the price.
        hub.PatientCard.Open(hospital.Beds[1]);
        hub.PatientCard.CurePatient();
        hospital.PlaySeconds(ExaminationSeconds);
        Assert.Equal("Healing", GetPatient(1).CurrentActivity);
        Assert.True(hub.Popup<BuyResourcesPopUp>().IsVisible);
    }

    [Fact]
    public void The_machines_panel_shows_everybody_in_its_queue()
    {
        UIController.CreateHospitalUI();
        foreach (var bed in hospital.Beds) Assert.True(bed.SetPatientToDiagnose());
        machine.OnClickWorking();
        hospital.PlaySeconds(1);
        Assert.Equal(2, Engine.Current.Ui.FindAll("DiagnosticHover/Portrait").Count);
    }

    /// <summary>A press at this moment would pay for the next examination.</summary>
    [Fact]
    public void The_machines_panel_is_never_free_between_two_examinations()
    {
        UIController.CreateHospitalUI();
        foreach (var bed in hospital.Beds) Assert.True(bed.SetPatientToDiagnose());
        hospital.PlaySeconds(1);
        machine.OnClickWorking();
        var button = Assert.IsType<Button>(Engine.Current.Ui.Find("DiagnosticHover/Speed up"));
        while (machine.DiagnosedPatients == 0)
        {
            Engine.Current.Step();
            Assert.True(button.HasMisclickProtection);
        }
        Assert.NotNull(machine.currentPatient);
    }

    /// <summary>If it were left to chance whether a new patient needs the machine, the lesson about it might have to wait for hours.</summary>
    [Theory]
    [InlineData(StepTag.diagnose_xray_build)]
    [InlineData(StepTag.diagnose_spawn)]
    public void A_player_who_learns_about_the_machine_gets_a_patient_to_examine(StepTag step)
    {
        TutorialStatus.Progress = new FixedTutorialProgress(step);
        for (var time = 0; time < 10; time++)
        {
            foreach (var bed in hospital.Room.Beds) bed.Discharge();
            Assert.True(hospital.Room.SpawnPersonInBedOnID(0)!.Info.RequiresDiagnosis);
        }
    }

    [Fact]
    public void An_examination_ended_with_diamonds_is_paid_for_once_and_brings_experience()
    {
        var panel = new DiagnosticHover();
        var player = GameState.Get();
        var reportedCount = 0;
        AchievementNotificationCenter.Instance.PatientDiagnosed.Notification += update => reportedCount += update.amount;
        panel.InitializeID();
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.Beds[1].SetPatientToDiagnose();
        hospital.PlaySeconds(60);
        var price = machine.GetSpeedUpDiagnoseCost();
        var diamonds = player.GetDiamondAmount();
        var experience = player.GetExperienceAmount();
        for (var tap = 0; tap < 4; tap++) machine.HealNow(panel);
        Assert.Equal((diamonds - price, experience + machine.Kind.CureXPReward, false),
            (player.GetDiamondAmount(), player.GetExperienceAmount(), hospital.Beds[0].Info!.RequiresDiagnosis));
        hospital.PlaySeconds(30);
        Assert.Equal("InBed", GetPatient(0).CurrentActivity);
        // The second examination ends by itself. The machine counts both, but the achievement only counts the one that was ended with diamonds.
        hospital.PlaySeconds(2 * ExaminationSeconds);
        Assert.Equal((2, 1), (machine.DiagnosedPatients, reportedCount));
    }

    [Fact]
    public void An_examination_that_brings_a_new_level_still_counts_towards_the_goals_of_the_old_one()
    {
        BundleManager.Instance.config = Content.Read<List<ConfigModel>>("services/configs.json").Find(static row => row.Key == "version");
        var panel = new DiagnosticHover();
        var player = GameState.Get();
        const string Goal = "20#False#DiagnosePatientObjective!0!0!1!Coin^5000^False!AnyMachine!None##True";
        AllFeatures.Get<LevelGoals>().Read(new LoadContext(new Save { LevelGoals = Goal }, new NullableTimePassedObject()));
        player.AddResource(ResourceType.Exp, player.GetExpForLevel(20) - player.ExperienceAmount - 1, EconomySource.TestModeIAP, updateCounter: false);
        panel.InitializeID();
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.PlaySeconds(60);
        machine.HealNow(panel);
        Assert.Equal(21, player.GetHospitalLevel());
        Assert.InRange(player.GetCoinAmount(), 5000, 9999);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(3.3f)]
    [InlineData(3.6f)]
    [InlineData(3.9f)]
    public void A_patient_still_on_the_way_when_the_examination_is_paid_for_returns_from_the_machine(float secondsWalked)
    {
        var panel = new DiagnosticHover();
        panel.InitializeID();
        hospital.Beds[0].SetPatientToDiagnose();
        hospital.PlaySeconds(secondsWalked);
        Assert.Equal("GoToDiagRoom", GetPatient(0).CurrentActivity);
        machine.HealNow(panel);
        Assert.Equal(("ReturnToBed", machine.GetMachineSpot()), (GetPatient(0).CurrentActivity, GetPatient(0).position));
    }

    [Theory]
    [InlineData("", 2, 0)]
    [InlineData(";5/12;1/3", 5, 12)]
    [InlineData(";99/-4;", 9, 0)]
    [InlineData(";0/x;?", 2, 0)]
    public void Every_saved_machine_loads_and_can_be_saved(string tail, int slotCount, int diagnosedCount)
    {
        machine.IsoDestroy();
        machine = (DiagnosticRoom)RotatableObject.GenerateSingleFromSave($"Xray$(33,37)/South/working/null{tail}", new NullableTimePassedObject())!;
        Assert.Equal((slotCount, diagnosedCount), (machine.Queue.Capacity.Size, machine.DiagnosedPatients));
        Assert.Contains($";{slotCount}/{diagnosedCount};", machine.SaveObject(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_saved_queue_keeps_its_order_even_if_it_has_more_patients_than_places()
    {
        var queue = new DiagnosticQueue(machine.Kind);
        queue.AssignRoom(machine);
        foreach (var place in (int[])[3, 0, 2, 1]) Assert.True(queue.Restore(new HospitalPatientAI(), place));
        Assert.Equal([0, 1, 2, 3], queue.Patients.Select(static patient => patient.queueID));
        Assert.Equal(4, queue.Capacity.Size);
        Assert.False(queue.Add(new HospitalPatientAI()));
        queue.Remove(queue.Patients[0]);
        Assert.Equal([0, 1, 2], queue.Patients.Select(static patient => patient.queueID));
    }
}
