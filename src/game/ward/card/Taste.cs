namespace Wendmoor.Wards;

/// <summary>Something that the patient loves or hates, shown as a tile or, if there is less room, as a single line.</summary>
sealed class Taste : Panel
{
    static readonly PanelStyle line = new(Platform.Colour.Clear, 0);

    readonly Icon icon;
    readonly Label what;

    public Taste(string name, SceneObject parent, IconArt art) : base(name, parent, line)
    {
        BlocksPointer = false;
        icon = new Icon("Icon", this, art);
        what = new Label("What", this) { Align = Align.Left };
    }

    public void Show(string taste, bool isTile)
    {
        Style = isTile ? Theme.BlueTile : line;
        var (size, edge) = isTile ? (38, 12) : (18, 0);
        icon.Pin(At.Left, size, size, edge);
        (what.Text, what.Style, what.Wraps) = (taste, isTile ? Theme.Bold(16) : Theme.Small, isTile);
        what.Fill(edge + size + 8, 0, edge, 0);
    }
}
