using System.Numerics;

namespace Wendmoor.Bubbles;

/// <summary>
/// The seven soap bubbles of the game, each of which is a button. They drift about, push each other, whirl around when the player mixes them, and
/// pop. <see cref="BubbleBoyMinigameUI"/> handles the taps.
/// </summary>
sealed class SoapField : Element
{
    public enum ItemState { Empty, New, Visible, Collected, Invisible }

    /// <summary>The number of seconds from the start of the mixing until the player can choose a bubble.</summary>
    public const float MixSeconds = 2.2f;

    const float Radius = 80, Round = 3600, Frame = 1 / 30f, Fogs = 0.1f, FogTakes = 0.25f, BetweenWhirls = 0.45f, BlowTakes = 0.9f, BetweenBlows = 0.13f;
    const float Spring = 15, Drag = 4.8f, Push = 90;

    /// <summary>The places around which the bubbles drift, as fractions of the field's size.</summary>
    static readonly Vector2[] places = [new(0.15f, 0.20f), new(0.49f, 0.15f), new(0.84f, 0.24f), new(0.31f, 0.55f), new(0.66f, 0.54f),
        new(0.12f, 0.89f), new(0.49f, 0.90f)];

    static readonly Colour[] mist = [Colour.Hex(0xFFC2DD), Colour.Hex(0xBFE6FF), Colour.Hex(0xD9C8FF), Colour.Hex(0xC4F5DC), Colour.Hex(0xFFE3A8)];

    sealed class Soap(Button press, int home)
    {
        public readonly Button Press = press;
        public readonly float Size = Radius + home * 5 % 3 * 5;
        public Vector2 At, Speed;
        public int Home = home;
        public BubbleBoyReward? Prize;
        public ItemState State;

        /// <summary>The times at which the bubble was blown and popped.</summary>
        public float Born, Popped;
    }

    readonly Soap[] bubbles;
    readonly PaintedScene scene;
    float now, mixed = float.PositiveInfinity, whirls;

    public SoapField(SceneObject parent, Action<int> pressed) : base("Bubbles", parent)
    {
        scene = new PaintedScene("Soap", this, Paint).Fill();
        bubbles = [.. places.Select((_, i) =>
            new Soap(new Button($"Bubble {i + 1}", this) { Look = null, Clicked = () => pressed(i), PointerDown = _ => Explain(i) }
                .Centre(At.TopLeft, Radius * 2, Radius * 2), i))];
    }

    /// <summary>Returns the position from which the bubble's prize flies.</summary>
    public Vector2 PlaceOf(int bubble) => bubbles[bubble].Press.Area.Centre;

    public Button ButtonOf(int bubble) => bubbles[bubble].Press;

    /// <summary>Blows new bubbles, with or without prizes.</summary>
    public void Blow(IReadOnlyList<BubbleBoyReward>? prizes)
    {
        (now, mixed, whirls) = (0, float.PositiveInfinity, 0);
        for (var i = 0; i < bubbles.Length; i++)
        {
            var soap = bubbles[i];
            (soap.Home, soap.Prize, soap.State, soap.Born, soap.At) =
                (i, prizes?[i], prizes is null ? ItemState.Empty : ItemState.New, i * BetweenBlows, default);
        }
        LetPress(false);
        // The animation ends after an hour, which is longer than anybody looks at it.
        this.Animate(Round, t => Go(t * Round), channel: nameof(Blow));
    }

    public void Stop() => Engine.Current.Ui.Motions.Stop(this, nameof(Blow));

    /// <summary>Whether the bubbles haven't been mixed yet.</summary>
    public bool IsClear => mixed > now;

    /// <summary>Makes the bubbles opaque one after the other, so that they hide their prizes, and whirls them around.</summary>
    public void Mix()
    {
        (mixed, whirls) = (now, 0);
        foreach (var soap in bubbles) soap.State = ItemState.Invisible;
    }

