using System.Numerics;

namespace Wendmoor.Wards;

/// <summary>
/// A picture of the patient in bed. The affected parts of the body glow, and a line connects each of them to a round lens with a picture of the
/// illness, or with a question mark if the illness isn't known yet. The glow and the rim of the lens are green if the illness is known and there
/// is enough medicine for it, and red otherwise.
/// </summary>
sealed class Silhouette : Panel
{
    const float Inset = 3, LensSize = 54, LensGap = 6, EdgeMargin = 8;

    /// <summary>The height of the space at the top for the microscope. The round lenses that show the illnesses stay below this space.</summary>
    public const float MicroscopeHeight = 52;

    static readonly PanelStyle backgroundStyle = new(Fill.Gradient(0x4C8FD9, 0x24539C), Radius: 16) { Border = 3, BorderColour = Theme.RimColour };
    static readonly PanelStyle lensStyle = new(Fill.Gradient(0xFFFFFF, 0xE9F2FE), Radius: LensSize / 2) { Border = 4, ShadowBlur = 6, ShadowDrop = 3 };

    /// <summary>
    /// The points of the body that each illness affects, in the coordinates of <see cref="BedPatientPicture"/>. Germs and a lack of vitamins have
    /// none.
    /// </summary>
    static readonly Dictionary<DiseaseType, Vector2[]> bodyPoints = new()
    {
        [DiseaseType.Head] = [new(0.04f, 1.10f)],
        [DiseaseType.Brain] = [new(0.02f, 1.14f)],
        [DiseaseType.Nose] = [new(0.052f, 0.880f)],
        [DiseaseType.Lips] = [new(0.050f, 0.825f)],
        [DiseaseType.Throat] = [new(0.030f, 0.705f)],
        [DiseaseType.Skin] = [new(0.185f, 0.550f)],
        [DiseaseType.Hand] = [new(-0.135f, 0.425f)],
        [DiseaseType.Heart] = [new(0.085f, 0.575f)],
        [DiseaseType.Tummy] = [new(0.030f, 0.455f)],
        [DiseaseType.Bone] = [new(0.130f, 0.300f)],
        [DiseaseType.Foot] = [new(-0.070f, 0.165f)],
        [DiseaseType.Ear] = [new(-0.205f, 0.885f), new(0.200f, 0.885f)],
        [DiseaseType.Eye] = [new(-0.065f, 0.868f), new(0.155f, 0.868f)],
        [DiseaseType.Lungs] = [new(-0.055f, 0.560f), new(0.095f, 0.560f)],
        [DiseaseType.Kidneys] = [new(-0.080f, 0.455f), new(0.115f, 0.455f)],
    };

    sealed record IllnessMark(Vector2[] BodyPoints, bool IsReady, string? Picture, Action<Vector2> OnPressed)
    {
        public Colour Colour => IsReady ? Theme.Green.LowerEdge : Theme.Red.Face.Bottom;
        public bool IsLensOnLeft { get; set; }
        public Vector2 LensPosition { get; set; }
    }

    readonly BedPatientPicture figure;
    readonly PaintedElement glow;
    readonly Element lenses;
    readonly List<IllnessMark> marks = [];
    float glowStrength = 1;

    public Silhouette(string name, SceneObject parent) : base(name, parent, backgroundStyle)
    {
        new PaintedElement("Scale", this, PaintHeightChart).Fill();
        figure = new BedPatientPicture("Figure", this).Fill(Inset);
        glow = new PaintedElement("Glow", this, PaintMarks).Fill();
        figure.PoseChanged = glow.Refresh;
        lenses = new Element("Lenses", this).Fill();
    }

    /// <summary>
    /// Sets the patient and forgets all illnesses. To show new ones, call <see cref="AddIllness"/> for each of them, and then <see cref="ShowIllnessMarks"/>.
    /// </summary>
    public void SetHealthy(HospitalCharacterInfo patient)
    {
        figure.Patient = patient;
        marks.Clear();
    }

    /// <summary>Adds an illness. Illnesses that don't affect a particular part of the body, such as germs or a lack of vitamins, are ignored.</summary>
    /// <param name="picture">The picture of the illness; null if the illness isn't known yet.</param>
    /// <param name="onPressed">Called when the player presses the lens for this illness.</param>
    public void AddIllness(DiseaseType illness, string? picture, bool isReady, Action<Vector2> onPressed)
    {
        if (bodyPoints.TryGetValue(illness, out var points)) marks.Add(new IllnessMark(points, isReady, picture, onPressed));
    }

