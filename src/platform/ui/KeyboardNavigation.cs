using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Keyboard navigation: Tab and the arrow keys choose an element, Enter presses it, and M switches between the buttons and the map. A ring marks
/// the chosen element. When a panel opens, the ring moves into it, and when the panel closes, the ring returns.
/// </summary>
public sealed class KeyboardNavigation
{
    static readonly Key[] Keys =
        [Key.Enter, Key.Space, Key.Left, Key.Right, Key.Up, Key.Down, Key.Backspace, Key.Delete, Key.Home, Key.End, Key.PageUp, Key.PageDown,
            .. TextField.CommandKeys];

    readonly Ui ui;
    readonly Input input;
    Quad[] ring = [];

    internal KeyboardNavigation(Ui ui, Input input)
    {
        this.ui = ui;
        this.input = input;
    }

    public Element? Element { get => field.IsAlive() && field.IsActive ? field : null; private set; }

    public bool IsVisible { get; private set; }

    /// <summary>Whether the chosen element is covered or off the screen. While this is the case, it can't be pressed with the keyboard.</summary>
    bool isElementHidden;

    /// <summary>The list that the arrow keys have scrolled since the ring last moved; null if there is none.</summary>
    ScrollView? scrolledList;

    /// <summary>Whether key presses go to the interface. This is the case while a text field has the focus or a ring marks the chosen element.</summary>
    public bool TakesKeys => Element is TextField || (IsVisible && Element is not null && !isElementHidden);

    /// <summary>Whether the last press of an arrow key found nothing to choose. This is reset when no arrow key is held down any more.</summary>
    bool arrowFoundNothing;

    public bool CanArrowKeysMoveMap => Scope is null && (!TakesKeys || arrowFoundNothing);

    readonly List<(Element Element, Action? Escape)> scopes = [];

    /// <summary>The element that keyboard navigation is confined to, such as the top popup; null for the whole interface.</summary>
    public Element? Scope
    {
        get
        {
            while (scopes.Count > 0 && !(scopes[^1].Element.IsAlive() && scopes[^1].Element.IsActive)) scopes.RemoveAt(scopes.Count - 1);
            return scopes.Count > 0 ? scopes[^1].Element : null;
        }
    }

    /// <summary>
    /// Raised before the list of elements that can be chosen is put together, so that other code can add more elements. Not raised while there is
    /// a <see cref="Scope"/>.
    /// </summary>
    public event Action? CollectingElements;

    /// <summary>
    /// The last panel to be opened over the map, such as the drawer; null if there is none or it has been closed. If the focus ring is visible
    /// when a panel opens, it moves into the panel.
    /// </summary>
    public Element? MapPanel
    {
        get => field.IsAlive() && field.IsActive ? field : null;
        set
        {
            field = value;
            isMapPanelNew = true;
            mapPanelDeadline = Engine.Current.Clock.RealTime + MaxWaitSeconds;
        }
    }

    /// <summary>The maximum time, in seconds, that the focus ring waits if something still covers the first element of a new panel.</summary>
    const float MaxWaitSeconds = 1;

    bool isMapPanelNew;
    double mapPanelDeadline;

    readonly FocusHistory history = new();

    /// <summary>Whether the last chosen element was on the map or in a panel that belongs to something there.</summary>
    bool wasInWorldLayer;

    public Element? LastMapElement => history.LastMapElement;

    /// <summary>Confines keyboard navigation to an element until <see cref="RemoveScope"/> is called or the element is deactivated or destroyed.</summary>
    /// <param name="escape">Called when the player presses Escape; if null, Escape has its usual effect.</param>
    public void AddScope(Element scope, Action? escape = null)
    {
        RemoveScope(scope);
        history.ForgetPopup(scope);
        scopes.Add((scope, escape));
    }

    public void RemoveScope(Element scope) => scopes.RemoveAll(entry => entry.Element == scope);

    /// <summary>Ends whatever the keyboard is being used for, such as typing or an open list.</summary>
    /// <returns>False if Escape should do something else instead.</returns>
    public bool HandleEscape()
    {
        // If the field is empty, Escape should close whatever contains it instead.
        if (Element is TextField { Text.Length: > 0 })
        {
            // Leave the field and hide the ring. If the ring stayed visible, it would return to the field, and the next Escape would only leave
            // the field again.
            HideRing();
            return true;
        }
        if (Scope is null || scopes[^1].Escape is not { } escape) return false;
        escape();
        return true;
    }