    public void LetPress(bool isChoice)
    {
        foreach (var soap in bubbles)
        {
            soap.Press.Active = soap.State is not (ItemState.Collected or ItemState.Empty);
            soap.Press.IsInteractive = isChoice || soap.State is ItemState.New or ItemState.Visible;
        }
    }

    public void Pop(int bubble, BubbleBoyReward prize)
    {
        var soap = bubbles[bubble];
        (soap.Prize, soap.State, soap.Popped) = (prize, ItemState.Visible, now);
        LetPress(false);
    }

    public void Collect(int bubble)
    {
        bubbles[bubble].State = ItemState.Collected;
        LetPress(false);
    }

    void Explain(int bubble)
    {
        if (bubbles[bubble] is { State: ItemState.New, Prize: { } prize }) PrizeSlate.Explain(prize);
    }

    // Motion --------------------------------------------------------------------------------------------------------------

    void Go(float time)
    {
        // Skip this frame if the bubbles were painted only a moment ago, because painting them is slow without a graphics card.
        if (time - now is > 0 and < Frame) return;
        var passed = Math.Clamp(time - now, 0, 2 * Frame);
        now = time;
        Move(passed);
        scene.Refresh();
    }

    /// <summary>Moves the animation forward by this many seconds, for taking pictures.</summary>
    internal void Skip(float seconds)
    {
        for (var end = now + seconds; now < end;)
        {
            now += Frame;
            Move(Frame);
        }
        scene.Refresh();
    }

    void Move(float seconds)
    {
        var size = Extent;
        if (size == default) return;
        var whirl = now - mixed;
        if (whirl >= whirls * BetweenWhirls && whirl < MixSeconds - 2 * BetweenWhirls)
        {
            whirls++;
            Swap();
        }
        for (var i = 0; i < bubbles.Length; i++)
        {
            var soap = bubbles[i];
            if (now < soap.Born) continue;
            if (soap.At == default) (soap.At, soap.Speed) = (Wand(size), new(220, -160));
            var home = places[soap.Home] * size + new Vector2(MathF.Sin(now * 0.9f + i * 1.7f) * 16, MathF.Sin(now * 1.3f + i * 2.3f) * 13);
            var pull = (home - soap.At) * Spring;
            foreach (var other in bubbles)
            {
                if (other == soap || other.At == default || other.State is ItemState.Collected or ItemState.Visible) continue;
                var way = soap.At - other.At;
                var near = soap.Size + other.Size - way.Length();
                // While the bubbles whirl, they can slip past each other.
                if (near > 0 && way != default) pull += Vector2.Normalize(way) * near * Push * (whirl is > 0 and < MixSeconds ? 0.12f : 0.5f);
            }
            if (soap.State == ItemState.Visible) pull = default;
            soap.Speed = (soap.Speed + pull * seconds) * MathF.Exp(-Drag * seconds);
            soap.At += soap.Speed * seconds;
            soap.Press.Offset = soap.At;
        }
    }

    /// <summary>Shuffles the places of the bubbles on the screen. The prizes in them have already been mixed by <see cref="BubbleGame"/>.</summary>
    void Swap()
    {
        int[] homes = [.. bubbles.Select(static soap => soap.Home)];
        Engine.Current.LooksChance.Shuffle(homes);
        for (var i = 0; i < bubbles.Length; i++) bubbles[i].Home = homes[i];
        SoundsController.Instance.PlayShortBubble();
    }

    static Vector2 Wand(Vector2 size) => new(-104, size.Y * 0.62f);

    // Looks ---------------------------------------------------------------------------------------------------------------

