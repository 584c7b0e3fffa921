using System.Globalization;
using static Wendmoor.LiveOps.LocalNotificationController;

namespace Wendmoor.LiveOps;

/// <summary>A notification for a player who has left the game.</summary>
/// <param name="seconds">When the notification is due, in seconds from now.</param>
public abstract class LocalNotification(double seconds)
{
    public DateTimeOffset FireDate { get; internal set; } = Engine.Current.Clock.LocalNow.AddSeconds(seconds);

    /// <summary>Returns the kind of notification, as it is named in analytics.</summary>
    public abstract string GetTagToAnalitics();

    /// <summary>Returns the minimum time between the moment when the player leaves and the notification, in minutes.</summary>
    public abstract int getCooldown();

    /// <summary>Returns the text, which may be different each time.</summary>
    public abstract string GetBody();

    /// <summary>Returns the ID by which duplicates are recognised.</summary>
    public virtual string GetId() => GetTagToAnalitics();

    public abstract Group GetGroup();

    public string GetSound() => GetGroup() is var group and not (Group.Custom or Group.Social or Group.Maternity)
        ? $"notif_{group.ToString().ToLowerInvariant()}" : "notif_hospital";

    // Random texts are chosen with a separate random generator, so that notifications don't affect the random numbers for gameplay.

    protected static string GetRandomBodyOfTag(string tag, int variantCount) =>
        Translate(tag + Engine.Current.VisualRandom.Between(1, variantCount + 1).ToString(CultureInfo.InvariantCulture));

    protected static string TranslateRandomVariant(string key, string name) => Translate(Engine.Current.VisualRandom.NextBool(0.5f) ? key : key + "_2", name);

    protected static string Translate(string key, params object[] values) => Texts.Get("push_notifications/" + key, values);
}

public sealed class BuildEndLocalNotification(double seconds, string buildingName, RotatableObject? rotatableObject = null) : LocalNotification(seconds)
{
    public override string GetTagToAnalitics() => "BuildingReady";
    public override int getCooldown() => 6;
    public override string GetId() => GetTagToAnalitics() + buildingName;
    public override Group GetGroup() => Group.Building;

    public override string GetBody() => rotatableObject switch
    {
        IDoctorsRoom => TranslateRandomVariant("DOCTOR_ROOM_READY", buildingName),
        _ when IsMachine(rotatableObject) => TranslateRandomVariant("MAKER_READY", buildingName),
        _ => Translate("building_ready_push", buildingName),
    };

    /// <summary>
    /// Returns whether the building is a machine that makes medicines to order. The vitamin maker doesn't count, because it works by itself.
    /// </summary>
    internal static bool IsMachine(RotatableObject? site) => site is IProductables and IMedicineSource;
}

/// <summary>A notification that all elixirs and medicines in production are finished.</summary>
public sealed class AllProductionsEndLocalNotification(double seconds) : LocalNotification(seconds)
{
    public override string GetTagToAnalitics() => "CuresReady";
    public override int getCooldown() => 6;
    public override string GetBody() => GetRandomBodyOfTag("cures_ready_", variantCount: 3);
    public override Group GetGroup() => Group.Laboratory;
}

public sealed class GameEventLocalNotification(double seconds, string message) : LocalNotification(seconds)
{
    public override string GetTagToAnalitics() => "GameEventStart";
    public override int getCooldown() => 6;
    public override string GetBody() => message;
    public override Group GetGroup() => Group.GameEvent;
}