    public void SetElement(Element? element)
    {
        var old = Element;
        if (old == element) return;
        // A popup may give the focus to a text field before the ring has entered the popup. The ring must still find its way back.
        if (IsVisible && old is not null && Scope is { } scope && element?.IsWithin(scope) == true && !old.IsWithin(scope)) history.RecordPanelEntry(old);
        Element = element;
        old?.OnFocused(hasFocus: false);
        element?.OnFocused(hasFocus: true);
        ui.InvalidateDrawing();
    }

    /// <summary>
    /// Presses an element as the Enter key would, even if it doesn't have the focus. If the element can't receive the focus, the first one in it
    /// that can is pressed.
    /// </summary>
    public static void Press(Element element)
    {
        if (FindFirstIn(element) is not { CanInteract: true } target) return;
        if (target is Button { IsTooSoonToPay: true }) PointerFeedback.ShowRefusal(target);
        else target.OnClicked();

        static Element? FindFirstIn(SceneObject at) =>
            at is Element { TakesFocus: true, IsActive: true } found ? found
            : at.Children.Select(FindFirstIn).FirstOrDefault(static found => found is not null);
    }

    internal void HandlePointerPress(Element? element)
    {
        // The click was caused by a key press, so the ring stays.
        if (IsVisible && input.IsClickedByKey) return;
        // Clicks have no effect while a popup is still opening, so they don't take the focus from the popup's text field either.
        if (Scope is { IsInteractive: false }) return;
        HideRing();
        SetElement(element is { TakesFocus: true } ? element : null);
    }

    /// <summary>Hides the ring, so that no element is chosen any more, for example when something else needs the keys.</summary>
    public void HideRing() => HideRing(reappearsAtMapCentre: false);

    void HideRing(bool reappearsAtMapCentre)
    {
        if (IsVisible) ui.InvalidateDrawing();
        IsVisible = isElementHidden = false;
        history.Clear(reappearsAtMapCentre);
        SetElement(null);
    }

    internal void Step()
    {
        if (!input.IsHeld(Key.Up) && !input.IsHeld(Key.Down) && !input.IsHeld(Key.Left) && !input.IsHeld(Key.Right)) arrowFoundNothing = false;
        if (input.TypedText.Length > 0 && Element is { } focusedElement
            && (Scope is null || focusedElement.IsWithin(Scope))) focusedElement.OnTyped(input.TypedText);
        if (Scope is { IsInteractive: false } openingPopup)
        {
            // Neither the popup nor anything beneath it can be pressed yet. Only text can be entered, because players may already know what to type.
            if (Element is TextField field && field.IsWithin(openingPopup))
                foreach (var key in Keys)
                    if (key != Key.Enter && input.WasPressedOrRepeated(key)) field.OnKey(key);
            return;
        }
        if (IsVisible) UpdateRing();
        else if (Element is not null && Scope is { } scope && !Element.IsWithin(scope)) SetElement(null);
        // If a key is pressed twice by accident, the second press must not close the panel that the first one has opened.
        if (IsVisible && isMapPanelNew && Scope is null && MapPanel is { } openingPanel && !CanRingEnter(openingPanel)) return;
        if (input.WasPressed(Key.Tab)) { MoveRingToNext(input.IsHeld(Key.Shift) ? -1 : 1); return; }
        if (input.WasPressed(Key.M) && Element is not TextField && Scope is null) { SwitchBetweenButtonsAndMap(); return; }
        // In a popup, the arrow keys have no other use, so pressing any of them makes the ring appear.
        if (Element is null && Scope is not null && WasArrowPressed) { ShowRing(); return; }
        foreach (var key in Keys)
        {
            // Keys that are held down in a text field repeat. Enter doesn't, because the player may still be holding it after opening the field.
            if (!(Element is TextField && key != Key.Enter ? input.WasPressedOrRepeated(key) : input.WasPressed(key)) || isElementHidden) continue;
            if (Element is not { } element || !element.CanInteract || element.OnKey(key)) continue;
            if (!IsVisible) continue;
            if (key is Key.Enter or Key.Space)
            {
                // The player can't see what would be pressed.
                if (IsScrolledAway(element)) ReturnRingTo(element); else Press(element);
            }
            else if (GetDirection(key) is { } direction) MoveRingInDirection(element, direction);
        }
    }

    bool WasArrowPressed => input.WasPressed(Key.Left) || input.WasPressed(Key.Right) || input.WasPressed(Key.Up) || input.WasPressed(Key.Down);

    // Where the ring is -----------------------------------------------------------------------------------------------