    public void ShowIllnessMarks()
    {
        while (lenses.Children.Count > 0) lenses.Children[^1].Destroy();
        PlaceLenses(Size);
        foreach (var mark in marks)
        {
            var panel = new Panel("Lens", lenses, lensStyle with { BorderColour = mark.Colour }) { PointerDown = mark.OnPressed }
                .Centre(Anchor.TopLeft, LensSize, LensSize, mark.LensPosition.X, mark.LensPosition.Y);
            if (mark.Picture is { } picture) new Picture("What", panel, picture).Fill(8);
            else new Icon("Unknown", panel, Symbols.Question) { Recolour = Theme.Violet.LowerEdge }.Fill(12);
            panel.Animate(Durations.Appear, t => panel.Zoom = t, Ease.OutBack, channel: nameof(Zoom));
        }
        this.Animate(1.2f, t =>
        {
            glowStrength = 1 + 0.9f * MathF.Abs(MathF.Sin(t * MathF.Tau)) * (1 - t);
            glow.Refresh();
        }, channel: nameof(glowStrength));
    }

    /// <summary>Puts each lens on the side of the body where the illness is, and at the same height if possible. The lenses don't overlap.</summary>
    void PlaceLenses(Vector2 size)
    {
        var balance = 0;
        foreach (var mark in marks.OrderByDescending(static mark => mark.BodyPoints[0].Y))
        {
            // If an illness is in the middle of the body or on both sides, its lens goes to the side that has fewer lenses so far.
            var averageX = mark.BodyPoints.Average(static point => point.X);
            mark.IsLensOnLeft = MathF.Abs(averageX) < 0.08f ? balance <= 0 : averageX < 0;
            balance += mark.IsLensOnLeft ? 1 : -1;
        }
        const float EdgeDistance = EdgeMargin + LensSize / 2, Step = LensSize + LensGap;
        foreach (var side in marks.GroupBy(static mark => mark.IsLensOnLeft))
        {
            var minY = MicroscopeHeight + EdgeDistance;
            var lensesBelow = side.Count();
            foreach (var mark in side.OrderByDescending(static mark => mark.BodyPoints[0].Y))
            {
                // Leave enough room for the lenses below.
                var maxY = size.Y - EdgeDistance - --lensesBelow * Step;
                var y = Math.Clamp(GetScreenPosition(mark.BodyPoints[0], size).Y, minY, MathF.Max(minY, maxY));
                mark.LensPosition = new Vector2(side.Key ? EdgeDistance : size.X - EdgeDistance, y);
                minY = y + Step;
            }
        }
    }

    static Vector2 GetScreenPosition(Vector2 bodyPoint, Vector2 size) => BedPatientPicture.GetRestPosition(bodyPoint, size.X - 2 * Inset) + new Vector2(Inset);

    void PaintMarks(Painter painter, Vector2 size)
    {
        foreach (var mark in marks)
            foreach (var point in mark.BodyPoints)
            {
                var position = figure.GetCurrentPosition(point, figure.Extent.X) + new Vector2(Inset);
                var line = mark.LensPosition - position;
                using (painter.ScaleAndRotate(position, scale: 1, degrees: float.RadiansToDegrees(MathF.Atan2(line.Y, line.X))))
                    painter.Box(new Rect(position.X, position.Y - 1, line.Length(), 2), new BoxStyle(Colour.White.MultiplyOpacity(0.6f), Radius: 1));
                painter.Box(Rect.CentredAt(position, 30 * glowStrength, 30 * glowStrength),
                    new BoxStyle(mark.Colour.MultiplyOpacity(0.42f), Radius: 15 * glowStrength, Softness: 12));
                painter.Box(Rect.CentredAt(position, 13, 13), new BoxStyle(mark.Colour, Radius: 6.5f, Border: 2.5f, Colour.White));
            }
    }

    /// <summary>Draws lines like those on a height chart.</summary>
    static void PaintHeightChart(Painter painter, Vector2 size)
    {
        for (var y = 28f; y < size.Y - 8; y += 32) painter.Box(new Rect(6, y, size.X - 12, 2), new BoxStyle(Colour.White.MultiplyOpacity(0.10f)));
    }
}
