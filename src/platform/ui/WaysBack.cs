using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Remembers where the keyboard ring was, in order to return there when the chosen element is gone or the player wants to go back: within a
/// panel, before each panel that it entered, on the map and among the buttons.
/// </summary>
sealed class WaysBack
{
    /// <summary>For each panel that the ring entered, the element that was chosen before. The latest one is last.</summary>
    readonly List<Element> beforePanels = [];

    /// <summary>The ring's last position on the canvas, and its last position on the map.</summary>
    Vector2 place, placeOnMap;

    /// <summary>The popup or panel that was open when the ring was last moved.</summary>
    Element? panel;

    public Element? LastOnMap { get; private set; }

    /// <summary>The last chosen element that wasn't on the map.</summary>
    public Element? LastButton { get; private set; }

    /// <summary>Whether the ring was last on the map, ignoring panels and popups.</summary>
    public bool WasOnMap { get; private set; }

    /// <summary>Whether the element chosen on the map is gone or out of view, in which case navigation continues from the centre of the map.</summary>
    public bool GoesOnOnMap { get; private set; }

    public void Arrive(Element element, bool isOnMap, bool isInPanel)
    {
        GoesOnOnMap = false;
        if (isOnMap) LastOnMap = element; else LastButton = element;
        if (!isInPanel) WasOnMap = isOnMap;
    }

    public void IntoPanel(Element from) => beforePanels.Add(from);

    /// <summary>Must be called in each step, because the chosen element may move.</summary>
    public void Stay(Vector2 at, bool isOnMap, Element? openPanel)
    {
        (place, panel) = (at, openPanel);
        if (isOnMap) placeOnMap = at;
    }

    /// <summary>
    /// Called when the ring disappears. After that, the map may move, so that something else is now at the ring's last position.
    /// </summary>
    public void Forget(bool goesOnOnMap)
    {
        WasOnMap = GoesOnOnMap = goesOnOnMap;
        beforePanels.Clear();
    }

    /// <summary>
    /// Returns the element nearest to the ring if the same panel is still open, for example after its list was refilled. In a different panel,
    /// the ring's old position means nothing, so this returns the panel's first element.
    /// </summary>
    public Element? InPanel(Element openPanel, IEnumerable<Element> free) => openPanel == panel ? Nearest(free, place) : free.FirstOrDefault();

    /// <summary>Returns the element that was chosen before the panel that has closed or, if that is gone, before the panels around it.</summary>
    /// <param name="scope">The popup that is still open. Elements beneath it can't be chosen yet.</param>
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

    /// <summary>
    /// Returns the nearest button in the same list if the pressed one has disappeared, as it does when the player collects the reward for a goal.
    /// </summary>
    public Element? InList(IEnumerable<Element> buttons)
    {
        for (var above = LastButton?.Parent; above is not null; above = above.Parent)
            if (above is ScrollView list) return Nearest(buttons.Where(button => button.IsWithin(list)), place);
        return null;
    }

    /// <summary>
    /// Returns the element that is now at the ring's last position on the map, such as the room that has replaced its parcel. Nearby elements
    /// don't count: beside an emptied chest there may be land for sale, which the player has to choose deliberately.
    /// </summary>
    public Element? OnMap(IEnumerable<Element> map) => Nearest(map, placeOnMap) is { } there && there.Area.Contains(placeOnMap) ? there : null;

    public static Element? Nearest(IEnumerable<Element> elements, Vector2 place) =>
        elements.MinBy(element => Vector2.DistanceSquared(element.Area.Centre, place));
}
