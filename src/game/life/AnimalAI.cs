using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Life;

/// <summary>An animal that wanders about in a rectangle around its starting point. Deer and birds also rest now and then, and may react to taps.</summary>
public sealed class AnimalAI(AnimalAI.AnimaType type, RandomGenerator random) : Component, IPointerTarget
{
    public enum AnimaType { Default, Deer, BlueBird, Bird, Butterfiles }

    const float MaxTapDistance = 10, MinTreeDistance = 0.8f;

    readonly StateManager moveStateManager = new();
    Animal anim = null!;
    Vector3 startPosition;
    Vector2 firstMousePos;
    Vector2[] trees = [];
    bool movingRight, movingUP = true;

    /// <summary>The size of the rectangle in which the animal wanders, along the world's z axis.</summary>
    public float width { get; init; } = 10;

    /// <summary>The size of the rectangle in which the animal wanders, along the world's x axis.</summary>
    public float height { get; init; } = 5;

    /// <summary>The speed on each axis, in tiles per second.</summary>
    public float speed { get; init; } = 0.5f;

    public bool hasWaitState { get; init; } = true;

    int GetRandomSeconds() => random.Between(3, 8);

    public bool IsWaiting => moveStateManager.State is WaitingState;

    protected override void OnCreated()
    {
        anim = Object.Add(new Animal(type switch
        {
            AnimaType.Deer => AnimalKind.Deer,
            AnimaType.BlueBird => AnimalKind.BlueBird,
            AnimaType.Butterfiles => AnimalKind.Butterfly,
            _ => AnimalKind.Bird,
        }));
        Object.Add(type == AnimaType.Deer ? new CapsuleCollider { Radius = 0.5f, Height = 1.3f }
            : new CapsuleCollider { Radius = 0.35f, Height = type == AnimaType.Butterfiles ? 1.2f : 0.7f });
        startPosition = Object.Position;
        if (type == AnimaType.Deer)
        {
            Object.Add(new ValentineHearts());
            trees = FindTreesAround(startPosition, MathF.Max(width, height));
        }
        moveStateManager.State = new WalkingState(this);
    }

    static Vector2[] FindTreesAround(Vector3 centre, float maxDistance) => [.. Engine.Current.World.StillModels
        .Where(model => model.Object.Name == "tree" && Vector3.Distance(model.Object.WorldPosition, centre) < maxDistance)
        .Select(static model => new Vector2(model.Object.WorldPosition.X, model.Object.WorldPosition.Z))];

    protected override void OnFrame() => moveStateManager.Update();

    // Walking -------------------------------------------------------------------------------------------------------------

    void Step(float speedFactor)
    {
        var distance = speed * speedFactor * Engine.Current.Clock.Delta;
        var position = Object.Position;
        var next = position + new Vector3(movingUP ? distance : -distance, 0, movingRight ? distance : -distance);
        foreach (var tree in trees)
        {
            var currentDistance = Vector2.Distance(tree, new(position.X, position.Z));
            var nextDistance = Vector2.Distance(tree, new(next.X, next.Z));
            if (nextDistance >= MinTreeDistance || nextDistance >= currentDistance) continue;
            // Turn away from a tree that is in the way, so that the animal walks round it.
            if (MathF.Abs(tree.X - position.X) > MathF.Abs(tree.Y - position.Z)) movingUP = tree.X < position.X; else movingRight = tree.Y < position.Z;
            return;
        }
        Object.Position = next;
        anim.Facing = new Vector2(movingUP ? 1 : -1, movingRight ? 1 : -1);
    }

    void ReturnToArea()
    {
        var position = Object.Position;
        Object.Position = position with
        {
            X = Math.Clamp(position.X, startPosition.X - height / 2, startPosition.X + height / 2),
            Z = Math.Clamp(position.Z, startPosition.Z - width / 2, startPosition.Z + width / 2),
        };
        Step(speedFactor: 2);
    }

    sealed class WalkingState(AnimalAI parent) : BaseState<AnimalAI>(parent)
    {
        float TimeLeft = parent.GetRandomSeconds();

        public override void OnEnter() => parent.anim.Play("walking");

        public override void OnUpdate()
        {
            TimeLeft -= Engine.Current.Clock.Delta;
            var offset = parent.Object.Position - parent.startPosition;
            var isAtEdge = false;
            if (MathF.Abs(offset.Z) > parent.width / 2)
            {
                parent.movingRight = offset.Z < 0;
                isAtEdge = true;
            }
            if (MathF.Abs(offset.X) > parent.height / 2)
            {
                parent.movingUP = offset.X < 0;
                isAtEdge = true;
            }
            if (isAtEdge) parent.ReturnToArea(); else parent.Step(speedFactor: 1);
            if (parent.hasWaitState && (isAtEdge || TimeLeft <= 0)) parent.moveStateManager.State = new WaitingState(parent);
        }
    }

    sealed class WaitingState(AnimalAI parent) : BaseState<AnimalAI>(parent)
    {
        float TimeLeft = parent.GetRandomSeconds();

        public override void OnEnter() => parent.anim.Play("idle");

        public override void OnUpdate()
        {
            TimeLeft -= Engine.Current.Clock.Delta;
            if (TimeLeft < 0) parent.moveStateManager.State = new WalkingState(parent);
        }
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    void IPointerTarget.PointerPressed(Vector2 pixel) => firstMousePos = pixel;

    void IPointerTarget.PointerReleased(Vector2 pixel)
    {
        if (!Engine.Current.Ui.IsOverInterface(pixel) && Vector2.Distance(firstMousePos, pixel) < MaxTapDistance) Startle();
    }

    /// <summary>Called when the animal is tapped. Deer always react, birds only while they are resting, and butterflies never.</summary>
    public void Startle()
    {
        if (!IsWaiting && type != AnimaType.Deer) return;
        if (type == AnimaType.BlueBird) DailyTask.ReportProgress(DailyTask.DailyTaskType.BlueBirdHunting);
        if (type == AnimaType.Deer) DailyTask.ReportProgress(DailyTask.DailyTaskType.TapTheDear);
        if (type == AnimaType.Deer) SoundsController.Instance.PlayDeer(); else SoundsController.Instance.PlayBird();
        anim.Play("skip");
        moveStateManager.State = new WalkingState(this);
    }
}
