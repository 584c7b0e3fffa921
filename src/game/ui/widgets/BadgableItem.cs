namespace Wendmoor.SimpleUI;

/// <summary>Marks an item of a list as new. The game doesn't use this class at the moment.</summary>
public sealed class BadgableItem : Component
{
    Badge? badge;

    public bool ShouldBeBadged { get; private set; }

    /// <param name="textToSet">The text of the mark, which is a dot by default.</param>
    public void Initialize(bool toBeBadged, string textToSet = "•")
    {
        ShouldBeBadged = toBeBadged;
        if (!toBeBadged) { HideBadge(); return; }
        badge ??= new Badge("Badge", Object) { AnchorMin = Anchor.TopLeft, AnchorMax = Anchor.TopLeft, Offset = new(20, 6) };
        badge.Text = textToSet;
    }

    public void HideBadge()
    {
        if (badge is not null) badge.Text = "";
    }
}
