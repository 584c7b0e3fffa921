using Wendmoor.Neighbours;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

/// <summary>Tests of the neighbours' hospitals, as visitors see them. The command <c>grow content</c> regenerates these hospitals.</summary>
public sealed class NeighbourHospitalTests
{
    [Fact]
    public void Every_hospital_can_be_visited_and_somebody_is_at_home()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        var log = new List<LogLine>();
        try
        {
            using var engine = new Engine();
            GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
            for (var step = 0; step < 120; step++) engine.Step();
            Log.SetAsyncContextListener(line => { if (line.Level >= LogLevel.Warning) log.Add(line); });
            foreach (var neighbour in NeighbourProfiles.All)
                foreach (var level in neighbour.SavedLevels)
                {
                    HospitalAreasMapController.HospitalMap!.ReloadGame(NeighbourHospitals.Load(neighbour, level), visitingMode: true, reloadGameState: false);
                    engine.Step();
                    var beds = HospitalAreasMapController.HospitalMap.hospitalBedController.Beds.Count(static bed => bed.Info is not null);
                    var people = BasePatientAI.patients.Count;
                    Assert.True(beds > 0 || level < 5, $"Nobody is in bed in {neighbour.name} at level {level}.");
                    Assert.True(people > 5, $"Only {people} people are in {neighbour.name} at level {level}.");
                }
        }
        finally
        {
            Log.SetAsyncContextListener(null);
            Directory.Delete(folder, recursive: true);
        }
        Assert.Empty(log.Select(static line => line.Text).Distinct());
    }
}
