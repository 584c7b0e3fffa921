namespace Wendmoor.Core;

/// <summary>
/// The names of animation states and parameters, so that a misspelt one doesn't compile. Two are the wrong way round: Stand_Read plays the
/// animation with a phone, and Stand_Phone the one with a book.
/// </summary>
public static class AnimHash
{
    // People standing, walking and seated
    public const string Walk = "Base Layer.WALK";
    public const string Walk_Kid = "Base Layer.WALK_KID";
    public const string Stand_Unmoving = "Base Layer.STAND_UNMOVING";
    public const string Stand_Idle = "Base Layer.STAND_IDLE";
    public const string Stand_Sneeze = "Base Layer.STAND_SNEEZE";
    public const string Stand_Streatch = "Base Layer.STAND_STREATCH";
    public const string Stand_Scratch = "Base Layer.STAND_SCRATCH";
    public const string Stand_Read = "Base Layer.STAND_PHONE";
    public const string Stand_Phone = "Base Layer.STAND_READ";
    public const string Stand_Talk = "Base Layer.STAND_TALK";
    public const string Stand_Drink = "Base Layer.STAND_DRINK";
    public const string Stand_Watch = "Base Layer.STAND_WATCH";
    public const string Hurray = "Base Layer.HURRAY";
    public const string Knock = "Base Layer.KNOCK";
    public const string Stand_To_Sit = "Base Layer.STAND_TO_SIT";
    public const string Sit_Idle = "Base Layer.SIT_IDLE";
    public const string Sit_Doctor = "Base Layer.SIT_DOCTOR";
    public const string Sit_Unmoving = "Base Layer.SIT_UNMOVING";
    public const string Sit_Talk = "Base Layer.SIT_TALK";
    public const string Sit_Listen = "Base Layer.SIT_LISTEN";
    public const string Sit_Machinetreatment = "Base Layer.SIT_MACHINETREATMENT";
    public const string Sit_Nurse = "Base Layer.SIT_NURSE";
    public const string Stand_Nurse = "Base Layer.STAND_NURSE_DIAG";
    public const string Stand_NurseWork = "Base Layer.STAND_NURSE_DIAG_WORK";
    public const string Sit_Relaxed = "Base Layer.SIT_RELAXED";

    // Patients and VIPs in bed
    public const string Bed_Idle = "Base Layer.BED_IDLE";
    public const string Bed_Handsmacking = "Base Layer.BED_HANDSMACKING";
    public const string Bed_Reading = "Base Layer.BED_READING";
    public const string Bed_Tablet = "Base Layer.BED_TABLET";
    public const string Bed_Hurray = "Base Layer.BED_HURRAY";
    public const string VIP_Bed_Idle = "Base Layer.VIP_BED_IDLE";
    public const string VIP_Bed_Handsmacking = "Base Layer.VIP_BED_HANDSMACKING";
    public const string VIP_Bed_Reading = "Base Layer.VIP_BED_READING";

    // Clinic patients
    public const string Headache_1 = "Base Layer.headache";
    public const string Headache_2 = "Base Layer.headache2";
    public const string Waiting_Blue = "Base Layer.waiting_headache_blueDoctor";
    public const string Waiting_Yellow = "Base Layer.waiting_stomach_yellowDoctor";
    public const string Waiting_SunnyYellow = "Base Layer.waiting_temp_sunnyYellowDoctor";
    public const string Waiting_White = "Base Layer.waitin_skin_whiteDoctor";
    public const string Treatment_Head = "Base Layer.Machine_Treatment_Head";
    public const string Treatment_Green = "Base Layer.Machine_Treatment_Green";
    public const string Treatment_Purple = "Base Layer.Machine_Treatment_Purple";

