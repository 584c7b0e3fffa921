using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>Creates people, either at random or from a biography. The caller adds their behaviour.</summary>
public sealed partial class CharacterCreator : Component
{
    const int MaxKidAge = 14;

    IdentityGenerator identityGenerator = null!;

    public CharactersList Pools { get; init; } = null!;

    /// <summary>
    /// The limits for the time that a VIP with a random identity would wait for a cure, in seconds. Unused, because all VIPs in the game have
    /// fixed identities.
    /// </summary>
    public (int Min, int Max) VipTimeOut { get; init; } = (0, 100);

    protected override void OnCreated() => identityGenerator = new IdentityGenerator(BaseGameState.RandomNumber, Engine.Current.VisualRandom);

    // Patients ------------------------------------------------------------------------------------------------------------

    public SceneObject RandomPatient(bool male) =>
        RandomClinicCharacter(BaseGameState.RandomNumber(0, 3), male ? 0 : 1, PersonType.Patient, isKid: false);

    public SceneObject RandomKid() =>
        RandomClinicCharacter(BaseGameState.RandomNumber(0, 3), BaseGameState.RandomNumber(0, 2), PersonType.Kid, isKid: true);

    public SceneObject RandomClinicCharacter(int race, int gender, PersonType type, bool isKid) =>
        FillInfo(Pools.GetInactiveClinicPatient(), PickRareLooks<ClinicCharacterInfo>(race, gender, type), vip: false, isKid);

    public SceneObject RandomClinicCharacter(int race, int gender, PersonType type, int headVal, int bodyVal, int legsVal) =>
        FillInfo(Pools.GetInactiveClinicPatient(), new LookIndices(race, gender, type, headVal, bodyVal, legsVal), vip: false, isKid: false);

    public SceneObject DefinedClinicCharacter(string biography) => ApplyBiography(Pools.GetInactiveClinicPatient(), biography, PersonType.Patient);

    public SceneObject DefinedKid(string biography)
    {
        var kid = ApplyBiography(Pools.GetInactiveClinicPatient(), biography, PersonType.Kid);
        var info = kid.Get<BaseCharacterInfo>()!;
        if (info.Age <= MaxKidAge) return kid;
        info.Age = identityGenerator.GetRandomAge(isKid: true);
        info.WriteBiography(info.Looks);
        return kid;
    }

    public SceneObject FirstEverPatient() => DefinedClinicCharacter(Biography.FirstEverPatient);

    public SceneObject RandomHospitalCharacter(int race, int gender, PersonType type, bool vip) =>
        InitInfo(FillInfo(Pools.GetInactiveHospitalPatient(), PickRareLooks<HospitalCharacterInfo>(race, gender, type), vip, isKid: false));

    public SceneObject DefinedHospitalCharacter(string biography) =>
        InitInfo(ApplyBiography(Pools.GetInactiveHospitalPatient(), biography, PersonType.Patient));

    static SceneObject InitInfo(SceneObject person)
    {
        person.Get<BaseCharacterInfo>()!.Initialize();
        return person;
    }

    /// <summary>
    /// Recreates a person from a biography. If it isn't valid, the person gets a random identity, because losing the patient would be worse.
    /// </summary>
    SceneObject ApplyBiography(SceneObject person, string biography, PersonType type)
    {
        var info = person.Get<BaseCharacterInfo>()!;
        // Don't accept a mother or a baby as an ordinary patient, because the hospital could then no longer be saved.
        var isValid = info.ReadBiography(biography) && (type == PersonType.Patient ? info.Looks.Type <= PersonType.Nurse : info.Looks.Type == type);
        if (!isValid)
            return FillInfo(person, PickLooks(BaseGameState.RandomNumber(0, 3), BaseGameState.RandomNumber(0, 2), type), vip: false, type == PersonType.Kid);
        return ApplyLooks(person, info.Looks);
    }

    SceneObject FillInfo(SceneObject person, LookIndices looks, bool vip, bool isKid)
    {
        if (looks.Type == PersonType.Doctor) Log.Error("CREATING DOCTOR WITH WRONG METHOD");
        var info = person.Get<BaseCharacterInfo>()!;
        SetIdentity(info, looks);
        info.BloodType = identityGenerator.GetRandomBloodType();
        info.Likes = looks.Type == PersonType.Mother ? identityGenerator.GetMotherRandomLikes() : identityGenerator.GetRandomLikes();
        info.Dislikes = identityGenerator.GetRandomDislikes();
        info.Age = identityGenerator.GetRandomAge(isKid);
        info.IsVIP = vip;
        info.VIPTime = vip ? BaseGameState.RandomNumber(VipTimeOut.Min, VipTimeOut.Max) : 0;
        info.WriteBiography(looks);
        return ApplyLooks(person, looks);
    }

    void SetIdentity(BaseCharacterInfo info, LookIndices looks)
    {
        info.Name = identityGenerator.GetRandomName(looks.Gender, looks.Race);
        info.Surname = identityGenerator.GetRandomSurname(looks.Race);
        info.Sex = looks.Gender;
        info.Race = looks.Race;
        info.Type = looks.Type;
    }

    // Staff ---------------------------------------------------------------------------------------------------------------

    /// <summary>Creates a doctor. Each kind of room has a doctor with fixed looks; only the name and age are random.</summary>
    public SceneObject CreateDoctor(string doctorRoomTag)
    {
        var clothes = Doctors.FindLook(doctorRoomTag) ?? default;
        return CreateStaff(Pools.GetInactiveDoctor(), new(clothes.Race, clothes.Gender, PersonType.Doctor, clothes.Head, clothes.Body, clothes.Legs));
    }

