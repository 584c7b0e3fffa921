using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The keyboard's way through the interface: Tab and the arrows choose an element, Enter presses it. The ring around the chosen
/// one shows from the first such key until the pointer is used again.
/// </summary>
public sealed class UiFocus
{
    static readonly Key[] Keys =
        [Key.Enter, Key.Space, Key.Left, Key.Right, Key.Up, Key.Down, Key.Backspace, Key.Delete, Key.Home, Key.End, Key.PageUp, Key.PageDown];

    readonly Ui ui;
    readonly Input input;
    Quad[] ring = [];

    internal UiFocus(Ui ui, Input input) => (this.ui, this.input) = (ui, input);

    /// <summary>The chosen element; null when there is none.</summary>
    public Element? Element { get => field.IsAlive() && field.IsActive ? field : null; private set; }

    public bool IsVisible { get; private set; }

    /// <summary>Whether the keys belong to the interface: text is being typed or an element was chosen by key.</summary>
    public bool TakesKeys => Element is Field || (IsVisible && Element is not null);

    readonly List<(Element Element, Action? Escape)> scopes = [];

    /// <summary>The keys stay within this element, as within the top popup; null for the whole interface.</summary>
    public Element? Scope
    {
        get
        {
            while (scopes.Count > 0 && !(scopes[^1].Element.IsAlive() && scopes[^1].Element.IsActive)) scopes.RemoveAt(scopes.Count - 1);
            return scopes.Count > 0 ? scopes[^1].Element : null;
        }
    }

    /// <summary>Raised before the keys look for the next element outside of popups: whoever has more to offer than the interface makes it ready.</summary>
    public event Action? Reaching;

    /// <summary>Where Tab begins while nothing is chosen, as in a panel that has just opened.</summary>
    public Element? Start { get => field.IsAlive() && field.IsActive ? field : null; set; }

    /// <summary>Keeps the keys within an element until it is left, switched off or destroyed.</summary>
    /// <param name="escape">What Escape does there, when it isn't left to the program.</param>
    public void Enter(Element scope, Action? escape = null)
    {
        Leave(scope);
        scopes.Add((scope, escape));
    }

    public void Leave(Element scope) => scopes.RemoveAll(known => known.Element == scope);

    /// <summary>Ends what is under way at the keys: typing, or a list that hangs open.</summary>
    /// <returns>False when there is nothing of the kind and Escape means something else.</returns>
    public bool Escape()
    {
        // Nothing was typed yet: whoever asked for it may close.
        if (Element is Field { Text.Length: > 0 }) { Set(null); return true; }
        if (Scope is null || scopes[^1].Escape is not { } escape) return false;
        escape();
        return true;
    }

    public void Set(Element? element)
    {
        var old = Element;
        if (old == element) return;
        Element = element;
        old?.OnFocused(false);
        element?.OnFocused(true);
        ui.LooksChanged();
    }

    /// <summary>What Enter does on an element, or on the first in it that keys can reach, wherever they are.</summary>
    public static void Press(Element element)
    {
        if (FirstIn(element) is { Answers: true } reached) reached.OnClicked();

        static Element? FirstIn(SceneObject at) =>
            at is Element { TakesFocus: true, IsActive: true } found ? found : at.Children.Select(FirstIn).FirstOrDefault(static found => found is not null);
    }

    internal void Pressed(Element? element)
    {
        if (IsVisible) ui.LooksChanged();
        IsVisible = false;
        Set(element is { TakesFocus: true } ? element : null);
    }

