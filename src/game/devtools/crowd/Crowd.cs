using System.Diagnostics;
using Wendmoor.Art;
using Wendmoor.Clinics;

namespace Wendmoor.DevTools.Crowds;

/// <summary>
/// People who walk between random places in an advanced player's hospital. They are used to check that nobody walks where it isn't allowed, and
/// to measure how much computing time many people need.
/// </summary>
public sealed class Crowd : IDisposable
{
    public const PathType WalkingPathType = PathType.GoHealingPath;

    readonly Engine engine;
    readonly List<Vector2i> places;

    /// <param name="isIll">Whether the people are patients with ailments. If so, there are also doctors, each treating an additional patient.</param>
    public Crowd(int count, int seed = 1, bool isIll = false)
    {
        engine = new Engine(seed: seed);
        Map = SampleHospital.CreateLateGameMap();
        places = PathBenchmark.FindReachableTiles(Map.Ground, SiteLayout.Hospital.exits[PathType.GoHomePath]);
        var createPerson = isIll ? PreparePatientFactory() : i =>
        {
            var person = new SceneObject($"stroller {i}", Map.Object.Parent);
            person.Add<Person>();
            return person;
        };
        for (var i = 0; i < count; i++)
        {
            var stroller = createPerson(i).Add(new Stroller(this));
            stroller.Initialize(engine.Random.Pick(places));
            People.Add(stroller);
        }
    }

    public HospitalAreasMapController Map { get; }
    public List<Stroller> People { get; } = [];

    /// <summary>Creates all doctors, and a patient in treatment for each of them.</summary>
    /// <returns>A function that creates a patient for one of the doctors. The number passed to it selects the doctor.</returns>
    Func<int, SceneObject> PreparePatientFactory()
    {
        var people = new SceneObject("People", Map.Object.Parent);
        var creator = people.Add(new CharacterCreator { Pools = people.Add<CharactersList>() });
        var spawner = people.Add(new ClinicAISpawner(creator));
        DoctorRoom[] rooms = [.. Map.AllObjects.OfType<DoctorRoom>()];
        foreach (var room in rooms)
        {
            spawner.SpawnDoctor(room);
            CreatePatient(room).Add(new PatientInTreatment()).Initialize(room);
            room.StartHealingAnimation();
        }
        return i => CreatePatient(rooms[i % rooms.Length]);

        SceneObject CreatePatient(DoctorRoom room)
        {
            var patient = creator.RandomPatient(male: engine.Random.NextBool(0.5f));
            patient.Get<ClinicCharacterInfo>()!.Initialize(GameData.Current.Medicines.ClinicDiseases.First(disease => disease.id == room.CuredDisease));
            return patient;
        }
    }

    public void Step() => engine.Step();

    public void Dispose() => engine.Dispose();

    /// <summary>A person who walks from one random place to the next.</summary>
    public sealed class Stroller(Crowd crowd) : BasePatientAI
    {
        public int Arrivals { get; private set; }
        public bool IsWalking => !isMovementStopped();

        protected override void OnStarted() => WalkToNextPlace();

        public override void ReachedDestination()
        {
            Arrivals++;
            WalkToNextPlace();
        }

        void WalkToNextPlace() => GoTo(crowd.engine.Random.Pick(crowd.places), Crowd.WalkingPathType);
    }

    sealed class PatientInTreatment : BasePatientAI
    {
        public void Initialize(DoctorRoom room)
        {
            Initialize(room.GetMachineSpot());
            SetHealingAnimation(room, kids: 0);
            AddHappyEffect(room);
        }
    }

    /// <summary>Measures the time and memory that a step of the game takes while a hundred people are walking.</summary>
    public static string Measure()
    {
        const int WarmUpSteps = 3000, Steps = 9000;
        using var crowd = new Crowd(count: 100);
        for (var i = 0; i < WarmUpSteps; i++) crowd.Step();
        var times = new double[Steps];
        var allocatedBytes = new long[Steps];
        for (var i = 0; i < Steps; i++)
        {
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            crowd.Step();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            allocatedBytes[i] = GC.GetAllocatedBytesForCurrentThread() - bytes;
        }
        Array.Sort(times);
        Array.Sort(allocatedBytes);
        // The median isn't affected by the few steps in which somebody needs a new path, which allocates memory.
        return $"100 people: {times[Steps / 2]:0.000} ms per step, one in a hundred over {times[Steps * 99 / 100]:0.00} ms; "
            + $"{allocatedBytes[Steps / 2]} bytes of garbage in the usual step";
    }
}
