using Wendmoor.Lab;
using Wendmoor.Platform.Services;
using Wendmoor.TutorialSystem;
using Wendmoor.Vip;
using Wendmoor.Wards;

namespace Wendmoor.Tests.Tutorials;

/// <summary>Tests of how visits, new levels and other events affect the player's current lesson.</summary>
public sealed class LessonInterruptionTests : IDisposable
{
    const string SavedGuest = "0?True?0/0/0?noVIP?True?1;2;3?0?0/0?0/0?Syrop(0)!1";

    readonly TestHospital game = new();

    public LessonInterruptionTests() => PatientLessonTests.AddTutorial(game);

    public void Dispose() => game.Dispose();

    static NotificationCenter Events => NotificationCenter.Instance;
    static StepTag CurrentStep => TutorialStatus.Runner.CurrentStepTag;

    Save LoadHospital(StepTag step, int level, StepTag? nextStep = null, string? savedVipSystem = null)
    {
        var save = SaveLoadController.GenerateDefaultSave();
        if (savedVipSystem is not null)
        {
            save.VipHouse = "enabled$0$0";
            save.VIPSystem = savedVipSystem;
        }
        save.Level = level;
        save.TutorialStepTag = step.ToString();
        save.maxGameVersion = Device.GameVersion;
        game.Map.ReloadGame(save, visitingMode: false, reloadGameState: true);
        game.PlaySeconds(1);
        Assert.Equal(nextStep ?? step, CurrentStep);
        return save;
    }

    // The new level is saved at once, but its lesson starts a moment later.
    [Theory]
    [InlineData(StepTag.Vip_Room_Unpack, 10, StepTag.level_10)]
    [InlineData(StepTag.Vip_Room_Unpack, 11, StepTag.Vip_Room_Unpack)]
    [InlineData(StepTag.vip_speedup_1, 12, StepTag.level_12)]
    public void A_celebration_cut_short_is_still_followed_by_the_lesson_of_its_level(StepTag step, int level, StepTag nextStep) =>
        LoadHospital(step, level, nextStep);

    [Theory]
    [InlineData(10, StepTag.level_10)]
    [InlineData(11, StepTag.Vip_Room_Unpack)]
    public void A_new_level_ends_the_current_lesson_only_if_it_has_its_own(int level, StepTag nextStep)
    {
        LoadHospital(StepTag.Vip_Room_Unpack, 9);
        Events.LevelUp.Invoke(new LevelUpEventArgs(level));
        game.PlaySeconds(1);
        Assert.Equal(nextStep, CurrentStep);
        // The lesson about the first tables has been passed over, so nothing else would remove the sheet from them.
        Assert.Null(game.Map.FindRotatableObject(CoverController.ObjectTag));
    }

    [Fact]
    public void Players_who_ignore_a_lesson_for_long_are_led_on()
    {
        LoadHospital(StepTag.blink_friends, 6);
        GameState.Get().AddExperience(124, EconomySource.Tutorial);
        Assert.Equal(StepTag.blink_friends, CurrentStep);
        GameState.Get().AddExperience(1, EconomySource.Tutorial);
        Assert.Equal(StepTag.package_emma, CurrentStep);
    }

    [Theory]
    [InlineData(StepTag.blink_friends, 6, true)]
    [InlineData(StepTag.level_12, 11, false)]
    public void The_return_button_is_only_marked_for_players_whom_a_lesson_led_to_a_friend(StepTag step, int level, bool isShown)
    {
        LoadHospital(step, level);
        VisitHospital();
        Assert.Equal(isShown, TutorialUIController.Instance!.StepTargets.Any());
    }

    /// <summary>The same event is raised for a box from the courier and for a present from a VIP.</summary>
    [Fact]
    public void A_couriers_box_doesnt_count_as_a_guests_present()
    {
        LoadHospital(StepTag.Emma_on_VIP_Special_rewards, 9, savedVipSystem: SavedGuest);
        var vipSystem = game.Map.GetBuilding<VipRoom>()!.VIPSystem;
        game.PlaySeconds(60);
        CollectPackage();
        Assert.Equal(StepTag.Emma_on_VIP_Special_rewards, CurrentStep);
        GameState.Get().AddResource(vipSystem.GetRequiredMedicines()[0].Key.reference, 1, canExceedLimit: true, EconomySource.Tutorial);
        Assert.True(game.Map.hospitalBedController.Beds.Single(static bed => bed.VipSystem is not null).Cure());
        CollectPackage();
        Assert.Equal(StepTag.vip_speedup_0, CurrentStep);
        // If curing this guest brings the player to the next level, the player still has to learn how to call the next guest.
        GameState.Get().AddExperience(GameState.Get().GetExpForLevel(9), EconomySource.Tutorial);
        game.PlaySeconds(1);
        Assert.Equal((10, StepTag.vip_speedup_0), (GameState.Get().hospitalLevel, CurrentStep));

        void CollectPackage()
        {
            Events.PackageCollected.Invoke(new BaseNotificationEventArgs());
            game.PlaySeconds(0.2f);
        }
    }

    [Fact]
    public void The_lesson_about_guests_ends_if_the_first_one_leaves_uncured()
    {
        LoadHospital(StepTag.Emma_on_VIP_Special_rewards, 9, savedVipSystem: SavedGuest);
        game.PlaySeconds(60);
        Assert.Equal(StepTag.Emma_on_VIP_Special_rewards, CurrentStep);
        game.Map.hospitalBedController.Beds.Single(static bed => bed.VipSystem is not null).Info!.VIPTime = 1;
        game.PlaySeconds(3);
        Assert.Equal(StepTag.level_10, CurrentStep);
    }

    void VisitHospital()
    {
        game.Map.ReloadGame(SaveLoadController.GenerateDefaultSave(), visitingMode: true, reloadGameState: false);
        game.PlaySeconds(1);
    }

    [Theory]
    [InlineData(StepTag.diagnose_spawn, 14)]
    [InlineData(StepTag.bacteria_spawn, 19)]
    public void Patients_in_a_neighbours_hospital_dont_complete_the_players_lesson(StepTag step, int level)
    {
        var save = LoadHospital(step, level);
        VisitHospital();
        ReportPatientInBed();
        Assert.Equal(step, CurrentStep);
        game.Map.ReloadGame(save, visitingMode: false, reloadGameState: false);
        Events.HomeHospitalLoaded.Invoke(new BaseNotificationEventArgs());
        game.PlaySeconds(0.2f);
        ReportPatientInBed();
        Assert.NotEqual(step, CurrentStep);

        void ReportPatientInBed()
        {
            Events.PatientReachedBed.Invoke(new PatientReachedBedEventArgs(requiresDiagnosis: true, hasBacteria: true));
            game.PlaySeconds(0.2f);
        }
    }

    [Fact]
    public void The_lesson_in_the_old_doctors_hospital_can_be_completed_there()
    {
        LoadHospital(StepTag.blink_friends, 6);
        VisitHospital();
        Events.WiseHospitalLoaded.Invoke(new BaseNotificationEventArgs());
        game.PlaySeconds(1);
        Assert.Equal(StepTag.wise_pharmacy, CurrentStep);
        Events.PharmacyOpened.Invoke(new PharmacyOpenedEventArgs());
        game.PlaySeconds(1);
        Assert.Equal(StepTag.wise_thank_you, CurrentStep);
    }
}
