using System.Numerics;

namespace Wendmoor.Bubbles;

/// <summary>
/// The seven soap bubbles of the game, each of which is a button. They drift about, push each other, whirl around when the player mixes them, and
/// pop. <see cref="BubbleBoyMinigameUI"/> handles the taps.
/// </summary>
sealed class BubbleField : Element
{
    public enum ItemState { Empty, New, Visible, Collected, Invisible }

    /// <summary>The number of seconds from the start of the mixing until the player can choose a bubble.</summary>
    public const float MixSeconds = 2.2f;

    const float Radius = 80, AnimationSeconds = 3600, FrameSeconds = 1 / 30f, FogInterval = 0.1f, FogSeconds = 0.25f, WhirlInterval = 0.45f, BlowSeconds = 0.9f,
        BlowInterval = 0.13f;
    const float SpringStrength = 15, Friction = 4.8f, PushStrength = 90;

    /// <summary>The places around which the bubbles drift, as fractions of the field's size.</summary>
    static readonly Vector2[] homePositions = [new(0.15f, 0.20f), new(0.49f, 0.15f), new(0.84f, 0.24f), new(0.31f, 0.55f), new(0.66f, 0.54f),
        new(0.12f, 0.89f), new(0.49f, 0.90f)];

    static readonly Colour[] fogColours = [Colour.Hex(0xFFC2DD), Colour.Hex(0xBFE6FF), Colour.Hex(0xD9C8FF), Colour.Hex(0xC4F5DC), Colour.Hex(0xFFE3A8)];

    /// <summary>The keyboard only reaches a bubble once the bubbles have been mixed. Before that, a press does nothing but show what is in it.</summary>
    sealed class BubbleButton(string name, BubbleField bubbles) : Button(name, bubbles)
    {
        public override bool TakesFocus => base.TakesFocus && !bubbles.IsUnmixed;
    }

    sealed class Bubble(Button button, int homeIndex)
    {
        public readonly Button Button = button;
        public readonly float FullRadius = Radius + homeIndex * 5 % 3 * 5;
        public Vector2 Position, Velocity;
        public int HomeIndex = homeIndex;
        public BubbleBoyReward? Prize;
        public ItemState State;

        public float BlownAt, PoppedAt;
    }

    readonly Bubble[] bubbles;
    readonly PaintedScene scene;
    float time, mixStart = float.PositiveInfinity, whirlCount;

    public BubbleField(SceneObject parent, Action<int> onBubblePressed) : base("Bubbles", parent)
    {
        scene = new PaintedScene("Soap", this, Paint).Fill();
        bubbles = [.. homePositions.Select((_, i) =>
            new Bubble(new BubbleButton($"Bubble {i + 1}", this) { Colours = null, Clicked = () => onBubblePressed(i), PointerDown = _ => ShowTooltip(i) }
                .Centre(Anchor.TopLeft, Radius * 2, Radius * 2), i))];
    }

    public Vector2 GetPosition(int index) => bubbles[index].Button.Area.Centre;

    public Button GetButton(int index) => bubbles[index].Button;

    public void BlowBubbles(IReadOnlyList<BubbleBoyReward>? prizes)
    {
        time = 0;
        mixStart = float.PositiveInfinity;
        whirlCount = 0;
        for (var i = 0; i < bubbles.Length; i++)
        {
            var bubble = bubbles[i];
            bubble.HomeIndex = i;
            bubble.Prize = prizes?[i];
            bubble.State = prizes is null ? ItemState.Empty : ItemState.New;
            bubble.BlownAt = i * BlowInterval;
            bubble.Position = default;
        }
        SetChoosable(false);
        // The animation ends after an hour, which is longer than anybody will watch it.
        this.Animate(AnimationSeconds, t => UpdateAnimation(t * AnimationSeconds), channel: nameof(BlowBubbles));
    }

    public void StopAnimation() => Engine.Current.Ui.Motions.Stop(this, nameof(BlowBubbles));

    public bool IsUnmixed => mixStart > time;

    /// <summary>Makes the bubbles opaque one after the other, so that they hide their prizes, and whirls them around.</summary>
    public void MixBubbles()
    {
        mixStart = time;
        whirlCount = 0;
        foreach (var bubble in bubbles) bubble.State = ItemState.Invisible;
    }

    public void SetChoosable(bool canChoose)
    {
        foreach (var bubble in bubbles)
        {
            bubble.Button.Active = bubble.State is not (ItemState.Collected or ItemState.Empty);
            bubble.Button.IsInteractive = canChoose || bubble.State is ItemState.New or ItemState.Visible;
        }
    }

