using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>The town's hamster. He breathes, blinks and reacts to what the player does.</summary>
sealed class TownHamster : Picture
{
    const float BreathSeconds = 3.1f, BreathDepth = 0.018f, BlinkInterval = 3.7f, BlinkSeconds = 0.14f, MoodSeconds = 1.8f, JumpSeconds = 0.45f,
        JumpHeight = 0.13f;

    static readonly string[] faces = Array.ConvertAll(Enum.GetValues<HamsterMood>(), Hamster.GetPictureName);

    HamsterMood currentMood;
    double moodEndsAt, time;

    public TownHamster(SceneObject parent) : base("Hamster", parent, Hamster.GetPictureName(HamsterMood.Rests)) => Add(new Updater());

    /// <summary>Called while the player is dragging an item for the event.</summary>
    public void ShowHope()
    {
        currentMood = HamsterMood.Hopes;
        moodEndsAt = double.MaxValue;
    }

    /// <summary>Makes the hamster cheer or sulk for a moment.</summary>
    public void React(bool isGlad)
    {
        currentMood = isGlad ? HamsterMood.Cheers : HamsterMood.Sulks;
        moodEndsAt = Engine.Current.Clock.RealTime + MoodSeconds;
    }

    protected override void Paint(Painter painter)
    {
        var phase = Clock.GetPhase(time);
        var mood = time < moodEndsAt ? currentMood : phase % BlinkInterval > BlinkInterval - BlinkSeconds ? HamsterMood.Blinks : HamsterMood.Rests;
        var face = Model;
        // Request the pictures of all moods, so that they are ready when the hamster's mood changes.
        for (var i = 0; i < faces.Length; i++)
            if (Engine.Current.Ui.Pictures.FindOrRequest(faces[i]) is not null && i == (int)mood) face = faces[i];
        var size = MathF.Min(Extent.X, Extent.Y);
        var jumpOffset = mood == HamsterMood.Cheers ? MathF.Abs(MathF.Sin(phase / JumpSeconds * MathF.PI)) * JumpHeight * size : 0;
        var leanDegrees = mood == HamsterMood.Sulks ? 3 * MathF.Sin(phase * 9) * (float)Math.Clamp(moodEndsAt - time, 0, 1) : 0;
        using (painter.ScaleAndRotate(new Vector2(Extent.X / 2, Extent.Y), 1 + BreathDepth * MathF.Sin(phase * MathF.Tau / BreathSeconds), leanDegrees))
            painter.Picture(face, new Rect((Extent.X - size) / 2, Extent.Y - size - jumpOffset, size, size), radius: 0, Tint);
    }

    sealed class Updater : Component
    {
        protected override void OnFrame()
        {
            var hamster = (TownHamster)Object;
            hamster.time = Engine.Current.Clock.RealTime;
            hamster.Repaint();
        }
    }
}
