using static Wendmoor.Core.StepTag;

namespace Wendmoor.Hospital;

/// <summary>
/// Replaces tutorial steps that no longer exist. If the player hasn't completed the lesson about the panacea collector, the collector is reset.
/// </summary>
public sealed class UpgradeUseCase_220 : BaseUpgradeUseCase
{
    const string defaultPanaceaString = "PanCollector$(56,54)/West/working;0/0";

    internal static readonly IReadOnlyDictionary<StepTag, StepTag> ReplacedSteps = new Dictionary<StepTag, StepTag>
    {
        [first_patient_follow] = build_doctor_text,
        [yellow_doc_unpack] = yellow_doc_elixir_deliver,
        [green_doc_build] = green_doc_unpack,
        [blink_box_button] = bubble_boy_arrow,
        [beds_room_text_lvl6] = level_7, [drawer_opened_for_beds_lvl6] = level_7, [beds_room_text_again_lvl6] = level_7,
        [drawer_opened_for_beds_again_lvl6] = level_7,
        [treasure_first_spawn] = vip_flyby_emma_1, [treasure_arrow] = vip_flyby_emma_1, [treasure_collected] = vip_flyby_emma_1,
        [beds_room_text] = level_8, [drawer_opened_for_beds] = level_8, [beds_room_text_again] = level_8, [drawer_opened_for_beds_again] = level_8,
        [newspaper_2] = level_goals_ended, [Wise_booster_1] = level_goals_ended, [Wise_booster_2] = level_goals_ended,
        [kids_emma] = kids_arrow,
        [kids_info] = kids_open,
        [diagnose_george] = diagnose_open_patient_card,
        [diagnose_xray_add] = emma_on_Xray,
        [bacteria_bob_1] = level_19, [bacteria_bob_2] = level_19, [bacteria_emma_18] = level_19,
        [bacteria_george_1] = bacteria_george_2,
        [maternity_tap_to_open] = maternity_ready_to_be_unlocked,
    };

    static readonly HashSet<StepTag> tagsBeforePanacea =
    [
        zero, first_msg, open_reception_action, first_patient_spawn, first_patient_follow, build_doctor_text, build_doctor_finish, build_doctor_unpack,
        elixir_deliver, doctor_speed_up, doctor_reward_collect, patient_text_2, name_hospital_close, patient_text_3, newspaper_1, lab_intro_big,
        lab_intro_small, elixir_collect_text, elixir_seed_text_after, lab_collector_tap,
    ];

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        ReplaceTutorialStep(save, ReplacedSteps);
        if (GetTutorialStep(save) is { } step && tagsBeforePanacea.Contains(step) && save.LaboratoryObjectsData is { } lines
            && lines.FindIndex(static line => line.Contains("PanCollector", StringComparison.Ordinal)) is >= 0 and var collector)
            lines[collector] = defaultPanaceaString;
        return save;
    }
}