    void UpdateRing()
    {
        var panel = Scope ?? (isMapPanelNew ? MapPanel : null);
        if (panel is not null && Element is { } chosen && !chosen.IsWithin(panel) && CanRingEnter(panel))
        {
            // The keys must not press anything beneath a popup.
            if (panel == Scope) SetElement(null);
            if (FindInEarlierPanel(panel) is { } earlier) ReturnRingTo(earlier);
            else if (ShowRing(panel) || panel == Scope) history.RecordPanelEntry(chosen);
            if (panel == MapPanel) isMapPanelNew = false;
        }
        if (Element is null) RestoreRing();
        if (Element is not { } element) return;
        var wasCovered = isElementHidden;
        isElementHidden = IsHidden(element);
        if (isElementHidden != wasCovered) ui.InvalidateDrawing();
        var position = element.Area.Centre;
        history.RecordPosition(position, IsOnMap(element), Scope ?? MapPanel);
        wasInWorldLayer = element.IsWithin(ui.WorldLayer);
        if (element.IsWithin(ui.WorldLayer) && !ui.IsInView(position)) HideRing(reappearsAtMapCentre: true);
    }

    /// <summary>
    /// Shows the ring if it isn't visible yet. It appears in the open popup or panel, or if there is none, on the main screen or the map.
    /// </summary>
    /// <returns>Whether the ring has appeared.</returns>
    public bool ShowRing()
    {
        var panel = Scope ?? MapPanel;
        if (IsVisible || panel is not null && !CanRingEnter(panel)) return false;
        var first = panel is null && history.ReappearsAtMapCentre ? FindElementNearMapCentre(GetFocusableElements()) : null;
        if ((first ?? GetAutoFocusCandidates(panel ?? ui.Hud).FirstOrDefault()) is not { } found) return false;
        if (panel == MapPanel) isMapPanelNew = false;
        ReturnRingTo(found);
        return true;
    }

    /// <summary>
    /// Whether the panel is ready for the ring that marks the chosen element. The panel must have finished opening. If it is
    /// <see cref="MapPanel"/>, its first element must also be visible, unless <see cref="MaxWaitSeconds"/> have passed.
    /// </summary>
    bool CanRingEnter(Element panel) => panel.IsInteractive && (panel != MapPanel || Engine.Current.Clock.RealTime >= mapPanelDeadline
        || GetAutoFocusCandidates(panel, includeHidden: true).FirstOrDefault() is not { } first || !IsHidden(first));

    bool ShowRing(Element panel)
    {
        if (GetAutoFocusCandidates(panel).FirstOrDefault() is not { } first) return false;
        MoveRingTo(first);
        return true;
    }

    /// <summary>
    /// Returns the elements in a panel that can be chosen, except expensive buttons, because pressing Enter once too often must not cost
    /// anything. If the panel has opened a list further down, for example at the coins in the shop, the elements above come last, because the
    /// list would scroll back to them.
    /// </summary>
    IEnumerable<Element> GetAutoFocusCandidates(Element panel, bool includeHidden = false) =>
        GetFocusableElements(includeHidden).Where(element => element.IsWithin(panel) && !HasMisclickProtection(element)).OrderBy(IsAboveVisibleRows);

    /// <summary>Whether a list has been scrolled past the beginning of the element.</summary>
    static bool IsAboveVisibleRows(Element element)
    {
        for (var above = element.Parent; above is not null; above = above.Parent)
            if (above is ScrollView { ScrollPosition: > 0 } list
                && (list.IsHorizontal ? element.Area.X < list.Area.X : element.Area.Y < list.Area.Y)) return true;
        return false;
    }

    /// <summary>Called when the chosen element is gone. Moves the ring to a suitable substitute. If there is none, no element is chosen any more.</summary>
    void RestoreRing()
    {
        var next = (Scope ?? MapPanel) is { } panel && !(panel == MapPanel && isMapPanelNew)
            ? FindInEarlierPanel(panel) ?? history.FindInPanel(panel, GetAutoFocusCandidates(panel, includeHidden: isElementHidden)) : null;
        next ??= history.FindElementBeforePanel(Scope, before => before.CanInteract && !HasMisclickProtection(before) && !IsHidden(before));
        if (next is null && Scope is null) next = history.WasOnMap ? history.FindAtLastMapPosition(GetFocusableElements().Where(IsOnMap))
            : history.FindNearestInSameList(GetAutoFocusCandidates(ui.Hud));
        if (next is not null) ReturnRingTo(next);
        else if (Scope is null) HideRing(history.WasOnMap || wasInWorldLayer);
    }