    public void Pop(int index, BubbleBoyReward prize)
    {
        var bubble = bubbles[index];
        bubble.Prize = prize;
        bubble.State = ItemState.Visible;
        bubble.PoppedAt = time;
        SetChoosable(false);
    }

    public void HideCollectedPrize(int index)
    {
        bubbles[index].State = ItemState.Collected;
        SetChoosable(false);
    }

    void ShowTooltip(int index)
    {
        if (bubbles[index] is { State: ItemState.New, Prize: { } prize }) HiddenPrizeList.ShowTooltip(prize);
    }

    // Motion --------------------------------------------------------------------------------------------------------------

    void UpdateAnimation(float newTime)
    {
        // Skip this frame if the bubbles were painted only a moment ago, because painting them is slow without a graphics card.
        if (newTime - time is > 0 and < FrameSeconds) return;
        var elapsedSeconds = Math.Clamp(newTime - time, 0, 2 * FrameSeconds);
        time = newTime;
        MoveBubbles(elapsedSeconds);
        scene.Refresh();
    }

    /// <summary>Moves the animation forward by this many seconds, for the developers' gallery of screens.</summary>
    internal void Advance(float seconds)
    {
        for (var end = time + seconds; time < end;)
        {
            time += FrameSeconds;
            MoveBubbles(FrameSeconds);
        }
        scene.Refresh();
    }

    void MoveBubbles(float seconds)
    {
        var size = Extent;
        if (size == default) return;
        var secondsSinceMix = time - mixStart;
        if (secondsSinceMix >= whirlCount * WhirlInterval && secondsSinceMix < MixSeconds - 2 * WhirlInterval)
        {
            whirlCount++;
            ShufflePositions();
        }
        for (var i = 0; i < bubbles.Length; i++)
        {
            var bubble = bubbles[i];
            if (time < bubble.BlownAt) continue;
            if (bubble.Position == default)
            {
                bubble.Position = GetWandPosition(size);
                bubble.Velocity = new(220, -160);
            }
            var target = homePositions[bubble.HomeIndex] * size + new Vector2(MathF.Sin(time * 0.9f + i * 1.7f) * 16, MathF.Sin(time * 1.3f + i * 2.3f) * 13);
            var pull = (target - bubble.Position) * SpringStrength;
            foreach (var other in bubbles)
            {
                if (other == bubble || other.Position == default || other.State is ItemState.Collected or ItemState.Visible) continue;
                var direction = bubble.Position - other.Position;
                var overlap = bubble.FullRadius + other.FullRadius - direction.Length();
                // While the bubbles whirl, they can slip past each other.
                if (overlap > 0
                    && direction != default) pull += Vector2.Normalize(direction) * overlap * PushStrength * (secondsSinceMix is > 0 and < MixSeconds
                    ? 0.12f : 0.5f);
            }
            if (bubble.State == ItemState.Visible) pull = default;
            bubble.Velocity = (bubble.Velocity + pull * seconds) * MathF.Exp(-Friction * seconds);
            bubble.Position += bubble.Velocity * seconds;
            bubble.Button.Offset = bubble.Position;
        }
    }

    /// <summary>Shuffles the places of the bubbles on the screen. <see cref="BubbleGame"/> mixes the prizes in them.</summary>
    void ShufflePositions()
    {
        int[] homeIndices = [.. bubbles.Select(static bubble => bubble.HomeIndex)];
        Engine.Current.VisualRandom.Shuffle(homeIndices);
        for (var i = 0; i < bubbles.Length; i++) bubbles[i].HomeIndex = homeIndices[i];
        SoundsController.Instance.PlayShortBubble();
    }

    static Vector2 GetWandPosition(Vector2 size) => new(-104, size.Y * 0.62f);

    // Looks ---------------------------------------------------------------------------------------------------------------

