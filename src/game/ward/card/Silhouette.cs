using System.Numerics;
using Wendmoor.Platform;

namespace Wendmoor.Wards;

/// <summary>
/// The patient on the doctor's screen, from head to foot. Each place that hurts glows and has a lens at the side, which shows what it is:
/// red while a medicine is missing, green when all of it is there.
/// </summary>
sealed class Silhouette : Panel
{
    const float FigureWidth = 186, FigureDrop = 6, Lens = 54, LensGap = 6, Edge = 8;

    /// <summary>Over the head, kept free for germs and how long they take to the next bed.</summary>
    public const float GermsHeight = 52;

    static readonly PanelStyle screen = new(Fill.Of(0x4C8FD9, 0x24539C), 16) { Border = 3, BorderColour = Theme.Rim };
    static readonly PanelStyle lens = new(Fill.Of(0xFFFFFF, 0xE9F2FE), Lens / 2) { Border = 4, ShadowBlur = 6, ShadowDrop = 3 };

    /// <summary>Where on the figure each illness sits, in shares of its box; two for what comes in pairs.</summary>
    static readonly Dictionary<DiseaseType, Vector2[]> places = new()
    {
        [DiseaseType.Head] = [new(0.50f, 0.17f)],
        [DiseaseType.Brain] = [new(0.50f, 0.14f)],
        [DiseaseType.Nose] = [new(0.55f, 0.34f)],
        [DiseaseType.Lips] = [new(0.54f, 0.385f)],
        [DiseaseType.Throat] = [new(0.51f, 0.455f)],
        [DiseaseType.Skin] = [new(0.78f, 0.58f)],
        [DiseaseType.Hand] = [new(0.10f, 0.66f)],
        [DiseaseType.Heart] = [new(0.64f, 0.54f)],
        [DiseaseType.Tummy] = [new(0.53f, 0.65f)],
        [DiseaseType.Bone] = [new(0.60f, 0.85f)],
        [DiseaseType.Foot] = [new(0.39f, 0.955f)],
        [DiseaseType.Ear] = [new(0.20f, 0.325f), new(0.80f, 0.325f)],
        [DiseaseType.Eye] = [new(0.435f, 0.31f), new(0.68f, 0.31f)],
        [DiseaseType.Lungs] = [new(0.43f, 0.54f), new(0.61f, 0.54f)],
        [DiseaseType.Kidneys] = [new(0.38f, 0.67f), new(0.62f, 0.67f)],
    };

    sealed record Mark(Vector2[] Places, bool IsReady, string? Picture, Action<Vector2> Held)
    {
        public Colour Colour => IsReady ? Theme.Green.Lip : Theme.Red.Face.Bottom;
        public bool IsLeft { get; set; }
        public Vector2 Lens { get; set; }
    }

    readonly Picture upper, lower;
    readonly Drawing glow;
    readonly Element lenses;
    readonly List<Mark> marks = [];
    float strength = 1;

    public Silhouette(string name, SceneObject parent) : base(name, parent, screen)
    {
        new Drawing("Scale", this, PaintScale).Fill();
        var figure = new Element("Figure", this).Centre(At.Middle, FigureWidth, 2 * FigureWidth, y: FigureDrop);
        upper = new Picture("Upper half", figure).Pin(At.Top, FigureWidth, FigureWidth);
        lower = new Picture("Lower half", figure).Pin(At.Bottom, FigureWidth, FigureWidth);
        glow = new Drawing("Glow", this, PaintMarks).Fill();
        lenses = new Element("Lenses", this).Fill();
    }

    /// <summary>Shows somebody whom nothing hurts.</summary>
    public void SetHealthy(HospitalCharacterInfo who)
    {
        (upper.Model, lower.Model) = (who.Whole(isLowerHalf: false), who.Whole(isLowerHalf: true));
        marks.Clear();
    }

