using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The room in which the mother from the waiting room of the same colour gives birth. Afterwards, balloons show whether the baby is a girl or a
/// boy.
/// </summary>
public sealed class MaternityLabourRoom : MaternityRoom
{
    public MaternityWaitingRoom? GetWaitingRoom() => Mothers.Current.WaitingRooms.FirstOrDefault(room => room.Colour == Colour);

    protected override MaternityWaitingRoomBed? CardBed => GetWaitingRoom()?.bed;
    protected override MaternityPatientAI? CurrentMother =>
        CardBed?.Patient is { Tag: MaternityPatientStateTag.IL or MaternityPatientStateTag.LF } mother ? mother : null;

    /// <summary>Returns the tile from which the mother gets into the bed.</summary>
    public Vector2i GetMachinePosition() => GetTileOf(SpotTypes.Machine);

    internal void UpdateAppearance(bool isOccupied, bool isGivingBirth = false)
    {
        if (Bed.IsAlive()) Bed.State = isOccupied ? BedState.Covered : BedState.Made;
        if (MovingParts is { } mobile) mobile.IsWorking = isGivingBirth;
        ShowFather(isGivingBirth ? Mood.Well : isOccupied ? Mood.Asleep : null);
        ShowPrivacyClouds(isOccupied);
    }

    SceneObject? clouds;

    void ShowPrivacyClouds(bool isVisible)
    {
        if (isVisible && clouds.IsAlive() && clouds.Parent == Bed?.Object) return;
        clouds?.Destroy();
        clouds = isVisible && Bed.IsAlive() ? MaternityEffects.AddPrivacyClouds(Bed.Object, (int)actualRotation) : null;
    }

    Person? father;

    /// <summary>Shows the father in the given mood, or removes him if the mood is null.</summary>
    void ShowFather(Mood? mood)
    {
        if (mood is null || GetObj() is not { } roomObject)
        {
            father?.Object.Destroy();
            father = null;
            return;
        }
        if (!father.IsAlive())
        {
            var lookIndex = (int)(ID % 3);
            father = new SceneObject("father", roomObject) { Position = MaternityEffects.GetFatherSeat(Tag, (int)actualRotation) }
                .Add(new Person
                {
                    Look = Wardrobe.GetLook(PersonGroup.Patient, race: lookIndex, gender: 0, head: lookIndex + 1, body: lookIndex,
                legs: lookIndex)
                });
            father.FaceScreenDirection(actualRotation is Rotation.North or Rotation.South ? 1 : -1, -1);
        }
        father.Mood = mood.Value;
        father.Play("Base Layer.SIT_RELAXED");
    }

    bool? isAnnouncedGirl;
    SceneObject? balloons;

    void UpdateBalloons()
    {
        balloons?.Destroy();
        balloons = isAnnouncedGirl is { } isGirl && GetObj() is { } roomObject ? MaternityEffects.AddBalloons(roomObject, Tag, (int)actualRotation, isGirl)
            : null;
    }

    public override void AddToMap()
    {
        base.AddToMap();
        if (CurrentMother is null) UpdateAppearance(isOccupied: false);
        UpdateBalloons();
    }

    internal void TakeDownBalloons()
    {
        isAnnouncedGirl = null;
        UpdateBalloons();
    }

    internal void Celebrate(MaternityPatientAI mother)
    {
        SoundsController.Instance.PlaySound("BabyBorn");
        isAnnouncedGirl = mother.Baby?.Sex == (int)GenderTypes.Woman;
        UpdateBalloons();
        if (GetObj() is { } roomObject) MaternityEffects.AddConfetti(roomObject, Tag, (int)actualRotation);
    }

    // If there is a mother in the room, she is moved back to her own bed.
    public override void IsoDestroy()
    {
        var mother = CurrentMother;
        base.IsoDestroy();
        mother?.ReturnFromLabourRoom();
    }
}
