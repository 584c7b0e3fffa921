using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>The tile for one bed in the list below a mother's card or the nurses' card.</summary>
sealed class MotherTile
{
    public static readonly Vector2 Size = new(136, 76);
    const float FaceSize = 64, BabyFaceSize = 34;

    readonly MaternityWaitingRoomBed bed;
    readonly Panel well;
    readonly Picture avatar, babyPicture;
    readonly Icon emptyBedIcon, stageIcon;
    readonly Panel stageDisc;
    readonly Label caption;

    public MotherTile(MaternityWaitingRoomBed bed, Element tile)
    {
        this.bed = bed;
        well = new Panel("Colour", tile, Theme.PictureWell with { Radius = 12, Face = WardColours.GetBackground(bed.Room.Colour) }) { BlocksPointer = false }
            .Pin(Anchor.Left, FaceSize, FaceSize, 6, -1);
        avatar = new Picture("Avatar", well) { Radius = 12 }.Fill();
        babyPicture = new Picture("Baby", new Panel("Baby's colour", well, new PanelStyle(Platform.Colour.White, Radius: BabyFaceSize / 2) { Border = 2, BorderColour = Theme.LineColour })
        {
            BlocksPointer = false,
        }.Pin(Anchor.BottomRight, BabyFaceSize, BabyFaceSize, 4, 4))
        { Radius = BabyFaceSize / 2 - 2 }.Fill(2);
        emptyBedIcon = new Icon("Empty", well, MaternityIcons.Bed).Fill(12);
        stageDisc = new Panel("Stage", tile, new PanelStyle(Platform.Colour.White, Radius: 18) { Border = 2.5f, BorderColour = Theme.LineColour }) { BlocksPointer = false }
            .Pin(Anchor.Right, 38, 38, -14, -12);
        stageIcon = new Icon("Icon", stageDisc).Fill(5);
        caption = new Label("Below", tile, Theme.Amount).Pin(Anchor.BottomRight, 62, 20, -2, -8);
        Refresh();
    }

    public void Refresh()
    {
        var mother = bed.Patient;
        var care = bed.CareStep;
        var showsMother = mother is not null && care.Stage > 0;
        avatar.Active = showsMother;
        emptyBedIcon.Active = !showsMother;
        stageDisc.Active = showsMother || care.IsRoomUnavailable;
        if (showsMother) avatar.Model = MotherPictures.GetHeadPicture(mother!);
        ((Element)babyPicture.Parent!).Active = showsMother && mother!.Baby is not null;
        if (mother?.Baby is { } newborn) babyPicture.Model = MotherPictures.GetBabyPicture(mother, newborn);
        stageIcon.Art = showsMother ? MaternityIcons.GetStage(care.Stage) : Icons.Hammer;
        caption.Text = showsMother ? Texts.FormatNumber(care.Stage) : care.SecondsLeft > 0 ? UIController.GetRoughTime((int)Math.Ceiling(care.SecondsLeft)) : "";
    }
}
