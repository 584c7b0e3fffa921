using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// A mother from her arrival until she waves goodbye. She has a bed for her whole stay, and gives birth in the room of the same colour. What she
/// does at any time is one state; who wants something of her tells her in <see cref="StateNotifications"/>.
/// </summary>
public sealed partial class MaternityPatientAI : PersonWithStates
{
    /// <summary>Tells her apart from all others, here and in the record.</summary>
    public string ID { get; private set; } = "";

    /// <summary>The room in which her bed stands.</summary>
    public MaternityWaitingRoom waitingRoom { get; private set; } = null!;

    public MaternityCharacterInfo Info => (MaternityCharacterInfo)(sprites ?? Get<BaseCharacterInfo>()!);

    /// <summary>None before the birth.</summary>
    public BabyCharacterInfo? Baby { get; private set; }

    IMotherState? State => AI.State as IMotherState;

    public MaternityPatientStateTag Tag => State?.Tag ?? MaternityPatientStateTag.NULL;

    /// <summary>Seconds that are left of what she does, where that takes its time.</summary>
    public double TimeLeft { get; private set; }

    /// <summary>The test and all that she wanted are behind her.</summary>
    public bool HadVitamins => Tag is MaternityPatientStateTag.RFL or MaternityPatientStateTag.GO || Care.Stage > (int)MaternityCharacterInfo.Stage.Vitamines;

    /// <summary>Lies in her own bed, and not in the other room.</summary>
    public bool IsLayingInBed() => State is Resting;

    /// <summary>Where she is, or belongs.</summary>
    public RotatableObject GetCurrentOccupiedRoom() => State?.Room ?? waitingRoom;

    // Life ----------------------------------------------------------------------------------------------------------------

    /// <summary>Somebody new, who comes from the street.</summary>
    public void Initialize(Vector2i pos, MaternityWaitingRoom destRoom)
    {
        Initialize(pos);
        (ID, waitingRoom) = (Mothers.NextID() + destRoom.Tag, destRoom);
        Become(new GoToWaitingRoom(this));
    }

    void Become(IMotherState next, double seconds = 0)
    {
        if (AI.State is not null) SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiagnoseCompleted);
        TimeLeft = seconds;
        AI.State = next;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        Pass(Engine.Current.Clock.Delta);
    }

    /// <summary>Time goes by, whether or not somebody looks.</summary>
    public void Pass(double seconds)
    {
        if (State is not { IsTimed: true } state) return;
        TimeLeft = Math.Max(TimeLeft - seconds, 0);
        if (TimeLeft <= 0) state.TimeIsUp();
    }

    protected override void GeneralCharacterReset()
    {
        base.GeneralCharacterReset();
        Baby?.Object.Destroy();
        Baby = null;
    }

    // What she lacks ------------------------------------------------------------------------------------------------------

    const float FlightSeconds = 1.2f;

    float resultComes;

    /// <summary>What the blood test knows has come to her bed, and she still waits for her vitamins.</summary>
    public bool HasResult => Tag is MaternityPatientStateTag.WFC && Engine.Current.Clock.Time >= resultComes;

    /// <summary>The blood test tells what she lacks.</summary>
    /// <param name="from">Where on the map its answer sets out for her bed.</param>
    internal void HearResult(Vector3 from)
    {
        Notify(StateNotifications.CuresDelivered, null);
        resultComes = Engine.Current.Clock.Time + FlightSeconds;
        BaseGameState.Display.Show(_ => ReferenceHolder.Get().giftSystem?.CreateGiftParticle(GiftType.BloodTest, from, GiftSystem.NoNumber, 0, FlightSeconds,
            Vector3.One, new(0.7f), to: waitingRoom.ResultPlace));
    }

    // What she looks like -------------------------------------------------------------------------------------------------

    /// <summary>In bed she wears pyjamas; before the birth there is one blanket for two.</summary>
    void Dress(Platform.Colour? blanket)
    {
        CharacterCreator.SetHospitalCloth(Object);
        if (anim is not { } shown) return;
        shown.Blanket = blanket;
        var isBorn = Baby is not null || Tag is MaternityPatientStateTag.LF;
        if (isBorn) shown.Look = shown.Look with { Body = shown.Look.Body with { Outfit = Outfit.Dress }, Wrap = WardColours.Wrap(Baby) };
        if (blanket is not { } colour) return;
        if (isBorn) CharacterCreator.SetPijama(Object, isVIP: false);
        else shown.Look = shown.Look with { Body = shown.Look.Body with { Main = colour, Second = Palette.Pale(colour) } };
    }

    void LieIn(RotatableObject room, Bed? bed, string motion)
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
