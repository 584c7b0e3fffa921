using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>The opening of a box, from which the cards fly one after another. A duck in the box sometimes looks out from under the lid.</summary>
sealed class BoxOpeningAnimation : Element
{
    /// <summary>Durations in seconds: from the click until the lid comes off, the pause before each card, and the flight of a card.</summary>
    const float LidSeconds = 0.9f, CardDelay = 0.15f, CardSeconds = 0.55f;
    /// <summary>The minimum number of seconds between two frames of the animation while the game waits for a click.</summary>
    const float IdleFrameTime = 1 / 25f;
    const float CardProtectionSeconds = 0.4f;
    const int ChimeCount = 6;

    const float BoxSize = 456, LoopSeconds = 3600;

    readonly PaintedScene scene;
    readonly Element cardLayer;
    string boxModel = PrizeBoxes.ChestName;

    /// <summary>
    /// All times are in seconds since the box appeared. The lid comes off <see cref="LidSeconds"/> after <c>clickTime</c>, and the newest card
    /// flies out <see cref="CardDelay"/> after <c>dealTime</c>. To skip parts of the animation, these two times are moved into the past.
    /// </summary>
    float now, clickTime, dealTime;
    int cardCount;
    bool isDealing, hasChimed;

    public BoxOpeningAnimation(SceneObject parent, Action onLidClicked) : base("Unwrapping", parent)
    {
        this.Fill();
        new Panel("Night", this, new PanelStyle(Fill.Gradient(0x261868, 0x7E349E), Radius: 0)).Fill();
        scene = new PaintedScene("Box", this, Paint).Fill();
        BackgroundButton = new Button("Lid", this) { Colours = null, Clicked = onLidClicked }.Fill();
        cardLayer = new Element("Cards", this).Fill();
    }

    /// <summary>
    /// A button that covers everything except the card. It is disabled for a moment when a card has arrived, so that a hurried click doesn't take
    /// a card that the player hasn't seen.
    /// </summary>
    public Button BackgroundButton { get; }

    /// <summary>Called when a card has finished flying out of the box.</summary>
    public Action? CardDealt { get; set; }

    /// <summary>The newest card; null if there is none.</summary>
    public PrizeCard? Card { get; private set; }
    public bool IsClosed { get; private set; } = true;

    /// <summary>Whether the card has arrived and shows its front.</summary>
    public bool IsCardDealt => !IsClosed && now >= dealTime + CardDelay + CardSeconds;

    public void ShowClosedBox(string picture)
    {
        Clear();
        Engine.Current.Ui.OpaqueBackground = this;
        boxModel = picture;
        now = 0;
        IsClosed = true;
        BackgroundButton.IsInteractive = true;
        // Every animation needs a duration, so this one lasts for an hour.
        this.Animate(LoopSeconds, t => Update(t * LoopSeconds), channel: nameof(ShowClosedBox));
    }

    public void Stop()
    {
        Engine.Current.Ui.Motions.Stop(this, nameof(ShowClosedBox));
        Clear();
    }

    void Clear()
    {
        while (cardLayer.Children.Count > 0) cardLayer.Children[^1].Destroy();
        Card = null;
        cardCount = 0;
    }

    public void Open(bool isAlreadyOpen)
    {
        IsClosed = false;
        clickTime = isAlreadyOpen ? now - LidSeconds - 1 : now;
        if (!isAlreadyOpen) SoundsController.Instance.PlaySound("BoxHops");
    }

    /// <summary>Lets the next card fly out as soon as the lid is off.</summary>
    public void DealCard(Prize prize, Action onTaken)
    {
        Card = new PrizeCard(cardLayer, $"Card {++cardCount}", prize, onTaken);
        dealTime = MathF.Max(now, clickTime + LidSeconds);
        hasChimed = false;
        isDealing = BackgroundButton.IsInteractive = true;
        UpdateLayout();
    }

    /// <summary>Skips to the moment when the card arrives.</summary>
    public void SkipToCard()
    {
        var remainingSeconds = dealTime + CardDelay + CardSeconds - now;
        if (remainingSeconds <= 0) return;
        if (now < clickTime + LidSeconds) PlayOpeningSound();
        clickTime = clickTime - remainingSeconds;
        dealTime = dealTime - remainingSeconds;
        hasChimed = true;
        UpdateLayout();
    }

    void PlayOpeningSound() => SoundsController.Instance.PlaySound(boxModel switch
    {
        PrizeBoxes.ChestName => "EventChest",
        "Case(0)" or "Case(6)" or "Case(7)" => "BoxOpen",
        "Case(1)" or "Case(8)" or "Box(goodieBox)" => "PrizeCollect",
        _ => "Reward",
    });

