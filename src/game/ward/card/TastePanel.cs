namespace Wendmoor.Wards;

/// <summary>Something that the patient loves or hates, shown as a tile or, if there is less room, as a single line.</summary>
sealed class TastePanel : Panel
{
    static readonly PanelStyle lineStyle = new(Platform.Colour.Clear, Radius: 0);

    readonly Icon icon;
    readonly Label text;

    public TastePanel(string name, SceneObject parent, IconArt art) : base(name, parent, lineStyle)
    {
        BlocksPointer = false;
        icon = new Icon("Icon", this, art);
        text = new Label("What", this) { Align = Align.Left };
    }

    public void Show(string taste, bool isTile)
    {
        Style = isTile ? Theme.BlueTile : lineStyle;
        var (size, padding) = isTile ? (38, 12) : (18, 0);
        icon.Pin(Anchor.Left, size, size, padding);
        text.Text = taste;
        text.Style = isTile ? Theme.Bold(16) : Theme.SmallText;
        text.Wraps = isTile;
        text.Fill(padding + size + 8, 0, padding, 0);
    }
}
