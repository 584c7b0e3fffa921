using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The base class of waiting rooms and labour rooms. Both have a colour and a bed. If the player moves a room, the mother in it is moved too.
/// </summary>
public abstract class MaternityRoom : RoomWithPeople
{
    /// <summary>A unique number that is saved with the room.</summary>
    public long ID { get; protected set; }

    public ShopRoomInfo.RoomColor Colour => GetRoomInfo().roomColor;

    /// <summary>The bed that is visible in the room; null if there is none, for example because the room is still being built.</summary>
    public Bed? Bed { get; private set; }

    /// <summary>The bed in the waiting room of the same colour; null if there is no such room.</summary>
    protected abstract MaternityWaitingRoomBed? CardBed { get; }

    protected abstract MaternityPatientAI? CurrentMother { get; }

    public Vector2i GetTileOf(SpotTypes spot)
    {
        foreach (var spotData in actualData.spotsData)
            if (spotData.id == (int)spot) return position + new Vector2i(spotData.x, spotData.y);
        return position + new Vector2i(2, 2);
    }

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        ID = Mothers.CreateID();
        base.Initialize(info, position, rotation, _state, shouldDisappear);
    }

    protected override void OnConstructionStarted()
    {
        var events = NotificationCenter.Instance;
        switch (Tag)
        {
            case "WaitingRoomBlueOrchid": events.WaitingRoomBlueOrchidAdded.Invoke(new BlueDoctorOfficeAddedEventArgs(this, Tag)); break;
            case "LabourRoomBlueOrchid": events.LaborRoomBlueOrchidAdded.Invoke(new BlueDoctorOfficeAddedEventArgs(this, Tag)); break;
        }
    }

    internal override IEnumerable<SceneObject> Occupants => CurrentMother is { } mother && mother.IsAlive() ? [mother.Object] : [];

    public override void AddToMap()
    {
        base.AddToMap();
        Mothers.Current.RegisterRoom(this);
        if (state != State.working) return;
        Bed = GetObj()?.GetAllInChildren<Bed>(includeInactive: true).FirstOrDefault();
        CurrentMother?.Notify(StateNotifications.OfficeMoved, !IsDummy);
    }

    public override void IsoDestroy()
    {
        Mothers.Current.UnregisterRoom(this);
        sign.Destroy();
        base.IsoDestroy();
    }

    public override void OnClickWaitForUser()
    {
        var wasWrapped = state == State.waitingForUser;
        base.OnClickWaitForUser();
        if (wasWrapped && state == State.working)
            NotificationCenter.Instance.DummyRemoved.Invoke(new DummyRemovedEventArgs(this, Texts.Get(GetRoomInfo().ShopTitle)));
    }

    public override void OnClickWorking()
    {
        if (UIController.Current is { IsDrawerOpen: true } || map.VisitingMode
            || TutorialStatus.Progress.CurrentStepTag == StepTag.maternity_labor_room_completed) return;
        if (CardBed is not { } bed) Log.Warning($"{Tag}: there is no waiting room of this colour yet.");
        else if (MotherSign.GetForRoom(this, bed) is { ActsOnTap: true })
        {
            // Otherwise, the second click of a double click would open the card.
            Engine.Current.Input.IgnoreNextDoubleClick();
            bed.CareStep.ButtonAction?.Invoke(null);
        }
        else BaseGameState.Display.Show(hub => hub.Popup<MaternityPatientCardController>().Open(bed, isFadeIn: true, preservesHovers: false));
    }

    // The sign over the room ----------------------------------------------------------------------------------------------

    const float CheckInterval = 0.25f;

    RoomSign sign => field ??= new(this, () => Bed.IsAlive() ? Bed.Object.WorldPosition : Object.WorldPosition);
    CheckTimer checkTimer = new(CheckInterval);

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        if (checkTimer.IsDue()) sign.Show(state == State.working && !map.VisitingMode && CardBed is { } bed ? MotherSign.GetForRoom(this, bed) : null);
    }

    public override string SaveToString() => $"{base.SaveToString()};{Checkers.CheckedAmount(ID, 0, long.MaxValue, "ID")}";

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        if (str.Split(';') is [_, var number, ..] && SaveText.TryParse(number, out long id) && id > 0) ID = id;
    }
}
