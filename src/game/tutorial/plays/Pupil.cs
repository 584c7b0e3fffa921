using Wendmoor.DevTools.Pacing;
using Wendmoor.Maternity;

namespace Wendmoor.TutorialSystem;

/// <summary>What a player goes on doing by himself once he has been shown how.</summary>
sealed class Pupil
{
    static bool Knows(StepTag tag) => TutorialController.Instance!.IsTutorialStepCompleted(tag);

    /// <summary>Whether there was anything, or something is under way for which he can wait.</summary>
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
