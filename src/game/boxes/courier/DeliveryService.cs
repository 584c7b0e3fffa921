using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Boxes;

/// <summary>Drives the courier's car. The car visits the hospital regularly, and also whenever there are boxes for the depot.</summary>
/// <param name="unloadBoxes">Called when the car has stopped. Moves its boxes to the depot.</param>
sealed class DeliveryService(CourierRoute route, RandomGenerator random, Action unloadBoxes) : Component
{
    const float FirstVisitDelay = 75, MaxStopSeconds = 90, HearingDistance = 12;

    SceneObject? car;

    /// <summary>The courier's car, or null if it isn't on the map.</summary>
    public SceneObject? Car => car.IsAlive() ? car : null;

    /// <summary>
    /// Whether the car is on its way to the depot or about to be unloaded there. Boxes that are ordered during this time still arrive with it.
    /// </summary>
    public bool IsComing { get; private set; }

    protected override void OnStarted() => StartRoutine(VisitRegularly());

    IEnumerator<float> VisitRegularly()
    {
        yield return Routines.Seconds(FirstVisitDelay);
        while (true)
        {
            if (AreaMapController.Map is { Reconstructed: true } && Car is null) SendCar();
            yield return Routines.Seconds(random.Between(route.interval[0], route.interval[1]));
        }
    }

    public void SendCar()
    {
        IsComing = true;
        car = new SceneObject("courier", Object);
        car.Add(new Vehicle(VehicleKind.Courier));
        var driver = car.Add(new VehicleController());
        driver.Drive(route.speed, VehicleController.ToPoints(route.way), stopsAtEnd: true, () => StartRoutine(UnloadAndDepart(driver)), isMoving: true);
    }

    IEnumerator<float> UnloadAndDepart(VehicleController driver)
    {
        var vehicle = driver.Object;
        var departureTime = Engine.Current.Clock.Time + MaxStopSeconds;
        if (IsAudible(vehicle)) SoundsController.Instance.PlayDeliveryCarIn();
        yield return Routines.Seconds(1.5f);
        var courier = Courier.Create(route.door, route.bringsTo);
        IsComing = false;
        unloadBoxes();
        while (courier.IsAlive() && !courier.IsBack && Engine.Current.Clock.Time < departureTime) yield return Routines.Seconds(0.5f);
        yield return Routines.Seconds(1);
        if (IsAudible(vehicle)) SoundsController.Instance.PlayDeliveryCarOut();
        driver.Drive(route.speed, VehicleController.ToPoints(route.wayOn), stopsAtEnd: false, vehicle.Destroy);
    }

    static bool IsAudible(SceneObject car) => Vector3.Distance(Engine.Current.World.Camera.Target, car.Position) < HearingDistance;
}

/// <summary>The courier on foot, who carries a parcel to the reception, chats for a moment and walks back to the car.</summary>
sealed class Courier : BasePatientAI
{
    const string Biography = "0*0*1*False*0*34*NAME_BOB*SURNAME_WRITE*7*7*1", CarryingAnimation = "Base Layer.WALK_PARCEL";

    Vector2i door;
    bool hasParcel = true;

    public bool IsBack { get; private set; }

    public static Courier Create(Vector2i door, Vector2i deliveryTile)
    {
        var courier = ReferenceHolder.GetHospital()!.PersonCreator.DefinedClinicCharacter(Biography).Add(new Courier { door = door });
        courier.Initialize(door);
        if (courier.anim is { } body) body.Look = Wardrobe.GetLook(PersonGroup.Courier, race: 0, gender: 0, head: 0, body: 0, legs: 0);
        courier.SetDefaultWalkingAnimation(CarryingAnimation);
        courier.GoTo(deliveryTile, PathType.GoHealingPath);
        return courier;
    }

    public override void ReachedDestination()
    {
        if (hasParcel) StartRoutine(HandOverParcel());
        else if (!IsBack)
        {
            IsBack = true;
            IsoDestroy();
        }
    }

    IEnumerator<float> HandOverParcel()
    {
        hasParcel = false;
        SetDefaultWalkingAnimation(Walk);
        Play("Base Layer.STAND_TALK");
        yield return Routines.Seconds(3);
        GoTo(door, PathType.GoHomePath);
    }
}
