namespace Wendmoor.SimpleUI;

/// <summary>Marks an item of a list as new. The mark is made when it is first wanted and stays with the row, which lists use again and again.</summary>
public sealed class BadgableItem : Component
{
    Badge? badge;

    public bool ShouldBeBadged { get; private set; }

    /// <param name="textToSet">What the mark says; without a text it is a dot.</param>
    public void Initialize(bool toBeBadged, string textToSet = "•")
    {
        ShouldBeBadged = toBeBadged;
        if (!toBeBadged) { HideBadge(); return; }
        badge ??= new Badge("Badge", Object) { AnchorMin = At.TopLeft, AnchorMax = At.TopLeft, Offset = new(20, 6) };
        badge.Text = textToSet;
    }

    public void HideBadge()
    {
        if (badge is not null) badge.Text = "";
    }
}
