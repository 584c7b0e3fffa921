using System.Globalization;
using System.Numerics;
using Wendmoor.Platform.Services;

namespace Wendmoor.Platform.Ui;

/// <summary>A single line of text that the player can edit.</summary>
public sealed class Field : Element
{
    const float LongestDoubleClick = 0.4f;

    /// <summary>The keys that, together with Control, select everything, copy, cut and paste.</summary>
    internal static readonly Key[] Commands = [Key.A, Key.C, Key.X, Key.V];

    /// <summary>The two ends of the selection, as positions in the text. The caret is the end that moves when the selection is extended.</summary>
    int caret, anchor;
    float blink, scrolled;
    double clicked = double.NegativeInfinity;

    public Field(string name, SceneObject? parent = null) : base(name, parent)
    {
        Size = new Vector2(300, 48);
        (BlocksPointer, Clips) = (true, true);
    }

    public string Text
    {
        get;
        set
        {
            SetAndRepaint(ref field, Letters.First(value ?? "", MaxLength));
            (caret, anchor) = (Math.Min(caret, field.Length), Math.Min(anchor, field.Length));
        }
    } = "";

    /// <summary>A text that is shown in a soft colour while the field is empty.</summary>
    public string Hint { get; set => SetAndRepaint(ref field, value ?? ""); } = "";
    public int MaxLength { get; set; } = 100;

    /// <summary>
    /// Returns the part of a typed or pasted text that the field accepts, such as a code from a whole message. If null, everything is accepted.
    /// </summary>
    public Func<string, string>? Picks { get; set; }

    public Action<string>? Changed { get; set; }

    /// <summary>Called when Enter is pressed or the field loses the focus.</summary>
    public Action<string>? Finished { get; set; }

    /// <summary>Called when Enter is pressed, after <see cref="Finished"/>.</summary>
    public Action? Entered { get; set; }

    protected internal override bool TakesPointer => true;
    public override bool TakesFocus => true;
    bool HasFocus => Engine.Current.Ui.Focus.Element == this;
    static Input Hands => Engine.Current.Input;
    int First => Math.Min(caret, anchor);
    int Last => Math.Max(caret, anchor);

    protected internal override void OnPointerDown(Vector2 at)
    {
        base.OnPointerDown(at);
        Go(PlaceAt(at));
        var now = Engine.Current.Clock.RealTime;
        if (now - clicked < LongestDoubleClick) (anchor, caret) = (0, Text.Length);
        clicked = now;
    }

    protected internal override bool WantsDrag(Vector2 moved) => true;
    protected internal override void OnDragged(Vector2 at, Vector2 moved) => Go(PlaceAt(at), selects: true);

    int PlaceAt(Vector2 at)
    {
        if (!Matrix3x2.Invert(Place, out var inverse)) return caret;
        var x = Vector2.Transform(at, inverse).X - 14 + Scroll();
        return StringInfo.ParseCombiningCharacters(Text).Append(Text.Length).MinBy(i => MathF.Abs(WidthTo(i) - x));
    }

    void Go(int place, bool selects = false)
    {
        caret = place;
        if (!selects && !Hands.IsHeld(Key.Shift)) anchor = place;
        blink = 0;
        Repaint();
    }

    protected internal override void OnTyped(string text)
    {
        var clean = string.Concat((Picks?.Invoke(text) ?? text).Where(letter => !char.IsControl(letter)));
        // Inserts as much as there is room for. A Japanese word, for example, arrives all at once and may exceed the limit.
        var fitting = Letters.First(clean, MaxLength - Text.Length + Last - First);
        if (fitting.Length > 0) Replace(First, Last, fitting);
    }

    protected internal override bool OnKey(Key key)
    {
        var isSelected = First < Last;
        switch (key)
        {
            case Key.Left: Go(isSelected && !Hands.IsHeld(Key.Shift) ? First : Before(caret)); break;
            case Key.Right: Go(isSelected && !Hands.IsHeld(Key.Shift) ? Last : After(caret)); break;
            case Key.Home: Go(0); break;
            case Key.End: Go(Text.Length); break;
            case Key.Backspace or Key.Delete when isSelected: Replace(First, Last); break;
            case Key.Backspace when caret > 0: Replace(Before(caret), caret); break;
            case Key.Delete when caret < Text.Length: Replace(caret, After(caret)); break;
            case Key.Enter:
                Engine.Current.Ui.Focus.Set(null);
                Entered?.Invoke();
                break;
            case Key.Space or Key.Backspace or Key.Delete: break;
            default: return Hands.IsHeld(Key.Control) && RunCommand(key);
        }
        return true;
    }

    bool RunCommand(Key command)
    {
        if (command == Key.A) (anchor, caret) = (0, Text.Length);
        if (command is Key.C or Key.X && First < Last) Clipboard.Current.Copy(Text[First..Last]);
        if (command == Key.X && First < Last) Replace(First, Last);
        if (command == Key.V) OnTyped(Clipboard.Current.Text);
        Repaint();
        return Commands.Contains(command);
    }

    int Before(int at) => Letters.Before(Text, at);
    int After(int at) => Letters.After(Text, at);

    void Replace(int from, int to, string by = "")
    {
        var behind = Text.Length - to;
        Text = Text[..from] + by + Text[to..];
        caret = anchor = from + by.Length;
        blink = 0;
        Repaint();
        Changed?.Invoke(Text);
        // The callback may have changed the text, so the caret is placed again.
        caret = anchor = Math.Max(0, Text.Length - behind);
    }

    protected internal override void OnFocused(bool hasFocus)
    {
        var ui = Engine.Current.Ui;
        ui.Advancing -= Blink;
        if (hasFocus) ui.Advancing += Blink; else Finished?.Invoke(Text);
        blink = 0;
        Repaint();
    }

    protected override void Destroyed() => Engine.Current.Ui.Advancing -= Blink;

    void Blink(float seconds)
    {
        var was = blink % 1 < 0.5f;
        blink += seconds;
        if (was != blink % 1 < 0.5f) Repaint();
    }

    /// <summary>Scrolls the text just far enough to show the caret.</summary>
    /// <returns>How far the text is scrolled to the left, in units.</returns>
    float Scroll()
    {
        var (room, at) = (MathF.Max(0, Extent.X - 30), WidthTo(caret));
        var most = MathF.Max(0, WidthTo(Text.Length) - room);
        return scrolled = MathF.Max(at - room, MathF.Min(MathF.Min(at, most), scrolled));
    }

    float WidthTo(int place) => new TextBlock(Text[..place], Theme.Body(18)).Width;

    protected override void Paint(Painter painter)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        painter.Box(area, new BoxStyle(Theme.Well.Face, Theme.Well.Radius, 2.5f, HasFocus ? Theme.Blue.Face.Bottom : Theme.Line));
        float caretX = WidthTo(caret), scroll = Scroll();
        var block = new TextBlock(Text.Length > 0 ? Text : Hint, Theme.Body(18, Text.Length > 0 ? Theme.Text : Theme.TextSoft));
        using (painter.Clip(area.Inset(8)))
        {
            if (HasFocus && First < Last)
                painter.Box(new Rect(14 + WidthTo(First) - scroll, Extent.Y / 2 - 13, WidthTo(Last) - WidthTo(First), 26), new BoxStyle(Theme.Rim, 3));
            painter.Text(block, new Vector2(14 - scroll, (Extent.Y - block.Height) / 2));
        }
        if (HasFocus && blink % 1 < 0.5f) painter.Box(new Rect(14 + caretX - scroll, Extent.Y / 2 - 12, 2, 24), new BoxStyle(Theme.Text));
    }
}