    /// <summary>Paints all bubbles layer by layer instead of one bubble after the other, which saves draw calls.</summary>
    void Paint(Painter painter, Vector2 size)
    {
        ForEach((soap, radius, _) =>
            painter.Box(Rect.Around(soap.At + new Vector2(5, 12), radius * 1.9f, radius * 1.9f),
                new BoxStyle(Colour.Hex(0x2A6FA8).Faded(0.16f), radius, Softness: 20)));
        ForEach((soap, radius, fog) =>
        {
            if (soap.Prize is { } prize && fog < 1) Prize(painter, prize, soap.At, radius * 1.02f);
        });
        ForEach((soap, radius, fog) =>
        {
            var i = Array.IndexOf(bubbles, soap);
            var milk = mist[i % mist.Length];
            if (fog > 0)
                painter.Box(Rect.Around(soap.At, radius * 1.9f, radius * 1.9f),
                    new BoxStyle(new Fill(Colour.White.Faded(0.75f * fog), milk.Faded(0.85f * fog)), radius, Softness: radius * 0.3f));
        });
        ForEach((soap, radius, fog) =>
        {
            if (fog <= 0) return;
            using (painter.Fade(fog))
            using (painter.Turn(soap.At, 1, MathF.Sin(now * 1.7f + soap.Born * 9) * 12))
                painter.Icon(Signs.Question, soap.At, radius * 1.05f, 4, Theme.Violet.Outline.Faded(0.75f));
        });
        ForEach((soap, radius, _) => SoapBubble.Paint(painter, soap.At, radius, now + soap.Born * 10));
        // Small bubbles fly from the wand to the large ones.
        if (mixed > now)
            for (var i = 0; i < 5; i++)
            {
                var way = (now * 0.35f + i * 0.2f) % 1;
                SoapBubble.Paint(painter, Wand(size) + new Vector2(150 * way, -90 * MathF.Sin(way * MathF.PI) - 60 * way), 9 + 17 * way, now + i);
            }
        foreach (var soap in bubbles)
            if (soap is { State: ItemState.Visible, Prize: { } won }) PaintWon(painter, soap, won);
    }

    /// <summary>Calls a function for each floating bubble, with its current radius and its opacity, which is between 0 and 1.</summary>
    void ForEach(Action<Soap, float, float> paint)
    {
        for (var i = 0; i < bubbles.Length; i++)
        {
            var soap = bubbles[i];
            if (now < soap.Born || soap.At == default || soap.State is ItemState.Visible or ItemState.Collected) continue;
            paint(soap, soap.Size * (0.12f + 0.88f * Ease.Soft(Math.Clamp((now - soap.Born) / BlowTakes, 0, 1))),
                Ease.InOut(Math.Clamp((now - mixed - i * Fogs) / FogTakes, 0, 1)));
        }
    }

    void PaintWon(Painter painter, Soap soap, BubbleBoyReward won)
    {
        var (at, t, light) = (soap.At, MathF.Min(1, (now - soap.Popped) / 0.5f), Colour.Hex(0xFFF3A8));
        painter.Rays(at, 14, 26, 6 * Ease.Soft(t), 182 * Ease.Soft(t), new BoxStyle(new Fill(light.Faded(0), light.Faded(0.85f)), 10, Softness: 8),
            turn: now * 14);
        painter.Box(Rect.Around(at, 230, 230), new BoxStyle(Colour.White.Faded(0.85f), 115, Softness: 70));
        if (t < 1) SoapBubble.PaintPop(painter, at, Radius * 1.1f, t);
        Prize(painter, won, at + new Vector2(0, 6 * MathF.Sin(now * 3)), Radius * (1.0f + 0.5f * Ease.Pop(t)));
    }

    static void Prize(Painter painter, BubbleBoyReward prize, Vector2 at, float size)
    {
        var middle = at - new Vector2(0, size * 0.12f);
        if (PrizeSlate.IconOf(prize) is { } icon)
            painter.Icon(icon, middle, size * 0.92f);
        else painter.Picture(prize.sprite ?? "", Rect.Around(middle, size * 1.1f, size * 1.1f));
        if (prize.amount == 1) return;
        var text = new TextBlock(Texts.Number(prize.amount), Theme.Raised(size * 0.33f, Theme.Blue.Outline));
        painter.Text(text, at + new Vector2(-text.Width / 2, size * 0.24f));
    }
}
