using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>A speech bubble over a person or a car. If possible, it doesn't cover any badges or buttons on the map.</summary>
public sealed class SpeechCloud
{
    const float MaxWidth = 216, MinWidth = 96, Margin = 14, TipSize = 13;

    /// <summary>
    /// The minimum distance from the speaker's head to the lower edge of the screen. If the head is lower, the speech bubble is hidden, because
    /// the player couldn't see who is speaking.
    /// </summary>
    const float HeadMargin = 36;

    /// <summary>The minimum distance between the speech bubble's tip and its lower corners, as a fraction of its width.</summary>
    const float TipMargin = 0.12f;

    static readonly PanelStyle BubbleStyle = Theme.Bubble with { Radius = 18, ShadowBlur = 12, ShadowDrop = 5, LowerEdgeHeight = 3 };

    /// <summary>How far beside or above the head a small speech bubble is shown if its usual position isn't free.</summary>
    const float SideShift = 27, TopShift = 54;

    /// <summary>The size of a small speech bubble on the screen, and the size for which its outline was designed.</summary>
    static readonly Vector2 smallSize = new(32, 26), designSize = new(42, 34);

    // The possible pivots of a small speech bubble, as fractions of its size. Each one puts the bubble in a different position near the speaker's head.
    static readonly Vector2[] smallPivots =
        [new(0.5f, 1), new(-SideShift / smallSize.X, 0.9f), new(1 + SideShift / smallSize.X, 0.9f), new(0.5f, 1 + TopShift / smallSize.Y)];

    readonly Element root;

    SpeechCloud(Element root)
    {
        this.root = root;
        root.SiblingIndex = 0;
        // The signs of sleeping doctors are only pictures, so speech bubbles may cover them. Moving the last one first keeps their order.
        foreach (var picture in root.Parent!.Children.OfType<PaintedElement>().Reverse()) picture.SiblingIndex = 0;
        root.Animate(Durations.Appear, t => root.Zoom = t, Ease.OutBack, channel: nameof(Element.Zoom));
    }

    /// <summary>Creates a small speech bubble, which shows that the person has something to say.</summary>
    public static SpeechCloud CreateSmall(BasePatientAI person, bool isThankful, Action tapped)
    {
        var layer = Engine.Current.Ui.WorldLayer;
        var number = 1;
        while (layer.Find($"Cloud {number}") is not null) number++;
        var root = new Button($"Cloud {number}", layer) { Size = smallSize, Clicked = tapped, FollowedPoint = () => GetHeadPosition(person) };
        new PaintedElement("Puffs", root, isThankful ? PaintThankful : PaintThoughtful).Fill();
        AvoidOverlaps(root, smallPivots);
        return new SpeechCloud(root);
    }

    public static SpeechCloud CreateBig(BasePatientAI person, string words, Action tapped) => CreateBig(() => GetHeadPosition(person), person.sprites?.FullName ?? "", words, tapped);

    public static SpeechCloud CreateBig(Func<Vector3> getHeadPosition, string name, string words, Action? tapped)
    {
        var root = tapped is null ? new Element("Speech", Engine.Current.Ui.WorldLayer) : new Button("Speech", Engine.Current.Ui.WorldLayer) { Clicked = tapped };
        root.FollowedPoint = getHeadPosition;
        var face = new Panel("Face", root, BubbleStyle) { BlocksPointer = false }.Fill();
        var text = new Label("Words", root, Theme.Body(16)) { Text = words, Wraps = true };
        var title = new Label("Name", root, Theme.Bold(Theme.MinTextSize, Theme.Blue.Outline)) { Text = name };
        var textSize = text.Measure(MaxWidth);
        var nameSize = name.Length > 0 ? title.Measure(MaxWidth) : default;
        var width = Math.Clamp(MathF.Max(textSize.X, nameSize.X) + 2, MinWidth, MaxWidth);
        root.Size = new Vector2(width + 2 * Margin, textSize.Y + nameSize.Y + 2 * Margin - 4);
        title.Fill(Margin, Margin - 3, Margin, root.Size.Y - Margin + 3 - nameSize.Y);
        text.Fill(Margin, Margin - 3 + nameSize.Y, Margin, Margin - 2);
        root.Offset = new Vector2(0, -TipSize);
        AvoidOverlaps(root, [new(0.5f, 1), new(0.16f, 1), new(0.84f, 1)]);
        var tip = new PaintedElement("Tip", face, (painter, size) => PaintTip(painter, size, root.Pivot.X)).Fill();
        var wasVisible = true;
        Engine.Current.Ui.PositionsUpdating += StayInView;
        return new SpeechCloud(root);

        // Keeps the speech bubble within the screen, or hides it if necessary.
        void StayInView()
        {
            var ui = Engine.Current.Ui;
            if (!root.IsAlive())
            {
                ui.PositionsUpdating -= StayInView;
                return;
            }
            // Move the speech bubble sideways if it would otherwise cover the buttons at the sides of the screen.
            var head = ui.WorldToCanvas(getHeadPosition());
            var size = root.Size;
            var hub = UIController.Current!;
            var limits = hub.hoverLimits;
            var pivotX = Math.Clamp(
                Math.Clamp(root.Pivot.X, MathF.Min((head.X + size.X - limits.Right) / size.X, 1), MathF.Max((head.X - limits.X) / size.X, 0)),
                TipMargin, 1 - TipMargin);
            if (MathF.Abs(pivotX - root.Pivot.X) >= 0.002f)
            {
                root.Pivot = root.Pivot with { X = pivotX };
                tip.Refresh();
            }
            var corner = head + root.Offset - root.Pivot * size;
            // If buttons or other elements of the main screen cover a part of the speech bubble, the bubble is hidden, because half a remark
            // would be confusing. It stays visible if the player has tapped the person to hear it.
            var isVisible = head.X > 0 && head.X < ui.CanvasSize.X && head.Y < ui.CanvasSize.Y - HeadMargin && head.Y > size.Y * 0.7f
                && (tapped is not null || !hub.MainScreen.Covers(new Rect(corner.X, corner.Y, size.X, size.Y).Inset(Margin)));
            if (isVisible == wasVisible || !root.IsInteractive) return;
            wasVisible = isVisible;
            AnimateZoom(root, to: isVisible ? 1 : 0);
        }
    }

