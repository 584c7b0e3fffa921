using System.Globalization;
using System.Numerics;
using Wendmoor.Platform.Services;

namespace Wendmoor.Platform.Ui;

/// <summary>A single line of text that the player can edit.</summary>
public sealed class TextField : Element
{
    /// <summary>The keys that, together with Control, select everything, copy, cut and paste.</summary>
    internal static readonly Key[] CommandKeys = [Key.A, Key.C, Key.X, Key.V];

    /// <summary>The two ends of the selection, as positions in the text. The caret is the end that moves when the selection is extended.</summary>
    int caret, anchor;
    float blinkTime, scrollOffset;
    double lastClickTime = double.NegativeInfinity;

    public TextField(string name, SceneObject? parent = null) : base(name, parent)
    {
        Size = new Vector2(300, 48);
        BlocksPointer = true;
        ClipsChildren = true;
    }

    public string Text
    {
        get;
        set
        {
            SetAndRepaint(ref field, Graphemes.TakeFirst(value ?? "", MaxLength));
            caret = Math.Min(caret, field.Length);
            anchor = Math.Min(anchor, field.Length);
        }
    } = "";

    public string Placeholder { get; set => SetAndRepaint(ref field, value ?? ""); } = "";
    public int MaxLength { get; set; } = 100;

    /// <summary>Returns the part of typed or pasted text that the field accepts. For example, it can pick a friend code out of a whole message.</summary>
    public Func<string, string>? Filter { get; set; }

    public Action<string>? Changed { get; set; }

    /// <summary>Called when Enter is pressed or the field loses the focus.</summary>
    public Action<string>? Finished { get; set; }

    /// <summary>Called when Enter is pressed, after <see cref="Finished"/>.</summary>
    public Action? EnterPressed { get; set; }

    protected internal override bool TakesPointer => true;
    public override bool TakesFocus => true;
    bool HasFocus => Engine.Current.Ui.Focus.Element == this;
    static Input Input => Engine.Current.Input;
    int SelectionStart => Math.Min(caret, anchor);
    int SelectionEnd => Math.Max(caret, anchor);

    protected internal override void OnPointerDown(Vector2 at)
    {
        base.OnPointerDown(at);
        MoveCaret(FindIndexAt(at));
        var now = Engine.Current.Clock.RealTime;
        if (now - lastClickTime < DoubleClickFilter.DoubleClickSeconds)
        {
            anchor = 0;
            caret = Text.Length;
        }
        lastClickTime = now;
    }

    protected internal override bool WantsDrag(Vector2 movement) => true;
    protected internal override void OnDragged(Vector2 at, Vector2 movement) => MoveCaret(FindIndexAt(at), extendsSelection: true);

    int FindIndexAt(Vector2 at)
    {
        if (!Matrix3x2.Invert(CanvasTransform, out var inverse)) return caret;
        var x = Vector2.Transform(at, inverse).X - 14 + ScrollToCaret();
        return StringInfo.ParseCombiningCharacters(Text).Append(Text.Length).MinBy(i => MathF.Abs(MeasureWidthTo(i) - x));
    }

    void MoveCaret(int index, bool extendsSelection = false)
    {
        caret = index;
        if (!extendsSelection && !Input.IsHeld(Key.Shift)) anchor = index;
        blinkTime = 0;
        Repaint();
    }

    protected internal override void OnTyped(string text)
    {
        var clean = string.Concat((Filter?.Invoke(text) ?? text).Where(letter => !char.IsControl(letter)));
        // Inserts as much as there is room for. A Japanese word, for example, arrives all at once and may exceed the limit.
        var fitting = Graphemes.TakeFirst(clean, MaxLength - Text.Length + SelectionEnd - SelectionStart);
        if (fitting.Length > 0) Replace(SelectionStart, SelectionEnd, fitting);
    }

