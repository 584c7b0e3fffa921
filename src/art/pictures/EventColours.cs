using Wendmoor.Platform;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Art;

/// <summary>
/// The colours that match the picture of a town event, a special day or a season. <c>Colour</c> is for the jar of sweets on the town's stand.
/// </summary>
public sealed record EventColours(Fill Sky, ButtonColours Ribbon, Colour Colour)
{
    /// <summary>The picture of a special day or a season is assembled from square pictures in two rows. This is the number of columns.</summary>
    public int PictureColumns { get; private init; } = 2;

    static readonly EventColours unknown = new(Fill.Gradient(0x9BE7FF, 0x6FA8FF), Theme.Blue, Palette.Coral);

    static readonly Dictionary<string, EventColours> byPicture = new()
    {
        ["Cause(choir)"] = new(Fill.Gradient(0xFFB36B, 0xFF7F8E), Theme.Red, Palette.Blue),
        ["Cause(carousel)"] = new(Fill.Gradient(0x9BE7FF, 0x6FA8FF), Theme.Orange, Palette.Orange),
        ["Cause(ducks)"] = new(Fill.Gradient(0xC9F3FF, 0x63C6FF), Theme.Blue, Palette.Sun),
        ["Cause(applause)"] = new(Fill.Gradient(0x7E52EA, 0x3B2A8C), Theme.Red, Palette.Red),
        ["Cause(toffee)"] = new(Fill.Gradient(0xFFE3A6, 0xF2A65A), Theme.Violet, Palette.Gold),
        ["Cause(roundabout)"] = new(Fill.Gradient(0xD6F7C2, 0x74DB5B), Theme.Green, Palette.Green),
        ["Cause(lie-in)"] = new(Fill.Gradient(0xA9B8FF, 0x5D6BD0), Theme.Violet, Palette.Violet),
        ["Cause(cockerel)"] = new(Fill.Gradient(0xFFF0B0, 0xFFB84A), Theme.Orange, Palette.Coral),
        ["Cause(post)"] = new(Fill.Gradient(0xE4F4FF, 0x8FC8F8), Theme.Blue, Palette.Sea),
        ["Cause(sleigh)"] = new(Fill.Gradient(0x8FB4F2, 0xDCEBFF), Theme.Red, Palette.Red),
        ["Cause(countdown)"] = new(Fill.Gradient(0x4A3FA0, 0x9A7BE8), Theme.Violet, Palette.Gold),
        ["SpecialDay(tailwind)"] = new(Fill.Gradient(0xC9F3FF, 0x63C6FF), Theme.Blue, Palette.Sea) { PictureColumns = 3 },
        ["SpecialDay(generous)"] = new(Fill.Gradient(0xFFF0B0, 0xFFB84A), Theme.Orange, Palette.Gold),
        ["SpecialDay(children)"] = new(Fill.Gradient(0xFFD1E8, 0xFF8FB8), Theme.Violet, Palette.Pink),
        ["SpecialDay(red carpet)"] = new(Fill.Gradient(0xFFB7AE, 0xE0524C), Theme.Red, Palette.Red),
        ["SpecialDay(clever)"] = new(Fill.Gradient(0xD9C8FF, 0x8E68EA), Theme.Violet, Palette.Violet),
        ["SpecialDay(sheets)"] = new(Fill.Gradient(0xFFFFFF, 0xBFE3FF), Theme.Blue, Palette.Sea),
        ["SpecialDay(payday)"] = new(Fill.Gradient(0xD6F7C2, 0x74DB5B), Theme.Green, Palette.Green),
        ["SpecialDay(neighbours)"] = new(Fill.Gradient(0xD6F7C2, 0x63C6A0), Theme.Green, Palette.Green) { PictureColumns = 3 },
        ["SpecialDay(wash)"] = new(Fill.Gradient(0xE4F4FF, 0x8FC8F8), Theme.Blue, Palette.Blue) { PictureColumns = 3 },
        ["SpecialDay(bubbles)"] = new(Fill.Gradient(0xE8D9FF, 0x9FD4FA), Theme.Violet, Palette.Violet),
        ["Season(valentine)"] = new(Fill.Gradient(0xFFE0EA, 0xFF9FBE), Theme.Red, Palette.Pink),
        ["Season(easter)"] = new(Fill.Gradient(0xE9FBD2, 0x9FDC8A), Theme.Green, Palette.Green),
        ["Season(labour day)"] = new(Fill.Gradient(0xFFF3C4, 0x8FD8F5), Theme.Orange, Palette.Sun),
        ["SpecialDay(films)"] = new(Fill.Gradient(0xFFE3A6, 0xD98A3C), Theme.Orange, Palette.Gold),
    };

    /// <param name="picture">The name of the picture. Unknown pictures get default colours.</param>
    public static EventColours Get(string picture) => byPicture.GetValueOrDefault(picture, unknown);
}
