using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The only bed in a waiting room. The first mother comes as soon as the waiting room and the labour room of the same colour are finished.
/// </summary>
public sealed class MaternityWaitingRoomBed(MaternityWaitingRoom room)
{
    /// <summary>The states of the bed, which are saved by name.</summary>
    public enum State
    {
        /// <summary>No mother has come yet, because the waiting room or its labour room isn't finished.</summary>
        NELR = 0,
        /// <summary>Waiting for the next mother.</summary>
        WFP = 1,
        /// <summary>Taken by a mother, from her arrival until she has left the ward.</summary>
        OR = 2,
    }

    const double MaxWaitSeconds = 24 * 3600, WalkToBedSeconds = 25;

    public MaternityWaitingRoom Room => room;
    public State CurrentState { get; private set; }

    /// <summary>The number of seconds left in the countdown to the next mother. The whole countdown takes <see cref="BaseSpawnTime"/> seconds.</summary>
    public double TimeLeft { get; private set; }
    public double BaseSpawnTime { get; private set; }

    public MaternityPatientAI? Patient
    {
        get;
        private set
        {
            if (value is not null && value != field) MotherPictures.Prepare(value);
            field = value;
        }
    }

    /// <summary>Simulates this many seconds for the bed and the mother in it.</summary>
    /// <param name="isLive">Whether the ward was running during this time. If so, the mother updates her own countdown.</param>
    public void AdvanceTime(double seconds, bool isLive)
    {
        if (CurrentState == State.OR)
        {
            if (!Patient.IsAlive()) RemovePatient(timeToSpawn: 0, baseTimeToSpawn: 0);
            // The queue for the blood test has already simulated this period for the mothers in it.
            if (isLive || CurrentState == State.WFP || Patient!.Tag is MaternityPatientStateTag.ID or MaternityPatientStateTag.IDQ) return;
            if (seconds > WalkToBedSeconds && Patient.Tag == MaternityPatientStateTag.GTWR) Patient.Notify(StateNotifications.ForceTeleportToHospitalBed);
            var secondsLeft = Patient.TimeLeft;
            Patient.AdvanceTime(seconds);
            if (CurrentState == State.OR) return;
            seconds -= secondsLeft;
        }
        var secondsLate = CurrentState == State.WFP ? seconds - TimeLeft : 0;
        TimeLeft = Math.Max(TimeLeft - seconds, 0);
        if (TimeLeft > 0 || !room.CanTakeMother) return;
        var newMother = MaternityAISpawner.SpawnMother(room);
        CurrentState = State.OR;
        Patient = newMother;
        // If the mother arrived a while ago, when the player was away, she has already reached her bed.
        if (secondsLate > WalkToBedSeconds) Patient.Notify(StateNotifications.ForceTeleportToHospitalBed);
    }

    /// <summary>Empties the bed, and starts the countdown to the next mother.</summary>
    /// <param name="timeToSpawn">The seconds until the next mother comes.</param>
    public void RemovePatient(double timeToSpawn, double baseTimeToSpawn)
    {
        CurrentState = State.WFP;
        Patient = null;
        TimeLeft = timeToSpawn;
        BaseSpawnTime = baseTimeToSpawn;
    }

    /// <summary>What the patient card currently shows for this bed.</summary>
    public CareStep CareStep
    {
        get
        {
            if (Patient is not null) return Patient.CareStep;
            // The labour room may have been put into storage. No mother comes without it, even if the player pays to skip the countdown.
            return CurrentState != State.WFP || !room.HasWorkingLabourRoom() ? RoomUnavailableStep
                : Mothers.CreateNextMotherStep(this, TimeLeft, BaseSpawnTime, () => CurrentState == State.WFP && TimeLeft > 0, () => TimeLeft = 0);
        }
    }

