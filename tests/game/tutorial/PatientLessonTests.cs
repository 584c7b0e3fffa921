using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Clinics;
using Wendmoor.Platform.Services;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;

namespace Wendmoor.Tests.Tutorials;

public sealed class PatientLessonTests : IDisposable
{
    readonly TestHospital game = new();

    public PatientLessonTests() => AddTutorial(game);

    public void Dispose() => game.Dispose();

    /// <summary>Adds people, the features, the user interface and the tutorial to a hospital.</summary>
    internal static void AddTutorial(TestHospital game)
    {
        HospitalPeople.AddTo(game.Root.Object);
        AllFeatures.EnterScene(game.Root.Object);
        TutorialStatus.IsTutorialAvailable = true;
        GamePictures.Register(Engine.Current.Pictures);
        UIController.CreateHospitalUI();
    }

    static StepTag CurrentStep => TutorialStatus.Runner.CurrentStepTag;

    HospitalRoom Ward => game.Map.AllObjects.OfType<HospitalRoom>().First();

    void LoadHospital(int level)
    {
        var save = SaveLoadController.GenerateDefaultSave();
        save.Level = level;
        save.TutorialStepTag = nameof(StepTag.level_3);
        save.maxGameVersion = Device.GameVersion;
        game.Map.ReloadGame(save, visitingMode: false, reloadGameState: true);
        game.PlaySeconds(0.5f);
    }

    /// <summary>Shows a step as if its condition had been fulfilled.</summary>
    internal static void ShowStep(StepTag step)
    {
        TutorialController.Instance!.SetStep(step);
        TutorialController.Instance.ConfirmConditionExecution();
        TutorialController.Instance.SetCurrentStep();
    }

    [Theory]
    [InlineData(StepTag.syrup_lab_add, 3, StepTag.bed_patient_arrived, StepTag.patient_card_open)]
    [InlineData(StepTag.Emma_on_Sick_Leo, 9, StepTag.Vip_Leo_sick_heli, StepTag.Vip_Leo_sick_heli)]
    [InlineData(StepTag.positive_energy_text, 14, StepTag.diagnose_spawn, StepTag.diagnose_open_patient_card)]
    [InlineData(StepTag.bacteria_george_4, 19, StepTag.bacteria_spawn, StepTag.bacteria_george_2)]
    public void A_lesson_waits_for_a_missing_patient_and_then_goes_on(StepTag step, int level, StepTag waitingStep, StepTag nextStep)
    {
        LoadHospital(level);
        ShowStep(step);
        game.PlaySeconds(2.5f);
        Assert.Equal(waitingStep, CurrentStep);
        Assert.NotNull(Ward.SpawnPersonInBedOnID(0));
        game.PlaySeconds(2.5f);
        Assert.Equal(nextStep, CurrentStep);
    }

    [Fact]
    public void The_ambulance_first_brings_the_patient_of_whom_the_speaker_talks()
    {
        LoadHospital(level: 3);
        ShowStep(StepTag.follow_ambulance);
        for (var second = 0; second < 120 && Ward.Beds[0].Patient is null; second++) game.PlaySeconds(1);
        Assert.StartsWith("Olivia ", Ward.Beds[0].Info!.FullName, StringComparison.Ordinal);
    }

    [Fact]
    public void The_first_patients_lesson_doesnt_apply_to_other_patients()
    {
        LoadHospital(level: 3);
        ShowStep(StepTag.patient_card_open);
        Ward.SpawnPersonInBedOnID(0);
        Assert.Equal((0, false), OpenSecondBed());
        ShowStep(StepTag.emma_on_george);
        Assert.Equal((1, true), OpenSecondBed());

        (int Bed, bool HasOthers) OpenSecondBed()
        {
            var bed = game.Map.hospitalBedController.GetClosestBed(Ward, Ward.Beds[1].Position)!;
            bed.HandleTap();
            game.PlaySeconds(0.5f);
            return (bed.LocalBedId, Engine.Current.Ui.Find("PatientCardController/Beds") is not null);
        }
    }

    [Fact]
    public void The_first_patient_waits_at_the_reception_for_a_doctor()
    {
        LoadHospital(level: 1);
        ShowStep(StepTag.first_patient_spawn);
        game.PlaySeconds(40);
        Assert.Equal(PeoplePlaces.Read().beforeReceptionWithoutDoctor, Assert.Single(ClinicPatientAI.Patients).position);
    }

    [Fact]
    public void Ingredients_of_the_first_syrup_are_replaced_if_a_doctor_has_used_them()
    {
        LoadHospital(level: 3);
        var player = GameState.Get();
        var elixir = new MedicineRef(MedicineType.BaseElixir, 1);
        var syrupMachine = RotatableObject.CreateRotatableObject("SyrupLab", new Vector2i(54, 49), Rotation.North, RotatableObject.State.working)!;
        Ward.SpawnPersonInBedOnID(0);
        ShowStep(StepTag.syrup_production_start);
        game.PlaySeconds(0.5f);
        Assert.True(player.GetCure(elixir, 2, EconomySource.DebugCheats));
        syrupMachine.OnClickWorking();
        game.PlaySeconds(1);
        Assert.Equal(3, player.GetCureCount(elixir));
    }

