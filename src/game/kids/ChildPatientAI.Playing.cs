using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Kids;

// The states of children who have come to play.
public sealed partial class ChildPatientAI
{
    /// <summary>The state of a child on the way to a toy. Saved as "PRS!" and the index of the toy.</summary>
    sealed class GoToPlayroomState(ChildPatientAI parent, int spot) : BaseState<ChildPatientAI>(parent)
    {
        public override void OnEnter()
        {
            parent.spotInPlayroom = spot;
            parent.DisableSpeechBubble();
            parent.SetEnergyIconVisible(true);
            parent.SetMood(Mood.Happy);
            if (Playground.Current is { } playground) parent.WalkTo(playground.GetToyPositionForID(spot), PathType.GoPlaygroundPath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.FinishedMoving) return;
            parent.AI.State = new PlayingState(parent, spot);
            NotificationCenter.Instance.KidArrivedToKidsRoom.Invoke(new KidArrivedToKidsRoomEventArgs());
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"PRS!{spot}");
    }

    /// <summary>The state of a child who is playing with a toy. Saved as "PS!" and the index of the toy.</summary>
    sealed class PlayingState(ChildPatientAI parent, int spot) : BaseState<ChildPatientAI>(parent)
    {
        const float MinAnimationSpeed = 0.85f, MaxAnimationSpeed = 1.15f;

        public override void OnEnter()
        {
            parent.spotInPlayroom = spot;
            parent.DisableSpeechBubble();
            parent.SetEnergyIconVisible(false);
            if (Playground.Current?.GetToy(spot) is not { } toy) return;
            toy.takenBy = parent;
            parent.TeleportTo(Playground.Current.GetToyPositionForID(spot));
            parent.engineController.AddTask(parent, () =>
            {
                if (parent.AI.State != this || parent.anim is not { } person) return;
                var direction = toy.rotation.ToTileOffset();
                person.Mood = Mood.Well;
                person.Facing = new(direction.x, direction.y);
                parent.Play($"Base Layer.{Toys.Get(toy.id).ChildAnimation}", fromStart: false);
                person.Speed = Engine.Current.VisualRandom.Between(MinAnimationSpeed, MaxAnimationSpeed);
                if (toy.Model is { } toyModel) toyModel.Child = person;
            });
        }

        public override void OnExit()
        {
            if (Playground.Current?.GetToy(spot) is { } toy && toy.takenBy == parent)
            {
                toy.takenBy = null;
                if (toy.Model is { } toyModel) toyModel.Child = null;
            }
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"PS!{spot}");
    }

    /// <summary>The state of a child who waits in front of the closed playground and goes in when it opens. Saved as "WIFOP".</summary>
    sealed class WaitInFrontOfPlayroom(ChildPatientAI parent) : BaseState<ChildPatientAI>(parent)
    {
        const float JoySeconds = 1.75f, AnimationInterval = 3;

        float hurrayTimer, waitingAnimTimer = AnimationInterval;

        public override void OnEnter()
        {
            parent.DisableSpeechBubble();
            parent.SetEnergyIconVisible(true);
        }

        public override void OnUpdate()
        {
            if (Playground.Current is not { } playground) return;
            if (playground.IsOpened)
            {
                if (hurrayTimer == 0) parent.SetRandomHurrayAnimation();
                hurrayTimer += Engine.Current.Clock.Delta;
                if (hurrayTimer > JoySeconds) parent.SetGoToPlayroom(playground.GetFreeToySpotID(parent));
                return;
            }
            waitingAnimTimer += Engine.Current.Clock.Delta;
            if (waitingAnimTimer <= AnimationInterval) return;
            parent.Play(BaseGameState.RandomNumber(3) switch { 0 => "Base Layer.HOPSCOTCH", 1 => AnimHash.Stand_Idle, _ => "Base Layer.STAND_WATCH" });
            waitingAnimTimer = 0;
        }

        public override string SaveToString() => "WIFOP";
    }

    /// <summary>
    /// After loading, gives the child the same toy as before, or another one if that isn't possible. Children who are still waiting outside don't
    /// get one.
    /// </summary>
    internal void TakeToy(Playground playground)
    {
        if (AI.State is WaitInFrontOfPlayroom) return;
        if (playground.GetToy(spotInPlayroom) is { } savedToy && !savedToy.IsTaken())
        {
            savedToy.takenBy = this;
            if (AI.State is GoToPlayroomState) return;
        }
        else spotInPlayroom = playground.GetFreeToySpotID(this);
        SetPlaying();
    }
}
