using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>A button with a coloured face and a thick lower edge. The face sinks while it is pressed.</summary>
public class Button : Element
{
    float pressDepth;
    bool isHovered;

    public Button(string name, SceneObject? parent = null, ButtonColours? colours = null) : base(name, parent)
    {
        Colours = colours ?? Theme.Blue;
        BlocksPointer = true;
    }

    /// <summary>
    /// Called when the button is tapped, unless it is disabled. This isn't an event, because a screen that sets it each time it opens would then
    /// add another handler each time.
    /// </summary>
    public Action? Clicked { get; set; }

    /// <summary>Callbacks that are called in order, before <see cref="Clicked"/>.</summary>
    public List<Action> Listeners { get; } = [];

    /// <summary>Called when the button is tapped while it is disabled, usually to explain why it is disabled.</summary>
    public Action? ClickedWhileDisabled { get; set; }

    /// <summary>
    /// Whether a press by mistake would cost something valuable, such as diamonds. In a panel, Tab reaches such buttons last, and the keyboard
    /// focus never moves to them automatically.
    /// </summary>
    public bool HasMisclickProtection { get; set { if (field == value) return; field = value; BeginReactionTimeIfProtected(); } }

    /// <summary>
    /// Identifies what a press buys; null if the button's text is enough for that. If it changes while an expensive button is pressed, the click
    /// is refused.
    /// </summary>
    public object? Offer { get; set { if (Equals(field, value)) return; field = value; BeginReactionTimeIfProtected(); } }

    public bool IsDisabled { get; set { if (field == value) return; field = value; Repaint(); } }

    /// <summary>Whether a tap sounds as if the button were disabled, although it works.</summary>
    public bool SoundsDisabled { get; set; }

    /// <summary>The colours of the button; null if it is only an invisible area to tap.</summary>
    public ButtonColours? Colours { get; set => SetAndRepaint(ref field, value); }
    public string Text { get; set => SetAndRepaint(ref field, value ?? ""); } = "";
    public float TextSize { get; set => SetAndRepaint(ref field, value); } = Theme.ButtonTextSize;

    /// <inheritdoc cref="Label.TextScale"/>
    public float TextScale { get; private set; } = 1;

    /// <summary>The icon, which is to the right of the text, or in the centre if there is no text.</summary>
    public IconArt? Icon { get; set => SetAndRepaint(ref field, value); }

    /// <summary>The size of the icon; 0 to derive it from the size of the text or of the button.</summary>
    public float IconSize { get; set => SetAndRepaint(ref field, value); }

    /// <summary>Whether the button is a disc with a white rim.</summary>
    public bool IsRound { get; set => SetAndRepaint(ref field, value); }

    // A button that lets the pointer through is only a picture of a button, so it can't be pressed or chosen.
    protected internal override bool TakesPointer => BlocksPointer;
    public override bool TakesFocus => BlocksPointer;
    protected internal override bool RespondsToPointer => true;

    /// <summary>How far the button has sunk, from 0 at rest to 1 while it is pressed.</summary>
    public float PressDepth { get => pressDepth; set => SetAndRepaint(ref pressDepth, value); }

    /// <summary>What the button offered when the press began; null if <see cref="IsTooSoonToPay"/> was true then.</summary>
    object? pressedOffer;

    internal override bool IsClickOutdated => HasMisclickProtection && !Equals(pressedOffer, Offer ?? Text);

    protected override void OnActiveChanged()
    {
        base.OnActiveChanged();
        BeginReactionTimeIfProtected();
    }

    /// <summary>Prevents the second half of a double click from buying something that has only just appeared.</summary>
    void BeginReactionTimeIfProtected()
    {
        if (HasMisclickProtection && IsActive) Engine.Current.Input.BeginReactionTime();
    }

    /// <summary>
    /// Whether pressing the button now might make the player pay by mistake. They may have meant to press what was there before, or may only have
    /// wanted to bring the window to the front.
    /// </summary>
    public bool IsTooSoonToPay => HasMisclickProtection && (!Engine.Current.Input.IsReactionTimeOver || Engine.Current.MayClickOnlyActivateWindow);

    protected internal override void OnPointerDown(Vector2 at)
    {
        base.OnPointerDown(at);
        pressedOffer = IsTooSoonToPay ? null : Offer ?? Text;
        this.Animate(Durations.Press, t => PressDepth = MathF.Max(PressDepth, t), channel: nameof(PressDepth));
    }

    protected internal override void OnPointerUp(Vector2 at)
    {
        base.OnPointerUp(at);
        var from = PressDepth;
        this.Animate(Durations.Release, t => PressDepth = from * (1 - t), Ease.OutBack, channel: nameof(PressDepth));
    }

    protected internal override void OnHovered(bool isOver)
    {
        base.OnHovered(isOver);
        isHovered = isOver;
        Repaint();
    }

    protected internal override void OnClicked() => Click();

    public void Click() => Engine.Current.Ui.TapHandler(this, HandleClick);

    void HandleClick()
    {
        if (IsDisabled)
        {
            PointerFeedback.ShowRefusal(this);
            ClickedWhileDisabled?.Invoke();
            return;
        }
        foreach (var listener in Listeners.ToArray()) listener();
        Clicked?.Invoke();
        // If this click has disabled the button, a double click must not also explain why it is disabled.
        if (IsDisabled) Engine.Current.Input.IgnoreNextDoubleClick();
    }

