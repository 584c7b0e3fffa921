using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>The tile for one bed in the list below a card. It shows the mother and the stage of her stay, or an empty bed.</summary>
sealed class MotherTile
{
    public static readonly Vector2 Size = new(136, 76);
    const float Face = 64, BabyFace = 34;

    readonly MaternityWaitingRoomBed bed;
    readonly Panel well;
    readonly Picture avatar, baby;
    readonly Icon empty, stage;
    readonly Panel disc;
    readonly Label below;

    public MotherTile(MaternityWaitingRoomBed bed, Element tile)
    {
        this.bed = bed;
        well = new Panel("Colour", tile, Theme.PictureWell with { Radius = 12, Face = WardColours.Of(bed.Room.Colour) }) { BlocksPointer = false }
            .Pin(At.Left, Face, Face, 6, -1);
        avatar = new Picture("Avatar", well) { Radius = 12 }.Fill();
        baby = new Picture("Baby", new Panel("Baby's colour", well, new PanelStyle(Platform.Colour.White, BabyFace / 2) { Border = 2, BorderColour = Theme.Line })
        {
            BlocksPointer = false,
        }.Pin(At.BottomRight, BabyFace, BabyFace, 4, 4))
        { Radius = BabyFace / 2 - 2 }.Fill(2);
        empty = new Icon("Empty", well, MaternityIcons.Bed).Fill(12);
        disc = new Panel("Stage", tile, new PanelStyle(Platform.Colour.White, 18) { Border = 2.5f, BorderColour = Theme.Line }) { BlocksPointer = false }
            .Pin(At.Right, 38, 38, -14, -12);
        stage = new Icon("Icon", disc).Fill(5);
        below = new Label("Below", tile, Theme.Amount).Pin(At.BottomRight, 62, 20, -2, -8);
        Refresh();
    }

    public void Refresh()
    {
        var (mother, care) = (bed.Patient, bed.Care);
        var isHere = mother is not null && care.Stage > 0;
        (avatar.Active, empty.Active, disc.Active) = (isHere, !isHere, isHere || care.IsRoomMissing);
        if (isHere) avatar.Model = MotherPictures.Small(mother!);
        ((Element)baby.Parent!).Active = isHere && mother!.Baby is not null;
        if (mother?.Baby is { } born) baby.Model = MotherPictures.Baby(mother, born);
        stage.Art = isHere ? MaternityIcons.Stage(care.Stage) : Icons.Hammer;
        below.Text = isHere ? Texts.Number(care.Stage) : care.Seconds > 0 ? UIController.GetRoughTime((int)Math.Ceiling(care.Seconds)) : "";
    }
}
