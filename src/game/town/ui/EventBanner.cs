using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>A picture of the town's event on a stage with bunting. The title of the event is on a ribbon, with a description below it.</summary>
sealed class EventBanner : Panel
{
    const float FloorHeight = 62, TopMargin = 4, CityHeight = 150;

    readonly Picture[] pictures = new Picture[TownEventPictures.Columns];
    readonly PaintedElement stage;
    readonly Ribbon ribbon;
    readonly Label storyText;
    EventColours colours = EventColours.Get("");

    public EventBanner(SceneObject parent, float width, float height) : base("Banner", parent)
    {
        Size = new(width, height);
        BlocksPointer = false;
        stage = new PaintedElement("Stage", this, (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(3, 3, size.X - 6, size.Y - 6));
            for (var i = 0; i < 15; i++)
                using (painter.ScaleAndRotate(new(size.X * 0.5f, size.Y - FloorHeight + 20), scale: 1, degrees: (i - 7) * 13))
                    painter.Box(new Rect(size.X * 0.5f - 34, -420, 68, 640),
                        new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0), Colour.White.MultiplyOpacity(i % 2 == 0 ? 0.42f : 0.14f)), 12, Softness: 10));
            using (painter.Move(0, size.Y - FloorHeight - CityHeight))
                GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.PersonalCityBackground)?.Invoke(painter,
                    new(size.X, CityHeight));
        }).Fill();
        // The event is drawn as a row of square pictures. The size of each picture must be a whole number, or the seams between them would be visible.
        var pictureSize = MathF.Min(MathF.Floor(width / TownEventPictures.Columns), height - FloorHeight - TopMargin);
        for (var i = 0; i < pictures.Length; i++)
            pictures[i] = new Picture($"People {i + 1}", this).Pin(Anchor.Bottom, pictureSize, pictureSize, (i - (TownEventPictures.Columns - 1) / 2f) * pictureSize, 2 - FloorHeight);
        new PaintedElement("Bunting", this, static (painter, size) => PaintBunting(painter, size.X)).FillWidthAtTop(70);
        new Panel("Floor", this, new PanelStyle(Fill.Gradient(0xFFFFFF, 0xFFF3DC), 0) { Corners = new(0, 0, 15, 15) }) { BlocksPointer = false }
            .FillWidthAtBottom(FloorHeight, -3, 3);
        ribbon = new Ribbon(this, textSize: 24).Pin(Anchor.Bottom, width * 0.62f, 40, 0, 4 - FloorHeight);
        storyText = new Label("Story", this, Theme.Body(18, Theme.TextColour)) { Wraps = true }.FillWidthAtBottom(FloorHeight - 14, -3, 22);
    }

    public void Show(GlobalEventData eventData, string text)
    {
        var picture = eventData.OtherParameters?.MainActivitySprite ?? "";
        colours = EventColours.Get(picture);
        Style = new PanelStyle(colours.Sky, 18)
        {
            Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 4,
            LowerEdgeColour = Colour.Mix(colours.Sky.Bottom, Colour.White, 0.35f)
        };
        ribbon.Colours = colours.Ribbon;
        for (var i = 0; i < pictures.Length; i++) pictures[i].Model = picture.EndsWith(')') ? $"{picture[..^1]} {i})" : "";
        ribbon.Title.Text = Texts.Get(eventData.EventTitle);
        storyText.Text = text;
        stage.Refresh();
    }

    static readonly Colour[] flags = [Colour.Hex(0xFFD04A), Colour.Hex(0x5CC4FF), Colour.Hex(0x74DB5B), Colour.White, Colour.Hex(0xB48BFF)];
    static readonly IconArt flag = new(IconArt.Path("M 10 8 H 90 L 50 92 Z", Fill.White, growth: 4));

    static void PaintBunting(Painter painter, float width)
    {
        const int FlagCount = 21;
        for (var i = 0; i < FlagCount; i++)
        {
            var t = (i + 0.5f) / FlagCount;
            var at = new Vector2(t * width, -4 + 22 * MathF.Sin(t * MathF.PI * 3 % MathF.PI));
            using (painter.ScaleAndRotate(at, scale: 1, degrees: 14 * MathF.Cos(t * MathF.PI * 3 % MathF.PI)))
                painter.Icon(flag, at + new Vector2(0, 12), size: 38, recolour: flags[i % flags.Length]);
        }
    }
}
