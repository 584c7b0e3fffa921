using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>A picture of the town's event on a stage with bunting. The title of the event is on a ribbon, with a description below it.</summary>
sealed class CauseBanner : Panel
{
    const float Floor = 62, Head = 4, City = 150;

    readonly Picture[] squares = new Picture[Causes.Across];
    readonly Drawing stage;
    readonly Ribbon ribbon;
    readonly Label story;
    CauseStage look = CauseStage.Of("");

    public CauseBanner(SceneObject parent, float width, float height) : base("Banner", parent)
    {
        Size = new(width, height);
        BlocksPointer = false;
        stage = new Drawing("Stage", this, (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(3, 3, size.X - 6, size.Y - 6));
            for (var i = 0; i < 15; i++)
                using (painter.Turn(new(size.X * 0.5f, size.Y - Floor + 20), 1, (i - 7) * 13))
                    painter.Box(new Rect(size.X * 0.5f - 34, -420, 68, 640),
                        new BoxStyle(new Fill(Colour.White.Faded(0), Colour.White.Faded(i % 2 == 0 ? 0.42f : 0.14f)), 12, Softness: 10));
            using (painter.Move(0, size.Y - Floor - City))
                GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.PersonalCityBackground)?.Invoke(painter, new(size.X, City));
        }).Fill();
        // The event is drawn as a row of square pictures. The size of each picture must be a whole number, or the seams between them would be visible.
        var side = MathF.Min(MathF.Floor(width / Causes.Across), height - Floor - Head);
        for (var i = 0; i < squares.Length; i++)
            squares[i] = new Picture($"People {i + 1}", this).Pin(At.Bottom, side, side, (i - (Causes.Across - 1) / 2f) * side, 2 - Floor);
        new Drawing("Bunting", this, static (painter, size) => Bunting(painter, size.X)).Strip(0, 70);
        new Panel("Floor", this, new PanelStyle(Fill.Of(0xFFFFFF, 0xFFF3DC), 0) { Corners = new(0, 0, 15, 15) }) { BlocksPointer = false }
            .Strip(1, Floor, -3, 3);
        ribbon = new Ribbon(this, 24).Pin(At.Bottom, width * 0.62f, 40, 0, 4 - Floor);
        story = new Label("Story", this, Theme.Body(18, Theme.Text)) { Wraps = true }.Strip(1, Floor - 14, -3, 22);
    }

    public void Show(GlobalEventData cause, string text)
    {
        var picture = cause.OtherParameters?.MainActivitySprite ?? "";
        look = CauseStage.Of(picture);
        Style = new PanelStyle(look.Sky, 18) { Border = 3, BorderColour = Colour.White, Lip = 4, LipColour = Colour.Mix(look.Sky.Bottom, Colour.White, 0.35f) };
        ribbon.Cloth = look.Ribbon;
        for (var i = 0; i < squares.Length; i++) squares[i].Model = picture.EndsWith(')') ? $"{picture[..^1]} {i})" : "";
        (ribbon.Title.Text, story.Text) = (Texts.Get(cause.EventTitle), text);
        stage.Refresh();
    }

    static readonly Colour[] flags = [Colour.Hex(0xFFD04A), Colour.Hex(0x5CC4FF), Colour.Hex(0x74DB5B), Colour.White, Colour.Hex(0xB48BFF)];
    static readonly IconArt flag = new(IconArt.Path("M 10 8 H 90 L 50 92 Z", Fill.White, 4));

    static void Bunting(Painter painter, float wide)
    {
        const int Flags = 21;
        for (var i = 0; i < Flags; i++)
        {
            var t = (i + 0.5f) / Flags;
            var at = new Vector2(t * wide, -4 + 22 * MathF.Sin(t * MathF.PI * 3 % MathF.PI));
            using (painter.Turn(at, 1, 14 * MathF.Cos(t * MathF.PI * 3 % MathF.PI)))
                painter.Icon(flag, at + new Vector2(0, 12), 38, recolour: flags[i % flags.Length]);
        }
    }
}