    void Update(float time)
    {
        var isMoving = !IsClosed && !IsCardDealt;
        // Soft light is slow to draw without a graphics card, so the frame rate is lower while the game waits for a click.
        if (!isMoving && time - now is > 0 and < IdleFrameTime) return;
        var previousTime = now;
        now = time;
        if (!IsClosed && previousTime < clickTime + LidSeconds && now >= clickTime + LidSeconds) PlayOpeningSound();
        if (!IsClosed && !hasChimed && now >= dealTime + CardDelay + CardSeconds / 2)
        {
            hasChimed = true;
            SoundsController.Instance.PlaySound($"PrizeCard{(cardCount - 1) % ChimeCount}");
        }
        if (IsCardDealt && !isDealing && now >= dealTime + CardDelay + CardSeconds + CardProtectionSeconds) BackgroundButton.IsInteractive = true;
        UpdateLayout();
    }

    /// <summary>Shows a single moment of the opening, for the developers' gallery.</summary>
    /// <param name="secondsSinceClick">The seconds since the click on the lid; negative before it.</param>
    public void ShowMoment(float secondsSinceClick)
    {
        Engine.Current.Ui.Motions.Stop(this, nameof(ShowClosedBox));
        now = 10 + secondsSinceClick;
        clickTime = 10;
        dealTime = 10 + LidSeconds;
        UpdateLayout();
    }

    // The card ------------------------------------------------------------------------------------------------------------

    void UpdateLayout()
    {
        // Use the size of the screen, because the element's own size isn't known before its first layout.
        var canvas = Engine.Current.Ui.CanvasSize;
        if (isDealing && IsCardDealt)
        {
            isDealing = BackgroundButton.IsInteractive = false;
            CardDealt?.Invoke();
        }
        if (Card is { } card)
        {
            var t = Math.Clamp((now - dealTime - CardDelay) / CardSeconds, 0, 1);
            // The card flies past the duck instead of covering it.
            var direction = cardCount % 2 == 0 ? 1 : -1;
            var cardPosition = Vector2.Lerp(GetOpeningPosition(canvas) + new Vector2(150 * direction, 10), new(canvas.X / 2, canvas.Y * 0.28f), Ease.Out(t))
                - new Vector2(0, MathF.Sin(t * MathF.PI) * 70);
            card.Show(cardPosition, zoom: 0.15f + 0.85f * Ease.OutBack(t), degrees: (1 - t) * 50 * direction,
                turnProgress: Ease.InOut(Math.Clamp(t * 1.6f - 0.6f, 0, 1)), isVisible: t > 0);
        }
        scene.Refresh();
    }

    static Rect GetBoxArea(Vector2 canvas) => new(canvas.X / 2 - BoxSize / 2, canvas.Y - BoxSize - 62, BoxSize, BoxSize);
    static Vector2 GetOpeningPosition(Vector2 canvas) => GetBoxArea(canvas) is var square ? square.TopLeft + PrizeBoxes.Opening * square.Size : default;

    // The box -------------------------------------------------------------------------------------------------------------

    void Paint(Painter painter, Vector2 canvas)
    {
        var area = GetBoxArea(canvas);
        var openingPosition = GetOpeningPosition(canvas);
        var light = PrizeBoxes.GetLight(boxModel);
        var secondsSinceClick = IsClosed ? -1 : now - clickTime;
        // Before the click, the duck looks out now and then.
        var idleQuiver = 0.42f * MathF.Pow(MathF.Max(0, MathF.Sin(now * 2.1f)), 4);
        var quiver = secondsSinceClick < 0 ? idleQuiver : secondsSinceClick < LidSeconds
            ? MathF.Max(idleQuiver, MathF.Pow(secondsSinceClick / LidSeconds, 1.5f)) : 0;
        var burst = secondsSinceClick < 0 ? 0 : Math.Clamp((secondsSinceClick - LidSeconds) / 0.25f, 0, 1);
        var isShut = burst <= 0;
        var glow = MathF.Max(0.16f + quiver * 0.45f, burst);
        PaintRays(painter, openingPosition, light, glow, canvas);
        painter.Box(Rect.CentredAt(canvas.X / 2, area.Y + BoxSize * 0.95f, BoxSize * 0.74f, BoxSize * 0.07f),
            new BoxStyle(new Colour(14, 10, 46, 130), Radius: BoxSize * 0.035f, Softness: 18));

        // The box drops in, trembles now and then until the lid comes off, and then bounces a little.
        var fall = MathF.Max(0, 1 - now / 0.35f);
        var shake = MathF.Sin(now * 46) * 3.2f * quiver;
        var squash = 1 + (isShut ? 0.03f * quiver * MathF.Sin(now * 23) : 0.07f * MathF.Sin(burst * MathF.PI));
        using (painter.Move(0, -fall * fall * 500))
        using (painter.ScaleAndRotate(new Vector2(canvas.X / 2, area.Bottom - 20), squash, shake))
        {
            PrizeBoxes.Paint(painter, boxModel, PrizeBoxes.Back, area);
            painter.Box(Rect.CentredAt(openingPosition + new Vector2(0, 14), BoxSize * 0.66f, BoxSize * 0.30f),
                new BoxStyle(light.MultiplyOpacity(glow), Radius: BoxSize * 0.15f, Softness: 46));
            PaintDuck(painter, openingPosition, quiver, burst);
            PrizeBoxes.Paint(painter, boxModel, PrizeBoxes.Front, area);
            if (isShut)
            {
                // The duck pushes the lid up on one side.
                var lift = GetLidLift(quiver);
                using (painter.ScaleAndRotate(new Vector2(area.X + BoxSize * 0.16f, openingPosition.Y), scale: 1, -9 * lift))
                    PrizeBoxes.Paint(painter, boxModel, PrizeBoxes.Lid, area.Moved(0, -40 * lift));
            }
        }
        if (!isShut)
        {
            PaintBeam(painter, openingPosition, light, burst);
            var flightProgress = (secondsSinceClick - LidSeconds) / 0.8f;
            var lidOffset = new Vector2(420 * flightProgress, -560 * flightProgress + 520 * flightProgress * flightProgress);
            if (flightProgress < 1)
                using (painter.Fade(1 - MathF.Pow(flightProgress, 3)))
                using (painter.ScaleAndRotate(area.Centre + lidOffset, 1 - 0.2f * flightProgress, 190 * flightProgress)) PrizeBoxes.Paint(painter, boxModel,
                    PrizeBoxes.Lid,
                    area.Moved(lidOffset.X, lidOffset.Y));
        }
        PaintSparks(painter, openingPosition, glow, canvas, isShut);
    }

