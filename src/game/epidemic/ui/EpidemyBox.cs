using Wendmoor.Art;

namespace Wendmoor.Epidemic;

/// <summary>
/// A tile for one box in the popup of an outbreak. An open box is shown with the medicine that it needs. Tiles without a box are greyed out.
/// </summary>
sealed class EpidemyBox : Element
{
    public const float Width = 136, Height = 126;

    readonly Panel tile;
    readonly Picture crate;
    readonly Icon medicine, askedBadge, checkMark;
    readonly Label quantity;
    readonly Button button;
    Element? helper;
    (Package? Box, string HelperID) shownHelper = (null, "");

    public EpidemyBox(SceneObject parent, int number) : base($"Box {number}", parent)
    {
        tile = new Panel("Tile", this, Theme.Tile).Fill();
        crate = new Picture("Crate", this).Centre(Anchor.Middle, 104, 104, 0, -6);
        medicine = new Icon("Medicine", this).Centre(Anchor.Middle, 60, 60, 0, 10);
        quantity = new Label("Quantity", this, Theme.Outlined(21, Theme.Blue.Outline)) { Align = Align.Right }.Pin(Anchor.BottomRight, 80, 28, -10, -7);
        checkMark = new Icon("Check", this, Symbols.Check) { Recolour = Theme.Green.LowerEdge }.Pin(Anchor.BottomRight, 30, 30, -8, -8);
        askedBadge = new Icon("Asked", this, Icons.Friends).Pin(Anchor.TopRight, 34, 34, -6, 6);
        button = new Button("Press", this) { Colours = null }.Fill();
    }

    /// <param name="colourIndex">The index of the box's colour. All boxes for the same medicine have the same colour.</param>
    /// <param name="isVisit">Whether the player is a visitor. Visitors can only pack boxes for which the owner has asked for help.</param>
    public void Show(Package? box, int colourIndex, bool isVisit, bool isChosen, Action clicked)
    {
        var isOpen = box is { IsPackageFinished: false, Medicine: not null };
        var isUnavailable = box is null || isVisit && !box.HasOpenRequest;
        tile.Style = box is null ? Theme.LockedTile : isChosen ? Theme.HighlightedTile : Theme.Tile;
        crate.Model = box is null ? "Crate(3)" : isOpen ? $"Crate({colourIndex} open)" : $"Crate({colourIndex})";
        crate.Alpha = box is null ? 0.35f : 1;
        crate.IsGrey = isUnavailable;
        medicine.IsGrey = isUnavailable;
        medicine.Active = isOpen;
        quantity.Active = isOpen && !isUnavailable;
        askedBadge.Active = box is { HasOpenRequest: true };
        checkMark.Active = box is { IsPackageFinished: true } && box.HelpedByWhom.Length == 0;
        if (isOpen)
        {
            medicine.Art = MedicineIcons.Of(box!.Medicine!.reference);
            quantity.Text = $"x{box.Amount}";
        }
        button.Active = isOpen && !isUnavailable;
        button.Clicked = clicked;
        ShowHelper(box, isVisit);
    }

    /// <summary>Shows which friend has packed the box, if any. The owner of the box can thank the friend by clicking the picture.</summary>
    void ShowHelper(Package? box, bool isVisit)
    {
        var helperID = box?.HelpedByWhom ?? "";
        // The same friend may have packed different boxes, for example here and in the hospital that was visited last.
        if (shownHelper == (box, helperID)) return;
        helper?.Destroy();
        helper = helperID.Length > 0 ? CreateHelperCard(box!, isVisit) : null;
        shownHelper = (box, helperID);
    }

    Button CreateHelperCard(Package box, bool isVisit)
    {
        const float FaceSize = 56;
        var card = new Button("Helper", this, Theme.White) { IsRound = true }.Pin(Anchor.BottomLeft, FaceSize, FaceSize, 4, -20);
        new Picture("Face", card, PlayerPortraits.GetPictureName(box.HelpedByWhom)) { Radius = FaceSize / 2 - 4 }.Fill(4);
        var star = new LevelStar(card) { HasWhiteRim = true, Active = false }.Centre(Anchor.TopRight, 30, 30, -2, 6);
        var name = new Label("Name", this, Theme.Bold(Theme.MinTextSize)).FillWidthAtBottom(20, -4, 6);
        name.SetParent(card);
        name.Centre(Anchor.Bottom, Width - 10, 20, Width / 2 - FaceSize / 2 - 4, 9);
        CacheManager.GetPublicSaveById(box.HelpedByWhom, publicSave =>
        {
            if (!card.IsAlive() || publicSave is null) return;
            star.Active = true;
            star.Level = publicSave.Level;
            name.Text = publicSave.Name ?? "";
        }, static exception => Log.Warning($"Can't find out who has packed a box: {exception.GetBaseException().Message}"));
        if (isVisit || box.HelperConfirmed) return card;
        card.Clicked = () =>
        {
            card.Clicked = null;
            box.HelperConfirmed = true;
            SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
            Bounce();
            BaseGameState.Display.ShowMessage(Toast.HelpersThanked);
        };
        return card;
    }

    /// <summary>Briefly enlarges the picture of the friend who has packed the box, if there is one.</summary>
    public void Bounce()
    {
        if (helper is { } card) card.Animate(Durations.Appear * 2, t => card.Zoom = 1 + 0.25f * MathF.Sin(t * MathF.PI), channel: nameof(card.Zoom));
    }
}