    /// <summary>
    /// Returns the element to which the ring returns when another panel over this one closes. That other panel may still cover it for a moment.
    /// </summary>
    Element? FindInEarlierPanel(Element panel) => history.FindInEarlierPanel(panel, () => GetAutoFocusCandidates(panel, includeHidden: true));

    /// <summary>
    /// Moves the ring to an element. The second half of a double press is ignored, because it would press this element and might buy something.
    /// </summary>
    void ReturnRingTo(Element element)
    {
        MoveRingTo(element);
        input.IgnoreNextDoubleClick();
    }

    /// <summary>
    /// Whether the middle of the element is off the screen or covered by another element. Elements that are merely scrolled out of view in a list
    /// don't count as hidden.
    /// </summary>
    bool IsHidden(Element element)
    {
        var outermost = element;
        for (var above = element.Parent; above is not null; above = above.Parent)
            if (above is ScrollView list) outermost = list;
        return !ui.IsInView(outermost.Area.Centre) || ui.FindCoveringElement(outermost) is { } cover && !outermost.IsWithin(cover);
    }

    // Moving the ring ----------------------------------------------------------------------------------------------------

    static bool HasMisclickProtection(Element element) => element is Button { HasMisclickProtection: true };

    static Vector2? GetDirection(Key key) => key switch
    {
        Key.Left => -Vector2.UnitX,
        Key.Right => Vector2.UnitX,
        Key.Up => -Vector2.UnitY,
        Key.Down => Vector2.UnitY,
        _ => null,
    };

    void MoveRingToNext(int step)
    {
        var elements = GetFocusableElements();
        if (elements.Count == 0) return;
        var index = Element is null ? -1 : elements.IndexOf(Element);
        if (MapPanel is { } panel && (index < 0 || isMapPanelNew))
        {
            // The ring can't move into the panel yet, so this press does nothing.
            if (!CanRingEnter(panel)) return;
            isMapPanelNew = false;
            if (elements.Find(element => element.IsWithin(panel)) is { } first) { MoveRingTo(first); return; }
        }
        if (index < 0 && history.ReappearsAtMapCentre && FindElementNearMapCentre(elements) is { } middle) MoveRingTo(middle);
        else MoveRingTo(elements[index < 0 ? (step > 0 ? 0 : elements.Count - 1) : (index + step + elements.Count) % elements.Count]);
    }

    void SwitchBetweenButtonsAndMap()
    {
        var elements = GetFocusableElements();
        var target = Element is { } current && IsOnMap(current)
            ? elements.Find(element => element == history.LastElementOffMap) ?? elements.Find(element => !IsOnMap(element))
            : elements.Find(element => element == history.LastMapElement) ?? FindElementNearMapCentre(elements);
        if (target is not null) MoveRingTo(target);
    }

    /// <summary>Whether the element is on the map, and not in a panel over it.</summary>
    bool IsOnMap(Element element) => element.IsWithin(ui.WorldLayer) && !IsInMapPanel(element);

    bool IsInMapPanel(Element element) => MapPanel is { } panel && element.IsWithin(panel);

    Element? FindElementNearMapCentre(List<Element> elements) => FocusHistory.FindNearest(elements.Where(IsOnMap), ui.CanvasSize / 2);

    /// <summary>
    /// Moves the ring to the next element in the direction of an arrow key, but never out of a panel or off the map. Buttons in the same row or
    /// column of the main screen come before whatever is on the map between them. If there is no such element, the arrow keys scroll a list in
    /// the open popup. If no popup is open, they may move the map.
    /// </summary>
    void MoveRingInDirection(Element from, Vector2 direction)
    {
        var start = from.Area.Centre;
        var container = MapPanel is { } panel && from.IsWithin(panel) ? panel : from.IsWithin(ui.WorldLayer) ? ui.WorldLayer : null;
        var row = container is null && from.IsWithin(ui.Hud) ? FindOutermostRow(from) : null;
        var best = GetFocusableElements().Where(other => other != from && (container is null || other.IsWithin(container)))
            .Select(other => (other, to: other.Area.Centre - start))
            .Where(found => Vector2.Dot(found.to, direction) > MathF.Abs(found.to.X * direction.Y - found.to.Y * direction.X) * 0.5f)
            .OrderBy(found => row is null || !found.other.IsWithin(row))
            .ThenBy(found => Vector2.Dot(found.to, direction) + 2 * MathF.Abs(found.to.X * direction.Y - found.to.Y * direction.X))
            .FirstOrDefault().other;
        arrowFoundNothing = best is null;
        if (best is not null) MoveRingTo(best);
        else if (Scope is { } popup && FindScrollableList(popup, direction) is { } list)
        {
            scrolledList = list;
            list.ScrollTo(list.ScrollPosition + Vector2.Dot(list.Area.Size, direction) / 2);
        }
    }