    /// <summary>Returns a width that fits the text and the icon, and the button's own height.</summary>
    public override Vector2 Measure(float maxWidth) => new(MathF.Max(Theme.MinTargetSize, MeasureContentWidth() + 2 * Theme.Padding), Size.Y);

    protected override void Paint(Painter painter)
    {
        if (Colours is not { } colours) return;
        using var grey = painter.Grey(IsDisabled);
        if (IsRound) PaintRound(painter, colours); else PaintBox(painter, colours);
    }

    void PaintBox(Painter painter, ButtonColours colours)
    {
        float radius = MathF.Min(Theme.ButtonRadius, Extent.Y / 2), edgeHeight = Theme.ButtonEdgeHeight - (Theme.ButtonEdgeHeight - 1) * pressDepth;
        var face = new Rect(0, Theme.ButtonEdgeHeight - edgeHeight, Extent.X, Extent.Y - Theme.ButtonEdgeHeight);
        if (pressDepth < 0.5f) painter.Shadow(new Rect(0, 0, Extent.X, Extent.Y), radius, blur: 5, drop: 3);
        painter.Box(new Rect(0, face.Y, Extent.X, Extent.Y - face.Y), new BoxStyle(colours.LowerEdge, radius));
        painter.Box(face, new BoxStyle(colours.Face, radius));
        painter.Box(new Rect(4, face.Y + 3, face.Width - 8, face.Height * 0.42f),
            new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.42f), Colour.White.MultiplyOpacity(0.10f)), MathF.Max(0, radius - 4)));
        PaintHighlight(painter, face, colours, radius);
        PaintContent(painter, colours, face);
    }

    void PaintRound(Painter painter, ButtonColours colours)
    {
        var size = MathF.Min(Extent.X, Extent.Y);
        var edgeHeight = MathF.Max(3, size * 0.06f);
        var face = Rect.CentredAt(Extent / 2, size, size);
        painter.Shadow(face, size / 2, blur: 6, edgeHeight + 2);
        painter.Box(face.Moved(0, edgeHeight), new BoxStyle(colours.LowerEdge, size / 2, OffsetFromCover: edgeHeight));
        face = face.Moved(0, (edgeHeight - 1) * pressDepth);
        var rim = MathF.Max(2, size * 0.045f);
        painter.Box(face, new BoxStyle(colours.Face, size / 2, rim, Colour.White));
        painter.Box(new Rect(face.X + size * 0.16f, face.Y + size * 0.09f, size * 0.68f, size * 0.36f),
            new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.40f), Colour.White.MultiplyOpacity(0.04f)), size * 0.2f));
        // The face is darker while the button is pressed and lighter under the pointer. The white rim always looks the same.
        PaintHighlight(painter, face.Inset(rim), colours, size / 2 - rim);
        if (Text.Length > 0) { PaintContent(painter, colours, face); return; }
        if (Icon is null) return;
        var isWhiteSymbol = Icon.Layers is [{ Fill: var fill }] && fill == Fill.White;
        var iconSize = IconSize > 0 ? IconSize : size * (isWhiteSymbol ? 0.56f : 0.64f);
        painter.Icon(Icon, face.Centre, iconSize, outline: isWhiteSymbol ? 1.5f : 0, colours.Outline, isWhiteSymbol ? default
            : colours.LowerEdge.MultiplyOpacity(0.7f));
    }

    void PaintHighlight(Painter painter, Rect face, ButtonColours colours, float radius)
    {
        if (pressDepth > 0) painter.Box(face, new BoxStyle(colours.LowerEdge.MultiplyOpacity(0.22f * MathF.Min(pressDepth, 1)), radius));
        else if (isHovered && !IsDisabled) painter.Box(face, new BoxStyle(Colour.White.MultiplyOpacity(0.1f), radius));
    }

    float MeasureText(out TextBlock? text)
    {
        text = Text.Length == 0 ? null : new TextBlock(RichText.Parse(Text, TextStyle));
        return text?.Width ?? 0;
    }

    TextStyle TextStyle => Colours is null || Colours == Theme.White ? Theme.Bold(TextSize) : Theme.Outlined(TextSize, Colours.Outline);
    float IconWidth =>
        Icon is null ? 0 : IconSize > 0 ? IconSize : MathF.Min(TextSize * 1.45f, Extent.Y > 0 ? Extent.Y - Theme.ButtonEdgeHeight - 8 : TextSize * 1.45f);
    float ContentGap => Icon is null || Text.Length == 0 ? 0 : 6;
    float MeasureContentWidth() => MeasureText(out _) + IconWidth + ContentGap;

    void PaintContent(Painter painter, ButtonColours colours, Rect face)
    {
        float iconWidth = IconWidth, availableWidth = face.Width - 16 - iconWidth - ContentGap;
        if (Text.Length > 0)
        {
            var (text, scale) = Label.FitText(RichText.Parse(Text, TextStyle), new Vector2(availableWidth, face.Height), wraps: false, Align.Centre);
            TextScale = scale;
            var width = MathF.Min(availableWidth, text.Width * scale);
            var left = face.Centre.X - (width + iconWidth + ContentGap) / 2;
            Label.Paint(painter, text, scale, new Rect(left, face.Y, width, face.Height), Align.Centre, atTop: false, TextStyle);
            face = new Rect(left + width + ContentGap, face.Y, iconWidth, face.Height);
        }
        if (Icon is not null) painter.Icon(Icon, face.Centre, iconWidth, outline: 1.5f, colours.Outline);
    }
}