    protected internal override bool OnKey(Key key)
    {
        var isSelected = SelectionStart < SelectionEnd;
        switch (key)
        {
            case Key.Left: MoveCaret(isSelected && !Input.IsHeld(Key.Shift) ? SelectionStart : GetPreviousIndex(caret)); break;
            case Key.Right: MoveCaret(isSelected && !Input.IsHeld(Key.Shift) ? SelectionEnd : GetNextIndex(caret)); break;
            case Key.Home: MoveCaret(0); break;
            case Key.End: MoveCaret(Text.Length); break;
            case Key.Backspace or Key.Delete when isSelected: Replace(SelectionStart, SelectionEnd); break;
            case Key.Backspace when caret > 0: Replace(GetPreviousIndex(caret), caret); break;
            case Key.Delete when caret < Text.Length: Replace(caret, GetNextIndex(caret)); break;
            case Key.Enter:
                Engine.Current.Ui.Focus.SetElement(null);
                EnterPressed?.Invoke();
                break;
            case Key.Space or Key.Backspace or Key.Delete: break;
            default: return Input.IsHeld(Key.Control) && RunCommand(key);
        }
        return true;
    }

    bool RunCommand(Key command)
    {
        if (command == Key.A)
        {
            anchor = 0;
            caret = Text.Length;
        }
        if (command is Key.C or Key.X && SelectionStart < SelectionEnd) Clipboard.Current.Copy(Text[SelectionStart..SelectionEnd]);
        if (command == Key.X && SelectionStart < SelectionEnd) Replace(SelectionStart, SelectionEnd);
        if (command == Key.V) OnTyped(Clipboard.Current.Text);
        Repaint();
        return CommandKeys.Contains(command);
    }

    int GetPreviousIndex(int at) => Graphemes.PreviousBoundary(Text, at);
    int GetNextIndex(int at) => Graphemes.NextBoundary(Text, at);

    void Replace(int from, int to, string replacement = "")
    {
        var lengthAfter = Text.Length - to;
        Text = Text[..from] + replacement + Text[to..];
        caret = anchor = from + replacement.Length;
        blinkTime = 0;
        Repaint();
        Changed?.Invoke(Text);
        // The callback may have changed the text, so the caret is placed again.
        caret = anchor = Math.Max(0, Text.Length - lengthAfter);
    }

    protected internal override void OnFocused(bool hasFocus)
    {
        var ui = Engine.Current.Ui;
        ui.Advancing -= Blink;
        if (hasFocus) ui.Advancing += Blink; else Finished?.Invoke(Text);
        blinkTime = 0;
        Repaint();
    }

    protected override void OnDestroyed() => Engine.Current.Ui.Advancing -= Blink;

    void Blink(float seconds)
    {
        var wasCaretVisible = blinkTime % 1 < 0.5f;
        blinkTime += seconds;
        if (wasCaretVisible != blinkTime % 1 < 0.5f) Repaint();
    }

    /// <summary>Scrolls just far enough to show the caret.</summary>
    /// <returns>How far the text is scrolled to the left, in canvas units.</returns>
    float ScrollToCaret()
    {
        var visibleWidth = MathF.Max(0, Extent.X - 30);
        var caretX = MeasureWidthTo(caret);
        var maxOffset = MathF.Max(0, MeasureWidthTo(Text.Length) - visibleWidth);
        return scrollOffset = MathF.Max(caretX - visibleWidth, MathF.Min(MathF.Min(caretX, maxOffset), scrollOffset));
    }

    float MeasureWidthTo(int index) => new TextBlock(Text[..index], Theme.Body(18)).Width;

    protected override void Paint(Painter painter)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        painter.Box(area, new BoxStyle(Theme.Well.Face, Theme.Well.Radius, Border: 2.5f, HasFocus ? Theme.Blue.Face.Bottom : Theme.LineColour));
        float caretX = MeasureWidthTo(caret), scroll = ScrollToCaret();
        var block = new TextBlock(Text.Length > 0 ? Text : Placeholder, Theme.Body(18, Text.Length > 0 ? Theme.TextColour : Theme.SoftTextColour));
        using (painter.Clip(area.Inset(8)))
        {
            if (HasFocus && SelectionStart < SelectionEnd)
                painter.Box(new Rect(14 + MeasureWidthTo(SelectionStart) - scroll, Extent.Y / 2 - 13,
                    MeasureWidthTo(SelectionEnd) - MeasureWidthTo(SelectionStart), 26),
                    new BoxStyle(Theme.RimColour, Radius: 3));
            painter.Text(block, new Vector2(14 - scroll, (Extent.Y - block.Height) / 2));
        }
        if (HasFocus && blinkTime % 1 < 0.5f) painter.Box(new Rect(14 + caretX - scroll, Extent.Y / 2 - 12, 2, 24), new BoxStyle(Theme.TextColour));
    }
}
