using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>Finds positions on the screen where a speaker or a pointing hand covers as little as possible.</summary>
public static class OverlayPlacement
{
    const float Margin = 16, TopMargin = 88, Step = 48;

    // The cost of covering each kind of element, per unit of the covered area. The position with the lowest total cost is chosen.
    const float TargetCost = 300, PaidButtonCost = 100, ButtonCost = 4, TextCost = 2, PictureCost = 1;

    /// <param name="current">The current position. It is kept unless another one is clearly better.</param>
    /// <returns>The upper left corner of the best place.</returns>
    public static Vector2 FindPosition(Vector2 size, Vector2? current, IEnumerable<Rect> areasToKeepClear)
    {
        var costlyAreas = GetAreasToAvoid(out var isPopupOpen);
        foreach (var area in areasToKeepClear) costlyAreas.Add((area, TargetCost));
        // While a popup is open, covering an element costs more, so that the speaker moves further away and the popup stays readable.
        var weight = isPopupOpen ? 5 : 1;
        var screen = Engine.Current.Ui.CanvasSize;
        var preferred = new Vector2((screen.X - size.X) / 2, screen.Y - size.Y - 150);
        var best = Vector2.Zero;
        var lowestCost = float.MaxValue;
        foreach (var x in (ReadOnlySpan<float>)[preferred.X, Margin, screen.X - size.X - Margin, (Margin + preferred.X) / 2,
            (preferred.X + screen.X - size.X - Margin) / 2])
            for (var y = screen.Y - size.Y - Margin; y >= TopMargin; y -= Step) TryPosition(new Vector2(x, y), extraCost: 0);
        if (current is { } currentPosition && currentPosition == Vector2.Clamp(currentPosition, new Vector2(Margin), screen - size - new Vector2(Margin)))
            TryPosition(currentPosition, -size.X * size.Y * 0.12f - GetDistanceCost(currentPosition));
        return best;

        void TryPosition(Vector2 position, float extraCost)
        {
            var area = new Rect(position.X, position.Y, size.X, size.Y);
            var cost = extraCost + GetDistanceCost(position);
            foreach (var (other, unitCost) in costlyAreas) cost += GetOverlap(area, other) * unitCost * weight;
            if (cost < lowestCost)
            {
                best = position;
                lowestCost = cost;
            }
        }

        float GetDistanceCost(Vector2 position) => Vector2.Distance(position, preferred) * 24;
    }

    /// <summary>
    /// Returns how a hand can point at a target while covering as little as possible. A click on the hand reaches whatever is behind it, so the
    /// hand avoids buttons that cost diamonds.
    /// </summary>
    /// <param name="handSize">The length and width of the hand. At an angle of 0, the hand is below its fingertip.</param>
    /// <returns>The position of the fingertip relative to the centre of the target, and the angle of the hand in degrees.</returns>
    public static (Vector2 Tip, float Angle) FindHandPose(Rect target, float handSize)
    {
        const float Overlap = 14, TurnCost = 900;
        var costlyAreas = GetAreasToAvoid(out _);
        var screen = Engine.Current.Ui.CanvasSize;
        var best = (Vector2.Zero, 0f);
        var lowestCost = float.MaxValue;
        foreach (var angle in (ReadOnlySpan<float>)[0, -90, 90, 180])
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            var direction = new Vector2(-sin, cos);
            var tip = direction * MathF.Max(0, (MathF.Abs(direction.X) * target.Width + MathF.Abs(direction.Y) * target.Height) / 2 - Overlap);
            var area = Rect.CentredAt(target.Centre + tip + direction * handSize / 2, handSize * 0.8f, handSize * 0.8f);
            var cost = (angle == 0 ? 0 : TurnCost) + (area.Width * area.Height - GetOverlap(area, new Rect(0, 0, screen.X, screen.Y))) * TargetCost;
            foreach (var (other, unitCost) in costlyAreas) cost += GetOverlap(area, other) * unitCost;
            if (cost < lowestCost)
            {
                best = (tip, angle);
                lowestCost = cost;
            }
        }
        return best;
    }

    /// <summary>
    /// Returns the areas that should stay visible, and the cost of hiding them. If a popup is open, only popups count, because nothing behind
    /// them can be pressed or has to be read.
    /// </summary>
    static List<(Rect Area, float Cost)> GetAreasToAvoid(out bool isPopupOpen)
    {
        var ui = Engine.Current.Ui;
        var areas = new List<(Rect, float)>();
        isPopupOpen = UIController.Current?.isAnyPopupActive() == true;
        foreach (var layer in isPopupOpen ? (ReadOnlySpan<Element>)[ui.Popups] : [ui.WorldLayer, ui.Hud, ui.Popups]) CollectAreas(layer, areas);
        return areas;
    }

    static float GetOverlap(Rect one, Rect other) =>
        MathF.Max(0, MathF.Min(one.Right, other.Right) - MathF.Max(one.X, other.X))
            * MathF.Max(0, MathF.Min(one.Bottom, other.Bottom) - MathF.Max(one.Y, other.Y));

    static void CollectAreas(SceneObject parent, List<(Rect, float)> areas)
    {
        foreach (var child in parent.Children)
        {
            if (child is not Element { Active: true, Alpha: > 0.002f } element) continue;
            if (element.TakesFocus) areas.Add((element.Area, element is Button { HasMisclickProtection: true } ? PaidButtonCost : ButtonCost));
            else if (element is Label { Text.Length: > 0 }) areas.Add((element.Area, TextCost));
            else if (element is Picture or Icon) areas.Add((element.Area, PictureCost));
            // Include the children, because a button's label may be outside the button.
            CollectAreas(element, areas);
        }
    }
}
