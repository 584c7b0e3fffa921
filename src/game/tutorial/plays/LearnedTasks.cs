using Wendmoor.DevTools.Pacing;
using Wendmoor.Maternity;

namespace Wendmoor.TutorialSystem;

/// <summary>A simulated player who does, without any help, what the tutorial has already explained.</summary>
sealed class LearnedTasks
{
    static bool HasCompleted(StepTag tag) => TutorialController.Instance!.IsTutorialStepCompleted(tag);

    /// <summary>
    /// In the hospital, does the everyday work that the tutorial has already taught. Returns whether it makes sense to wait, for example for a
    /// patient or an elixir. If not, the player needs the next instruction.
    /// </summary>
    public bool TryDoNextTask()
    {
        if (AreaMapController.Map is MaternityAreasMapController)
        {
            UIController.get.CloseActiveHover();
            return Mothers.Current.AreAllBedsOperational;
        }
        return HasCompleted(StepTag.elixir_deliver_again) && SimulatedPlayer.PlayLearnedActions(knowsTables: HasCompleted(StepTag.elixir_seed_text_after),
            knowsWard: HasCompleted(StepTag.cure_bed_patient), knowsBuilding: HasCompleted(StepTag.expand_arrow),
            isLedToWard: HasCompleted(StepTag.elixir_mixer_text) && NextStepArrow.FindSecondWardType(AreaMapController.Map!) is not null);
    }
}
