using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>The colours of a button: its face, its thick lower edge and the outline of its text.</summary>
public sealed record ButtonColours(Fill Face, Colour LowerEdge, Colour Outline);

public sealed record PanelStyle(Fill Face, float Radius)
{
    public float Border { get; init; }
    public Colour BorderColour { get; init; }

    /// <summary>The height of the thick lower edge. If it is negative, the upper edge is thick instead.</summary>
    public float LowerEdgeHeight { get; init; }
    public Colour LowerEdgeColour { get; init; }

    public float ShadowBlur { get; init; }
    public float ShadowDrop { get; init; }

    /// <summary>The corner radii, clockwise from the top left, if they differ.</summary>
    public Vector4? Corners { get; init; }
}

/// <summary>The colours, sizes and text styles of the interface. Lengths are in canvas units.</summary>
public static class Theme
{
    /// <summary>The colours of text. Their contrast with sheets and tiles is at least 4.5 to 1, so that they are easy to read.</summary>
    public static readonly Colour TextColour = Colour.Hex(0x2C3E63), SoftTextColour = Colour.Hex(0x566688), GoodTextColour = Colour.Hex(0x26741B),
        BadTextColour = Colour.Hex(0xC42E29),
        HighlightedTextColour = Colour.Hex(0x8A5510);
    public static readonly Colour LineColour = Colour.Hex(0xCFE0F5), EdgeColour = Colour.Hex(0xB5D3F3), RimColour = Colour.Hex(0x8FD8FF);
    public static readonly Colour ShadowColour = new(22, 38, 76, 90), Fade = new(16, 26, 56, 165);
    public static readonly Fill TrackFill = Fill.Gradient(0xC3D5EE, 0xDCE8F8);

    /// <summary>Used, for example, for continuing, confirming and collecting.</summary>
    public static readonly ButtonColours Green = new(Fill.Gradient(0x93E452, 0x4DBA35), Colour.Hex(0x2F8C27), Colour.Hex(0x2B7D25));

    /// <summary>Used, for example, for frames, neutral actions and selected options.</summary>
    public static readonly ButtonColours Blue = new(Fill.Gradient(0x63C6FF, 0x2F93F0), Colour.Hex(0x1C69BD), Colour.Hex(0x1B5FA9));

    /// <summary>Used, for example, for building and for paying with coins.</summary>
    public static readonly ButtonColours Orange = new(Fill.Gradient(0xFFCB45, 0xFF9F1F), Colour.Hex(0xD27410), Colour.Hex(0xB5600B));

    /// <summary>Used, for example, for levels and experience, and for paying with diamonds.</summary>
    public static readonly ButtonColours Violet = new(Fill.Gradient(0xB48BFF, 0x7E52EA), Colour.Hex(0x5733B5), Colour.Hex(0x4E2FA3));

    /// <summary>Used, for example, for closing, refusing and badges.</summary>
    public static readonly ButtonColours Red = new(Fill.Gradient(0xFF8A7A, 0xF2514B), Colour.Hex(0xBE2F33), Colour.Hex(0xA82A2F));

    /// <summary>Used, for example, for secondary choices. The text is dark.</summary>
    public static readonly ButtonColours White = new(Fill.Gradient(0xFFFFFF, 0xE9F2FE), Colour.Hex(0xB4C9E6), Colour.White);

    public const float Gap = 8, WideGap = 16, Margin = 20, Padding = 24;
    public const float ButtonRadius = 16, ButtonEdgeHeight = 5, MinTargetSize = 44;

    // Surfaces --------------------------------------------------------------------------------------------------------

