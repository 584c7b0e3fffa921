using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Where the keys' ring was, and so where it returns once the chosen element is gone or the player wants to go back: in a panel, before each
/// panel that it went into, on the map and at the buttons.
/// </summary>
sealed class WaysBack
{
    /// <summary>Where it was before each panel that it went into, the last one at the end.</summary>
    readonly List<Element> beforePanels = [];

    /// <summary>Where on the canvas it was last, and where last on the map.</summary>
    Vector2 place, placeOnMap;

    /// <summary>The popup or panel that was open then.</summary>
    Element? panel;

    public Element? LastOnMap { get; private set; }

    /// <summary>The last one outside of the map.</summary>
    public Element? LastButton { get; private set; }

    /// <summary>Outside of panels and popups, it was last on the map.</summary>
    public bool WasOnMap { get; private set; }

    /// <summary>What was chosen on the map is gone, or out of view: the keys go on in its middle.</summary>
    public bool GoesOnOnMap { get; private set; }

    public void Arrive(Element element, bool isOnMap, bool isInPanel)
    {
        GoesOnOnMap = false;
        if (isOnMap) LastOnMap = element; else LastButton = element;
        if (!isInPanel) WasOnMap = isOnMap;
    }

    public void IntoPanel(Element from) => beforePanels.Add(from);

    /// <summary>To be told in each step, since what is chosen moves.</summary>
    public void Stay(Vector2 at, bool isOnMap, Element? openPanel)
    {
        (place, panel) = (at, openPanel);
        if (isOnMap) placeOnMap = at;
    }

    public void Forget(bool goesOnOnMap)
    {
        GoesOnOnMap = goesOnOnMap;
        beforePanels.Clear();
    }

    /// <summary>A list was filled anew: the ring stays where it was. In another panel, what lies there may be the last that is meant.</summary>
    public Element? InPanel(Element openPanel, IEnumerable<Element> free) => openPanel == panel ? Nearest(free, place) : free.FirstOrDefault();

    /// <summary>Where it was before the panel that has closed, or before those around it.</summary>
    /// <param name="scope">The popup that still is open: what lies beneath it has to wait.</param>
    public Element? OutOfPanel(Element? scope, Predicate<Element> isFree)
    {
        while (beforePanels.Count > 0)
        {
            var before = beforePanels[^1];
            if (before.IsAlive() && scope is not null && !before.IsWithin(scope)) return null;
            beforePanels.RemoveAt(beforePanels.Count - 1);
            if (before.IsAlive() && isFree(before)) return before;
        }
        return null;
    }

    /// <summary>What was pressed in a list among the buttons is gone, as the reward of a goal: the next one there.</summary>
    public Element? InList(IEnumerable<Element> buttons)
    {
        for (var above = LastButton?.Parent; above is not null; above = above.Parent)
            if (above is ScrollView list) return Nearest(buttons.Where(button => button.IsWithin(list)), place);
        return null;
    }

    /// <summary>A parcel has become a room. Beside a chest that was emptied, land may be for sale: that has to be chosen.</summary>
    public Element? OnMap(IEnumerable<Element> map) => Nearest(map, placeOnMap) is { } there && there.Area.Contains(placeOnMap) ? there : null;

    public static Element? Nearest(IEnumerable<Element> elements, Vector2 place) =>
        elements.MinBy(element => Vector2.DistanceSquared(element.Area.Centre, place));
}
