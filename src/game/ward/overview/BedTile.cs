using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>A bed in the list of all beds. It shows what its patient needs, so that the player can see at a glance what to make next.</summary>
sealed class BedTile
{
    public const float Width = OtherPatient.Width, Height = OtherPatient.Height + NeedsHeight + 4;
    const float NeedsHeight = 34, NeedSize = 30;

    static readonly PanelStyle missingStyle = new(Platform.Colour.White, Radius: 9) { Border = 2.5f, BorderColour = Theme.Red.Face.Top },
        readyStyle = missingStyle with { BorderColour = Theme.Green.Face.Bottom },
        undiagnosedStyle = missingStyle with { Face = Theme.Violet.Face, BorderColour = Theme.Violet.LowerEdge };

    readonly HospitalBed bed;
    readonly Panel tile;
    readonly OtherPatient patient;
    readonly Element needs;
    BedSnapshot? shownSnapshot;

    /// <param name="height">At least <see cref="Height"/>.</param>
    public BedTile(HospitalBed bed, SceneObject parent, float height, Action onChosen)
    {
        this.bed = bed;
        tile = new Panel("Bed", parent, Theme.Tile).Sized(Width, height);
        new Button("Choose", tile) { Colours = null, Clicked = onChosen }.Fill();
        patient = new OtherPatient(bed, new Element("Patient", tile).FillWidthAtTop(OtherPatient.Height, (height - Height) / 2));
        needs = new Element("Needs", tile) { Layout = Layout.Row(3, along: Align.Centre) }.FillWidthAtBottom(NeedsHeight, -5, 5);
        Refresh();
    }

    public void Select(bool isSelected) => tile.Style = isSelected ? Theme.HighlightedTile : Theme.Tile;

    public void Refresh()
    {
        patient.Refresh();
        if (BedSnapshot.Of(bed) is var snapshot && snapshot == shownSnapshot) return;
        shownSnapshot = snapshot;
        while (needs.Children.Count > 0) needs.Children[^1].Destroy();
        if (bed.Info is not { } info) return;
        var iconFrameSize = MathF.Min(NeedSize, (Width - 10) / info.requiredMedicines.Length - 3);
        foreach (var (medicine, amount) in info.requiredMedicines)
        {
            var isHidden = medicine.IsDiagnosisMedicine() && (info.RequiresDiagnosis || info.IsBeingDiagnosed);
            var isReady = !isHidden && Game.Instance.gameState().GetCureCount(medicine.reference)
                + HospitalCharacterInfo.GetHelpedCureAmount(info.HelpedMedicines, medicine.reference) >= amount;
            var frame = new Panel("Need", needs, isHidden ? undiagnosedStyle : isReady ? readyStyle : missingStyle) { BlocksPointer = false }.Sized(iconFrameSize, iconFrameSize);
            new Icon("What", frame, isHidden ? bed.ExaminationQueue?.Kind.ExaminationIcon ?? Symbols.Question : MedicineIcons.Of(medicine.reference)).Fill(4);
            if (isReady) new Icon("Ready", frame, Symbols.Check) { Recolour = Theme.GoodTextColour }.Pin(Anchor.TopRight, 14, 14, 4, -4);
        }
    }
}