    /// <summary>Whether the arrow keys have scrolled the chosen element out of view.</summary>
    bool IsScrolledAway(Element element) => scrolledList is { } list && element.IsWithin(list) && !list.Area.Contains(element.Area.Centre);

    /// <summary>
    /// Returns the first list in a popup that can be scrolled further in the direction of an arrow key. Its rows may have no buttons, so the ring
    /// can't scroll it.
    /// </summary>
    static ScrollView? FindScrollableList(SceneObject at, Vector2 direction)
    {
        if (at is Element { IsActive: false }) return null;
        if (at is ScrollView { IsLocked: false } list && (list.IsHorizontal ? direction.X : direction.Y) is var distance
            && (distance < 0 && list.ScrollPosition > 0 || distance > 0 && list.ScrollPosition < list.ScrollRange)) return list;
        return at.Children.Select(child => FindScrollableList(child, direction)).FirstOrDefault(static found => found is not null);
    }

    /// <summary>Returns the largest row or column of elements that contains this one; null if there is none.</summary>
    static Element? FindOutermostRow(Element element)
    {
        Element? row = null;
        for (var above = element.Parent; above is not null; above = above.Parent)
            if (above is Element { Layout: not null } found) row = found;
        return row;
    }

    void MoveRingTo(Element element)
    {
        IsVisible = true;
        isElementHidden = false;
        scrolledList = null;
        history.RecordFocusedElement(element, IsOnMap(element), isInPanel: Scope is not null || IsInMapPanel(element));
        SetElement(element);
        for (var above = element.Parent; above is not null; above = above.Parent) (above as ScrollView)?.ScrollIntoView(element);
        ui.InvalidateDrawing();
    }

    List<Element> GetFocusableElements(bool includeHidden = false)
    {
        var found = new List<Element>();
        if (Scope is null) Listeners.Notify(CollectingElements);
        // A list may add and reorder its rows when it is laid out, which must not happen while they are being enumerated.
        ui.LayOut();
        if (Scope is not null) Add(Scope);
        else
        {
            Add(ui.Hud);
            Add(ui.WorldLayer);
        }
        return found;

        void Add(SceneObject at)
        {
            if (at is Element { IsActive: false } or Element { IsInteractive: false } or Element { Alpha: <= 0.002f }) return;
            if (at is Element { TakesFocus: true } element && (includeHidden || element == Element || !IsHidden(element))) found.Add(element);
            var first = found.Count;
            foreach (var child in at.Children) Add(child);
            if (at == Scope || at == MapPanel) SortFrom(first);
        }

        // The panel's main element comes first, and expensive buttons come last.
        void SortFrom(int first)
        {
            var inside = found.Skip(first).OrderBy(static element => HasMisclickProtection(element) ? 2 : element.IsDefaultFocus ? 0 : 1).ToArray();
            found.RemoveRange(first, inside.Length);
            found.AddRange(inside);
        }
    }

    internal void Draw(ScreenQuads screen, in Vector4 clip)
    {
        if (!IsVisible || isElementHidden || Element is not { } element || IsScrolledAway(element)) return;
        screen.Painter.Reset();
        var area = element.Area.Inset(-7);
        var radius = MathF.Min(element is Button { IsRound: true } ? float.MaxValue : Theme.ButtonRadius + 7, area.Height / 2);
        // The ring is orange and white, so that it can be seen on any background.
        screen.Painter.Box(area, new BoxStyle(Colour.Clear, radius, Border: 7, Colour.White));
        screen.Painter.Box(area.Inset(1.5f), new BoxStyle(Colour.Clear, radius - 1.5f, Border: 4, Theme.Orange.Face.Bottom));
        var paintedQuads = screen.Painter.Quads;
        if (ring.Length < paintedQuads.Length) ring = new Quad[paintedQuads.Length];
        paintedQuads.CopyTo(ring);
        screen.Add(ring.AsSpan(0, paintedQuads.Length), Matrix3x2.Identity, baseline: 0, alpha: 1, grey: false, clip);
    }
}