    // Mothers and babies (maternity)
    public const string Mother_WOBaby_Walking = "Base Layer.Walk_pregnant";
    public const string Mother_WithBaby_Walking = "Base Layer.Walk_wBaby";
    public const string Mother_WithBaby_Bye = "Base Layer.Walk_wBaby_bye";
    public const string Mother_StandIdle_WO_Baby = "Base Layer.standing_idle";
    public const string Mother_StandIdle_W_Baby = "Base Layer.standing_idle_wBaby";
    public const string Mother_RestingWithBaby = "Base Layer.Bed_Idle_wBaby";
    public const string Mother_RestingWoBaby = "Base Layer.Bed_Idle";
    public const string Mother_ReadyForLabour = "Base Layer.Bed_ready4labor";
    public const string Mother_ExcerciseWithBall = "Base Layer.Exercise with Ball";
    public const string Mother_Yoga = "Base Layer.Exercise_Yoga";
    public const string Mother_Stretch = "Base Layer.Exercise_Stretch";
    public const string Baby_OnHands_Idle = "Base Layer.Baby_with_Mom_go_home";
    public const string Baby_OnHands_Bonding = "Base Layer.Baby_Resting";
    public const string Baby_OnHands_Sleeping = "Base Layer.Baby_sleeping";
    public const string IsBabySleepingBool = "Sleeping";

    // Nurses and scientists
    public const string Nurse_Idle_Coach = "Base Layer.Nurse_Idle";
    public const string Nurse_Solitaire = "Base Layer.Resting_room_solitaire";
    public const string Nurse_Read_Magazine = "Base Layer.Nurse_Resting_Magazine";
    public const string Nurse_Sit_Talk_Back = "Base Layer.Sit_Talk_Back_Left";
    public const string Nurse_Dring_Coffe = "Base Layer.Nurse_Resting_coffe";
    public const string Scientist_Idle = "Base Layer.Scientist_idle";
    public const string Scientist_Back = "Base Layer.Scientist_back";
    public const string Scientist_wait_summary = "Base Layer.Scientist_wait_summary";
    public const string Scientist_Work = "Base Layer.Scientist_work";

    // UI animations
    public const string BloodSampleAnimationUI = "Base Layer.BloodSample";
    public const string BloodResultDeliveredUI = "Base Layer.BloodTest";
    public const string StorkUI = "Base Layer.Stork";

    // Diagnostic machines
    public const string Lungtesting_click = "Base Layer.LungTesting_click";
    public const string Lungtesting_work = "Base Layer.LungTesting_work";
    public const string Laser_click = "Base Layer.Laser_click";
    public const string Laser_work = "Base Layer.Laser_work";
    public const string MSI_click = "Base Layer.MSI_click";
    public const string MSI_work = "Base Layer.MSI_work";
    public const string Ultrasound_click = "Base Layer.Ultrasound_click";
    public const string Ultrasound_work = "Base Layer.Ultrasound_work";
    public const string Xray_click = "Base Layer.Xray_click";
    public const string Xray_work = "Base Layer.Xray_work";

