using Wendmoor.Art;

namespace Wendmoor.Customising;

/// <summary>Shows all signs or all flags: first those that are unlocked by levels, then those that cost diamonds.</summary>
sealed class AdornmentGallery : ScrollView
{
    const int Columns = 4;

    readonly Customisation looks;
    readonly List<CustomizableElementButton> tiles = [];

    /// <param name="chosen">Called when the player taps a sign or flag that isn't selected yet.</param>
    public AdornmentGallery(string name, SceneObject parent, Customisation looks, IEnumerable<IAdornment> all, Action<IAdornment> chosen) : base(name, parent)
    {
        this.looks = looks;
        Content.Layout = Layout.Column(10, new Insets(2, 6, 10, 12));
        foreach (var kind in all.GroupBy(static one => one.IsPremium).OrderBy(static kind => kind.Key))
        {
            _ = new SectionHeading(kind.Key ? "Special" : "Earned", Content, kind.Key ? "HOSPITAL_POPUP_PREMIUM" : "HOSPITAL_POPUP_FREE")
            { Size = new(480, 28) };
            var grid = new Element("Grid", Content) { Layout = Layout.Grid(Columns, 8), Fits = Fit.Both };
            foreach (var one in kind) tiles.Add(new CustomizableElementButton(grid, one, () => chosen(one)));
        }
    }

    /// <param name="shown">The sign or flag that the popup's preview shows.</param>
    public void Refresh(IAdornment shown)
    {
        foreach (var tile in tiles)
        {
            tile.Refresh(looks);
            tile.IsSelected = tile.What == shown;
        }
    }

    public void ScrollToSelected()
    {
        if (tiles.Find(static tile => tile.IsSelected) is { } selected) Show(selected);
    }
}

/// <summary>A sign or flag in the gallery, with its picture. If the player can't use it yet, it also shows the price or the required level.</summary>
sealed class CustomizableElementButton : Panel
{
    readonly Picture picture;
    readonly Panel note;
    readonly Label text;
    readonly Icon icon, check;

    public CustomizableElementButton(SceneObject parent, IAdornment what, Action choose) : base(what.Name, parent, Theme.Tile)
    {
        What = what;
        Size = new(114, 104);
        picture = new Picture("Picture", this, what.Picture).Centre(At.Middle, 106, 106, y: what is HospitalSignInfo ? -9 : -7);
        if (what.Picture.Length == 0) new Icon("None", this, Signs.Cross) { Recolour = Theme.TextSoft, Stands = true }.Centre(At.Middle, 38, 38, y: -8);
        else if (what is HospitalFlagInfo) picture.Size = new(82);
        note = new Panel("Note", this, Theme.Well) { BlocksPointer = false }.Strip(1, 24, -5, 8);
        icon = new Icon("Icon", note).Centre(At.Left, 20, 20, 16);
        text = new Label("Text", note, Theme.Amount).Fill(28, 0, 6, 0);
        check = new Icon("Check", this, Signs.Check) { Recolour = Theme.Green.Face, Stands = true, Active = false }.Centre(At.TopRight, 28, 28, -14, 14);
        new Button("Choose", this) { Look = null, Clicked = () => { if (!IsSelected) choose(); } }.Fill();
    }

    public IAdornment What { get; }

    public bool IsSelected
    {
        get;
        set
        {
            if (value && !field) picture.Animate(Pace.Appear, t => picture.Zoom = 0.85f + 0.15f * t, Ease.Pop, channel: nameof(picture.Zoom));
            field = value;
            Style = value ? Theme.GiftTile : IsLocked ? Theme.LockedTile : Theme.Tile;
        }
    }

    bool IsLocked { get; set; }

    public void Refresh(Customisation looks)
    {
        var isFree = looks.IsFree(What);
        IsLocked = !isFree && !What.IsPremium;
        (picture.Grey, picture.Alpha, note.Active) = (IsLocked, IsLocked ? 0.8f : 1, !isFree);
        (icon.Art, text.Text) = What.IsPremium ? (Icons.Diamond, Texts.Number(What.cost)) : (Icons.Lock, Texts.Get("HOSPITAL_POPUP_LEVEL", What.unlockLevel));
        check.Active = What == looks.CurrentSign || What == looks.CurrentFlag;
    }
}
