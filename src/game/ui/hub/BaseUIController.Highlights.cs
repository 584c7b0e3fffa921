namespace Wendmoor.SimpleUI;

// Bright overlays that draw attention to elements of the interface during the tutorial.
public abstract partial class BaseUIController
{
    static readonly PanelStyle Glow = new(Colour.White.MultiplyOpacity(0.45f), Theme.ButtonRadius) { Border = 4, BorderColour = Colour.White };

    public List<Element> ActiveHighlights { get; } = [];

    /// <summary>Lays a glow over an element. The glow disappears together with the element.</summary>
    public Element CreateHighlightImage(Element sourceImage)
    {
        CheckHighlightsList();
        var style = sourceImage is Button { IsRound: true } ? Glow with { Radius = float.PositiveInfinity } : Glow;
        var highlight = new Panel("Highlight", sourceImage, style) { BlocksPointer = false, IgnoresLayout = true }.Fill(-3);
        ActiveHighlights.Add(highlight);
        return highlight;
    }

    public void CheckHighlightsList() => ActiveHighlights.RemoveAll(static highlight => !highlight.IsAlive());

    public void DestroyHighlight(Element highlight)
    {
        ActiveHighlights.Remove(highlight);
        highlight.Destroy();
    }

    public void DestroyAllHighlights()
    {
        for (var i = ActiveHighlights.Count - 1; i >= 0; i--) ActiveHighlights[i].Destroy();
        ActiveHighlights.Clear();
    }
}
