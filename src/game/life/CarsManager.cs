using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Life;

/// <summary>Sends one car after another past the hospital. Some drivers stop for a moment and say something.</summary>
sealed class CarsManager(Roads.Street street, RandomGenerator random) : Component
{
    const float CloudChance = 0.5f, HornDistance = 7, RoofHeight = 1.15f;
    const int LineCount = 12;

    static readonly Colour[] paints = [Palette.Coral, Palette.Sun, Palette.Mint, Palette.Blue, Palette.Violet, Palette.Pink, Palette.White,
        Palette.Orange, Palette.Sea];

    readonly SpeechCloudLines lines = new(CloudsManager.MessageType.newRoomWait, "CLOUD/DRIVER_", LineCount);
    SceneObject? car;
    SpeechCloud? speechBubble;

    public SceneObject? Car => car.IsAlive() ? car : null;

    protected override void OnStarted() => StartRoutine(SendCars());

    public void CloseSpeechBubble() => speechBubble?.Close();

    IEnumerator<float> SendCars()
    {
        while (true)
        {
            yield return Routines.Seconds(random.Between(street.carIntervalRange[0], street.carIntervalRange[1]));
            if (!AmbientLife.IsMapLoaded) continue;
            StartCar();
            while (Car is not null) yield return Routines.Seconds(0.5f);
        }
    }

    void StartCar()
    {
        car = new SceneObject("car", Object);
        car.Add(new Vehicle(random.NextBool(0.5f) ? VehicleKind.Mini : VehicleKind.Sedan) { Paint = random.Pick(paints) });
        var driver = car.Add(new VehicleController());
        var route = Roads.ToPoints(street.way);
        if (!CloudsManager.IsSpeechEnabled || !random.NextBool(CloudChance))
        {
            driver.Drive(street.speed, route, stopsAtEnd: false, car.Destroy, isMoving: true);
            return;
        }
        var stop = route[0] with { Z = street.stopsAt };
        driver.Drive(street.speed, [route[0], stop], stopsAtEnd: true, () => StartRoutine(Talk(driver, [stop, route[^1]])), isMoving: true);
    }

    IEnumerator<float> Talk(VehicleController driver, Vector3[] restOfRoute)
    {
        var carObject = driver.Object;
        if (Vector3.Distance(Engine.Current.World.Camera.Target, carObject.Position) < HornDistance) SoundsController.Instance.PlayFBCarHorn();
        speechBubble = UIController.Current is null ? null
            : SpeechCloud.CreateBig(() => carObject.IsAlive() ? carObject.Position + new Vector3(0, RoofHeight, 0) : default, name: "",
                Texts.Get(lines.GetTextKey(lines.PickLineNumber(random))), tapped: null);
        yield return Routines.Seconds(street.waitTime);
        CloseSpeechBubble();
        driver.Drive(street.speed, restOfRoute, stopsAtEnd: false, carObject.Destroy);
    }
}
