using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>Shows the selected option. A tap opens a list of all options.</summary>
public sealed class DropDown : Element
{
    Element? list;

    public DropDown(string name, SceneObject? parent = null) : base(name, parent)
    {
        Size = new Vector2(240, 44);
        BlocksPointer = true;
    }

    public IReadOnlyList<string> Options { get; set { field = value; Repaint(); } } = [];
    public int SelectedIndex { get; set => SetAndRepaint(ref field, value); }

    /// <summary>Called when the player chooses another option, but not when the program does.</summary>
    public Action<int>? Changed { get; set; }

    public bool IsOpen => list.IsAlive();

    protected internal override bool TakesPointer => true;
    public override bool TakesFocus => true;
    protected internal override bool RespondsToPointer => true;

    protected internal override void OnClicked()
    {
        if (IsOpen) { Close(); return; }
        const float rowHeight = 40;
        var ui = Engine.Current.Ui;
        // An invisible element over the whole screen closes the list when the player taps elsewhere.
        var overlay = new Element("Options", ui.Tooltips) { PointerUp = _ => Close() }.Fill();
        list = overlay;
        overlay.BlocksPointer = true;
        var area = Area;
        var height = MathF.Min(Options.Count * rowHeight + 12, ui.CanvasSize.Y - 24);
        var top = area.Bottom + 6 + height > ui.CanvasSize.Y ? MathF.Max(12, area.Y - 6 - height) : area.Bottom + 6;
        var sheet = new Panel("Sheet", overlay, Theme.Tooltip).Pin(Anchor.TopLeft, area.Width, height, area.X, top);
        var scroll = new ScrollView("Scroll", sheet).Fill(6);
        scroll.Content.Layout = Layout.Column(gap: 0);
        scroll.Content.AutoSize = AutoSize.Height;
        for (var i = 0; i < Options.Count; i++)
        {
            var index = i;
            var colours = i == SelectedIndex ? Theme.Blue : Theme.White;
            new Button(Options[i], scroll.Content, colours) { Text = Options[i], TextSize = 16, Clicked = () => Select(index) }.FillColumnWidth(rowHeight);
        }
        ui.Focus.AddScope(overlay, Close);
    }

    void Select(int index)
    {
        Close();
        if (index == SelectedIndex) return;
        SelectedIndex = index;
        Changed?.Invoke(index);
    }

    public void Close()
    {
        list?.Destroy();
        list = null;
    }

    protected override void OnActiveChanged()
    {
        base.OnActiveChanged();
        if (!IsActive) Close();
    }

    protected override void Paint(Painter painter)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        painter.Box(area, new BoxStyle(Theme.White.Face, Theme.Well.Radius, Border: 2.5f, Theme.EdgeColour));
        var style = Theme.Bold(17);
        var text = SelectedIndex >= 0 && SelectedIndex < Options.Count ? Options[SelectedIndex] : "";
        var textArea = new Rect(14, 0, Extent.X - 56, Extent.Y);
        var (block, scale) = Label.FitText([new TextRun(text, style)], textArea.Size, wraps: false, Align.Left);
        Label.Paint(painter, block, scale, textArea, Align.Left, atTop: false, style);
        painter.Icon(Symbols.Down, new Vector2(Extent.X - 24, Extent.Y / 2), size: 20, recolour: Theme.SoftTextColour);
    }
}
