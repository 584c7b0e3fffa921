using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// Four pools of people who are created in advance, so that a new arrival doesn't slow the game down. A pool grows when all its people are in
/// use.
/// </summary>
public sealed class CharactersList : Component
{
    const int GrowthStep = 10;

    static readonly PerRun<CurrentList> current = new(() => new());

    public static CharactersList? Instance => current.Value.List.IsAlive() ? current.Value.List : null;

    Pool clinicPatients = null!, hospitalPatients = null!, doctors = null!, nurses = null!;

    public int clinicPatientsNumber { get; init; } = 90;
    public int hospitalPatientsNumber { get; init; } = 35;
    public int doctorsNumber { get; init; } = 9;
    public int nursesNumber { get; init; } = 5;

    protected override void OnCreated()
    {
        if (Instance is not null)
        {
            Log.Warning("There are possibly multiple instances of CharactersList on scene!");
            Object.Destroy();
            return;
        }
        current.Value.List = this;
        clinicPatients = new Pool("ClinicPatient", clinicPatientsNumber, Object, static () => new ClinicCharacterInfo());
        hospitalPatients = new Pool("HospitalPatient", hospitalPatientsNumber, Object, static () => new HospitalCharacterInfo());
        doctors = new Pool("Doctor", doctorsNumber, Object, static () => new StaffCharacterInfo());
        nurses = new Pool("Nurse", nursesNumber, Object, static () => new StaffCharacterInfo());
    }

    public SceneObject GetInactiveClinicPatient() => clinicPatients.Take();
    public SceneObject GetInactiveHospitalPatient() => hospitalPatients.Take();
    public SceneObject GetInactiveDoctor() => doctors.Take();
    public SceneObject GetInactiveNurse() => nurses.Take();

    /// <summary>Puts a person back into their pool. Returns false if the person wasn't taken from one.</summary>
    public bool PutBack(SceneObject person) =>
        clinicPatients.PutBack(person) || hospitalPatients.PutBack(person) || doctors.PutBack(person) || nurses.PutBack(person);

    public bool IsTaken(SceneObject person) =>
        clinicPatients.IsTaken(person) || hospitalPatients.IsTaken(person) || doctors.IsTaken(person) || nurses.IsTaken(person);

    sealed class CurrentList { public CharactersList? List; }

    sealed class Pool
    {
        readonly string name;
        readonly SceneObject container;
        readonly Func<BaseCharacterInfo> createInfo;
        readonly List<SceneObject> people = [];
        readonly HashSet<SceneObject> takenPeople = [];

        public Pool(string name, int count, SceneObject parent, Func<BaseCharacterInfo> createInfo)
        {
            this.name = name;
            this.createInfo = createInfo;
            container = new SceneObject(name + "s", parent);
            Grow(count);
        }

        void Grow(int count)
        {
            for (var i = 0; i < count; i++)
            {
                var person = new SceneObject($"{name}_{people.Count}", container) { Active = false };
                person.Add(createInfo());
                person.Add<Person>();
                people.Add(person);
            }
        }

        public SceneObject Take()
        {
            foreach (var person in people)
                if (takenPeople.Add(person)) return person;
            Grow(1);
            var added = people[^1];
            takenPeople.Add(added);
            Grow(GrowthStep);
            return added;
        }

        public bool IsTaken(SceneObject person) => takenPeople.Contains(person);

        public bool PutBack(SceneObject person)
        {
            if (!takenPeople.Remove(person)) return false;
            person.Name = $"{name}_{people.IndexOf(person)}";
            return true;
        }
    }
}