    internal void Step()
    {
        // While a popup opens neither it nor what lies beneath it is to be pressed.
        if (Scope is { IsInteractive: false }) return;
        // A popup has opened over the chosen element: the keys must not press what lies beneath it.
        if (Element is not null && Scope is { } scope && !Element.IsWithin(scope))
        {
            if (IsVisible && Reachable() is [var first, ..] all) Choose(all.Find(static element => !IsPaid(element)) ?? first); else Set(null);
        }
        if (Element is { } typed && input.Typed.Length > 0) typed.OnTyped(input.Typed);
        if (input.WasPressed(Key.Tab)) { Next(input.IsHeld(Key.Shift) ? -1 : 1); return; }
        foreach (var key in Keys)
        {
            if (!input.WasPressed(key) || Element is not { } element || !element.Answers || element.OnKey(key)) continue;
            if (!IsVisible) continue;
            if (key is Key.Enter or Key.Space) element.OnClicked();
            else if (Direction(key) is { } way) Move(element, way);
        }
    }

    /// <summary>Spends diamonds, by its colour. Whoever presses Enter once too often must not meet such a button first.</summary>
    static bool IsPaid(Element element) => element is Button { Look: { } look } && look == Theme.Violet;

    static Vector2? Direction(Key key) => key switch
    {
        Key.Left => -Vector2.UnitX,
        Key.Right => Vector2.UnitX,
        Key.Up => -Vector2.UnitY,
        Key.Down => Vector2.UnitY,
        _ => null,
    };

    void Next(int step)
    {
        var all = Reachable();
        if (all.Count == 0) return;
        var at = Element is null ? -1 : all.IndexOf(Element);
        if (at < 0 && Start is { } start)
        {
            if (all.Find(element => element.IsWithin(start)) is { } first) Choose(first);
            // Still sliding in: the next press finds it ready.
            if (Element is not null || !start.IsInteractive) return;
        }
        Choose(all[at < 0 ? (step > 0 ? 0 : all.Count - 1) : (at + step + all.Count) % all.Count]);
    }

    void Move(Element from, Vector2 way)
    {
        var start = from.Area.Centre;
        var best = Reachable().Where(other => other != from)
            .Select(other => (other, to: other.Area.Centre - start))
            .Where(found => Vector2.Dot(found.to, way) > MathF.Abs(found.to.X * way.Y - found.to.Y * way.X) * 0.5f)
            .OrderBy(found => Vector2.Dot(found.to, way) + 2 * MathF.Abs(found.to.X * way.Y - found.to.Y * way.X))
            .FirstOrDefault().other;
        if (best is not null) Choose(best);
    }

    void Choose(Element element)
    {
        IsVisible = true;
        Set(element);
        for (var above = element.Parent; above is not null; above = above.Parent) (above as ScrollView)?.Show(element);
        ui.LooksChanged();
    }

    List<Element> Reachable()
    {
        var found = new List<Element>();
        if (Scope is not null) Add(Scope);
        else
        {
            Listeners.Tell(Reaching);
            Add(ui.Hud);
            Add(ui.World);
        }
        return found;

        void Add(SceneObject at)
        {
            if (at is Element { IsActive: false } or Element { IsInteractive: false } or Element { Alpha: <= 0.002f }) return;
            if (at is Element { TakesFocus: true } element) found.Add(element);
            foreach (var child in at.Children) Add(child);
        }
    }

    internal void Draw(ScreenQuads screen, in Vector4 clip)
    {
        if (!IsVisible || Element is not { } element) return;
        screen.Painter.Begin();
        var area = element.Area.Inset(-7);
        var radius = MathF.Min(element is Button { IsRound: true } ? float.MaxValue : Theme.ButtonRadius + 7, area.Height / 2);
        // Seen on white sheets as well as on the meadow.
        screen.Painter.Box(area, new BoxStyle(Colour.Clear, radius, 7, Colour.White));
        screen.Painter.Box(area.Inset(1.5f), new BoxStyle(Colour.Clear, radius - 1.5f, 4, Theme.Orange.Face.Bottom));
        var made = screen.Painter.Quads;
        if (ring.Length < made.Length) ring = new Quad[made.Length];
        made.CopyTo(ring);
        screen.Add(ring.AsSpan(0, made.Length), Matrix3x2.Identity, 0, 1, false, clip);
    }
}
