using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A portrait that seems to breathe and, unless the person is asleep, sometimes blinks.</summary>
public sealed class AnimatedPortrait : Picture
{
    const float BreathSeconds = 3.6f, BreathDepth = 0.008f, BlinkInterval = 4.1f, BlinkSeconds = 0.13f;

    float breath;
    bool areEyesClosed;

    /// <summary>Whether the person is asleep, with closed eyes and slow breaths.</summary>
    public bool IsAsleep { get; init; }

    public AnimatedPortrait(string name, SceneObject? parent, string model = "") : base(name, parent, model) => Add(new Updater());

    protected override void Paint(Painter painter)
    {
        if (Portraits.WithEyesShut(Model) is not { } closed)
        {
            base.Paint(painter);
            return;
        }
        // The portrait with closed eyes is a separate picture. Until that one is ready, the eyes stay open.
        var face = Engine.Current.Ui.Pictures.FindOrRequest(closed) is not null && areEyesClosed ? closed : Model;
        var pictureSize = MathF.Min(Extent.X, Extent.Y);
        var area = Rect.CentredAt(Extent / 2, pictureSize, pictureSize);
        using (painter.Clip(area))
        using (painter.ScaleAndRotate(new Vector2(area.Centre.X, area.Bottom), 1 + breath * BreathDepth)) painter.Picture(face, area, Radius, Tint);
    }

    void UpdateAnimation(float seconds)
    {
        breath = MathF.Sin(seconds * MathF.Tau / (IsAsleep ? 1.6f * BreathSeconds : BreathSeconds));
        areEyesClosed = IsAsleep || seconds % BlinkInterval > BlinkInterval - BlinkSeconds;
        Repaint();
    }

    sealed class Updater : Component
    {
        protected override void OnFrame() => ((AnimatedPortrait)Object).UpdateAnimation(Engine.Current.Clock.RealPhase);
    }
}