    /// <summary>Adds an illness. Those of the blood sit nowhere.</summary>
    /// <param name="picture">None while nobody knows what it is.</param>
    /// <param name="held">While the lens is held down.</param>
    public void Hurts(DiseaseType illness, string? picture, bool isReady, Action<Vector2> held)
    {
        if (places.TryGetValue(illness, out var where)) marks.Add(new Mark(where, isReady, picture, held));
    }

    /// <summary>Lets what hurts light up.</summary>
    public void ShowMarks()
    {
        while (lenses.Children.Count > 0) lenses.Children[^1].Destroy();
        Arrange(Size);
        foreach (var mark in marks)
        {
            var panel = new Panel("Lens", lenses, lens with { BorderColour = mark.Colour }) { PointerDown = mark.Held }
                .Centre(At.TopLeft, Lens, Lens, mark.Lens.X, mark.Lens.Y);
            if (mark.Picture is { } picture) new Picture("What", panel, picture).Fill(8);
            else new Icon("Unknown", panel, Signs.Question) { Recolour = Theme.Violet.Lip }.Fill(12);
            panel.Animate(Pace.Appear, t => panel.Zoom = t, Ease.Pop, channel: nameof(Zoom));
        }
        this.Animate(1.2f, t =>
        {
            strength = 1 + 0.9f * MathF.Abs(MathF.Sin(t * MathF.Tau)) * (1 - t);
            glow.Refresh();
        }, channel: nameof(strength));
    }

    /// <summary>Each lens at the side where it hurts and as high as that, none over another.</summary>
    void Arrange(Vector2 size)
    {
        var balance = 0;
        foreach (var mark in marks.OrderBy(static mark => mark.Places[0].Y))
        {
            // What sits in the middle, or on both sides, goes where there is more room.
            var aside = mark.Places.Average(static place => place.X) - 0.5f;
            mark.IsLeft = MathF.Abs(aside) < 0.08f ? balance <= 0 : aside < 0;
            balance += mark.IsLeft ? 1 : -1;
        }
        const float Half = Edge + Lens / 2, Step = Lens + LensGap;
        foreach (var side in marks.GroupBy(static mark => mark.IsLeft))
        {
            var (next, below) = (GermsHeight + Half, side.Count());
            foreach (var mark in side.OrderBy(static mark => mark.Places[0].Y))
            {
                // What comes below still needs its room.
                var lowest = size.Y - Half - --below * Step;
                var y = Math.Clamp(OnScreen(mark.Places[0], size).Y, next, MathF.Max(next, lowest));
                mark.Lens = new Vector2(side.Key ? Half : size.X - Half, y);
                next = y + Step;
            }
        }
    }

    static Vector2 OnScreen(Vector2 place, Vector2 size) => size / 2 + new Vector2((place.X - 0.5f) * FigureWidth, (place.Y - 0.5f) * 2 * FigureWidth + FigureDrop);

    void PaintMarks(Painter painter, Vector2 size)
    {
        foreach (var mark in marks)
            foreach (var place in mark.Places)
            {
                var at = OnScreen(place, size);
                var way = mark.Lens - at;
                using (painter.Turn(at, 1, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X))))
                    painter.Box(new Rect(at.X, at.Y - 1.5f, way.Length(), 3), new BoxStyle(Colour.White.Faded(0.75f), 1.5f));
                painter.Box(Rect.Around(at, 34 * strength, 34 * strength), new BoxStyle(mark.Colour.Faded(0.55f), 17 * strength, Softness: 12));
                painter.Box(Rect.Around(at, 16, 16), new BoxStyle(mark.Colour, 8, 3, Colour.White));
            }
    }

    /// <summary>Lines as on the wall where people are measured, and the shadow of the feet.</summary>
    static void PaintScale(Painter painter, Vector2 size)
    {
        for (var y = 28f; y < size.Y - 8; y += 32) painter.Box(new Rect(6, y, size.X - 12, 2), new BoxStyle(Colour.White.Faded(0.10f)));
        painter.Box(Rect.Around(size.X / 2, size.Y - 24, 150, 18), new BoxStyle(new Colour(10, 30, 70, 90), 9, Softness: 8));
    }
}