    /// <summary>Paints all bubbles layer by layer instead of one bubble after the other, which saves draw calls.</summary>
    void Paint(Painter painter, Vector2 size)
    {
        ForEachFloatingBubble((bubble, radius, _) =>
            painter.Box(Rect.CentredAt(bubble.Position + new Vector2(5, 12), radius * 1.9f, radius * 1.9f),
                new BoxStyle(Colour.Hex(0x2A6FA8).MultiplyOpacity(0.16f), radius, Softness: 20)));
        ForEachFloatingBubble((bubble, radius, fog) =>
        {
            if (bubble.Prize is { } prize && fog < 1) PaintPrize(painter, prize, bubble.Position, radius * 1.02f);
        });
        ForEachFloatingBubble((bubble, radius, fog) =>
        {
            var i = Array.IndexOf(bubbles, bubble);
            var fogColour = fogColours[i % fogColours.Length];
            if (fog > 0)
                painter.Box(Rect.CentredAt(bubble.Position, radius * 1.9f, radius * 1.9f),
                    new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.75f * fog), fogColour.MultiplyOpacity(0.85f * fog)), radius, Softness: radius * 0.3f));
        });
        ForEachFloatingBubble((bubble, radius, fog) =>
        {
            if (fog <= 0) return;
            using (painter.Fade(fog))
            using (painter.ScaleAndRotate(bubble.Position, scale: 1, MathF.Sin(time * 1.7f + bubble.BlownAt * 9) * 12))
                painter.Icon(Symbols.Question, bubble.Position, radius * 1.05f, outline: 4, Theme.Violet.Outline.MultiplyOpacity(0.75f));
        });
        ForEachFloatingBubble((bubble, radius, _) => SoapBubblePainter.Paint(painter, bubble.Position, radius, time + bubble.BlownAt * 10));
        // Small bubbles fly from the wand to the large ones.
        if (mixStart > time)
            for (var i = 0; i < 5; i++)
            {
                var phase = (time * 0.35f + i * 0.2f) % 1;
                SoapBubblePainter.Paint(painter, GetWandPosition(size) + new Vector2(150 * phase, -90 * MathF.Sin(phase * MathF.PI) - 60 * phase),
                    9 + 17 * phase, time + i);
            }
        foreach (var bubble in bubbles)
            if (bubble is { State: ItemState.Visible, Prize: { } prize }) PaintWonPrize(painter, bubble, prize);
    }

    /// <summary>Calls a function for each floating bubble, with its current radius and the density of the fog that hides its prize, from 0 to 1.</summary>
    void ForEachFloatingBubble(Action<Bubble, float, float> paint)
    {
        for (var i = 0; i < bubbles.Length; i++)
        {
            var bubble = bubbles[i];
            if (time < bubble.BlownAt || bubble.Position == default || bubble.State is ItemState.Visible or ItemState.Collected) continue;
            paint(bubble, bubble.FullRadius * (0.12f + 0.88f * Ease.Out(Math.Clamp((time - bubble.BlownAt) / BlowSeconds, 0, 1))),
                Ease.InOut(Math.Clamp((time - mixStart - i * FogInterval) / FogSeconds, 0, 1)));
        }
    }

    void PaintWonPrize(Painter painter, Bubble bubble, BubbleBoyReward prize)
    {
        var position = bubble.Position;
        var t = MathF.Min(1, (time - bubble.PoppedAt) / 0.5f);
        var light = Colour.Hex(0xFFF3A8);
        painter.Rays(position, count: 14, width: 26, innerRadius: 6 * Ease.Out(t), outerRadius: 182 * Ease.Out(t),
            new BoxStyle(new Fill(light.MultiplyOpacity(0), light.MultiplyOpacity(0.85f)), Radius: 10, Softness: 8),
            startAngle: time * 14);
        painter.Box(Rect.CentredAt(position, 230, 230), new BoxStyle(Colour.White.MultiplyOpacity(0.85f), Radius: 115, Softness: 70));
        if (t < 1) SoapBubblePainter.PaintPop(painter, position, Radius * 1.1f, t);
        PaintPrize(painter, prize, position + new Vector2(0, 6 * MathF.Sin(time * 3)), Radius * (1.0f + 0.5f * Ease.OutBack(t)));
    }

    static void PaintPrize(Painter painter, BubbleBoyReward prize, Vector2 position, float size)
    {
        var middle = position - new Vector2(0, size * 0.12f);
        if (HiddenPrizeList.GetIcon(prize) is { } icon)
            painter.Icon(icon, middle, size * 0.92f);
        else painter.Picture(prize.sprite ?? "", Rect.CentredAt(middle, size * 1.1f, size * 1.1f));
        if (prize.amount == 1) return;
        var text = new TextBlock(Texts.FormatNumber(prize.amount), Theme.Outlined(size * 0.33f, Theme.Blue.Outline));
        painter.Text(text, position + new Vector2(-text.Width / 2, size * 0.24f));
    }
}
