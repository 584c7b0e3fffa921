namespace Wendmoor.SimpleUI;

/// <summary>Adds a badge to an element. The game doesn't use this class at the moment.</summary>
public sealed class BadgableItem : Component
{
    Badge? badge;

    public bool ShouldBeBadged { get; private set; }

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