/// <summary>A notification of any kind that has no class of its own. Its type determines the text.</summary>
/// <param name="name">A name to insert into the text, such as that of a finished medicine. Only some types use it.</param>
public sealed class ExternalRoomEndBuildLocalNotification(double seconds, ExternalRoomEndBuildLocalNotification.Type type, string name = "",
    bool isElixir = false) : LocalNotification(seconds)
{
    /// <summary>The names are used in analytics.</summary>
    public enum Type
    {
        None, Plantation, DoctorRoom, Level, VIPArraving, PatientReadyToCure, VIPReadyToCure, PatientCuresReady, Remaind, EpidemyEndSoon, BubbleBoyFreeEntry,
        DailyQuestNewDay, DailyQuestDayEnding, VIPEndDiagnose, GoodieBox, LevelGoal, SingleMedicineEnd, SingleCurePatient, StartGlobalEvent, MidGlobalEvent,
        GlobalEventMaxChests, Masteries, PatientHelpRequest, FullVitaminesCollector, MotherInBed, MotherLaborReady, MotherLaborEnded, MotherBondingEnded,
        MotherBloodTestEnded, DailyRewardToClaimMorining, DailyRewardToClaimEvening,
    }

    public override string GetTagToAnalitics() => type is Type.None ? "Custom" : type.ToString();

    public override int getCooldown() => type is Type.Level or Type.PatientReadyToCure or Type.VIPReadyToCure ? 0 : 6;

    public override Group GetGroup() => type switch
    {
        Type.Plantation => Group.Garden,
        Type.DoctorRoom or Type.PatientReadyToCure or Type.PatientCuresReady or Type.SingleMedicineEnd or Type.SingleCurePatient or Type.Masteries
            or Type.PatientHelpRequest =>
            Group.Hospital,
        Type.VIPArraving or Type.VIPReadyToCure or Type.VIPEndDiagnose => Group.VIP,
        Type.EpidemyEndSoon => Group.Epidemy,
        Type.BubbleBoyFreeEntry => Group.BubbleBoy,
        Type.DailyQuestNewDay or Type.DailyQuestDayEnding => Group.DailyQuest,
        Type.StartGlobalEvent or Type.MidGlobalEvent or Type.GlobalEventMaxChests => Group.GameEvent,
        Type.FullVitaminesCollector => Group.Laboratory,
        >= Type.MotherInBed and <= Type.MotherBloodTestEnded => Group.Maternity,
        _ => Group.Custom,
    };

    public override string GetBody() => type switch
    {
        Type.Plantation => GetRandomBodyOfTag("plants_ready_", variantCount: 3),
        Type.DoctorRoom => GetRandomBodyOfTag("doctors_finished_", variantCount: 3),
        Type.Level or Type.Remaind => GetRandomBodyOfTag("generic_push_", variantCount: 5),
        Type.VIPArraving => Translate("VIP_arrived"),
        Type.PatientReadyToCure => GetRandomBodyOfTag("patient_ready_", variantCount: 3),
        Type.VIPReadyToCure => GetRandomBodyOfTag("VIP_ready_", variantCount: 3),
        Type.PatientCuresReady => GetRandomBodyOfTag("patient_cures_ready_", variantCount: 2),
        Type.EpidemyEndSoon => Translate("Epidemic_leaving_soon"),
        Type.BubbleBoyFreeEntry => Translate("Bubble_Boy_free_game"),
        Type.DailyQuestNewDay => Translate("Daily_quests_new_day"),
        Type.DailyQuestDayEnding => Translate("Daily_quests_day_ending"),
        Type.VIPEndDiagnose => GetRandomBodyOfTag("VIP_finished_diagnosis_", variantCount: 2),
        Type.GoodieBox => Translate("GOODIE_BOX_arrived"),
        Type.LevelGoal => Translate("PUSH_LEVEL_GOALS"),
        Type.SingleMedicineEnd => isElixir ? TranslateRandomVariant("ELIXIR_READY", name) : Translate("CURE_READY", name),
        Type.SingleCurePatient => Translate("DOCTOR_FINISHED_4", name),
        Type.StartGlobalEvent => Translate("G_E_NOTIFICATION_STARTED"),
        Type.MidGlobalEvent => Translate("G_E_NOTIFICATION"),
        Type.GlobalEventMaxChests => Translate("EVENT_CHESTS_FULL"),
        Type.Masteries => Translate("OBJECT_UPGRADED", name),
        Type.PatientHelpRequest => Translate("HELP_NEW_REQUEST_AVAILABLE"),
        Type.FullVitaminesCollector => Translate("VITAMIN_COLLECTOR_FULL"),
        Type.MotherInBed => Translate("MOTHER_IN_BED"),
        Type.MotherLaborReady => Translate("MOTHER_LABOR_READY"),
        Type.MotherLaborEnded => Translate("MOTHER_LABOR_ENDED"),
        Type.MotherBondingEnded => Translate("MOTHER_BONDING_ENDED"),
        Type.MotherBloodTestEnded => Translate("MOTHER_BLOOD_TEST_ENDED"),
        Type.DailyRewardToClaimMorining => GetRandomBodyOfTag("DAILY_REWARD_MORNING_", variantCount: 5),
        Type.DailyRewardToClaimEvening => GetRandomBodyOfTag("DAILY_REWARD_EVENING_", variantCount: 3),
        _ => "",
    };
}