    public SceneObject CreateNurse(string machineTag) => CreateStaff(Pools.GetInactiveNurse(), machineTag switch
    {
        "Xray" => new(Race: 0, Gender: 1, PersonType.Nurse, Head: 1, Body: 0, Legs: 0),
        "UltraSound" => new(Race: 1, Gender: 1, PersonType.Nurse, Head: 1, Body: 0, Legs: 0),
        "Mri" => new(Race: 0, Gender: 1, PersonType.Nurse, Head: 0, Body: 0, Legs: 0),
        "Laser" => new(Race: 0, Gender: 1, PersonType.Nurse, Head: 2, Body: 0, Legs: 0),
        "BloodPressure" => new(Race: 1, Gender: 1, PersonType.Nurse, Head: 0, Body: 0, Legs: 0),
        _ => new(Race: 0, Gender: 0, PersonType.Nurse, Head: 0, Body: 0, Legs: 0),
    });

    SceneObject CreateStaff(SceneObject person, LookIndices looks)
    {
        var info = person.Get<BaseCharacterInfo>()!;
        SetIdentity(info, looks);
        info.Age = identityGenerator.GetRandomAge(isKid: false);
        info.IsVIP = false;
        info.VIPTime = 0;
        info.SetLooks(looks);
        return ApplyLooks(person, looks);
    }

    // Looks ---------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Picks random looks several times, and returns those that are least like the looks of the people who are here. Patients in bed are compared
    /// only with each other, and so are the people in the clinic.
    /// </summary>
    LookIndices PickRareLooks<TInfo>(int race, int gender, PersonType type) where TInfo : BaseCharacterInfo
    {
        const int OtherTries = 11;
        LookIndices[] others = [.. BasePatientAI.patients.Select(static person => person.sprites).OfType<TInfo>().Select(static info => info.Looks)
            .Where(other => other.Type == type && other.Gender == gender)];
        // The other tries don't use up the game's random numbers, so that who is here has no effect on anything but looks.
        // One person with the same head and clothes is worse than many with only the same head or the same clothes.
        return Enumerable.Range(0, OtherTries).Select(_ => PickLooks(race, gender, type, Engine.Current.VisualRandom.Between))
            .Prepend(PickLooks(race, gender, type)).MinBy(looks => others.Sum(other =>
                (other.Head == looks.Head, other.Body == looks.Body) switch { (true, true) => 100, (false, false) => 0, _ => 1 }));
    }

    LookIndices PickLooks(int race, int gender, PersonType type, Func<int, int, int>? random = null)
    {
        random ??= BaseGameState.RandomNumber;
        // Nurses always get female looks, even if the requested gender is male.
        var table = Wardrobe.GetTable(GetGroup(type), race, type == PersonType.Nurse ? 1 : gender);
        // The last head in the list for white male patients belongs to Bob, the very first patient, so it is left out here. The last heads for
        // white boys and white male doctors are also left out.
        var headCount = table.Heads.Count - (race == 0 && gender == 0 && type is not (PersonType.Nurse or PersonType.Baby) ? 1 : 0);
        var head = random(0, headCount);
        var body = random(0, table.Bodies.Count);
        var legs = (type == PersonType.Patient ? FindMatchingLegs(body, race, gender) : null) ?? random(0, table.Legs.Count);
        return new LookIndices(race, gender, type, head, body, legs);
    }

    /// <summary>Returns the index of the only legwear that goes with these clothes; null if any will do.</summary>
    static int? FindMatchingLegs(int body, int race, int gender) => (race, gender, body) switch
    {
        (2, 0, 0) => 3,
        (2, 1, 2) => 2,
        (1, 0, 2) => 2,
        (1, 1, 3) => 3,
        (0, 1, 5) => 0,
        (0, 0, 1) => 2,
        _ => null,
    };

    static PersonGroup GetGroup(PersonType type) => type switch
    {
        PersonType.Doctor => PersonGroup.Doctor,
        PersonType.Kid => PersonGroup.Kid,
        PersonType.Nurse => PersonGroup.Nurse,
        PersonType.Mother => PersonGroup.Mother,
        PersonType.Baby => PersonGroup.Baby,
        _ => PersonGroup.Patient,
    };

    SceneObject ApplyLooks(SceneObject person, LookIndices looks)
    {
        var model = person.Get<Person>()!;
        model.Look = GetEverydayClothes(looks, person.Get<BaseCharacterInfo>()!.IsVIP);
        model.Mood = Mood.Well;
        model.Ailment = Ailment.None;
        person.Active = true;
        return person;
    }

    static PersonLook GetEverydayClothes(LookIndices looks, bool isVIP) =>
        Wardrobe.GetLook(isVIP ? PersonGroup.Vip : GetGroup(looks.Type), looks.Race, looks.Type == PersonType.Nurse ? 1 : looks.Gender, looks.Head,
            looks.Body, looks.Legs);

    /// <summary>Dresses a patient in pyjamas, which are made of silk for VIPs.</summary>
    public static void SetPijama(SceneObject person, bool isVIP)
    {
        var model = person.Get<Person>()!;
        var looks = person.Get<BaseCharacterInfo>()!.Looks;
        model.Look = Wardrobe.DressInPyjamas(model.Look, looks.Race, looks.Gender, isSilk: isVIP);
    }

    /// <summary>Dresses the person in their everyday clothes.</summary>
    public static void SetHospitalCloth(SceneObject person)
    {
        var info = person.Get<BaseCharacterInfo>()!;
        person.Get<Person>()!.Look = GetEverydayClothes(info.Looks, info.IsVIP);
    }
}
