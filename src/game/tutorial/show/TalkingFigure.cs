using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// A large animated figure who speaks to the player. It is put together from separate pictures of the body, the head and an arm. It fills the
/// height of the element and continues below it, so the element has to be at the bottom of the screen.
/// </summary>
sealed class TalkingFigure : Picture
{
    // The heights between which the character is visible, in the units in which it is drawn.
    const float Top = 1.34f, Bottom = 0.30f;

    readonly Speaker who;
    readonly bool isIll;
    readonly Dictionary<(Speakers.Part, SpeakersFace), string[]> pictures = [];

    // The angles of the shoulder and the elbow in degrees, for an arm that waves and for one that rests on an aching chest.
    static readonly Vector2 greets = new(-46, 54), aches = new(-34, 20);

    SpeakersFace face;
    Vector2 arm;
    float nod, bob;

    public TalkingFigure(string name, SceneObject? parent, Speaker who, bool isIll = false) : base(name, parent)
    {
        (this.who, this.isIll, FadesWhole, arm) = (who, isIll, true, Speakers.ArmAtRest(who));
        Add(new Liveliness());
    }

    /// <summary>Whether all pictures are ready. All of them are requested at once, so that no face is missing when it is needed.</summary>
    bool IsDrawn()
    {
        var (all, sheet) = (true, Engine.Current.Ui.Pictures);
        foreach (var part in (ReadOnlySpan<Speakers.Part>)[Speakers.Body, Speakers.Arm, Speakers.Forearm])
            foreach (var picture in Pictures(part, Hand)) all &= sheet.Find(picture) is not null;
        foreach (var look in Faces)
            foreach (var picture in Pictures(Speakers.Head, look)) all &= sheet.Find(picture) is not null;
        return all;
    }

    /// <summary>The version of the body and the arms to draw. People who are ill don't hold anything.</summary>
    SpeakersFace Hand => isIll ? SpeakersFace.Suffers : SpeakersFace.Smiles;

    SpeakersFace[] Faces => isIll ? [SpeakersFace.Suffers] : [SpeakersFace.Smiles, SpeakersFace.Speaks, SpeakersFace.Blinks];

    string[] Pictures(Speakers.Part part, SpeakersFace face)
    {
        if (!pictures.TryGetValue((part, face), out var names))
            pictures[(part, face)] = names = [.. Enumerable.Range(0, part.Cuts * part.Cuts).Select(square => part.Picture(who, $"{face}", square))];
        return names;
    }

    protected override void Paint(Painter painter)
    {
        if (!IsDrawn()) return;
        var unit = Extent.Y / (Top - Bottom);
        Vector2 At(Vector2 point) => new(Extent.X / 2 + point.X * unit, (Top - point.Y) * unit + bob);
        Show(Speakers.Body, Hand);
        using (painter.Turn(At(Speakers.NeckAt), 1, nod)) Show(Speakers.Head, isIll ? SpeakersFace.Suffers : face);
        using (painter.Turn(At(Speakers.ShoulderAt), 1, arm.X))
        {
            Show(Speakers.Arm, Hand);
            using (painter.Turn(At(Speakers.ElbowAt), 1, arm.Y)) Show(Speakers.Forearm, Hand);
        }

        void Show(Speakers.Part part, SpeakersFace look) => part.Draw(painter, At(new(part.X, part.Y)), unit, Pictures(part, look));
    }

    void Pose(float seconds, float speaks)
    {
        const float Greeting = 1.5f, BlinksEvery = 3.4f, Blink = 0.13f;
        var isSpeaking = seconds < speaks;
        var before = (face, nod, arm, bob);
        var calm = Math.Clamp((speaks + 0.4f - seconds) / 0.4f, 0, 1);
        nod = (MathF.Sin(seconds * 5.3f) * 2.4f + MathF.Sin(seconds * 2.1f) * 1.6f) * calm;
        bob = MathF.Abs(MathF.Sin(seconds * 4.1f)) * -3 * calm;
        var lift = isIll ? 0 : Ease.Soft(Math.Clamp(seconds / 0.25f, 0, 1)) * (1 - Ease.Soft(Math.Clamp((seconds - Greeting) / 0.35f, 0, 1)));
        arm = Vector2.Lerp(isIll ? aches : Speakers.ArmAtRest(who), greets + new Vector2(0, MathF.Sin(seconds * 13) * 17), lift);
        face = Engine.Current.Clock.RealPhase % BlinksEvery > BlinksEvery - Blink ? SpeakersFace.Blinks
            : isSpeaking && MathF.Sin(seconds * 21) + MathF.Sin(seconds * 12.7f) > -0.3f ? SpeakersFace.Speaks : SpeakersFace.Smiles;
        if (before != (face, nod, arm, bob)) Repaint();
    }

    /// <summary>How long the lips move, in seconds.</summary>
    public float Speaks { get; init; } = 2;

    sealed class Liveliness : Component
    {
        double since;
        protected override void OnStarted() => since = Engine.Current.Clock.RealTime;
        protected override void OnFrame() => ((TalkingFigure)Object).Pose((float)(Engine.Current.Clock.RealTime - since), ((TalkingFigure)Object).Speaks);
    }
}