    public static readonly PanelStyle Frame = new(Blue.Face, Radius: 28)
    { Border = 3, BorderColour = RimColour, LowerEdgeHeight = 6, LowerEdgeColour = Blue.LowerEdge, ShadowBlur = 22, ShadowDrop = 12 };
    public static readonly PanelStyle Sheet = new(Fill.Gradient(0xFFFFFF, 0xF2F8FF), Radius: 20) { LowerEdgeHeight = -2, LowerEdgeColour = Blue.LowerEdge };
    public static readonly PanelStyle Tile = new(Fill.Gradient(0xFFFFFF, 0xF2F8FF), Radius: 16)
    { Border = 2.5f, BorderColour = Colour.Hex(0xBBD6F3), LowerEdgeHeight = 3, LowerEdgeColour = Colour.Hex(0xBBD6F3) };
    public static readonly PanelStyle BlueTile = Tile with { Face = Fill.Gradient(0xEFF8FF, 0xD9ECFE) };
    public static readonly PanelStyle HighlightedTile =
        Tile with { Face = Fill.Gradient(0xFFFBEA, 0xFFEFC0), BorderColour = Colour.Hex(0xF6D27A), LowerEdgeColour = Colour.Hex(0xF6D27A) };
    public static readonly PanelStyle LockedTile = Tile with { Face = 0xEDF1F7, BorderColour = Colour.Hex(0xD3DCE9), LowerEdgeColour = Colour.Hex(0xD3DCE9) };
    public static readonly PanelStyle Well = new(0xDCE9F9, Radius: 14);
    public static readonly PanelStyle PictureWell = new(Fill.Gradient(0xD9EEFF, 0xB9DDFB), Radius: 11);
    public static readonly PanelStyle Bubble = new(Fill.Gradient(0xFFFFFF, 0xF2F8FF), Radius: 24)
    { Border = 3, BorderColour = EdgeColour, LowerEdgeHeight = 5, LowerEdgeColour = Colour.Hex(0x9DBDE3), ShadowBlur = 18, ShadowDrop = 10 };
    public static readonly PanelStyle Tooltip =
        new(Fill.Gradient(0xFFFFFF, 0xF2F8FF), Radius: 14) { Border = 2.5f, BorderColour = EdgeColour, ShadowBlur = 10, ShadowDrop = 5 };
    public static readonly PanelStyle Toast = new(new Fill(new Colour(52, 72, 116, 240), new Colour(36, 52, 92, 240)), Radius: 24)
    { Border = 2.5f, BorderColour = new Colour(255, 255, 255, 90), ShadowBlur = 10, ShadowDrop = 5 };
    public static readonly PanelStyle Counter =
        new(Fill.Gradient(0xFFFFFF, 0xF2F8FF), Radius: 20) { Border = 2.5f, BorderColour = LineColour, ShadowBlur = 7, ShadowDrop = 4 };
    public static readonly PanelStyle Backdrop = new(Fill.Gradient(0xF4F9FF, 0xDDEBFB), Radius: 0);
    public static readonly PanelStyle Darkness = new(Fade, Radius: 0);

    // Text ------------------------------------------------------------------------------------------------------------

    /// <summary>The smallest size at which text is easy to read. In a window of 960 x 540 pixels, it is about eleven pixels.</summary>
    public const float MinTextSize = 15;

    public static TextStyle Bold(float size, Fill? fill = null) => new(Typeface.Heavy, size, fill ?? TextColour);

    public static TextStyle Body(float size, Fill? fill = null) => new(Typeface.Plain, size, fill ?? TextColour);

    /// <summary>Returns the style of white text on a coloured surface or over the map. An outline and a small shadow keep it readable.</summary>
    public static TextStyle Outlined(float size, Colour outline) => Bold(size, Colour.White) with
    {
        OutlineWidth = MathF.Max(1.5f, size * 0.085f),
        Outline = outline,
        Shadow = outline,
        ShadowOffset = new Vector2(0, MathF.Max(1, size * 0.06f)),
        ShadowSoftness = 0.5f,
    };

    /// <summary>Returns the style of amounts that include help from friends.</summary>
    public static TextStyle HelpedAmount(float size) => Outlined(size, Colour.Hex(0xEC56C2));

    public static readonly TextStyle CelebrationText = Outlined(42, Blue.Outline), PopupTitle = Outlined(30, Blue.Outline) with { InCapitals = true },
        Heading = Bold(18), NameText = Bold(23), BodyText = Body(18), SpeechText = Body(20), SmallText = Body(MinTextSize, SoftTextColour), Amount = Bold(15),
        TabText = Bold(MinTextSize),
        ToastText = Bold(20, Colour.White), TooltipTitle = Bold(17), TooltipText = Body(15, SoftTextColour), CounterText = Bold(20),
        HighlightedText = Bold(21, HighlightedTextColour);

    public const float MainButtonTextSize = 26, ButtonTextSize = 20;
}

/// <summary>How long animations take, in seconds. Their curves are in <see cref="Ease"/>.</summary>
public static class Durations
{
    public const float PopupIn = 0.32f, PopupOut = 0.18f, FadeIn = 0.5f, FadeOut = 0.3f, Press = 0.06f, Release = 0.16f, Slide = 0.28f, Appear = 0.25f,
        ValueChange = 0.6f, Toast = 2.25f;
}
