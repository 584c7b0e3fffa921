using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>One line that the player types.</summary>
public sealed class Field : Element
{
    int caret;
    float blink;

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
            Draw(ref field, Letters.First(value ?? "", MaxLength));
            caret = Math.Min(caret, field.Length);
        }
    } = "";

    /// <summary>Shown in soft letters while nothing is typed.</summary>
    public string Hint { get; set => Draw(ref field, value ?? ""); } = "";
    public int MaxLength { get; set; } = 100;

    /// <summary>Picks what belongs here out of what came at once, as out of a pasted letter.</summary>
    public Func<string, string>? Picks { get; set; }

    public Action<string>? Changed { get; set; }

    /// <summary>Enter was pressed, or the field was left.</summary>
    public Action<string>? Finished { get; set; }

    /// <summary>Enter was pressed; comes after <see cref="Finished"/>.</summary>
    public Action? Entered { get; set; }

    protected internal override bool TakesPointer => true;
    public override bool TakesFocus => true;
    bool HasFocus => Engine.Current.Ui.Focus.Element == this;

    protected internal override void OnPointerDown(Vector2 at)
    {
        base.OnPointerDown(at);
        if (!Matrix3x2.Invert(Place, out var inverse)) return;
        var x = Vector2.Transform(at, inverse).X - 14;
        caret = Enumerable.Range(0, Text.Length + 1).MinBy(i => MathF.Abs(WidthTo(i) - x));
        Repaint();
    }

    protected internal override void OnTyped(string text)
    {
        var clean = string.Concat((Picks?.Invoke(text) ?? text).Where(letter => !char.IsControl(letter)));
        // As much of it as there is room for: what comes at once, as a word of Japanese, may be too long only at its end.
        var fitting = Letters.First(clean, MaxLength - Text.Length);
        if (fitting.Length > 0) Edit(Text.Insert(caret, fitting), caret + fitting.Length);
    }

    protected internal override bool OnKey(Key key)
    {
        switch (key)
        {
            case Key.Left: caret = Before(caret); break;
            case Key.Right: caret = After(caret); break;
            case Key.Home: caret = 0; break;
            case Key.End: caret = Text.Length; break;
            case Key.Backspace when caret > 0: Edit(Text.Remove(Before(caret), caret - Before(caret)), Before(caret)); break;
            case Key.Delete when caret < Text.Length: Edit(Text.Remove(caret, After(caret) - caret), caret); break;
            case Key.Enter:
                Engine.Current.Ui.Focus.Set(null);
                Entered?.Invoke();
                break;
            case Key.Space or Key.Backspace or Key.Delete: break;
            default: return false;
        }
        blink = 0;
        Repaint();
        return true;
    }

    int Before(int at) => Letters.Before(Text, at);
    int After(int at) => Letters.After(Text, at);

    void Edit(string text, int place)
    {
        Text = text;
        caret = place;
        Repaint();
        Changed?.Invoke(Text);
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

    float WidthTo(int place) => new TextBlock(Text[..place], Theme.Body(18)).Width;

    protected override void Paint(Painter painter)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        painter.Box(area, new BoxStyle(Theme.Well.Face, Theme.Well.Radius, 2.5f, HasFocus ? Theme.Blue.Face.Bottom : Theme.Line));
        float caretX = WidthTo(caret), scroll = MathF.Max(0, caretX - (Extent.X - 30));
        var block = new TextBlock(Text.Length > 0 ? Text : Hint, Theme.Body(18, Text.Length > 0 ? Theme.Text : Theme.TextSoft));
        using (painter.Clip(area.Inset(8))) painter.Text(block, new Vector2(14 - scroll, (Extent.Y - block.Height) / 2));
        if (HasFocus && blink % 1 < 0.5f) painter.Box(new Rect(14 + caretX - scroll, Extent.Y / 2 - 12, 2, 24), new BoxStyle(Theme.Text));
    }
}
