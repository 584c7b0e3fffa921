using System.Numerics;

namespace Wendmoor.Core;

/// <summary>The picture behind the loading bar: a small hospital among hills with clouds that drift by.</summary>
sealed class LoadingLandscape
{
    static readonly Fill Far = Fill.Of(0xB4E6A0, 0x8DD477), Middle = Fill.Of(0x98DE74, 0x6CC552), Near = Fill.Of(0x7FD05A, 0x55B23F);
    static readonly Fill Wall = Fill.Of(0xFFFDF6, 0xF3E9D6), WallSide = Fill.Of(0xF6EBD6, 0xE6D6BB), Roof = Fill.Of(0x4FB3F5, 0x2D86D9);
    static readonly Fill Leaves = Fill.Of(0x79D15A, 0x46A23B), DarkLeaves = Fill.Of(0x5DBB4C, 0x358F38), Trunk = 0xA8703F;
    static readonly Colour Frame = Colour.Hex(0xFFFFFF), Red = Colour.Hex(0xF2514B), Paving = Colour.Hex(0xFBEFD2);

    // From the street to the door.
    static readonly IconArt Way = new(IconArt.Path("M 35 18 H 65 L 74 52 H 26 Z", Paving));

    readonly Daytime day;
    readonly List<Rect> panes = [];

    public LoadingLandscape(Element screen, Daytime day)
    {
        this.day = day;
        new Panel("Sky", screen, new PanelStyle(day.Sky, 0)).Fill();
        new Drawing("Hills", screen, PaintHills).Fill();
        new Drawing("Hospital", screen, PaintHospital).Pin(At.Bottom, 620, 330, y: -168);
        new Drawing("Meadow", screen, PaintMeadow).Strip(1, 240);
        new Drawing("Light", screen, PaintLight).Fill();
        new Drawing("Lamps", screen, PaintLamps).Pin(At.Bottom, 620, 330, y: -168);
        new Drawing("Sun", screen, PaintSun).Centre(At.TopRight, 360, 360, x: -190, y: 120);
        Cloud(screen, 0, 60, 1.15f, 90);
        Cloud(screen, 0.38f, 150, 0.75f, 120);
        Cloud(screen, 0.72f, 40, 0.95f, 75);
    }

    void Cloud(Element screen, float at, float height, float size, float secondsAcross)
    {
        var cloud = new Drawing("Cloud", screen, PaintCloud).Pin(At.TopLeft, 240, 110, y: height);
        cloud.Zoom = size;
        Drift(at);

        // From where it is to the right edge, then in again from the left.
        void Drift(float from) => cloud.Animate(secondsAcross * (1 - from), t => cloud.Shift = new Vector2(-260 + (from + (1 - from) * t) * (Engine.Current.Ui.CanvasSize.X + 280), 0)).Done = () => Drift(0);
    }

    static void Disc(Painter painter, float x, float y, float radius, Fill fill) =>
        painter.Box(Rect.Around(x, y, radius * 2, radius * 2), new BoxStyle(fill, radius));

    void PaintSun(Painter painter, Vector2 size)
    {
        var middle = size / 2;
        Disc(painter, middle.X, middle.Y, 170, day.Glow.Faded(0.16f));
        Disc(painter, middle.X, middle.Y, 120, day.Glow.Faded(0.27f));
        Disc(painter, middle.X, middle.Y, 72, day.Sun);
    }

    void PaintCloud(Painter painter, Vector2 size)
    {
        var puff = day.Cloud;
        painter.Box(new Rect(10, 62, 220, 40), new BoxStyle(puff, 20));
        Disc(painter, 70, 62, 36, puff);
        Disc(painter, 122, 48, 46, puff);
        Disc(painter, 174, 66, 32, puff);
    }

    static void PaintHills(Painter painter, Vector2 size)
    {
        var ground = size.Y;
        Disc(painter, size.X * 0.16f, ground + 430, 760, Far);
        Disc(painter, size.X * 0.86f, ground + 380, 690, Far);
        Disc(painter, size.X * 0.50f, ground + 860, 1110, Middle);
        for (var i = 0; i < 9; i++)
        {
            var x = size.X * (0.03f + 0.118f * i);
            if (MathF.Abs(x - size.X / 2) > 330) Tree(painter, x, ground - 232 + 30 * MathF.Sin(i * 2.4f), 0.62f + 0.16f * (i * 7 % 3), i % 2 == 0);
        }
    }

    static void Tree(Painter painter, float x, float foot, float size, bool isDark)
    {
        var leaves = isDark ? DarkLeaves : Leaves;
        painter.Box(Rect.Around(x, foot + 4, 78 * size, 18 * size), new BoxStyle(new Colour(40, 110, 40, 60), 9 * size));
        painter.Box(Rect.Around(x, foot - 18 * size, 13 * size, 46 * size), new BoxStyle(Trunk, 5 * size));
        Disc(painter, x - 20 * size, foot - 56 * size, 27 * size, leaves);
        Disc(painter, x + 21 * size, foot - 54 * size, 25 * size, leaves);
        Disc(painter, x, foot - 80 * size, 34 * size, leaves);
        Disc(painter, x - 10 * size, foot - 92 * size, 11 * size, Colour.White.Faded(0.22f));
    }

    void PaintHospital(Painter painter, Vector2 size)
    {
        panes.Clear();
        painter.Box(new Rect(16, 300, 588, 46), new BoxStyle(new Colour(40, 110, 40, 70), 23, Softness: 8));
        Wing(painter, 30, 150, 200, 14);
        Wing(painter, 390, 150, 200, 54);
        House(painter, 190, 70, 240, 252);
        Sign(painter, 310, 118);
        Windows(painter, 214, 168, 4, 40, 14);
        Door(painter, 310, 322);
        Flag(painter, 310, 46);
    }

