using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>The town's hamster. He breathes and blinks, and his face reacts to what the player does.</summary>
sealed class TownHamster : Picture
{
    const float BreathSeconds = 3.1f, Deep = 0.018f, BlinksEvery = 3.7f, Blink = 0.14f, FeelsFor = 1.8f, JumpsFor = 0.45f, High = 0.13f;

    static readonly string[] faces = Array.ConvertAll(Enum.GetValues<HamsterMood>(), Hamster.Picture);

    HamsterMood feels;
    double until, now;

    public TownHamster(SceneObject parent) : base("Hamster", parent, Hamster.Picture(HamsterMood.Rests)) => Add(new Liveliness());

    /// <summary>Makes the hamster look hopeful. Called while the player is dragging an item for the event.</summary>
    public void Hope() => (feels, until) = (HamsterMood.Hopes, double.MaxValue);

    /// <summary>Makes the hamster cheer for a moment if he has received something, or sulk if he hasn't.</summary>
    public void Feel(bool isGlad) => (feels, until) = (isGlad ? HamsterMood.Cheers : HamsterMood.Sulks, Engine.Current.Clock.RealTime + FeelsFor);

    protected override void Paint(Painter painter)
    {
        var phase = Clock.Phase(now);
        var mood = now < until ? feels : phase % BlinksEvery > BlinksEvery - Blink ? HamsterMood.Blinks : HamsterMood.Rests;
        var face = Model;
        // Request the pictures of all moods, so that they are ready when the hamster's mood changes.
        for (var i = 0; i < faces.Length; i++)
            if (Engine.Current.Ui.Pictures.Find(faces[i]) is not null && i == (int)mood) face = faces[i];
        var side = MathF.Min(Extent.X, Extent.Y);
        var jump = mood == HamsterMood.Cheers ? MathF.Abs(MathF.Sin(phase / JumpsFor * MathF.PI)) * High * side : 0;
        var lean = mood == HamsterMood.Sulks ? 3 * MathF.Sin(phase * 9) * (float)Math.Clamp(until - now, 0, 1) : 0;
        using (painter.Turn(new Vector2(Extent.X / 2, Extent.Y), 1 + Deep * MathF.Sin(phase * MathF.Tau / BreathSeconds), lean))
            painter.Picture(face, new Rect((Extent.X - side) / 2, Extent.Y - side - jump, side, side), 0, Tint);
    }

    sealed class Liveliness : Component
    {
        protected override void OnFrame()
        {
            var hamster = (TownHamster)Object;
            hamster.now = Engine.Current.Clock.RealTime;
            hamster.Repaint();
        }
    }
}
