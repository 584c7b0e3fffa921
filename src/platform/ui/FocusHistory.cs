using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Remembers where the keyboard focus ring has been, so that it can return there when the chosen element is gone, when a panel has closed, or
/// when the player switches between the map and the buttons.
/// </summary>
sealed class FocusHistory
{
    /// <summary>An element from which the ring entered another panel, its position, and the list and the panel that contain it, if any.</summary>
    readonly record struct Departure(Element Element, Vector2 Position, ScrollView? List, Element? Panel);

    /// <summary>Where the keyboard ring was when it entered panels, in chronological order.</summary>
    readonly List<Departure> departures = [];

    Vector2 lastPosition, lastPositionOnMap;

    Element? lastOpenPanel;

    public Element? LastMapElement { get; private set; }

    /// <summary>The last chosen element that wasn't on the map.</summary>
    public Element? LastElementOffMap { get; private set; }

    /// <summary>Whether the keyboard ring belongs on the map, rather than on the main screen, when no panel or popup is open.</summary>
    public bool WasOnMap { get; private set; }

    /// <summary>
    /// Whether the ring will reappear on the map, near the centre of the window, because the element that was chosen on the map is gone or out of
    /// view.
    /// </summary>
    public bool ReappearsAtMapCentre { get; private set; }

    public void RecordFocusedElement(Element element, bool isOnMap, bool isInPanel)
    {
        ReappearsAtMapCentre = false;
        if (isOnMap) LastMapElement = element; else LastElementOffMap = element;
        if (!isInPanel) WasOnMap = isOnMap;
    }

    public void RecordPanelEntry(Element from) =>
        departures.Add(new Departure(from, from.Area.Centre, FindList(from), lastOpenPanel is { } panel && from.IsWithin(panel) ? panel : null));

    /// <summary>Called when a popup opens. The ring begins at its first element, wherever it was when the popup was open before.</summary>
    public void ForgetPopup(Element popup) => departures.RemoveAll(departure => departure.Panel == popup);

    /// <summary>Notes the ring's position. Must be called in each step, because the chosen element may move.</summary>
    public void RecordPosition(Vector2 at, bool isOnMap, Element? openPanel)
    {
        lastPosition = at;
        lastOpenPanel = openPanel;
        if (isOnMap) lastPositionOnMap = at;
    }

    /// <summary>Called when the keyboard ring disappears. Forgets which elements to return to when panels close.</summary>
    public void Clear(bool reappearsAtMapCentre)
    {
        WasOnMap = ReappearsAtMapCentre = reappearsAtMapCentre;
        departures.Clear();
    }

    /// <summary>
    /// If the ring has left this panel for another one that has closed since then, returns the element that was chosen before. If that element
    /// can't be chosen any more, returns the one in the same list that is now nearest to its place, or else the panel's first element. Returns null
    /// if the ring hasn't been in this panel.
    /// </summary>
    public Element? FindInEarlierPanel(Element openPanel, Func<IEnumerable<Element>> getChoosableElements)
    {
        var index = departures.FindLastIndex(departure => departure.Panel == openPanel);
        if (index < 0) return null;
        var (element, position, list, _) = departures[index];
        departures.RemoveRange(index, departures.Count - index);
        var choosableElements = getChoosableElements().ToArray();
        if (choosableElements.Contains(element)) return element;
        // Outside a list, the button beside it may do something quite different, such as "Send home" on a patient's card.
        var neighbours = choosableElements.Where(other => list is not null && other.IsWithin(list));
        return FindNearest(neighbours, position) ?? choosableElements.FirstOrDefault();
    }

    /// <summary>
    /// If the same panel is still open, for example after its list was refilled, returns the element nearest to the last position of the focus
    /// ring. In a different panel, that position means nothing, so this returns the panel's first element.
    /// </summary>
    public Element? FindInPanel(Element openPanel, IEnumerable<Element> choosableElements) =>
        openPanel == lastOpenPanel ? FindNearest(choosableElements, lastPosition) : choosableElements.FirstOrDefault();

    /// <summary>
    /// Returns the element that was chosen before the ring entered the panel that has just closed. If that element can't be chosen any more,
    /// tries the ones that were chosen before earlier panels.
    /// </summary>
    /// <param name="scope">The popup that is still open. Elements beneath it can't be chosen yet.</param>
    public Element? FindElementBeforePanel(Element? scope, Predicate<Element> canBeChosen)
    {
        while (departures.Count > 0)
        {
            var before = departures[^1].Element;
            if (before.IsAlive() && scope is not null && !before.IsWithin(scope)) return null;
            departures.RemoveAt(departures.Count - 1);
            if (before.IsAlive() && canBeChosen(before)) return before;
        }
        return null;
    }

    /// <summary>
    /// When the chosen button has disappeared, for example because the player has collected the reward for a goal, returns the nearest button in
    /// the same list; null if there is none.
    /// </summary>
    public Element? FindNearestInSameList(IEnumerable<Element> buttons) =>
        FindList(LastElementOffMap) is { } list ? FindNearest(buttons.Where(button => button.IsWithin(list)), lastPosition) : null;

    static ScrollView? FindList(Element? element)
    {
        for (var above = element?.Parent; above is not null; above = above.Parent)
            if (above is ScrollView list) return list;
        return null;
    }

    /// <summary>
    /// Returns the element that is now at the ring's last position on the map, for example after a building has changed. Nearby elements aren't
    /// returned, because the player might then buy something by mistake.
    /// </summary>
    public Element? FindAtLastMapPosition(IEnumerable<Element> map) =>
        FindNearest(map, lastPositionOnMap) is { } nearest && nearest.Area.Contains(lastPositionOnMap) ? nearest : null;

    public static Element? FindNearest(IEnumerable<Element> elements, Vector2 lastPosition) =>
        elements.MinBy(element => Vector2.DistanceSquared(element.Area.Centre, lastPosition));
}
