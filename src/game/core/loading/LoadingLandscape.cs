using System.Numerics;
using Wendmoor.Art;
using Wendmoor.SimpleUI;

namespace Wendmoor.Core;

/// <summary>The animated background of the loading screen, with an island that floats among clouds.</summary>
sealed class LoadingLandscape
{
    readonly Daytime daytime;

    public LoadingLandscape(Element screen, Daytime daytime)
    {
        this.daytime = daytime;
        new Panel("Sky", screen, new PanelStyle(daytime.Sky, Radius: 0)).Fill();
        if (daytime.IsNight) NightSky.AddStars(screen);
        new PaintedElement("Sun or moon", screen, daytime.IsNight ? NightSky.PaintMoon : PaintSun).Centre(Anchor.TopRight, 360, 360, x: -190, y: 120);
        AddCloud(screen, start: 0.05f, y: 120, size: 1.15f, secondsAcross: 90);
        AddCloud(screen, start: 0.42f, y: 60, size: 0.75f, secondsAcross: 120);
        new FloatingIsland(screen, daytime.IslandTint, daytime.IsNight)
            .Centre(Anchor.Middle, FloatingIsland.TileSize * LoadingScene.Columns, FloatingIsland.TileSize * LoadingScene.Rows, y: FloatingIsland.OffsetY);
        AddCloud(screen, start: 0.70f, y: 430, size: 1.3f, secondsAcross: 70);
        AddCloud(screen, start: 0.12f, y: 500, size: 1.0f, secondsAcross: 100);
    }

    void AddCloud(Element screen, float start, float y, float size, float secondsAcross)
    {
        var cloud = new PaintedElement("Cloud", screen, PaintCloud).Pin(Anchor.TopLeft, 240, 110, y: y);
        cloud.Zoom = size;
        Drift(start);

        // Move the cloud from its current position to the right edge, and then let it come in again from the left.
        void Drift(float from) => cloud.Animate(secondsAcross * (1 - from),
            t => cloud.VisualOffset = new Vector2(-260 + (from + (1 - from) * t) * (Engine.Current.Ui.CanvasSize.X + 280), 0)).Finished = () => Drift(0);
    }

    static void PaintDisc(Painter painter, float x, float y, float radius, Fill fill) =>
        painter.Box(Rect.CentredAt(x, y, radius * 2, radius * 2), new BoxStyle(fill, radius));

    void PaintSun(Painter painter, Vector2 size)
    {
        var middle = size / 2;
        PaintDisc(painter, middle.X, middle.Y, 170, daytime.Glow.MultiplyOpacity(0.16f));
        PaintDisc(painter, middle.X, middle.Y, 120, daytime.Glow.MultiplyOpacity(0.27f));
        PaintDisc(painter, middle.X, middle.Y, 72, daytime.Sun);
    }

    void PaintCloud(Painter painter, Vector2 size)
    {
        var fill = daytime.Cloud;
        painter.Box(new Rect(10, 62, 220, 40), new BoxStyle(fill, Radius: 20));
        PaintDisc(painter, 70, 62, 36, fill);
        PaintDisc(painter, 122, 48, 46, fill);
        PaintDisc(painter, 174, 66, 32, fill);
    }
}

public sealed class FloatingIsland : Picture
{
    /// <summary>
    /// TileSize is the size of each square tile of the picture. OffsetY is how far the picture is moved down from the middle of the screen; a
    /// negative number moves it up.
    /// </summary>
    public const float TileSize = 114, OffsetY = -20;

    readonly string[] tiles;

    public FloatingIsland(Element parent, Colour tint, bool isNight = false) : base("Island", parent)
    {
        tiles = [.. Enumerable.Range(0, LoadingScene.Columns * LoadingScene.Rows).Select(i => $"{(isNight ? "NightIsland" : "Island")}({i})")];
        Tint = tint;
        Add<Bobbing>();
        // Start loading the tiles now, so that they can be ready for the first frame.
        Engine.Current.Ui.Pictures.RequestAll(tiles);
    }

    protected override void Paint(Painter painter)
    {
        if (!Engine.Current.Ui.Pictures.RequestAll(tiles)) return;
        for (var i = 0; i < tiles.Length; i++)
            painter.Picture(tiles[i], new Rect(i % LoadingScene.Columns * TileSize, i / LoadingScene.Columns * TileSize, TileSize, TileSize), tint: Tint);
    }

    sealed class Bobbing : Component
    {
        protected override void OnFrame() => ((Element)Object).VisualOffset = new Vector2(0, MathF.Sin(Engine.Current.Clock.RealPhase * 1.1f) * 5);
    }
}
