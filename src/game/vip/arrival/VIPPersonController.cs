using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>A VIP, who arrives by helicopter, lies in the bed of the VIP ward, and takes the lift to be examined.</summary>
public sealed partial class VIPPersonController : BedPatientAI
{
    enum Spot { Helicopter = 0, Bed = 1, WardLift = 2, ClinicLift = 3, LeoGreeting = 4, LeoArrival = 5 }

    const float WalkingSpeed = 1.15f;

    VIPSystemManager system = null!;

    /// <summary>The VIP's id in <see cref="VIPDatabase"/> and in saves, such as "0/0/0".</summary>
    public string definition { get; private set; } = "";

    /// <summary>The current stage of the examination.</summary>
    public CharacterStatus state => Info.IsBeingDiagnosed ? CharacterStatus.Diagnose : queueID >= 0 ? CharacterStatus.InQueue
        : Info.RequiresDiagnosis || !hasBeenInBed ? CharacterStatus.None : CharacterStatus.Healed;

    public bool hasBeenInBed { get; private set; }

    static Vector2i GetTile(Spot spot) => PeoplePlaces.Read().VIPspots[(int)spot];

    /// <summary>Creates a VIP. The caller must then set the VIP's state.</summary>
    internal static VIPPersonController Create(VIPSystemManager system, int number)
    {
        var database = VIPDatabase.Read();
        var person = ReferenceHolder.GetHospital()!.PersonCreator.DefinedHospitalCharacter(database.CreateBiography(number));
        person.Name = "VIP";
        var info = person.Get<HospitalCharacterInfo>()!;
        info.VIPDescription = number;
        return person.Add(new VIPPersonController { system = system, definition = database.guests[number].definition });
    }

    /// <summary>Makes the VIP get out of the helicopter and walk to the bed.</summary>
    internal void SetJustArrivedState()
    {
        SetUp(GetTile(Spot.Helicopter));
        AI.State = new GoToRoom(this);
    }

    /// <summary>Makes the VIP lie in bed immediately, without walking there first.</summary>
    internal void SetInBedState()
    {
        SetUp(GetTile(Spot.Bed));
        AI.State = new InBed(this);
    }

    void SetUp(Vector2i tile)
    {
        Initialize(tile);
        speed = WalkingSpeed;
        if (anim is not null) anim.Mood = Mood.Ill;
    }

    /// <summary>The number of seconds for which the VIP will still wait for a cure.</summary>
    internal double Patience { get => Info.VIPTime; set => Info.VIPTime = Math.Max(value, 0); }

    public override void GoChange(bool isCured, float delay)
    {
        if (goHome) return;
        goHome = true;
        wasCured = isCured;
        if (MoveWithRoom) AI.State = new GettingUp(this, delay);
        // A VIP who is away from the ward returns there before leaving. The states ReturnToBed and InLift already take care of this.
        else if (AI.State is not (ReturnToBed or InLift)) ReturnToWard();
    }

    bool wasCured;

    void ReturnToWard() => AI.State = new ReturnToBed(this);

    /// <summary>Sends the VIP home if their stay is over, and to bed otherwise. The VIP must already be in the ward.</summary>
    void GoHomeOrToBed() => AI.State = goHome ? new GoHome(this) : new GoToRoom(this);

    // Examination ---------------------------------------------------------------------------------------------------------

    protected override void ReserveBed() => system.Bed?.AssignTo(this, isAway: true);

    public override void StateToDiagRoom(IDiagnosticRoom room) => AI.State = new GoToElevator(this, room);

    public override void StopDiagnose(bool isPaid)
    {
        Info.RequiresDiagnosis = false;
        ReturnToWard();
    }

    public override void TeleportToBed()
    {
        Info.RequiresDiagnosis = false;
        AI.State = new InBed(this);
    }

    public override void CancelDiagnose()
    {
        if (AI.State is GoToElevator or GoToDiagRoom or Healing) ReturnToWard();
    }

    // Saving --------------------------------------------------------------------------------------------------------------

    // Example: "(38,53)!Healed!False!-1!patient!IB" contains the tile, the stage of the examination, whether the VIP is in a queue, the position
    // in the queue, the details of the patient, and what the VIP is doing ("IB" means lying in bed).
    public override string SaveToString()
    {
        var stateText = AI.State?.SaveToString() ?? "";
        if (AI.State is GoToDiagRoom walkingState) stateText = string.Create(CultureInfo.InvariantCulture, $"{stateText}!{walkingState.Room.ExaminationSecondsDone:G7}");
        return SaveText.Join('!', Checkers.CheckedPosition(position, Object.Name), state, queueID >= 0,
            Checkers.CheckedAmount(queueID, -1, int.MaxValue, "Queue ID: "), Info.SaveToString(), stateText);
    }

    /// <summary>Restores the VIP from a saved text. If the VIP was doing something that can't be continued, they lie in bed instead.</summary>
    internal void Initialize(string text)
    {
        var parts = text.Split('!');
        var isValid = parts.Length >= 5 && Info.FromString(parts[4]);
        if (!isValid) Log.Warning($"\"{text}\" can't be read as a guest of the VIP ward; the guest is put into bed with new illnesses.");
        if (!isValid || Info.requiredMedicines.Length == 0) Info.SetRequiredMedicines(system.GetRequiredMedicines());
        if (!isValid) Patience = system.vipCureTImeSeconds;
        Info.IsVIP = true;
        SetUp(isValid && Vector2i.TryParse(parts[0], out var tile) ? tile : GetTile(Spot.Bed));
        var stateText = isValid ? parts.ElementAtOrDefault(5) : null;
        // The VIP hasn't been in bed yet if they were still on the way there from the helicopter when the hospital was saved.
        hasBeenInBed = stateText != "GTR" || parts[1] != nameof(CharacterStatus.None);
        AI.State = RestoreDiagnosis(parts, stateText) ?? stateText switch
        {
            "GTR" => new GoToRoom(this),
            "RTB" => new ReturnToBed(this),
            _ => new InBed(this),
        };
    }

    IState? RestoreDiagnosis(string[] parts, string? stateText)
    {
        if (stateText is null || !bool.TryParse(parts[2], out var isQueued) || !isQueued || !SaveText.TryParse(parts[3], out int queuePosition)) return null;
        var seconds = stateText switch { "GTDR" => parts.ElementAtOrDefault(7), "H" => parts.ElementAtOrDefault(6), "GTE" => "0", _ => null };
        double? elapsed = WorkTimer.TryParse(seconds, out var parsed) ? parsed : null;
        if (system.Bed?.RestoreDiagnosis(this, queuePosition, elapsed) is not { } room) return null;
        return stateText switch { "GTE" => new GoToElevator(this, room), "GTDR" => new GoToDiagRoom(this, room), _ => new Healing(this, room) };
    }

    protected override void GeneralCharacterReset()
    {
        system.HandleVipRemoved(this);
        base.GeneralCharacterReset();
    }
}
