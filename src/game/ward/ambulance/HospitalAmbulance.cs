using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Wards;

/// <summary>The hospital's only ambulance. It brings one patient at a time, and waits at the door until it is needed again.</summary>
public sealed class HospitalAmbulance : Component
{
    /// <param name="speed">The speed on the street, in tiles per second.</param>
    /// <param name="parkingSpeed">The speed between the street and the door.</param>
    /// <param name="stopTime">The minimum number of seconds that the ambulance waits at the door.</param>
    sealed record RouteConfig(float[] startPoint, float[] middlePoint, float[] endPoint, float speed, float parkingSpeed, float stopTime);

    sealed record Vehicles(RouteConfig ambulance)
    {
        // The same part of content/map/places.json also describes vehicles of other features, which are ignored here.
        [System.Text.Json.Serialization.JsonExtensionData] public Dictionary<string, System.Text.Json.JsonElement>? others { get; init; }
    }

    enum State { WaitingOut, DrivingIn, WaitingIn, DrivingOut }

    readonly RouteConfig route = SitePlaces.Read<Vehicles>("vehicles").ambulance;
    State state;
    PathFollower? pathFollower;
    Action? arrivalCallback;
    float waitedSeconds;

    public bool IsWaitingOut => state == State.WaitingOut;
    public bool IsWaitingIn => state == State.WaitingIn;
    public bool IsDriving => !IsWaitingOut && !IsWaitingIn;

    public bool CanDriveOut => IsWaitingIn && waitedSeconds >= route.stopTime;

    /// <summary>The position of the side door, which faces the viewer.</summary>
    public Vector3 DoorPosition => Object.WorldPosition + new Vector3(0, 0, -0.65f);

    protected override void OnCreated()
    {
        Object.Add(new Vehicle(VehicleKind.Ambulance));
        Object.Active = false;
    }

    /// <summary>Sends the ambulance for a patient.</summary>
    /// <param name="onArrived">Called when the ambulance has arrived at the door.</param>
    /// <returns>Whether the ambulance was free. If it is still at the door and has waited there long enough, it drives off now, so that it can be
    /// sent later.</returns>
    public bool TrySendForPatient(Action onArrived)
    {
        if (CanDriveOut) DriveOut();
        if (!IsWaitingOut) return false;
        arrivalCallback = onArrived;
        DriveIn();
        return true;
    }

    void DriveIn()
    {
        Object.Active = true;
        state = State.DrivingIn;
        SoundsController.Instance.StartAmbulancev01();
        Drive(route.speed, [ToPosition(route.startPoint), ToPosition(route.middlePoint)], () =>
        {
            SoundsController.Instance.StopAmbulancev01();
            Drive(route.parkingSpeed, [ToPosition(route.middlePoint), ToPosition(route.endPoint)], HandleArrival);
        });
    }

    void HandleArrival()
    {
        state = State.WaitingIn;
        waitedSeconds = 0;
        NotificationCenter.Instance.AmbulanceReachedHospital.Invoke(new AmbulanceReachedHospitalEventArgs());
        var callback = arrivalCallback;
        arrivalCallback = null;
        callback?.Invoke();
    }

    void DriveOut()
    {
        state = State.DrivingOut;
        Drive(route.parkingSpeed, [ToPosition(route.endPoint), ToPosition(route.middlePoint)],
            () => Drive(route.speed, [ToPosition(route.middlePoint), ToPosition(route.startPoint)], () =>
        {
            state = State.WaitingOut;
            Object.Active = false;
        }), isBackwards: true);
    }

    void Drive(float speed, Vector3[] points, Action onArrived, bool isBackwards = false)
    {
        pathFollower?.Destroy();
        pathFollower = Object.Add(new PathFollower(points, speed) { Arrived = onArrived, IsBackwards = isBackwards });
    }

    // The player may leave the hospital while the siren sounds.
    protected override void OnDestroyed() => SoundsController.Instance.StopAmbulancev01();

    static Vector3 ToPosition(float[] point) => new(point[0], 0, point[1]);

    protected override void OnFrame()
    {
        if (IsWaitingIn) waitedSeconds += Engine.Current.Clock.Delta;
    }
}
