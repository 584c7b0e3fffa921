using Wendmoor.Art;

namespace Wendmoor.Vip;

// The states of Leo's first visit, before the player has opened the VIP ward. He is healthy during this visit.
public sealed partial class VIPPersonController
{
    /// <summary>Whether Leo is standing at the ward's door and the tutorial has been notified.</summary>
    internal bool HasGreeted => AI.State is TutorialTeaseGreetings { HasNotifiedTutorial: true };

    /// <summary>Makes Leo get out of the helicopter and walk to the ward's door to say hello.</summary>
    internal void SetTutorialTeaseGreetingsState()
    {
        SetUp(GetTile(Spot.LeoArrival));
        if (anim is not null) anim.Mood = Mood.Happy;
        AI.State = new TutorialTeaseGreetings(this);
    }

    internal void SetTutorialGoToHeliState()
    {
        if (AI.State is TutorialTeaseGreetings) AI.State = new TutorialTeaseGoToHeli(this);
    }

    /// <summary>
    /// The state in which Leo walks to the ward's door and waits there. The tutorial is notified once he is there and nothing covers the map.
    /// </summary>
    sealed class TutorialTeaseGreetings(VIPPersonController parent) : WalkingState(parent, Spot.LeoGreeting)
    {
        bool hasArrived;

        public bool HasNotifiedTutorial { get; private set; }

        protected override void OnArrived()
        {
            hasArrived = true;
            parent.StandStill();
            parent.SetAnimationDirection(isFront: true, isRight: true);
            parent.Play("Base Layer.STAND_TALK");
        }

        public override void OnUpdate()
        {
            if (!hasArrived || HasNotifiedTutorial || UIController.getHospital is { IsMapInView: false }) return;
            HasNotifiedTutorial = true;
            NotificationCenter.Instance.CharacterReachedDestination.Invoke(new CharacterReachedDestinationArgs());
        }
    }

    /// <summary>
    /// The state in which Leo walks back to the helicopter, which then takes off. If the player is unwrapping a present, the helicopter waits.
    /// </summary>
    sealed class TutorialTeaseGoToHeli(VIPPersonController parent) : WalkingState(parent, Spot.LeoArrival)
    {
        const float DepartureDelay = 3;

        bool hasArrived;
        float quietSeconds;

        protected override void OnArrived()
        {
            hasArrived = true;
            parent.StandStill();
            parent.SetAnimationDirection(isFront: true, isRight: false);
        }

        public override void OnUpdate()
        {
            quietSeconds = UIController.Current?.FindPopup<UnboxingPoUpController>() is { IsVisible: true } ? 0 : quietSeconds + Engine.Current.Clock.Delta;
            if (hasArrived && quietSeconds > DepartureDelay) parent.system.FlyLeoHome();
        }
    }
}