    void Wing(Painter painter, float x, float y, float width, float windows)
    {
        painter.Box(new Rect(x, y, width, 322 - y), new BoxStyle(WallSide, 8));
        painter.Box(new Rect(x - 12, y - 16, width + 24, 28), new BoxStyle(Roof, 12));
        painter.Box(new Rect(x - 6, y - 13, width + 12, 8), new BoxStyle(Colour.White.Faded(0.3f), 4));
        Windows(painter, x + windows, y + 34, 3, 38, 9);
        Windows(painter, x + windows, y + 100, 3, 38, 9);
    }

    static void House(Painter painter, float x, float y, float width, float height)
    {
        painter.Box(new Rect(x - 4, y + 10, width + 8, height), new BoxStyle(new Colour(60, 50, 30, 40), 10, Softness: 6));
        painter.Box(new Rect(x, y, width, height), new BoxStyle(Wall, 10));
        painter.Box(new Rect(x - 16, y - 20, width + 32, 36), new BoxStyle(Roof, 16));
        painter.Box(new Rect(x - 8, y - 16, width + 16, 10), new BoxStyle(Colour.White.Faded(0.32f), 5));
    }

    void Windows(Painter painter, float x, float y, int count, float size, float gap)
    {
        for (var i = 0; i < count; i++, x += size + gap)
        {
            panes.Add(new Rect(x + 4, y + 4, size - 8, size - 2));
            painter.Box(new Rect(x, y, size, size + 6), new BoxStyle(day.Glass, 8, 4, Frame));
            painter.Box(new Rect(x + 8, y + 8, 8, size - 12), new BoxStyle(Colour.White.Faded(0.55f), 4));
            painter.Box(new Rect(x - 4, y + size + 3, size + 8, 7), new BoxStyle(Frame, 3));
        }
    }

    static void Sign(Painter painter, float x, float y)
    {
        Disc(painter, x, y + 2, 35, new Colour(60, 50, 30, 50));
        Disc(painter, x, y, 34, Colour.White);
        painter.Box(Rect.Around(x, y, 42, 15), new BoxStyle(Red, 5));
        painter.Box(Rect.Around(x, y, 15, 42), new BoxStyle(Red, 5));
    }

    void Door(Painter painter, float x, float foot)
    {
        panes.Add(new Rect(x - 35, foot - 78, 70, 78));
        painter.Box(new Rect(x - 40, foot - 86, 80, 90), new BoxStyle(day.Glass, 10, 5, Frame));
        painter.Box(new Rect(x - 2, foot - 82, 4, 84), new BoxStyle(Frame));
        for (var i = 0; i < 6; i++)
            painter.Box(new Rect(x - 60 + i * 20, foot - 104, 20, 26),
                new BoxStyle(i % 2 == 0 ? Red : Colour.White, 0, Corners: new Vector4(i == 0 ? 8 : 0, i == 5 ? 8 : 0, 9, 9)));
    }

    static void Flag(Painter painter, float x, float foot)
    {
        painter.Box(new Rect(x - 2.5f, foot - 46, 5, 52), new BoxStyle(Colour.White, 2));
        painter.Box(new Rect(x + 2, foot - 44, 46, 26), new BoxStyle(Fill.Of(0xFFCB45, 0xFF9F1F), 5));
        painter.Box(new Rect(x + 2, foot - 34, 46, 6), new BoxStyle(Colour.White.Faded(0.8f)));
    }

    static void PaintMeadow(Painter painter, Vector2 size)
    {
        painter.Box(new Rect(-20, 56, size.X + 40, size.Y), new BoxStyle(Near, 28));
        painter.Icon(Way, new Vector2(size.X / 2, 152), 300);
        painter.Box(new Rect(-20, 138, size.X + 40, 62), new BoxStyle(Paving, 0, 5, Colour.Hex(0xE9D6AE)));
        for (var i = 0; i < 46; i++)
        {
            var x = size.X * ((i * 0.6180f) % 1);
            var y = 72 + i * 37 % 160;
            if (MathF.Abs(x - size.X / 2) > 100 && y is < 130 or > 208) Flower(painter, x, y, i);
        }
        Tree(painter, size.X * 0.5f - 400, 92, 1.25f, false);
        Tree(painter, size.X * 0.5f + 420, 86, 1.4f, true);
    }

    void PaintLight(Painter painter, Vector2 size)
    {
        if (day.Veil.A > 0) painter.Box(new Rect(0, 0, size.X, size.Y), new BoxStyle(day.Veil));
    }

    // What shines by itself stays bright at night.
    void PaintLamps(Painter painter, Vector2 size)
    {
        if (!day.HasLamps) return;
        foreach (var pane in panes)
        {
            painter.Box(Rect.Around(pane.X + pane.Width / 2, pane.Y + pane.Height / 2, pane.Width + 26, pane.Height + 26),
                new BoxStyle(Colour.Hex(0xFFD76A).Faded(0.28f), 18, Softness: 12));
            painter.Box(pane, new BoxStyle(day.Glass, 5));
        }
    }

    static void Flower(Painter painter, float x, float y, int kind)
    {
        var petals = (kind % 3) switch { 0 => Colour.White, 1 => Colour.Hex(0xFFD95A), _ => Colour.Hex(0xFF9DB8) };
        Disc(painter, x, y, 5, petals);
        Disc(painter, x, y, 2, kind % 3 == 1 ? Colour.Hex(0xF09E14) : Colour.Hex(0xFFC533));
    }
}
