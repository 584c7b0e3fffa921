using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Boxes;

/// <summary>Drives the courier's car. It visits the hospital regularly, and also whenever there are boxes for the depot.</summary>
/// <param name="unload">Called when the car has stopped. Moves its boxes to the depot.</param>
sealed class DeliveryService(CourierRoad road, Chance chance, Action unload) : Component
{
    const float FirstAfter = 75, LongestStop = 90, Hearing = 12;

    SceneObject? car;

    /// <summary>The courier's car while it is on the road; otherwise null.</summary>
    public SceneObject? Car => car.IsAlive() ? car : null;

    /// <summary>Whether the car is on its way to the depot. Boxes that are ordered during this time still arrive with it.</summary>
    public bool IsComing { get; private set; }

    protected override void OnStarted() => Run(Rounds());

    IEnumerator<float> Rounds()
    {
        yield return Routines.Seconds(FirstAfter);
        while (true)
        {
            if (AreaMapController.Map is { Reconstructed: true } && Car is null) Deliver();
            yield return Routines.Seconds(chance.Between(road.interval[0], road.interval[1]));
        }
    }

    public void Deliver()
    {
        IsComing = true;
        car = new SceneObject("courier", Object);
        car.Add(new Vehicle(VehicleKind.Courier) { Paint = Palette.Sun });
        var driver = car.Add(new VehicleController());
        driver.Drive(road.speed, VehicleController.Points(road.way), halts: true, () => Run(Unload(driver)), isMoving: true);
    }

    IEnumerator<float> Unload(VehicleController driver)
    {
        var (at, until) = (driver.Object, Engine.Current.Clock.Time + LongestStop);
        if (IsHeard(at)) SoundsController.Instance.PlayDeliveryCarIn();
        yield return Routines.Seconds(1.5f);
        var courier = Courier.GetOut(road.door, road.bringsTo);
        IsComing = false;
        unload();
        while (courier.IsAlive() && !courier.IsBack && Engine.Current.Clock.Time < until) yield return Routines.Seconds(0.5f);
        yield return Routines.Seconds(1);
        if (IsHeard(at)) SoundsController.Instance.PlayDeliveryCarOut();
        driver.Drive(road.speed, VehicleController.Points(road.wayOn), halts: false, at.Destroy);
    }

    static bool IsHeard(SceneObject car) => Vector3.Distance(Engine.Current.World.Camera.Target, car.Position) < Hearing;
}

/// <summary>The courier on foot, who carries a parcel to the reception, chats for a moment and walks back to the car.</summary>
sealed class Courier : BasePatientAI
{
    const string Who = "0*0*1*False*0*34*NAME_BOB*SURNAME_WRITE*7*7*1", Carrying = "Base Layer.WALK_PARCEL";

    Vector2i door;
    bool hasParcel = true;

    public bool IsBack { get; private set; }

    public static Courier GetOut(Vector2i door, Vector2i bringsTo)
    {
        var courier = ReferenceHolder.GetHospital()!.PersonCreator.DefinedClinicCharacter(Who).Add(new Courier { door = door });
        courier.Initialize(door);
        if (courier.anim is { } body) body.Look = Wardrobe.Of(PersonGroup.Courier, 0, 0, 0, 0, 0);
        courier.SetDefaultWalkingAnimation(Carrying);
        courier.GoTo(bringsTo, PathType.GoHealingPath);
        return courier;
    }

    public override void ReachedDestination()
    {
        if (hasParcel) Run(HandOver());
        else if (!IsBack)
        {
            IsBack = true;
            IsoDestroy();
        }
    }

    IEnumerator<float> HandOver()
    {
        hasParcel = false;
        SetDefaultWalkingAnimation(Walk);
        Play("Base Layer.STAND_TALK");
        yield return Routines.Seconds(3);
        GoTo(door, PathType.GoHomePath);
    }
}