    [Fact]
    public void The_first_patients_medicine_is_replaced_if_another_patient_has_got_it()
    {
        LoadHospital(level: 3);
        Ward.SpawnPersonInBedOnID(0);
        ShowStep(StepTag.cure_bed_patient);
        game.PlaySeconds(0.5f);
        var player = GameState.Get();
        var bed = game.Map.hospitalBedController.GetClosestBed(Ward, Ward.Beds[0].Position)!;
        var (medicine, amount) = bed.Info!.requiredMedicines[0];
        Assert.True(player.GetCure(medicine.reference, amount, EconomySource.DebugCheats));
        game.PlaySeconds(1);
        Assert.Equal(0, player.GetCureCount(medicine.reference));
        bed.HandleTap();
        game.PlaySeconds(1);
        Assert.Equal(amount, player.GetCureCount(medicine.reference));
    }

    [Fact]
    public void Players_whose_examination_queue_is_full_are_not_led_to_buy_another_place()
    {
        LoadHospital(level: 14);
        GameState.Get().PositiveEnergyAmount = 9;
        RotatableObject.CreateRotatableObject("Xray", new Vector2i(39, 24), Rotation.East, RotatableObject.State.working);
        RotatableObject.CreateRotatableObject("2xBedsRoom", new Vector2i(28, 24), Rotation.South, RotatableObject.State.working);
        var hiddenMedicine = GameData.Current.Medicines.GetUnlocked(level: 14).First(static medicine => medicine.DiagnosedInTag == "Xray");
        var beds = game.Map.AllObjects.OfType<HospitalRoom>().SelectMany(static ward => ward.Beds.Select(bed => (ward, bed))).Take(3).ToList();
        foreach (var (ward, bed) in beds)
        {
            ward.SpawnPersonInBedOnID(bed.LocalBedId);
            bed.Info!.SetRequiredMedicines([KeyValuePair.Create(hiddenMedicine, 1)]);
        }
        Assert.True(beds[0].bed.SetPatientToDiagnose());
        ShowStep(StepTag.positive_energy_text);
        game.PlaySeconds(0.5f);
        Assert.Equal(StepTag.positive_energy_text, CurrentStep);
        TutorialController.Instance!.SetStep(StepTag.diagnose_text);
        Assert.True(beds[1].bed.SetPatientToDiagnose());
        ShowStep(StepTag.positive_energy_text);
        game.PlaySeconds(0.5f);
        Assert.NotEqual(StepTag.positive_energy_text, CurrentStep);
    }

    [Theory]
    [InlineData(StepTag.diagnose_spawn, 14, StepTag.diagnose_open_patient_card)]
    [InlineData(StepTag.bacteria_spawn, 19, StepTag.bacteria_george_2)]
    public void The_view_stays_with_a_panel_that_is_opened_during_a_patients_lesson(StepTag spawningStep, int level, StepTag lesson)
    {
        LoadHospital(level);
        TutorialController.Instance!.SetStep(spawningStep);
        Ward.SpawnPersonInBedOnID(0);
        DrawSeconds(6);
        Assert.Equal(lesson, CurrentStep);
        var laboratory = new Vector3(58, 0, 53);
        var machine = RotatableObject.CreateRotatableObject("SyrupLab", new Vector2i(54, 49), Rotation.North, RotatableObject.State.working)!;
        var camera = game.Map.engineController.MainCamera!;
        camera.LookingAt = laboratory;
        DrawSeconds(2);
        Assert.Equal(laboratory, camera.LookingAt);
        machine.OnClickWorking();
        DrawSeconds(2);
        Assert.InRange(Vector3.Distance(laboratory, camera.LookingAt), 0, 8);
        Assert.Same(machine, UIController.get.ActiveHover?.Owner);

        void DrawSeconds(float seconds)
        {
            for (var i = 0; i < seconds * 30; i++)
            {
                if (UIController.get.isAnyPopupActive()) UIController.get.ExitAllPopUps();
                game.PlaySeconds(Engine.StepSeconds);
                Engine.Current.BeginDraw(Engine.StepSeconds);
            }
        }
    }

    [Fact]
    public void The_patient_of_a_lesson_cannot_be_sent_home()
    {
        LoadHospital(level: 14);
        TutorialController.Instance!.SetStep(StepTag.diagnose_spawn);
        foreach (var bed in Ward.Beds) Ward.SpawnPersonInBedOnID(bed.LocalBedId);
        game.PlaySeconds(2.5f);
        var undiagnosedBed = Ward.Beds.Single(static bed => bed.Info!.RequiresDiagnosis);
        Assert.True(CanBeDischarged(Ward.Beds.Single(bed => bed != undiagnosedBed)));
        // The lesson is about another patient's card.
        Assert.Equal(StepTag.diagnose_open_patient_card, CurrentStep);
        Assert.False(CanBeDischarged(undiagnosedBed));
        Assert.NotEqual(StepTag.diagnose_open_patient_card, CurrentStep);
        ShowStep(StepTag.level_15);
        Assert.True(CanBeDischarged(undiagnosedBed));

        bool CanBeDischarged(HospitalBed bed)
        {
            UIController.getHospital!.PatientCard.Open(bed);
            game.PlaySeconds(0.5f);
            return Engine.Current.Ui.Find("PatientCardController/Discharge") is not null;
        }
    }
}
