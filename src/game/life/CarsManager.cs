using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Life;

/// <summary>Sends one car after another past the hospital. Some drivers stop for a moment and say something.</summary>
sealed class CarsManager(Roads.Street street, Chance chance) : Component
{
    const float CloudChance = 0.5f, HornReach = 7, RoofHeight = 1.15f;
    const int Lines = 12;

    static readonly Colour[] paints = [Palette.Coral, Palette.Sun, Palette.Mint, Palette.Blue, Palette.Violet, Palette.Pink, Palette.White,
        Palette.Orange, Palette.Sea];

    readonly CloudMessages lines = new(CloudsManager.MessageType.newRoomWait, "CLOUD/DRIVER_", Lines);
    SceneObject? car;
    SpeechCloud? words;

    /// <summary>The car that is passing the hospital; null if there is none.</summary>
    public SceneObject? Car => car.IsAlive() ? car : null;

    protected override void OnStarted() => Run(Traffic());

    /// <summary>Closes the driver's speech bubble.</summary>
    public void Hush() => words?.Close();

    IEnumerator<float> Traffic()
    {
        while (true)
        {
            yield return Routines.Seconds(chance.Between(street.carIntervalRange[0], street.carIntervalRange[1]));
            if (!LifeOutside.HasBegun) continue;
            StartCar();
            while (Car is not null) yield return Routines.Seconds(0.5f);
        }
    }

    void StartCar()
    {
        car = new SceneObject("car", Object);
        car.Add(new Vehicle(chance.Happens(0.5f) ? VehicleKind.Mini : VehicleKind.Sedan) { Paint = chance.Of(paints) });
        var driver = car.Add(new VehicleController());
        var way = Roads.Points(street.way);
        if (!CloudsManager.MaySpeak || !chance.Happens(CloudChance))
        {
            driver.Drive(street.speed, way, halts: false, car.Destroy, isMoving: true);
            return;
        }
        var stop = way[0] with { Z = street.stopsAt };
        driver.Drive(street.speed, [way[0], stop], halts: true, () => Run(Talk(driver, [stop, way[^1]])), isMoving: true);
    }

    IEnumerator<float> Talk(VehicleController driver, Vector3[] wayOn)
    {
        var at = driver.Object;
        if (Vector3.Distance(Engine.Current.World.Camera.Target, at.Position) < HornReach) SoundsController.Instance.PlayFBCarHorn();
        words = UIController.Current is null ? null
            : SpeechCloud.Big(() => at.IsAlive() ? at.Position + new Vector3(0, RoofHeight, 0) : default, "",
                Texts.Get(lines.KeyOf(lines.PickLine(chance))), tapped: null);
        yield return Routines.Seconds(street.waitTime);
        Hush();
        driver.Drive(street.speed, wayOn, halts: false, at.Destroy);
    }
}
