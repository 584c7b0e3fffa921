using static Wendmoor.Core.StepTag;

namespace Wendmoor.Hospital;

/// <summary>Replaces old tutorial steps, renames the pond in the patio, and removes old clutter there.</summary>
public sealed class UpgradeUseCase_210 : BaseUpgradeUseCase
{
    internal static readonly IReadOnlyDictionary<StepTag, StepTag> ReplacedSteps = new Dictionary<StepTag, StepTag>
    {
        [build_doctor_anim] = build_doctor_text, [build_doctor_drawer] = build_doctor_text,
        [elixir_deliver_text_before] = elixir_deliver, [elixir_deliver_anim] = elixir_deliver,
        [doctor_reward_text] = doctor_reward_collect,
        [name_hospital_open] = name_hospital_close,
        [lab_intro_text] = lab_collector_tap,
        [lab_collector_works] = elixir_collect_text, [lab_collector_info] = elixir_collect_text, [elixir_collect_anim] = elixir_collect_text,
        [patient_text_1] = patient_text_2,
        [elixir_seed_text_before] = elixir_seed_text_after, [elixir_seed_anim] = elixir_seed_text_after,
        [bed_patient_arrived] = patient_card_open,
        [syrup_production_anim] = syrup_production_start,
        [emma_on_george] = level_4, [olivia_letter] = level_4, [emma_on_olivia] = level_4,
        [patio_tidy_1] = patio_tidy_5, [patio_tidy_2] = patio_tidy_5, [patio_tidy_3] = patio_tidy_5, [patio_tidy_4] = patio_tidy_5,
        [patio_tidy_6] = level_5,
        [new_probe_tables] = level_6,
        [expand_text] = expand_arrow,
        [arrange_anim] = arrange_text_before,
        [wise_2] = wise_pharmacy,
        [vip_tease_leo2] = treasure_from_Leo,
        [vip_tease_emma] = level_9,
        [new_cures_1] = new_cures_2,
        [Close_Vip_Patient_Card] = Emma_on_VIP_Special_rewards,
        [daily_quests_button_arrow] = daily_quests_unlocked,
    };

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        ReplaceTutorialStep(save, ReplacedSteps);
        save.PatioObjectsData = save.PatioObjectsData?.ConvertAll(static line => line.Replace("removable_pond", "pond", StringComparison.Ordinal));
        save.PatioObjectsData?.RemoveAll(static line => line.Contains("removable_patio_pack", StringComparison.Ordinal));
        return save;
    }
}
