using Wendmoor.Art;

namespace Wendmoor.Customising;

/// <summary>Shows all signs or all flags: first those that are unlocked by levels, then those that cost diamonds.</summary>
sealed class AdornmentGallery : ScrollView
{
    const int Columns = 4;

    readonly Customisation customisation;
    readonly List<CustomizableElementButton> tiles = [];

    /// <param name="onChosen">Called when the player taps a sign or flag that isn't selected yet.</param>
    public AdornmentGallery(string name, SceneObject parent, Customisation customisation, IEnumerable<IAdornment> adornments, Action<IAdornment> onChosen)
        : base(name, parent)
    {
        this.customisation = customisation;
        Content.Layout = Layout.Column(10, new Insets(2, 6, 10, 12));
        foreach (var group in adornments.GroupBy(static adornment => adornment.IsPremium).OrderBy(static group => group.Key))
        {
            _ = new SectionHeading(group.Key ? "Special" : "Earned", Content, group.Key ? "HOSPITAL_POPUP_PREMIUM" : "HOSPITAL_POPUP_FREE")
            { Size = new(480, 28) };
            var grid = new Element("Grid", Content) { Layout = Layout.Grid(Columns, 8), AutoSize = AutoSize.Both };
            foreach (var adornment in group) tiles.Add(new CustomizableElementButton(grid, adornment, () => onChosen(adornment)));
        }
    }

    /// <param name="shownAdornment">The sign or flag that the popup's preview shows.</param>
    public void Refresh(IAdornment shownAdornment)
    {
        foreach (var tile in tiles)
        {
            tile.Refresh(customisation);
            tile.IsSelected = tile.Adornment == shownAdornment;
        }
    }

    public void ScrollToSelected()
    {
        if (tiles.Find(static tile => tile.IsSelected) is { } selected) ScrollIntoView(selected);
    }
}

/// <summary>A tile with a sign or flag. If the player can't use it yet, the tile also shows the price or the required level.</summary>
sealed class CustomizableElementButton : Panel
{
    readonly Picture picture;
    readonly Panel note;
    readonly Label text;
    readonly Icon icon, check;

    public CustomizableElementButton(SceneObject parent, IAdornment adornment, Action onChosen) : base(adornment.Name, parent, Theme.Tile)
    {
        Adornment = adornment;
        Size = new(114, 104);
        picture = new Picture("Picture", this, adornment.Picture).Centre(Anchor.Middle, 106, 106, y: adornment is HospitalSignInfo ? -9 : -7);
        if (adornment.Picture.Length == 0) new Icon("None", this, Symbols.Cross) { Recolour = Theme.SoftTextColour, HasWhiteRim = true }.Centre(Anchor.Middle, 38, 38, y: -8);
        else if (adornment is HospitalFlagInfo) picture.Size = new(82);
        note = new Panel("Note", this, Theme.Well) { BlocksPointer = false }.FillWidthAtBottom(24, -5, 8);
        icon = new Icon("Icon", note).Centre(Anchor.Left, 20, 20, 16);
        text = new Label("Text", note, Theme.Amount).Fill(28, 0, 6, 0);
        check = new Icon("Check", this, Symbols.Check) { Recolour = Theme.Green.Face, HasWhiteRim = true, Active = false }.Centre(Anchor.TopRight, 28, 28, -14, 14);
        new Button("Choose", this) { Colours = null, Clicked = () => { if (!IsSelected) onChosen(); } }.Fill();
    }

    public IAdornment Adornment { get; }

    public bool IsSelected
    {
        get;
        set
        {
            if (value && !field) picture.Animate(Durations.Appear, t => picture.Zoom = 0.85f + 0.15f * t, Ease.OutBack, channel: nameof(picture.Zoom));
            field = value;
            Style = value ? Theme.HighlightedTile : IsLocked ? Theme.LockedTile : Theme.Tile;
        }
    }

    bool IsLocked { get; set; }

    public void Refresh(Customisation customisation)
    {
        var isUnlocked = customisation.IsUnlocked(Adornment);
        IsLocked = !isUnlocked && !Adornment.IsPremium;
        picture.IsGrey = IsLocked;
        picture.Alpha = IsLocked ? 0.8f : 1;
        note.Active = !isUnlocked;
        (icon.Art, text.Text) = Adornment.IsPremium ? (Icons.Diamond, Texts.FormatNumber(Adornment.cost)) : (Icons.Lock, Texts.Get("HOSPITAL_POPUP_LEVEL", Adornment.unlockLevel));
        check.Active = Adornment == customisation.CurrentSign || Adornment == customisation.CurrentFlag;
    }
}
