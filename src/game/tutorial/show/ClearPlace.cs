using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>Finds positions on the screen where a speaker or a pointing hand covers as little as possible.</summary>
public static class ClearPlace
{
    const float Margin = 16, Below = 88, Step = 48;

    // The cost of covering each kind of element, per unit of its area. The position with the lowest total cost is chosen.
    const float Marked = 300, Dear = 100, Pressed = 4, Read = 2, Seen = 1;

    /// <param name="now">The current position. It is kept unless another one is clearly better.</param>
    /// <returns>The upper left corner of the place.</returns>
    public static Vector2 For(Vector2 size, Vector2? now, IEnumerable<Rect> marked)
    {
        var hidden = Seeable(out var isPopup);
        foreach (var area in marked) hidden.Add((area, Marked));
        // While a popup is open, hiding anything costs more, so that the speaker moves further away and the popup stays readable.
        var weight = isPopup ? 5 : 1;
        var screen = Engine.Current.Ui.CanvasSize;
        var (home, best, least) = (new Vector2((screen.X - size.X) / 2, screen.Y - size.Y - 150), Vector2.Zero, float.MaxValue);
        foreach (var x in (ReadOnlySpan<float>)[home.X, Margin, screen.X - size.X - Margin, (Margin + home.X) / 2, (home.X + screen.X - size.X - Margin) / 2])
            for (var y = screen.Y - size.Y - Margin; y >= Below; y -= Step) Try(new Vector2(x, y), 0);
        if (now is { } here && here == Vector2.Clamp(here, new Vector2(Margin), screen - size - new Vector2(Margin)))
            Try(here, -size.X * size.Y * 0.12f - FromHome(here));
        return best;

        void Try(Vector2 at, float more)
        {
            var (area, cost) = (new Rect(at.X, at.Y, size.X, size.Y), more + FromHome(at));
            foreach (var (other, each) in hidden) cost += Shared(area, other) * each * weight;
            if (cost < least) (best, least) = (at, cost);
        }

        float FromHome(Vector2 at) => Vector2.Distance(at, home) * 24;
    }

    /// <summary>
    /// Returns how a hand can point at a target while covering as little as possible. A click on the hand reaches whatever is behind it, so the
    /// hand avoids buttons that cost diamonds.
    /// </summary>
    /// <param name="hand">The length and width of the hand. At an angle of 0, the hand is below its fingertip.</param>
    /// <returns>The position of the fingertip relative to the centre of the target, and the angle of the hand in degrees.</returns>
    public static (Vector2 Tip, float Turn) ForHand(Rect touched, float hand)
    {
        const float Within = 14, Turned = 900;
        var (hidden, screen) = (Seeable(out _), Engine.Current.Ui.CanvasSize);
        var (best, least) = ((Vector2.Zero, 0f), float.MaxValue);
        foreach (var turn in (ReadOnlySpan<float>)[0, -90, 90, 180])
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
            var way = new Vector2(-sin, cos);
            var tip = way * MathF.Max(0, (MathF.Abs(way.X) * touched.Width + MathF.Abs(way.Y) * touched.Height) / 2 - Within);
            var area = Rect.Around(touched.Centre + tip + way * hand / 2, hand * 0.8f, hand * 0.8f);
            var cost = (turn == 0 ? 0 : Turned) + (area.Width * area.Height - Shared(area, new Rect(0, 0, screen.X, screen.Y))) * Marked;
            foreach (var (other, each) in hidden) cost += Shared(area, other) * each;
            if (cost < least) (best, least) = ((tip, turn), cost);
        }
        return best;
    }

    /// <summary>
    /// Returns the areas that should stay visible, and the cost of hiding them. If a popup is open, only popups count, because nothing behind
    /// them can be pressed or has to be read.
    /// </summary>
    static List<(Rect Area, float Cost)> Seeable(out bool isPopup)
    {
        var (ui, hidden) = (Engine.Current.Ui, new List<(Rect, float)>());
        isPopup = UIController.Current?.isAnyPopupActive() == true;
        foreach (var layer in isPopup ? (ReadOnlySpan<Element>)[ui.Popups] : [ui.World, ui.Hud, ui.Popups]) Gather(layer, hidden);
        return hidden;
    }

    static float Shared(Rect one, Rect other) =>
        MathF.Max(0, MathF.Min(one.Right, other.Right) - MathF.Max(one.X, other.X))
            * MathF.Max(0, MathF.Min(one.Bottom, other.Bottom) - MathF.Max(one.Y, other.Y));

    static void Gather(SceneObject at, List<(Rect, float)> hidden)
    {
        foreach (var child in at.Children)
        {
            if (child is not Element { Active: true, Alpha: > 0.002f } element) continue;
            if (element.TakesFocus) hidden.Add((element.Area, element is Button { IsDear: true } ? Dear : Pressed));
            else if (element is Label { Text.Length: > 0 }) hidden.Add((element.Area, Read));
            else if (element is Picture or Icon) hidden.Add((element.Area, Seen));
            // Include the children, because a button's label may be outside the button.
            Gather(element, hidden);
        }
    }
}
