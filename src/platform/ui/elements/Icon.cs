namespace Wendmoor.Platform.Ui;

/// <summary>An icon, as large as the element allows.</summary>
public class Icon : Element
{
    public Icon(string name, SceneObject? parent = null, IconArt? art = null) : base(name, parent) => Art = art;

    public IconArt? Art { get; set => SetAndRepaint(ref field, value); }

    /// <summary>Whether the icon has a white rim and a soft shadow, so that it stands out against the map or a coloured surface.</summary>
    public bool HasWhiteRim { get; set => SetAndRepaint(ref field, value); }

    /// <summary>The colour in which the whole icon is drawn; null to keep its own colours.</summary>
    public Fill? Recolour { get; set => SetAndRepaint(ref field, value); }

    /// <summary>The fraction of the icon that is shown, beginning at the top and continuing clockwise.</summary>
    public float FillAmount { get; set => SetAndRepaint(ref field, value); } = 1;

    protected override void Paint(Painter painter)
    {
        if (Art is null) return;
        var size = MathF.Min(Extent.X, Extent.Y);
        var rim = HasWhiteRim ? MathF.Max(2, size * 0.04f) : 0;
        painter.Icon(Art, Extent / 2, size, rim, Colour.White, HasWhiteRim ? Theme.ShadowColour : default, Recolour, FillAmount);
    }
}
