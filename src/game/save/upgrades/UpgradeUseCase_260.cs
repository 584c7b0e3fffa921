using static Wendmoor.Core.StepTag;

namespace Wendmoor.Hospital;

/// <summary>Replaces tutorial steps that no longer exist.</summary>
public sealed class UpgradeUseCase_260 : BaseUpgradeUseCase
{
    internal static readonly IReadOnlyDictionary<StepTag, StepTag> ReplacedSteps = new Dictionary<StepTag, StepTag>
    {
        [keep_curing_patients_l2] = level_3,
        [syrup_lab_elixirs_missing] = syrup_production_start,
        [yellow_doc_build] = yellow_doc_add,
        [green_doc_add] = green_doc_add_text,
        [pharmacy_tap_to_open] = pharmacy_open,
        [maternity_tutorial_ended] = maternity_waiting_for_enter,
    };

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        ReplaceTutorialStep(save, ReplacedSteps);
        return save;
    }
}
