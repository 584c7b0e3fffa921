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
    sealed record Road(float[] startPoint, float[] middlePoint, float[] endPoint, float speed, float parkingSpeed, float stopTime);

    sealed record Vehicles(Road ambulance)
    {
        // The file also describes vehicles of other features, which are ignored here.
        [System.Text.Json.Serialization.JsonExtensionData] public Dictionary<string, System.Text.Json.JsonElement>? others { get; init; }
    }

    enum Leg { WaitingOut, DrivingIn, WaitingIn, DrivingOut }

    readonly Road road = SitePlaces.Of<Vehicles>("vehicles").ambulance;
    Leg leg;
    Journey? journey;
    Action? passenger;
    float stoodFor;

    public bool IsWaitingOut => leg == Leg.WaitingOut;
    public bool IsWaitingIn => leg == Leg.WaitingIn;
    public bool IsDriving => !IsWaitingOut && !IsWaitingIn;

    /// <summary>Whether the ambulance has waited at the door long enough.</summary>
    public bool CanDriveOut => IsWaitingIn && stoodFor >= road.stopTime;

    /// <summary>The position of the side door, which faces the viewer.</summary>
    public Vector3 Step => Object.WorldPosition + new Vector3(0, 0, -0.65f);

    protected override void OnCreated()
    {
        Object.Add(new Vehicle(VehicleKind.Ambulance));
        Object.Active = false;
    }

    /// <summary>Sends the ambulance for a patient.</summary>
    /// <param name="arrive">Called when the ambulance has arrived at the door.</param>
    /// <returns>Whether the ambulance was free. If it is still at the door and has waited there long enough, it drives off now, so that it can be
    /// sent later.</returns>
    public bool Fetch(Action arrive)
    {
        if (CanDriveOut) DriveOut();
        if (!IsWaitingOut) return false;
        passenger = arrive;
        DriveIn();
        return true;
    }

    void DriveIn()
    {
        Object.Active = true;
        leg = Leg.DrivingIn;
        Drive(road.speed, [At(road.startPoint), At(road.middlePoint)], () =>
        {
            // The siren only sounds if the ambulance is in view. The ambulance comes so often that the noise would otherwise be annoying.
            if (Engine.Current.World.Camera.Screen.Sees(Object.WorldPosition, 1)) SoundsController.Instance.StartAmbulancev01();
            Drive(road.parkingSpeed, [At(road.middlePoint), At(road.endPoint)], Arrive);
        });
    }

    void Arrive()
    {
        (leg, stoodFor) = (Leg.WaitingIn, 0);
        NotificationCenter.Instance.AmbulanceReachedHospital.Invoke(new AmbulanceReachedHospitalEventArgs());
        var waiting = passenger;
        passenger = null;
        waiting?.Invoke();
    }

    void DriveOut()
    {
        leg = Leg.DrivingOut;
        Drive(road.parkingSpeed, [At(road.endPoint), At(road.middlePoint)], () => Drive(road.speed, [At(road.middlePoint), At(road.startPoint)], () =>
        {
            leg = Leg.WaitingOut;
            Object.Active = false;
        }), isBackwards: true);
    }

    void Drive(float speed, Vector3[] way, Action arrived, bool isBackwards = false)
    {
        journey?.Destroy();
        journey = Object.Add(new Journey(way, speed) { Arrived = arrived, IsBackwards = isBackwards });
    }

    static Vector3 At(float[] point) => new(point[0], 0, point[1]);

    protected override void OnFrame()
    {
        if (IsWaitingIn) stoodFor += Engine.Current.Clock.Delta;
    }
}
