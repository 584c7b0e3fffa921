using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>The name of the game in slightly crooked letters. Each letter "o" looks like an eye, which is closed while the hospital sleeps.</summary>
sealed class TitleName(Element parent) : Element("Name", parent)
{
    const float Height = 164, HalfSmallLetter = 0.275f;

    static readonly Colour DeepBlue = Colour.Hex(0x111B4F), RimBlue = Colour.Hex(0x3F62E6);

    static readonly TextStyle FaceStyle = Theme.Bold(Height, Fill.Gradient(0xFFFFFF, 0xFFE3A0));

    // The layers in which each letter is drawn, beginning with the widest one at the bottom.
    static readonly TextStyle[] LayerStyles =
    [
        FaceStyle with { Fill = DeepBlue, OutlineWidth = Height * 0.105f, Outline = DeepBlue, Shadow = DeepBlue, ShadowOffset = new(0, Height * 0.07f),
            ShadowSoftness = 1 },
        FaceStyle with { Fill = RimBlue, OutlineWidth = Height * 0.05f, Outline = RimBlue },
        FaceStyle,
    ];

    static readonly IconArt ClosedEye = new(IconArt.Disc(50, 50, 38, Fill.Gradient(0xFFF8E2, 0xFFECC0)),
        IconArt.Path("M 14 46 Q 50 84 86 46 Q 50 70 14 46 Z", DeepBlue, growth: 3), IconArt.Path("M 27 64 L 19 76 Z M 50 70 V 84 Z M 73 64 L 81 76 Z", DeepBlue, growth: 3.5f));

    /// <summary>How far the eyes in the title are closed, from 0 (open) to 1 (closed).</summary>
    public float EyeClosure { get; set => SetAndRepaint(ref field, value); } = 1;

    protected override void Paint(Painter painter)
    {
        var letters = new List<(string Text, float Width)>();
        for (var (text, index) = (Texts.Get("GAME_NAME"), 0); index < text.Length; index = Graphemes.NextBoundary(text, index))
        {
            var letter = text[index..Graphemes.NextBoundary(text, index)];
            letters.Add((letter, new TextBlock(letter, FaceStyle).Width));
        }
        var width = letters.Sum(static letter => letter.Width);
        using var fitted = painter.ScaleAndRotate(Extent / 2, MathF.Min(1, Extent.X / (width + Height * 0.3f)));
        foreach (var layer in LayerStyles)
        {
            var left = (Extent.X - width) / 2;
            for (var i = 0; i < letters.Count; i++)
            {
                var block = new TextBlock(letters[i].Text, layer);
                var middle = new Vector2(left + block.Width / 2, Extent.Y / 2 + GetArchOffset(i, letters.Count));
                left += block.Width;
                var corner = middle - new Vector2(block.Width, block.Height) / 2;
                using var crooked = painter.ScaleAndRotate(middle, scale: 1, i % 2 == 0 ? -3.5f : 3);
                painter.Text(block, corner);
                if (layer != FaceStyle || letters[i].Text != "o" || EyeClosure == 0) continue;
                using var closing = painter.Fade(EyeClosure);
                painter.Icon(ClosedEye, new Vector2(middle.X, corner.Y + block.Glyphs[0].Origin.Y - HalfSmallLetter * Height), Height * 0.42f);
            }
        }
    }

    /// <summary>Returns how far a letter is moved down, so that the letters form a low arch.</summary>
    static float GetArchOffset(int letter, int count)
    {
        var fromMiddle = count < 2 ? 0 : 2f * letter / (count - 1) - 1;
        return fromMiddle * fromMiddle * 22 + (letter % 2 == 0 ? -3 : 3);
    }
}
