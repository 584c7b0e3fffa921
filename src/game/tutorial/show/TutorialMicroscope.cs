using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>The microscope in the lesson about germs, which hop about until the player adds good bacteria.</summary>
public sealed class TutorialMicroscope : Component, IClickTargetProvider
{
    const float FadeInSeconds = 2, FadeOutSeconds = 0.25f, GoodBacteriaSeconds = 5, ClosingDelay = 3;

    Panel? panel;
    MicroscopeView? view;
    Button? helpButton;

    /// <summary>Whether the microscope has already been shown in this scene.</summary>
    public bool isShown { get; private set; }

    public void ShowMicroscope()
    {
        if (!TutorialStatus.ShowTutorials || isShown) return;
        isShown = true;
        panel = new Panel("Microscope", Engine.Current.Ui.Popups, Theme.Darkness with { Face = Theme.Fade.MultiplyOpacity(0.8f) }).Fill();
        view = new MicroscopeView(panel).Centre(Anchor.Middle, 470, 470, 0, -50);
        helpButton = new Button("Let help in", panel, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = AddGoodBacteria }
            .WithTextKey("TUTORIAL/MICROSCOPE_HELP").Centre(Anchor.Middle, 280, 64, 400, -50);
        panel.Animate(FadeInSeconds, t => panel.Alpha = t, channel: nameof(panel.Alpha));
    }

    /// <summary>In the first step with the microscope, adds the good bacteria. In the second, closes the microscope after a while.</summary>
    public void AddGoodBacteria()
    {
        if (TutorialStatus.Runner.CurrentStepTag == StepTag.bacteria_emma_micro_3 && view is { HasGoodBacteria: false })
        {
            view.HasGoodBacteria = true;
            if (helpButton is not null) helpButton.Active = false;
            StartRoutine(RunLater(GoodBacteriaSeconds,
                static () => NotificationCenter.Instance.MicroscopeGoodBacteriaAdded.Invoke(new BaseNotificationEventArgs())));
        }
        else if (TutorialStatus.Runner.CurrentStepTag == StepTag.bacteria_emma_micro_4) StartRoutine(RunLater(ClosingDelay, HideMicroscope));
    }

    static IEnumerator<float> RunLater(float seconds, Action action)
    {
        yield return Routines.Seconds(seconds);
        action();
    }

    public void HideMicroscope()
    {
        FadeAway();
        NotificationCenter.Instance.MicroscopeClosed.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>Closes the microscope without notifying the step that waits for this.</summary>
    internal void FadeAway()
    {
        if (!panel.IsAlive()) return;
        var closingPanel = panel;
        var from = panel.Alpha;
        panel = null;
        closingPanel.BlocksPointer = false;
        closingPanel.IsInteractive = false;
        closingPanel.Animate(FadeOutSeconds, t =>
        {
            closingPanel.Alpha = from * (1 - t);
            if (t >= 1) closingPanel.Destroy();
        }, channel: nameof(closingPanel.Alpha));
    }

    protected override void OnFrame()
    {
        if (panel.IsAlive() && TutorialStatus.Runner.CurrentStepTag is not (StepTag.bacteria_emma_micro_3 or StepTag.bacteria_emma_micro_4)) FadeAway();
    }

    protected override void OnDestroyed() => panel?.Destroy();

    public bool IsOpen => panel.IsAlive();

    public IEnumerable<ClickTarget> ClickTargets => panel.IsAlive() && helpButton is { Active: true } ? [new ClickTarget(helpButton)] : [];
}

sealed class MicroscopeView : Element
{
    const int GermCount = 7, GoodBacteriaCount = 5;

    double goodBacteriaAddedAt = double.MaxValue;

    public MicroscopeView(SceneObject parent) : base("Lens", parent)
    {
        new PaintedElement("View", this, Paint).Fill();
        Add(new Repainter());
    }

    public bool HasGoodBacteria { get => goodBacteriaAddedAt < double.MaxValue; set => goodBacteriaAddedAt = value ? Now : double.MaxValue; }

    static double Now => Engine.Current.Clock.RealTime;

    static readonly Fill Green = Fill.Gradient(0xB6E36A, 0x6FB53A), Blue = Fill.Gradient(0x9FE3FF, 0x3FA6EE);
    static readonly Colour GreenEdge = Colour.Hex(0x4C8526), BlueEdge = Colour.Hex(0x1F6FB8), DarkGrey = Colour.Hex(0x2C2A3C);

