using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Draws a vitamin glass in a popup, with moving juice.</summary>
sealed class VitaminGlass : Element
{
    const float LidHeight = 20, WallThickness = 5, Radius = 24;

    static readonly Fill EmptyGlassFill = Fill.Gradient(0xF3FAFF, 0xD5E8F8), CorkFill = Fill.Gradient(0xFFF3DC, 0xE9CFA0);

    Colour juiceColour;
    int capacity = 1;
    float animationSeconds;

    public VitaminGlass(string name, SceneObject parent) : base(name, parent) { }

    /// <summary>How full the glass is, from 0 to 1.</summary>
    public float Level { get; private set; }

    public void Show(MedicineRef vitamin, int capacity)
    {
        juiceColour = MedicineIcons.GetColour(vitamin.type.ToString(), vitamin.id);
        this.capacity = capacity;
        Repaint();
    }

    public void Show(float level) => SetAndRepaint(ref paintedLevel, Level = Math.Clamp(level, 0, 1));

    float paintedLevel;

    public void UpdateAnimation(float seconds)
    {
        animationSeconds += seconds;
        if (Level > 0) Repaint();
    }

    protected override void Paint(Painter painter)
    {
        var body = new Rect(0, LidHeight - 4, Extent.X, Extent.Y - LidHeight + 4);
        painter.Shadow(body, Radius, blur: 7, drop: 4);
        painter.Box(body, new BoxStyle(EmptyGlassFill, Radius, Border: 3, Theme.EdgeColour));
        var inside = body.Inset(WallThickness);
        var isFull = Level >= 1;
        var top = inside.Bottom - inside.Height * Level;
        var sway = isFull ? 0 : 1.3f * MathF.Sin(animationSeconds * 2.1f);
        if (Level > 0)
            using (painter.Clip(new Rect(inside.X, top - 4, inside.Width, inside.Bottom - top + 4)))
            {
                var radius = Radius - WallThickness;
                using (painter.Clip(new Rect(inside.X, top, inside.Width, inside.Bottom - top)))
                    painter.Box(inside,
                        new BoxStyle(new Fill(Colour.Mix(juiceColour, Colour.White, 0.22f), Colour.Mix(juiceColour, Theme.TextColour, 0.10f)), radius));
                // The surface of the juice, seen slightly from above.
                if (!isFull && Level > 0.1f)
                    painter.Box(new Rect(inside.X + 3, top - 3 + sway, inside.Width - 6, 9),
                        new BoxStyle(Colour.Mix(juiceColour, Colour.White, 0.38f), Radius: 4.5f));
                for (var i = 0; i < 6; i++)
                {
                    var rise = (animationSeconds * (0.16f + i % 3 * 0.05f) + i * 0.31f) % 1;
                    var bubbleCentre = new Vector2(inside.X + inside.Width * (0.16f + 0.68f * (i * 0.37f % 1)) + 3 * MathF.Sin(animationSeconds * 2 + i),
                        inside.Bottom - 8 - (inside.Bottom - top - 12) * rise);
                    var width = 5 + i % 3 * 2.5f;
                    painter.Box(Rect.CentredAt(bubbleCentre, width, width),
                        new BoxStyle(Colour.White.MultiplyOpacity(0.5f * MathF.Min(1, (1 - rise) * 4)), Radius: width / 2));
                }
            }
        for (var i = 1; i < capacity && capacity <= 40; i++)
        {
            var isLong = i % 5 == 0;
            painter.Box(new Rect(inside.X + inside.Width - (isLong ? 16 : 10), inside.Bottom - inside.Height * i / capacity - 1, isLong ? 16 : 10, 2),
                new BoxStyle(Theme.TextColour.MultiplyOpacity(isLong ? 0.35f : 0.2f)));
        }
        painter.Box(new Rect(inside.X + 6, inside.Y + 8, 9, inside.Height - 30),
            new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.65f), Colour.White.MultiplyOpacity(0.15f)), Radius: 4.5f));
        painter.Box(new Rect(Extent.X * 0.12f, 3, Extent.X * 0.76f, LidHeight), new BoxStyle(Colour.Hex(0xC49A5E), Radius: 8));
        painter.Box(new Rect(Extent.X * 0.12f, 0, Extent.X * 0.76f, LidHeight), new BoxStyle(CorkFill, Radius: 8));
    }
}
