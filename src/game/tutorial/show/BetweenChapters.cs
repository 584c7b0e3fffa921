using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// While no step asks for anything, the camera returns from wherever the last step has led it, or glides to what a young hospital needs next.
/// Until the player has goals to aim for, somebody explains what leads to the next level.
/// </summary>
sealed class BetweenChapters(TutorialUIController guide) : Component
{
    const int Pause = 2, Silence = 5, Speaks = 9;
    const float WayHome = 1.2f;

    /// <summary>The first level with goals. Before that, somebody has to tell the player what leads to the next level.</summary>
    const int FirstGoals = 3;

    protected override void OnStarted() => Run(Watch());

    IEnumerator<float> Watch()
    {
        var (quiet, points, pause, calm) = (0, 0, 0, 0);
        while (true)
        {
            yield return Routines.Seconds(1);
            pause = IsWaiting ? pause + 1 : 0;
            if (IsAtWork) Camera?.StayHere(); else if (pause >= Pause) Camera?.ComeHome(WayHome, FirstSteps.WhereToGoOn);
            // There is no hurry in the maternity ward, so if there is nothing to do for a while, somebody says so only once.
            if (Game.Instance.gameState() is not GameState player)
            {
                if (!FirstMothers.AreResting) calm = 0;
                else if (IsWaiting && ++calm == Silence) foreach (var moment in Say("MATERNITY/CALM", Speaks)) yield return moment;
                continue;
            }
            if (player.hospitalLevel >= FirstGoals) continue;
            var now = player.GetExperienceAmount();
            quiet = IsWaiting && now == points ? quiet + 1 : 0;
            points = now;
            if (quiet < Silence) continue;
            quiet = 0;
            foreach (var moment in Say("TUTORIAL/UNTIL_NEXT_LEVEL", float.PositiveInfinity, player.hospitalLevel + 1)) yield return moment;
        }
    }

    static BaseCameraController? Camera => AreaMapController.Map?.engineController.MainCamera;

    static bool IsAtWork => UIController.Current is not { ActiveHover: null, IsDrawerOpen: false } || AreaMapController.Map is not { Dragged: null };

    /// <summary>Speaks for this many seconds, or until somebody has something more important to say.</summary>
    IEnumerable<float> Say(string term, float seconds, params object[] arguments)
    {
        var (step, end) = (Guides.Chain.CurrentStepTag, Engine.Current.Clock.Time + seconds);
        guide.InGameCloud.SetCharacter(TutorialCharacter.Emma1);
        guide.InGameCloud.SetCloudTextTerm(term, arguments);
        guide.InGameCloud.Show(false);
        while (Engine.Current.Clock.Time < end && Guides.Chain.CurrentStepTag == step && !IsAsked && guide.InGameCloud.IsShown && !IsCovered)
            yield return Routines.Seconds(0.1f);
        if (Guides.Chain.CurrentStepTag == step && !IsAsked) guide.InGameCloud.Hide(true);
    }

    /// <summary>Whether a screen has opened that must not be covered by words, such as the one for a new level.</summary>
    static bool IsCovered => UIController.Current?.isAnyPopupActive() == true;

    /// <summary>Whether a step has begun that asks for something which can be done now.</summary>
    bool IsAsked => guide.InGameCloud.IsComing || TutorialChain.TutorialController.Instance is { IsShown: true } && guide.StepMarks.Any();

    bool IsWaiting => Guides.ShowTutorials && !VisitingController.Visiting && !IsAsked && !guide.InGameCloud.IsShown && !guide.fullscreenPopUp.PopupActive
        && !IsAtWork && !IsCovered && !IsWaving;

    /// <summary>Whether the helicopter of a famous guest who is only passing by is still in view.</summary>
    static bool IsWaving => HospitalAreasMapController.HospitalMap?.Building<Vip.VipRoom>()?.VIPSystem.IsHelicopterVisiting == true;
}
