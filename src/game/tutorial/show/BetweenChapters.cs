using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Helps the player while no step of the tutorial is asking for anything. The camera returns from the place that the last step showed, or moves
/// to what a new hospital needs next. On the first levels, a speaker explains how to reach the next one.
/// </summary>
sealed class BetweenChapters(TutorialUIController guide) : Component
{
    const int Pause = 2, Silence = 5, Speaks = 9;
    const float WayHome = 1.2f;

    /// <summary>The first level with goals. On earlier levels, a speaker explains how to reach the next one.</summary>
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
            // Players often have to wait in the maternity ward. If there has been nothing to do for a while, a speaker says so once.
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

    /// <summary>Shows a speaker for this many seconds, or until something else needs the player's attention.</summary>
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

    /// <summary>Whether a popup is open. The speaker must not cover it.</summary>
    static bool IsCovered => UIController.Current?.isAnyPopupActive() == true;

    /// <summary>Whether the tutorial is asking the player to do something, or is about to.</summary>
    bool IsAsked => guide.InGameCloud.IsComing || TutorialChain.TutorialController.Instance is { IsShown: true } && guide.StepMarks.Any();

    bool IsWaiting => Guides.ShowTutorials && !VisitingController.Visiting && !IsAsked && !guide.InGameCloud.IsShown && !guide.fullscreenPopUp.PopupActive
        && !IsAtWork && !IsCovered && !IsWaving;

    /// <summary>Whether the helicopter is here although the player hasn't opened the VIP ward yet.</summary>
    static bool IsWaving => HospitalAreasMapController.HospitalMap?.Building<Vip.VipRoom>()?.VIPSystem.IsHelicopterVisiting == true;
}
