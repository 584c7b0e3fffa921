using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// A close-up of a mother, cut off at the lower edge of the element. She moves slightly as she breathes. If she has a baby in her arms, she looks
/// down at it and glances up now and then. Otherwise she blinks.
/// </summary>
sealed class MotherFigure : Picture
{
    const float BlinksEvery = 3.7f, Blink = 0.13f, LooksUpEvery = 7, LooksUp = 1.6f, BreathSeconds = 3.6f;

    readonly string[] body = new string[Portraits.Large.Cuts * Portraits.Large.Cuts];
    string faceAway = "";
    bool hasBaby, isAway;
    float breath;

    public MotherFigure(string name, SceneObject? parent) : base(name, parent)
    {
        FadesWhole = true;
        Add(new Liveliness());
    }

    public MaternityPatientAI? Mother
    {
        set
        {
            if (value is null) return;
            var (looks, baby) = (value.Info.Looks, value.Baby?.Looks);
            hasBaby = baby is not null;
            for (var i = 0; i < body.Length; i++) body[i] = Name(Portraits.Large.Name, BustFace.Rests, i);
            faceAway = Name("Face", hasBaby ? BustFace.Acts : BustFace.Blinks, 0);
            Repaint();

            string Name(string part, BustFace face, int square) =>
                Portraits.Mother((looks.Race, looks.Head, looks.Body), baby is { } its ? (its.Race, its.Gender, its.Head, its.Body) : null, part, face, square);
        }
    }

    protected override void Paint(Painter painter)
    {
        var sheet = Engine.Current.Ui.Pictures;
        // Draw nothing until all parts of the picture are ready, because an incomplete person would look odd.
        foreach (var name in body) if (name is null || sheet.Find(name) is null) return;
        using var clip = painter.Clip(new Rect(0, 0, Extent.X, Extent.Y));
        var (part, unit) = (Portraits.Large, Extent.Y / Portraits.Large.Side);
        using var breathing = painter.Turn(new(Extent.X / 2, Extent.Y), 1 + breath * 0.006f, 0);
        Show(part, body);
        if (isAway) Show(Busts.Face, [faceAway]);

        void Show(Speakers.Part piece, IReadOnlyList<string> pictures) =>
            piece.Draw(painter, Extent / 2 + new Vector2(piece.X - part.X, part.Y - piece.Y) * unit, unit, pictures);
    }

    void Live(float seconds)
    {
        var (before, was) = (breath, isAway);
        breath = MathF.Sin(seconds * MathF.Tau / BreathSeconds);
        isAway = hasBaby ? seconds % LooksUpEvery > LooksUpEvery - LooksUp : seconds % BlinksEvery > BlinksEvery - Blink;
        if (before != breath || was != isAway) Repaint();
    }

    sealed class Liveliness : Component
    {
        protected override void OnFrame() => ((MotherFigure)Object).Live(Engine.Current.Clock.RealPhase);
    }
}
