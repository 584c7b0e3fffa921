using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Kids;

/// <summary>
/// A child: here to play, or to see a doctor. It never checks in; as long as there is no seat before the doctor's room it romps about
/// the playground. What it does at any time is one state.
/// </summary>
public sealed partial class ChildPatientAI : BasePatientAI
{
    const float SlowestRun = 1.5f, FastestRun = 1.9f;
    const float OverHead = 1.0f;

    Element? positiveEnergyIcon;

    public StateManager AI { get; private set; } = new();

    /// <summary>Whose patient the child is; none for who is here to play.</summary>
    public IDoctorsRoom? room { get; private set; }

    /// <summary>The seat held before the doctor's room; -1 for none.</summary>
    public int waitingSpotID { get; private set; } = -1;

    /// <summary>The toy held; -1 for none.</summary>
    public int spotInPlayroom { get; private set; } = -1;

    /// <summary>On the way home, and deaf to everything.</summary>
    public bool isGoHome { get; private set; }

    public bool iSDoctorRoomWithSickness() => room is not null;

    public override string Doing => AI.State?.GetType().Name ?? base.Doing;

    RotatableObject? Place => room as RotatableObject;

    // Where children come from --------------------------------------------------------------------------------------------

    static CharacterCreator Creator => ReferenceHolder.GetHospital()!.PersonCreator;

    /// <summary>Not on a map without people.</summary>
    public static bool CanCome => ReferenceHolder.GetHospital()?.PersonCreator is not null;

    static ChildPatientAI Make(SceneObject person)
    {
        person.Get<BaseCharacterInfo>()!.Initialize();
        return person.Add(new ChildPatientAI { isKid = true, speed = BaseGameState.RandomFloat(SlowestRun, FastestRun) });
    }

    /// <summary>Somebody with a disease, who comes along the street.</summary>
    public static ChildPatientAI Spawn(IDoctorsRoom room)
    {
        var kid = Make(Creator.RandomKid());
        kid.room = room;
        kid.Initialize(PeoplePlaces.Read().RandomStart(Game.Instance.gameState().GetHospitalLevel()));
        kid.AI.State = new Romping(kid);
        return kid;
    }

    /// <summary>Plays already when the playground is seen for the first time.</summary>
    public static void SpawnAtToy(Playground playground)
    {
        var kid = playground.AddKidDummy(Make(Creator.RandomKid()));
        var toy = playground.GetFreeToySpotID(kid);
        kid.Initialize(playground.GetToyPositionForID(toy));
        kid.AI.State = new PlayingState(kid, toy);
    }

    /// <summary>Can't wait for the playground to open.</summary>
    public static void SpawnBeforeGate(Playground playground)
    {
        var kid = playground.AddKidDummy(Make(Creator.RandomClinicCharacter(0, 0, PersonType.Kid, isKid: true)));
        kid.Initialize(PeoplePlaces.Read().tutorialKid);
        kid.SetWaitInFronOfPlayroom();
    }

    public override void Initialize(Vector2i pos)
    {
        base.Initialize(pos);
        AI = new StateManager();
        BeBusy();
    }

    // What others tell it -------------------------------------------------------------------------------------------------

    public void SetPlaying() => AI.State = new PlayingState(this, spotInPlayroom);

    public void SetGoToPlayroom(int spot)
    {
        Playground.Current?.SetToySpotTaken(spot, this);
        AI.State = new GoToPlayroomState(this, spot);
    }

    public void SetWaitInFronOfPlayroom() => AI.State = new WaitInFrontOfPlayroom(this);

    public override void Notify(int id, object? parameters)
    {
        if (id == (int)StateNotifications.ForceRemoveFromDoctorQueue && waitingSpotID >= 0)
        {
            ReturnSeat();
            return;
        }
        if (isGoHome || !this.IsAlive()) return;
        switch ((StateNotifications)id)
        {
            case StateNotifications.GoHome when room is not null:
                AI.State = new GoHomeChildState(this);
                return;
            case StateNotifications.GoToDoctorWaitingSpot when room is not null && waitingSpotID < 0 && parameters is int seat && AI.State is Romping:
                if (room.GetWaitingSpotByID(seat, out _)) AI.State = new GoingToDoctorRoomState(this, seat);
                return;
            // Who came back with the save is in the machine already.
            case StateNotifications.OfficeReadyToWalkIn when room is not null && AI.State is not (HealingState or WalkingIntoDoctorRoomState):
                AI.State = new WalkingIntoDoctorRoomState(this);
                return;
            default:
                AI.State?.Notify(id, parameters);
                return;
        }
    }

    public override void ReachedDestination() => AI.State?.Notify((int)StateNotifications.FinishedMoving, null);

    protected override void OnFrame()
    {
        base.OnFrame();
        AI.Update();
    }

    protected override void GeneralCharacterReset()
    {
        isGoHome = true;
        AI.State = null;
        ShowEnergy(false);
        base.GeneralCharacterReset();
    }

    void ReturnSeat()
    {
        if (waitingSpotID < 0) return;
        var seat = waitingSpotID;
        waitingSpotID = -1;
        room?.ReturnTakenSpot(seat);
    }

    // What is seen --------------------------------------------------------------------------------------------------------

    void BeBusy() => SetCloud(CloudsManager.CloudState.disabled);

    /// <summary>A little sign over who will leave positive energy.</summary>
    void ShowEnergy(bool isShown)
    {
        if (!isShown || UIController.Current is null || VisitingController.Visiting)
        {
            positiveEnergyIcon?.Destroy();
            positiveEnergyIcon = null;
        }
        else positiveEnergyIcon ??= new Icon("Positive energy", Engine.Current.Ui.World, Icons.Energy)
        {
            Pivot = At.Bottom, Size = new Vector2(26), SiblingIndex = 0, Follows = () => Object.WorldPosition + new Vector3(0, OverHead, 0),
        };
    }

    void Feel(Mood mood)
    {
        if (anim is not null) anim.Mood = mood;
    }
}
