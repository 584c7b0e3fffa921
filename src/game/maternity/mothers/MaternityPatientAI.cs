using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// A mother, from her arrival until she has left. Her own bed is in a waiting room, but she gives birth in the labour room of the same colour.
/// What she is doing is represented by a single state, which receives messages of the type <see cref="StateNotifications"/>.
/// </summary>
public sealed partial class MaternityPatientAI : PersonWithStates
{
    public string ID { get; private set; } = "";

    public MaternityWaitingRoom waitingRoom { get; private set; } = null!;

    public MaternityCharacterInfo Info => (MaternityCharacterInfo)(sprites ?? Get<BaseCharacterInfo>()!);

    /// <summary>The mother's baby; null until she leaves the labour room with it.</summary>
    public BabyCharacterInfo? Baby { get; private set; }

    IMotherState? State => AI.State as IMotherState;

    public MaternityPatientStateTag Tag => State?.Tag ?? MaternityPatientStateTag.NULL;

    /// <summary>
    /// The number of seconds left in the mother's current countdown, if there is one. On her way home, this is the time until the next mother
    /// arrives.
    /// </summary>
    public double TimeLeft { get; private set; }

    /// <summary>Whether the mother has had the blood test and all her vitamins.</summary>
    public bool HadVitamins =>
        Tag is MaternityPatientStateTag.RFL or MaternityPatientStateTag.GO || CareStep.Stage > (int)MaternityCharacterInfo.Stage.Vitamines;

    /// <summary>Whether the mother is lying in the bed of her waiting room.</summary>
    public bool IsLayingInBed() => State is RestingInBed;

    /// <summary>Returns the labour room while the mother is there or on the way to it. Otherwise returns her waiting room.</summary>
    public RotatableObject GetCurrentOccupiedRoom() => State?.Room ?? waitingRoom;

    // States and time -----------------------------------------------------------------------------------------------------

    /// <summary>Sets up a new mother, who arrives from the street.</summary>
    public void Initialize(Vector2i pos, MaternityWaitingRoom destRoom)
    {
        Initialize(pos);
        ID = Mothers.CreateID() + destRoom.Tag;
        waitingRoom = destRoom;
        SetState(new GoToWaitingRoom(this));
    }

    void SetState(IMotherState next, double seconds = 0)
    {
        if (AI.State is not null) SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiagnoseCompleted);
        TimeLeft = seconds;
        AI.State = next;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        AdvanceTime(Engine.Current.Clock.Delta);
    }

    /// <summary>Counts down the time of the mother's current state. Called in each frame, and also for periods in which the player was away.</summary>
    public void AdvanceTime(double seconds)
    {
        if (State is not { IsTimed: true } state) return;
        TimeLeft = Math.Max(TimeLeft - seconds, 0);
        if (TimeLeft <= 0) state.OnTimeUp();
    }

    protected override void GeneralCharacterReset()
    {
        base.GeneralCharacterReset();
        Baby?.Object.Destroy();
        Baby = null;
    }

    /// <summary>Removes the mother from the ward, so that another one can come.</summary>
    internal void LeaveWard(double secondsUntilNextMother, double baseSpawnTime)
    {
        var bed = waitingRoom.bed;
        waitingRoom.GetLabourRoom()?.TakeDownBalloons();
        IsoDestroy();
        bed.RemovePatient(secondsUntilNextMother, baseSpawnTime);
    }

    // The result of the blood test ----------------------------------------------------------------------------------------

    const float FlightSeconds = 1.2f;

    double resultArrivesAt;

    /// <summary>Whether the result of the mother's blood test has arrived at her bed and she is still waiting for her vitamins.</summary>
    public bool HasTestResult => Tag is MaternityPatientStateTag.WFC && Engine.Current.Clock.Time >= resultArrivesAt;

    /// <summary>Called when the player has collected the result of the blood test. Decides which vitamins the mother needs.</summary>
    internal void ReceiveTestResult(Vector3 from)
    {
        Notify(StateNotifications.CuresDelivered);
        resultArrivesAt = Engine.Current.Clock.Time + FlightSeconds;
        BaseGameState.Display.Show(_ =>
            ReferenceHolder.Get().giftSystem?.CreateGiftParticle(GiftType.BloodTest, from, GiftSystem.NoNumber, delay: 0, FlightSeconds,
            startScale: Vector3.One, endScale: new(0.7f), to: waitingRoom.ResultPosition));
    }

    // Appearance ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Dresses the mother. <paramref name="blanket"/> is the colour of her blanket, or null if she isn't in bed. In bed, she wears clothes of
    /// this colour before the birth, and pyjamas afterwards.
    /// </summary>
    void Dress(Platform.Colour? blanket)
    {
        CharacterCreator.SetHospitalCloth(Object);
        if (anim is not { } person) return;
        person.BlanketColour = blanket;
        var isBorn = Baby is not null || Tag is MaternityPatientStateTag.LF;
        if (isBorn) person.Look =
            person.Look with { Body = person.Look.Body with { Outfit = Outfit.Dress }, BabyClothesColour = WardColours.GetBlanketColour(Baby) };
        if (blanket is not { } colour) return;
        if (isBorn) CharacterCreator.SetPijama(Object, isVIP: false);
        else person.Look = person.Look with { Body = person.Look.Body with { MainColour = colour, SecondColour = Palette.Lighten(colour) } };
    }

    void LieDownInBed(RotatableObject room, Bed? bed, string motion)
    {
        StopMovement();
        abortPath();
        Dress(bed?.Blanket);
        SetDefaultLayInBedAnimation(motion);
        LayInBed(room, bed.IsAlive() ? bed.Object : null);
    }

    void GetUp()
    {
        Object.Active = true;
        Dress(blanket: null);
        TeleportTo(position);
    }
}
