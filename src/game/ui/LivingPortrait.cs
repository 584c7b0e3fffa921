using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A large portrait of somebody who breathes and sometimes blinks.</summary>
public sealed class LivingPortrait : Picture
{
    const float BreathSeconds = 3.6f, Deep = 0.008f, BlinksEvery = 4.1f, Blink = 0.13f;

    float breath;
    bool blinks;

    /// <summary>Whether the person is asleep, with closed eyes and slow breaths.</summary>
    public bool IsAsleep { get; init; }

    public LivingPortrait(string name, SceneObject? parent, string model = "") : base(name, parent, model) => Add(new Liveliness());

    protected override void Paint(Painter painter)
    {
        if (Portraits.Blinking(Model) is not { } closed)
        {
            base.Paint(painter);
            return;
        }
        // The face with closed eyes is a separate picture. Until this picture has been drawn, the eyes stay open.
        var face = Engine.Current.Ui.Pictures.Find(closed) is not null && blinks ? closed : Model;
        var side = MathF.Min(Extent.X, Extent.Y);
        var area = Rect.Around(Extent / 2, side, side);
        using (painter.Clip(area))
        using (painter.Turn(new Vector2(area.Centre.X, area.Bottom), 1 + breath * Deep)) painter.Picture(face, area, Radius, Tint);
    }

    void Live(float seconds)
    {
        (breath, blinks) = (MathF.Sin(seconds * MathF.Tau / (IsAsleep ? 1.6f * BreathSeconds : BreathSeconds)),
            IsAsleep || seconds % BlinksEvery > BlinksEvery - Blink);
        Repaint();
    }

    sealed class Liveliness : Component
    {
        protected override void OnFrame() => ((LivingPortrait)Object).Live(Engine.Current.Clock.RealPhase);
    }
}
