using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>Says what brings the next level, as long as there are no goals that do.</summary>
sealed class BetweenChapters(TutorialUIController guide) : Component
{
    const float Silence = 5;

    /// <summary>From here on the player has a list of goals.</summary>
    const int FirstGoals = 3;

    protected override void OnStarted() => Run(Watch());

    IEnumerator<float> Watch()
    {
        for (var quiet = 0f; ; quiet++)
        {
            yield return Routines.Seconds(1);
            if (!IsWaiting) quiet = 0;
            if (quiet < Silence) continue;
            guide.InGameCloud.SetCharacter(TutorialCharacter.Emma1);
            guide.InGameCloud.SetCloudTextTerm("TUTORIAL/UNTIL_NEXT_LEVEL");
            guide.InGameCloud.Show(false);
        }
    }

    bool IsWaiting => Guides.ShowTutorials && !VisitingController.Visiting && GameState.Get().hospitalLevel < FirstGoals
        && TutorialChain.TutorialController.Instance is { IsShown: false } && !guide.InGameCloud.IsShown && !guide.fullscreenPopUp.PopupActive
        && UIController.Current is { } hub && !hub.isAnyPopupActive() && !hub.IsDrawerOpen;
}
