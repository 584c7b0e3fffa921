using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Bubbles;

/// <summary>The bubble boy outside his house. He blows bubbles to show that a game is free, and plays on his own otherwise.</summary>
sealed class BubbleBoyCharacterAI(Action clicked) : Component
{
    /// <summary>The boy's usual place, relative to the middle of the house.</summary>
    public static readonly Vector3 HomePosition = new(-1.35f, 0, -0.55f);

    const float WalkSeconds = 1.6f, SignSize = 50;

    static readonly Vector3 frontPosition = new(-1.35f, 0, -1.95f);

    static readonly PersonLook look =
        Wardrobe.GetLook(PersonGroup.Kid, race: 2, gender: 0, head: 0, body: 0, legs: 0) with { Body = new(Outfit.Striped, Palette.Mint, Palette.White) };

    static readonly ParticleStyle soapParticles = ParticleEffects.Bubbles with
    {
        ParticlesPerSecond = 2.6f,
        Lifetime = new(2.2f, 3.6f),
        Speed = new(0.30f, 0.55f),
        Direction = new(-0.5f, 1, -0.35f),
        Spread = 0.35f,
        SpawnRadius = 0.08f,
        Size = new(0.10f, 0.24f),
        Colours = [Palette.White, Palette.Lighten(Palette.Pink, 0.5f), Palette.Lighten(Palette.Blue, 0.5f)],
    };

    static readonly string[] homeAnimations = ["HOPSCOTCH", "HURRAY5"], frontAnimations = ["CARTWHEEL", "HURRAY2", "STAND_WATCH"];

    Person person = null!;
    Particles bubbles = null!;
    Button? freeIndicator;

    static RandomGenerator Random => Engine.Current.VisualRandom;

    public bool IsBubbling { get; private set; }

    protected override void OnCreated()
    {
        person = Object.Add(new Person { Look = look, Mood = Mood.Happy, Facing = new(-1, -1) });
        bubbles = new SceneObject("Bubbles", Object) { Position = new(-0.22f, 0.95f, -0.22f) }.Add(new Particles(soapParticles));
        bubbles.Stop();
    }

    protected override void OnEnabled() => StartRoutine(RunActivities());
    protected override void OnDisabled() => SetSignVisible(false);

    IEnumerator<float> RunActivities()
    {
        while (true)
        {
            IsBubbling = !VisitingController.Visiting && BubbleBoyDataSynchronizer.Instance.IsFreeEntryAvailable();
            SetSignVisible(IsBubbling && BubbleBoyFeature.IsBubbleBoyUnlocked);
            if (IsBubbling)
            {
                person.Play("BLOW_BUBBLES");
                if (!bubbles.IsEmitting) bubbles.Play();
                yield return Routines.Seconds(1);
                continue;
            }
            if (bubbles.IsEmitting) bubbles.Stop();
            person.Play("STAND_IDLE");
            yield return GetRandomPause();
            if (Random.Below(2) == 0)
            {
                person.Play(Random.Pick(homeAnimations));
                yield return GetRandomPause();
                continue;
            }
            foreach (var step in Walk(HomePosition, frontPosition)) yield return step;
            person.Play(Random.Pick(frontAnimations));
            yield return GetRandomPause();
            foreach (var step in Walk(frontPosition, HomePosition)) yield return step;
        }
    }

    static float GetRandomPause() => Routines.Seconds(Random.Between(BubbleBoyDatabase.Current.minAnimDuration, BubbleBoyDatabase.Current.maxAnimDuration + 1));

    IEnumerable<float> Walk(Vector3 from, Vector3 to)
    {
        person.Facing = new(to.X - from.X, to.Z - from.Z);
        person.Play("WALK_KID");
        for (var elapsedSeconds = 0f; elapsedSeconds < WalkSeconds; elapsedSeconds += Engine.Current.Clock.Delta)
        {
            Object.Position = Vector3.Lerp(from, to, elapsedSeconds / WalkSeconds);
            yield return Routines.NextFrame;
        }
        Object.Position = to;
        person.Facing = new(-1, -1);
    }

    /// <summary>Shows or hides the icon above the bubble boy, which tells the player that a game is free.</summary>
    void SetSignVisible(bool isShown)
    {
        if (isShown == freeIndicator.IsAlive() || isShown && UIController.Current is null) return;
        freeIndicator?.Destroy();
        freeIndicator = null;
        if (!isShown) return;
        var sign = freeIndicator = new Button("Bubble sign", Engine.Current.Ui.WorldLayer, Theme.Green)
        {
            IsRound = true, Icon = BubbleIcons.Bubble, IconSize = SignSize * 0.7f, Size = new(SignSize), Pivot = Anchor.Bottom, Clicked = clicked,
            FollowedPoint = () => Object.WorldPosition + new Vector3(0, 1.45f, 0),
        };
        sign.SiblingIndex = 0;
        sign.Animate(Durations.Appear, t => sign.Zoom = t, Ease.OutBack, channel: nameof(sign.Zoom));
    }
}
