using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>A bus that comes by now and then, whether or not anybody is waiting for it.</summary>
sealed class WardBus : Component
{
    sealed record Vehicles(BusLine bus);

    /// <param name="way">The points on the way to the stop, in tiles.</param>
    /// <param name="waitTime">How long the bus waits at the stop, in seconds.</param>
    /// <param name="interval">The minimum and maximum time between two buses, in seconds.</param>
    sealed record BusLine(float[][] way, float[][] wayOn, float speed, float waitTime, float[] interval);

    readonly BusLine line = SitePlaces.Read<Vehicles>("vehicles", SitePlaces.MaternityFile).bus;

    protected override void OnStarted() => StartRoutine(RunBuses());

    IEnumerator<float> RunBuses()
    {
        yield return Routines.Seconds(3);
        while (true)
        {
            var bus = new SceneObject("bus", Object);
            var isAtStop = false;
            var isGone = false;
            bus.Add(new Vehicle(VehicleKind.WardBus));
            var driver = bus.Add(new VehicleController());
            driver.Drive(line.speed, VehicleController.ToPoints(line.way), stopsAtEnd: true, () => isAtStop = true, isMoving: true);
            while (!isAtStop) yield return Routines.Seconds(0.3f);
            yield return Routines.Seconds(line.waitTime);
            driver.Drive(line.speed, VehicleController.ToPoints(line.wayOn), stopsAtEnd: false, () => isGone = true);
            while (!isGone) yield return Routines.Seconds(0.5f);
            bus.Destroy();
            yield return Routines.Seconds(Engine.Current.VisualRandom.Between(line.interval[0], line.interval[1]));
        }
    }
}