    static float GetLidLift(float quiver) => Ease.InOut(Math.Clamp((quiver - 0.2f) * 2.2f, 0, 1));

    void PaintDuck(Painter painter, Vector2 openingPosition, float quiver, float burst)
    {
        const float Size = 214;
        var visibleFraction = burst <= 0 ? 0.2f + 0.32f * GetLidLift(quiver) : 0.52f + 0.10f * Ease.OutBack(burst);
        var hopHeight = cardCount > 1 || Card is { IsTaken: true } ? MathF.Abs(MathF.Sin(now * 9)) * 12 : 0;
        using (painter.ScaleAndRotate(openingPosition, scale: 1, burst > 0 ? 5 * MathF.Sin(now * 7) : 0))
            painter.Picture(burst > 0 ? "Duck(hat)" : "Duck()", Rect.CentredAt(openingPosition + new Vector2(0, Size * (0.66f - visibleFraction) - hopHeight), Size, Size));
    }

    void PaintRays(Painter painter, Vector2 centre, Colour light, float glow, Vector2 canvas)
    {
        using var fade = painter.Fade(glow);
        painter.Rays(centre, count: 12, width: 52, innerRadius: 0, outerRadius: canvas.Y * 0.95f,
            new BoxStyle(new Fill(light.MultiplyOpacity(0), light.MultiplyOpacity(0.42f)), Radius: 20, Softness: 16),
            alternateFill: new Fill(light.MultiplyOpacity(0), light.MultiplyOpacity(0.22f)), startAngle: now * 9);
        painter.Box(Rect.CentredAt(centre, 760, 620), new BoxStyle(light.MultiplyOpacity(0.42f), Radius: 310, Softness: 280));
    }

    /// <summary>Paints the light that rises from the open box. It is brightest at the rim.</summary>
    static void PaintBeam(Painter painter, Vector2 openingPosition, Colour light, float burst)
    {
        using var fade = painter.Fade(burst * 0.75f);
        for (var i = -3; i <= 3; i++)
            using (painter.ScaleAndRotate(openingPosition, scale: 1, i * 7.5f))
                painter.Box(new Rect(openingPosition.X + i * 34 - 34, openingPosition.Y - 330 * burst, 68, 330 * burst + 14),
                    new BoxStyle(new Fill(light.MultiplyOpacity(0), Colour.Mix(light, Colour.White, 0.4f).MultiplyOpacity(0.34f)), Radius: 24, Softness: 18));
    }

    void PaintSparks(Painter painter, Vector2 centre, float glow, Vector2 canvas, bool isShut)
    {
        for (var i = 0; i < 34; i++)
        {
            var angle = i * 2.39996f;
            var phase = (now * (0.35f + i % 5 * 0.05f) + i * 0.137f) % 1;
            var distance = (isShut ? 90 : 150) + phase * (isShut ? 130 : canvas.X * 0.42f);
            var position = centre + new Vector2(MathF.Cos(angle) * distance, -MathF.Abs(MathF.Sin(angle)) * distance * 0.72f - 8 + phase * phase * 60);
            var size = (7 + i % 4 * 5) * MathF.Sin(phase * MathF.PI) * MathF.Min(1, glow * 1.6f);
            if (size < 2) continue;
            using (painter.ScaleAndRotate(position, scale: 1, phase * 140 + i * 20))
                painter.Icon(i % 3 == 0 ? TreasureIcons.Glint : Icons.GoldStar, position, size * (i % 3 == 0 ? 1.5f : 1));
        }
    }
}