    void Paint(Painter painter, Vector2 size)
    {
        var middle = size / 2;
        var radius = size.X / 2;
        var now = Clock.GetPhase(Now);
        painter.Shadow(new Rect(0, 0, size.X, size.Y), radius, blur: 26, drop: 14);
        painter.Box(new Rect(0, 0, size.X, size.Y), new BoxStyle(Fill.Gradient(0x56699B, 0x2C3E63), radius, Border: 6, Theme.RimColour));
        painter.Box(new Rect(22, 22, size.X - 44, size.Y - 44), new BoxStyle(Fill.Gradient(0xFFF8DC, 0xFBE3C0), radius - 22, Border: 5, DarkGrey));
        var secondsSinceGoodBacteria = (float)Math.Max(0, Now - goodBacteriaAddedAt);
        for (var i = 0; i < GermCount; i++)
        {
            // Each germ moves in a small circle of its own. Soon after the good bacteria have been added, it shrinks and disappears.
            var centre = GetCirclePoint(i * MathF.Tau / GermCount + 0.4f, i % 2 == 0 ? 0.84f : 0.40f);
            var flight = Math.Clamp((secondsSinceGoodBacteria - 1 - i * 0.35f) / 0.8f, 0, 1);
            var position = middle + (centre + GetCirclePoint(now * (0.7f + i * 0.09f) + i * 2, 0.09f)) * (radius - 60) * (1 - 0.2f * flight);
            var hop = MathF.Abs(MathF.Sin(now * 3.1f + i * 1.7f)) * 16;
            if (flight < 1) PaintCreature(painter, position - new Vector2(0, hop), 78 * (1 - flight), Green, GreenEdge, isAngry: flight == 0, spikes: 8,
                now + i);
        }
        if (secondsSinceGoodBacteria <= 0) return;
        for (var i = 0; i < GoodBacteriaCount; i++)
        {
            var arrival = Ease.Out(Math.Clamp((secondsSinceGoodBacteria - i * 0.15f) / 1.4f, 0, 1));
            var position =
                middle + Vector2.Lerp(new Vector2(0, -0.85f), GetCirclePoint(now * 0.9f + i * MathF.Tau / GoodBacteriaCount, 0.62f), arrival) * (radius - 60);
            PaintCreature(painter, position, 74 * arrival, Blue, BlueEdge, isAngry: false, spikes: 0, now + i);
        }
    }

    static Vector2 GetCirclePoint(float angle, float radius) => new(MathF.Cos(angle) * radius, MathF.Sin(angle) * radius);

    static void PaintCreature(Painter painter, Vector2 position, float size, Fill face, Colour edge, bool isAngry, int spikes, float time)
    {
        if (size < 3) return;
        for (var i = 0; i < spikes; i++)
        {
            var spike = position + GetCirclePoint(i * MathF.Tau / spikes + time * 0.8f, size * 0.56f);
            painter.Box(Rect.CentredAt(spike, size * 0.24f, size * 0.24f), new BoxStyle(edge, Radius: size));
        }
        var squeeze = 1 + MathF.Sin(time * 6) * 0.06f;
        painter.Box(Rect.CentredAt(position, size * squeeze, size / squeeze), new BoxStyle(face, Radius: size, Border: MathF.Max(2, size * 0.06f), edge));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var eye = position + new Vector2(side * size * 0.17f, -size * 0.08f);
            painter.Box(Rect.CentredAt(eye, size * 0.20f, size * 0.26f), new BoxStyle(Colour.White, Radius: size));
            painter.Box(Rect.CentredAt(eye + new Vector2(0, size * 0.02f), size * 0.11f, size * 0.15f), new BoxStyle(DarkGrey, Radius: size));
            if (isAngry)
                using (painter.ScaleAndRotate(eye, scale: 1, side * -24)) painter.Box(Rect.CentredAt(eye - new Vector2(0, size * 0.15f), size * 0.26f,
                    size * 0.07f),
                    new BoxStyle(edge, Radius: size));
        }
        var mouth = Rect.CentredAt(position + new Vector2(0, size * 0.17f), size * 0.40f, size * 0.30f);
        using (painter.Clip(isAngry
            ? new Rect(mouth.X, mouth.Y, mouth.Width, mouth.Height / 2)
            : new Rect(mouth.X, mouth.Centre.Y, mouth.Width, mouth.Height / 2)))
            painter.Box(mouth, new BoxStyle(DarkGrey, Radius: size));
    }

    sealed class Repainter : Component
    {
        protected override void OnFrame() => ((PaintedElement)Object.Children[0]).Refresh();
    }
}
