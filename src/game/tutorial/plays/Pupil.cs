using Wendmoor.DevTools.Pacing;
using Wendmoor.Maternity;

namespace Wendmoor.TutorialSystem;

/// <summary>Does the things that players can do without help once they have been shown how.</summary>
sealed class Pupil
{
    static bool Knows(StepTag tag) => TutorialController.Instance!.IsTutorialStepCompleted(tag);

    /// <summary>
    /// Does the next thing that the player knows how to do. Returns true if there was one, or if something is under way that the player can wait
    /// for.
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
