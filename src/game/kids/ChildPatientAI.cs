using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Kids;

/// <summary>
/// A child who has come to play or to see a doctor. Children who see a doctor don't check in at the reception. They play at the playground until
/// there is a free seat at the doctor's room.
/// </summary>
public sealed partial class ChildPatientAI : DoctorsPatientAI
{
    const float MinRunSpeed = 1.5f, MaxRunSpeed = 1.9f;
    const float IconHeight = 1.0f;

    Element? positiveEnergyIcon;

    /// <summary>The room of the doctor whom the child has come to see, or null if the child has come to play.</summary>
    public IDoctorsRoom? room { get; private set; }

    protected internal override IDoctorsRoom? DoctorsRoom => room;

    /// <summary>The index of the child's current or last toy, or -1 if there is none.</summary>
    public int spotInPlayroom { get; private set; } = -1;

    public bool iSDoctorRoomWithSickness() => room is not null;

    // Creating children ---------------------------------------------------------------------------------------------------

    static CharacterCreator Creator => ReferenceHolder.GetHospital()!.PersonCreator;

    public static bool CanSpawn => ReferenceHolder.GetHospital()?.PersonCreator is not null;

    static ChildPatientAI CreateKid(SceneObject person)
    {
        person.Get<BaseCharacterInfo>()!.Initialize();
        return person.Add(new ChildPatientAI { isKid = true, speed = BaseGameState.RandomFloat(MinRunSpeed, MaxRunSpeed) });
    }

    /// <summary>Creates a child who arrives along the street to see the doctor in this room.</summary>
    public static ChildPatientAI Spawn(IDoctorsRoom room)
    {
        var kid = CreateKid(Creator.RandomKid());
        kid.room = room;
        kid.Initialize(PeoplePlaces.Read().GetRandomStartingPoint(Game.Instance.gameState().GetHospitalLevel()));
        kid.AI.State = new PlayingOnLawn(kid);
        return kid;
    }

    public static void SpawnAtToy(Playground playground)
    {
        var kid = playground.AddKidDummy(CreateKid(Creator.RandomKid()));
        var toy = playground.GetFreeToySpotID(kid);
        kid.Initialize(playground.GetToyPositionForID(toy));
        kid.AI.State = new PlayingState(kid, toy);
    }

    /// <summary>Creates a child who is waiting for the playground to open.</summary>
    public static void SpawnBeforeGate(Playground playground)
    {
        var kid = playground.AddKidDummy(CreateKid(Creator.RandomClinicCharacter(race: 0, gender: 0, PersonType.Kid, isKid: true)));
        kid.Initialize(PeoplePlaces.Read().tutorialKid);
        kid.SetWaitInFronOfPlayroom();
    }

    public override void Initialize(Vector2i pos)
    {
        base.Initialize(pos);
        DisableSpeechBubble();
    }

    // Messages ------------------------------------------------------------------------------------------------------------

    public void SetPlaying() => AI.State = new PlayingState(this, spotInPlayroom);

    public void SetGoToPlayroom(int spot)
    {
        Playground.Current?.SetToySpotTaken(spot, this);
        AI.State = new GoToPlayroomState(this, spot);
    }

    public void SetWaitInFronOfPlayroom() => AI.State = new WaitInFrontOfPlayroom(this);

    protected override void HandleNotification(int id, object? parameters)
    {
        switch ((StateNotifications)id)
        {
            case StateNotifications.GoHome when room is not null:
                AI.State = new GoHomeChildState(this);
                return;
            case StateNotifications.GoToDoctorWaitingSpot when room is not null && waitingSpotID < 0 && parameters is int seat && AI.State is PlayingOnLawn:
                if (room.GetWaitingSpotByID(seat, out _)) AI.State = new GoingToDoctorRoomState(this, seat);
                return;
            // Don't begin the treatment again: after the game has been loaded, the child may already be in the middle of it.
            case StateNotifications.OfficeReadyToWalkIn when room is not null && AI.State is not (HealingState or WalkingIntoDoctorRoomState):
                AI.State = new WalkingIntoDoctorRoomState(this);
                return;
            default:
                AI.State?.Notify(id, parameters);
                return;
        }
    }

    protected override void GeneralCharacterReset()
    {
        base.GeneralCharacterReset();
        SetEnergyIconVisible(false);
    }

    // Looks ---------------------------------------------------------------------------------------------------------------

    void SetEnergyIconVisible(bool isShown)
    {
        if (!isShown || UIController.Current is null || VisitingController.Visiting)
        {
            positiveEnergyIcon?.Destroy();
            positiveEnergyIcon = null;
        }
        else if (positiveEnergyIcon is null)
        {
            positiveEnergyIcon = new Icon("Positive energy", Engine.Current.Ui.WorldLayer, Icons.Energy)
            {
                Pivot = Anchor.Bottom, Size = new Vector2(26), SiblingIndex = 0, FollowedPoint = () => Object.WorldPosition + new Vector3(0, IconHeight, 0),
            };
        }
    }

    void SetMood(Mood mood)
    {
        if (anim is not null) anim.Mood = mood;
    }
}