    /// <summary>
    /// Whether to draw the player's attention to this bed, because they can do something there without spending diamonds, such as building the
    /// missing labour room.
    /// </summary>
    public bool NeedsAttention => CareStep is { ButtonAction: not null, IsTestQueueFull: false, DiamondPrice: 0 } care && Patient switch
    {
        // While the waiting room is under construction, a tap on it opens the construction panel instead of the card.
        _ when care.IsRoomUnavailable => room.state != RotatableObject.State.building && room.CanBuildLabourRoom,
        _ when care.CoinPrice > Game.Instance.gameState().GetCoinAmount() => false,
        // The player can finish the first mother's test early for free. The button for this is on the panel that her card opens.
        { Tag: MaternityPatientStateTag.ID } => Mothers.IsBeforeFirstDeparture,
        { Tag: MaternityPatientStateTag.IDQ or MaternityPatientStateTag.WFDR } => false,
        { Tag: MaternityPatientStateTag.WFC } mother => Mothers.IsBeforeFirstDeparture || mother.Info.HasAllVitamins,
        _ => true,
    };

    /// <summary>What the card shows if the waiting room or its labour room is missing or unfinished.</summary>
    internal CareStep RoomUnavailableStep
    {
        get
        {
            // If neither room is finished, the labour room comes first, because it can be built while the waiting room is still under construction.
            var hasLabourRoom = room.HasWorkingLabourRoom();
            var (missingRoomInfo, unfinishedRoom) = hasLabourRoom ? (room.GetRoomInfo(), (MaternityRoom?)room) : (room.LabourRoomInfo, room.GetLabourRoom());
            return new(Stage: 0, "ROOM_MISSING")
            {
                IsRoomUnavailable = true, ClosesCard = true, Picture = Icons.Hammer,
                TitleArgument = Texts.Get(missingRoomInfo?.ShopTitle ?? ""), RoomPicture = missingRoomInfo?.ShopImage, ButtonKey = unfinishedRoom is null ? "BUILD" : "CHECK",
                ButtonAction = _ =>
                {
                    if (unfinishedRoom is not null)
                    {
                        unfinishedRoom.OnClick(forceClick: true);
                        // OnClick moves the camera only as far as necessary to show a panel, but the player should see the whole room.
                        unfinishedRoom.MoveCameraToThisRoom();
                    }
                    else if (missingRoomInfo is not null) UIController.Current?.drawer?.ShowItem(missingRoomInfo.Tag);
                },
            };
        }
    }

    // The bed is saved as "NELR", as "WFP/940.5/1200" with the remaining and the total time of the countdown, or as
    // "OR/1766552400000WaitingRoomRose" with the ID of the mother.

    public string SaveToString() => CurrentState switch
    {
        State.WFP => string.Create(CultureInfo.InvariantCulture, $"WFP/{(float)TimeLeft:G7}/{(float)BaseSpawnTime:G7}"),
        State.OR when Patient is not null => $"OR/{Patient.ID}",
        State.OR => "WFP/0/0",
        _ => nameof(State.NELR),
    };

    internal readonly record struct SavedBed(State CurrentState, double TimeLeft = 0, double BaseSpawnTime = 0, string MotherID = "")
    {
        public static SavedBed Read(string? text) => text?.Split('/') switch
        {
            [nameof(State.WFP), var left, var total, ..] when WorkTimer.TryParse(left, out var seconds) && WorkTimer.TryParse(total, out var totalSeconds) =>
                new(State.WFP, Math.Clamp(seconds, 0, MaxWaitSeconds), Math.Clamp(totalSeconds, 0, MaxWaitSeconds)),
            [nameof(State.OR), var id, ..] => new(State.OR, MotherID: id),
            _ => new(State.NELR),
        };
    }

    /// <summary>Restores the bed. If its mother can't be loaded, it waits for the next one.</summary>
    public void LoadFromString(string? text)
    {
        var bed = SavedBed.Read(text);
        if (bed.CurrentState == State.WFP) RemovePatient(bed.TimeLeft, bed.BaseSpawnTime);
        if (bed.CurrentState != State.OR) return;
        if (Mothers.TakeSavedText(bed.MotherID) is { } saved && MaternityAISpawner.LoadMother(room, saved) is { } mother)
        {
            CurrentState = State.OR;
            Patient = mother;
        }
        else
        {
            Log.Warning($"{room.Tag}: there is no mother \"{bed.MotherID}\" in the record; the bed waits for the next one.");
            RemovePatient(timeToSpawn: 0, baseTimeToSpawn: 0);
        }
    }
}