    static void AnimateZoom(Element root, float to)
    {
        var from = root.Zoom;
        root.Animate(Durations.PopupOut, t => root.Zoom = float.Lerp(from, to, t), channel: nameof(Element.Zoom));
    }

    public void Close()
    {
        if (!root.IsAlive()) return;
        root.IsInteractive = false;
        AnimateZoom(root, to: 0);
        root.DestroyAfter(Durations.PopupOut);
    }

    static Vector3 GetHeadPosition(BasePatientAI person)
    {
        if (!person.IsAlive() || person.anim is not { } body) return default;
        var height = body.Animation.Contains("BED_", StringComparison.Ordinal) ? 0.75f : 1.12f * body.Look.Scale;
        return person.Object.WorldPosition + new Vector3(0, height, 0);
    }

    /// <summary>Chooses the position where the speech bubble covers the fewest badges and buttons, and preferably stays within the screen.</summary>
    static void AvoidOverlaps(Element cloud, ReadOnlySpan<Vector2> pivots)
    {
        var ui = Engine.Current.Ui;
        var best = pivots[0];
        var fewestOverlaps = int.MaxValue;
        var point = ui.WorldToCanvas(cloud.FollowedPoint!()) + cloud.Offset;
        var limits = UIController.Current?.hoverLimits ?? default;
        foreach (var pivot in pivots)
        {
            var corner = point - pivot * cloud.Size;
            var area = new Rect(corner.X, corner.Y, cloud.Size.X, cloud.Size.Y);
            var overlaps = area.X < limits.X || area.Right > limits.Right ? 1 : 0;
            foreach (var other in ui.WorldLayer.Children)
                if (other != cloud && other is Element { Active: true } element && element.Area.Overlaps(area)) overlaps += 2;
            if (overlaps < fewestOverlaps)
            {
                best = pivot;
                fewestOverlaps = overlaps;
            }
        }
        cloud.Pivot = best;
    }

    // Painting ------------------------------------------------------------------------------------------------------------

    static void PaintThoughtful(Painter painter, Vector2 size)
    {
        using var shrunk = painter.ScaleAndRotate(default, size.X / designSize.X);
        PaintPuffs(painter);
        for (var i = -1; i <= 1; i++) painter.Box(Rect.CentredAt(21 + i * 8, 13.5f, 5, 5), new BoxStyle(Theme.Blue.Outline, Radius: 2.5f));
    }

    static void PaintThankful(Painter painter, Vector2 size)
    {
        using var shrunk = painter.ScaleAndRotate(default, size.X / designSize.X);
        PaintPuffs(painter);
        painter.Icon(WardIcons.Heart, new Vector2(21, 14), size: 17);
    }

    static void PaintPuffs(Painter painter)
    {
        ReadOnlySpan<(float X, float Y, float Radius)> puffs = [(12, 15, 9), (30, 15, 9), (21, 11, 10.5f), (21, 18, 9), (17, 28.5f, 3.2f), (14, 33, 1.8f)];
        foreach (var (x, y, radius) in puffs)
            painter.Box(Rect.CentredAt(x, y + 1, 2 * radius + 5, 2 * radius + 5), new BoxStyle(Theme.Bubble.LowerEdgeColour, radius + 2.5f));
        foreach (var (x, y, radius) in puffs) painter.Box(Rect.CentredAt(x, y, 2 * radius, 2 * radius), new BoxStyle(Colour.White, radius));
    }

    static void PaintTip(Painter painter, Vector2 size, float fraction)
    {
        var point = new Vector2(size.X * fraction, size.Y - 2);
        using (painter.Clip(new Rect(point.X - 20, size.Y - 3, 40, 24)))
        using (painter.ScaleAndRotate(point, scale: 1, degrees: 45)) painter.Box(Rect.CentredAt(point, 19, 19),
            new BoxStyle(Theme.Bubble.Face.Top, Radius: 4, Border: 3, Theme.EdgeColour));
    }
}
