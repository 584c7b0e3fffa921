using Wendmoor.DevTools.Pacing;
using Wendmoor.Maternity;

namespace Wendmoor.TutorialSystem;

/// <summary>A simulated player who does, without any help, what the tutorial has already explained.</summary>
sealed class Pupil
{
    static bool Knows(StepTag tag) => TutorialController.Instance!.IsTutorialStepCompleted(tag);

    /// <summary>
    /// In the hospital, does the everyday work that the tutorial has already taught. Returns false if there is nothing for the player to wait
    /// for, such as a patient or an elixir. The player then needs the next instruction.
    /// </summary>
    public bool DoWhatIsKnown()
    {
        if (AreaMapController.Map is MaternityAreasMapController)
        {
            UIController.get.CloseActiveHover();
            return Mothers.Here.AreBedsKept;
        }
        return Knows(StepTag.elixir_deliver_again) && Beginner.DoWhatIsKnown(knowsTables: Knows(StepTag.elixir_seed_text_after),
            knowsWard: Knows(StepTag.cure_bed_patient), knowsBuilding: Knows(StepTag.expand_arrow),
            isLedToWard: Knows(StepTag.elixir_mixer_text) && FirstSteps.SecondWard(AreaMapController.Map!) is not null);
    }
}
