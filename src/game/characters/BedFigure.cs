using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// A picture of a patient in bed, seen from the foot of the bed. It is made of separate parts, so that the patient can breathe, blink and show
/// symptoms.
/// </summary>
sealed class BedFigure : Picture
{
    // Points on the patient are given in the patient's own coordinates, which start at the feet. Unit is the size of one such unit on the canvas.
    // Top is the height of the picture's upper edge in these coordinates.
    public const float Unit = 306, Top = 1.470f;
    const float BlinksEvery = 3.7f, Blink = 0.13f, BreathSeconds = 3.6f, Waist = 0.40f, Corner = 13;
    static readonly Fill mattress = Fill.Of(0xCFD6E8, 0xC6CADC);

    HospitalCharacterInfo? who;
    readonly Dictionary<(string, BustFace), string[]> names = [];
    float breath, turn, up, nod;
    BustFace face;
    bool isHeard;

    public BedFigure(string name, SceneObject? parent) : base(name, parent)
    {
        FadesWhole = true;
        Add(new Liveliness());
    }

    public HospitalCharacterInfo? Who
    {
        get => who;
        set
        {
            (who, face, isHeard) = (value, BustFace.Rests, false);
            names.Clear();
            Repaint();
        }
    }

    /// <summary>Converts a point on the patient to a position in the element, as if the patient weren't moving.</summary>
    public static Vector2 At(Vector2 point, float width) => new(width / 2 + point.X * Unit, (Top - point.Y) * Unit);

    /// <summary>
    /// Converts a point on the patient to a position in the element, like <see cref="At(Vector2, float)"/>, but also follows the movements of the
    /// head.
    /// </summary>
    public Vector2 Now(Vector2 point, float width)
    {
        var at = At(point, width);
        return point.Y < Speakers.NeckAt.Y
            ? at
            : Vector2.Transform(at - new Vector2(0, HeadUp),
                Matrix3x2.CreateScale(HeadSize, NeckNow(width)) * Matrix3x2.CreateRotation(float.DegreesToRadians(turn), NeckNow(width)));
    }

    /// <summary>Called when the patient has moved or the facial expression has changed.</summary>
    public Action? Moved { get; set; }

    float Lift => (breath * 0.006f + up * 0.35f) * Unit;
    float HeadUp => Lift + up * 0.65f * Unit;
    float HeadSize => 1 + nod * 0.12f;
    Vector2 NeckNow(float width) => At(Speakers.NeckAt, width) - new Vector2(turn * -0.6f, Lift);

    string[] Pictures(Speakers.Part part, string name, BustFace look)
    {
        if (!names.TryGetValue((name, look), out var all))
            names[(name, look)] = all = [.. Enumerable.Range(0, part.Cuts * part.Cuts).Select(square => who!.InBed(name, look, square))];
        return all;
    }

    protected override void Paint(Painter painter)
    {
        if (who is null) return;
        var sheet = Engine.Current.Ui.Pictures;
        // Show nothing until the whole patient has been loaded. Other facial expressions may follow later.
        var isThere = true;
        foreach (var (part, name) in (ReadOnlySpan<(Speakers.Part, string)>)[(Busts.Pillow, "Pillow"), (Busts.Trunk, "Trunk"), (Busts.Head, "Head"),
            (Busts.Quilt, "Quilt")])
            foreach (var picture in Pictures(part, name, BustFace.Rests)) isThere &= sheet.Find(picture) is not null;
        if (who.HasMane) isThere &= sheet.Find(Pictures(Busts.Behind, "Mane", BustFace.Rests)[0]) is not null;
        if (!isThere) return;

        using var clip = painter.Clip(new Rect(0, 0, Extent.X, Extent.Y));
        Show(Busts.Pillow, "Pillow", BustFace.Rests, 0);
        if (who.HasMane) using (painter.Turn(At(Speakers.NeckAt, Extent.X), 1, turn * 0.6f)) Show(Busts.Behind, "Mane", BustFace.Rests, Lift);
        using (painter.Turn(At(new(0, Waist), Extent.X), 1 + breath * 0.006f, turn * 0.35f)) Show(Busts.Trunk, "Trunk", BustFace.Rests, up * 0.35f * Unit);
        using (painter.Turn(NeckNow(Extent.X), HeadSize, turn))
        {
            Show(Busts.Head, "Head", BustFace.Rests, HeadUp);
            if (face != BustFace.Rests) Show(Busts.Face, "Face", face, HeadUp);
        }
        // The lower corners of the bed are rounded to fit into the panel around it.
        var end = Extent.Y - Corner;
        using (painter.Clip(new Rect(0, 0, Extent.X, end))) Show(Busts.Quilt, "Quilt", BustFace.Rests, 0);
        painter.Box(new Rect(0, end, Extent.X, Corner), new BoxStyle(mattress, Corners: new Vector4(0, 0, Corner, Corner)));
        using (painter.Clip(new Rect(Corner, end, Extent.X - 2 * Corner, Corner))) Show(Busts.Quilt, "Quilt", BustFace.Rests, 0);

        void Show(Speakers.Part part, string name, BustFace look, float raised) =>
            part.Draw(painter, At(new(part.X, part.Y), Extent.X) - new Vector2(0, raised), Unit, Pictures(part, name, look));
    }

    void Live(float seconds)
    {
        if (who is null) return;
        var before = (breath, turn, up, nod, face);
        breath = MathF.Sin(seconds * MathF.Tau / BreathSeconds);
        (turn, up, nod, var acts) = who.Motion(seconds);
        face = acts ? BustFace.Acts : seconds % BlinksEvery > BlinksEvery - Blink ? BustFace.Blinks : BustFace.Rests;
        // Don't play the sound for every sneeze, because that would disturb a player who is reading.
        if (!isHeard && who.IsSneezing(seconds))
        {
            isHeard = true;
            SoundsController.Instance.PlaySound("Sneeze", 0.7f);
        }
        if (before == (breath, turn, up, nod, face)) return;
        Repaint();
        Moved?.Invoke();
    }

    sealed class Liveliness : Component
    {
        protected override void OnFrame() => ((BedFigure)Object).Live(Engine.Current.Clock.RealPhase);
    }
}
