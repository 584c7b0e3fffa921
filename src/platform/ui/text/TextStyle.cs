using System.Numerics;

namespace Wendmoor.Platform.Ui;

public enum Align { Left, Centre, Right }

/// <summary>How a piece of text looks. Widths and offsets are in canvas units. An outline can't be wider than about a sixth of the text size.</summary>
public sealed record TextStyle(Typeface Typeface, float Size, Fill Fill)
{
    public float OutlineWidth { get; init; }
    public Colour Outline { get; init; }
    public Colour Shadow { get; init; }
    public Vector2 ShadowOffset { get; init; } = new(0, 2);
    public float ShadowSoftness { get; init; } = 1;
    public float LineHeight { get; init; } = 1.25f;

    /// <summary>Whether lower-case letters are drawn as capitals. The text itself isn't changed.</summary>
    public bool InCapitals { get; init; }
}

/// <summary>A section of text in one style.</summary>
public readonly record struct TextRun(string Text, TextStyle Style);