    // Machines in general, and those in the laboratory
    public const string MachineClick = "Base Layer.Machine_Click";
    public const string MachineWork = "Base Layer.Machine_Work";
    public const string MachineWorkKid = "Base Layer.Machine_Work_Kid";
    public const string Machine_Balsam_Click = "Base Layer.Machine_Balsam_Click";
    public const string Machine_Balsam_Work = "Base Layer.Machine_Balsam_Work";
    public const string Machine_DripLab_Click = "Base Layer.Machine_DripLab_click";
    public const string Machine_DripLab_Work = "Base Layer.Machine_DripLab_Work";
    public const string Machine_Capsule_Click = "Base Layer.Machine_Capsule_click";
    public const string Machine_Capsule_Work = "Base Layer.Machine_Capsule_Anim";
    public const string Elixir_Blender_Click = "Base Layer.Elixir_Blender_click";
    public const string Elixir_Blender_Work = "Base Layer.Elixir_Blender_Work";
    public const string Machine_EyeDrops_Click = "Base Layer.EyeDrops_Work_click";
    public const string Machine_EyeDrops_Work = "Base Layer.EyeDrops_Work";
    public const string Machine_Fizy_Click = "Base Layer.Machine_Fizy_Tab_click";
    public const string Machine_Fizy_Work = "Base Layer.Machine_Fizy_Tab_Work";
    public const string Machine_Inhale_Click = "Base Layer.Machine_Inhale_click";
    public const string Machine_Inhale_Work = "Base Layer.Machine_Inhale_Work";
    public const string Machine_Jelly_Click = "Base Layer.Machine_Jelly_click";
    public const string Machine_Jelly_Work = "Base Layer.Machine_Jelly_Work";
    public const string Machine_Nose_Click = "Base Layer.Machine_Nose_click";
    public const string Machine_Nose_Work = "Base Layer.Machine_Nose_Work";
    public const string Machine_Pils_Click = "Base Layer.Machine_Pils_click";
    public const string Machine_Pils_Work = "Base Layer.Machine_Pils_Work";
    public const string Machine_Shots_Click = "Base Layer.Shots_click";
    public const string Machine_Shots_Work = "Base Layer.Shots_Work";
    public const string Machine_Syrup_Click = "Base Layer.Machine_Syrup_click";
    public const string Machine_Syrup_Work = "Base Layer.Machine_Syrup_Work";
    public const string Machine_Extract_Click = "Base Layer.Machine_Extract_click";
    public const string Machine_Extract_Work = "Base Layer.Machine_Extract_Work";

    // Door, playroom, cheering
    public const string Door_open = "Base Layer.DoorAnimation";
    public const string Playroom_slide_ballpit = "Base Layer.Playroom_slide_ballpit";
    public const string Playroom_slide = "Base Layer.Playroom_slide";
    public const string Playroom_ballpit_swim = "Base Layer.Playroom_ballpit_swim";
    public const string Playroom_beanbag = "Base Layer.Playroom_beanbag";
    public const string Playroom_horse = "Base Layer.Playroom_horse";
    public const string Playroom_bricks = "Base Layer.Playroom_bricks";
    public const string Playroom_bricks2 = "Base Layer.Playroom_bricks2";
    public const string Hurray2 = "Base Layer.HURRAY2";
    public const string Hurray3 = "Base Layer.HURRAY3";
    public const string Hurray4 = "Base Layer.HURRAY4";
    public const string Hurray5 = "Base Layer.HURRAY5";

    public const string AmbulanceDriveIn1 = "Base Layer.AmbulanceDriveIn";
    public const string AmbulanceBreak = "Base Layer.AmbulanceBreak";
    public const string AmbulanceStop = "Base Layer.AmbulanceStop";
    public const string AmbulanceDriveOut1 = "Base Layer.AmbulanceDriveOut1";
    public const string AmbulanceDriveOut2 = "Base Layer.AmbulanceDriveOut2";

    // Garden patches and help sign
    public const string PlantPatchIdle = "Base Layer.PlantPatchIdle";
    public const string ReadyAloeVera = "Base Layer.ReadyAloeVera";
    public const string ReadyBlueDishFungi = "Base Layer.ReadyBlueDishFungi";
    public const string ReadyDandelion = "Base Layer.ReadyDandelion";
    public const string ReadyGuaranaBerries = "Base Layer.ReadyGuaranaBerries";
    public const string ReadyHoneyMelon = "Base Layer.ReadyHoneyMelon";
    public const string ReadyPigTailFungi = "Base Layer.ReadyPigTailFungi";
    public const string HelpSign = "Base Layer.HelpSign";

    // Tutorial, billboard and badge
    public const string TutorialRefreshFullscreen = "Refresh";
    public const string TutorialRefreshInGame = "NeedsRefresh";
    public const string FullscreenCharacterVisible = "FullscreenCharacterVisible";
    public const string TutorialIsVisible = "IsVisible";
    public const string BillboardActive = "Billboard_Glow";
    public const string BillboardInactive = "Billboard_Idle";
    public const string ToggleBadge = "Base Layer.ToggleBadge";
}
