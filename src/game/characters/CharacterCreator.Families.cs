using Wendmoor.Art;

namespace Wendmoor.Characters;

// This part of the class creates mothers and their babies. They don't come from a pool, but are created from scratch.
public sealed partial class CharacterCreator
{
    /// <param name="isTaken">Returns whether somebody else already looks too similar.</param>
    public SceneObject CreateRandomMotherPatient(int race, PersonType type, BaseCharacterInfo info, Func<LookIndices, bool>? isTaken = null)
    {
        const int Tries = 8;
        var looks = PickLooks(race, (int)GenderTypes.Woman, type);
        for (var i = 0; i < Tries && isTaken?.Invoke(looks) == true; i++) looks = PickLooks(race, (int)GenderTypes.Woman, type);
        return FillInfo(CreateUnpooled("Mother", info), looks, vip: false, isKid: false);
    }

    public SceneObject DefinedMother(string biography, BaseCharacterInfo info) => ApplyBiography(CreateUnpooled("Mother", info), biography, PersonType.Mother);

    /// <summary>Creates a baby of its mother's race. It always has its mother's surname, so the surname isn't stored.</summary>
    public SceneObject CreateBaby(BaseCharacterInfo mother)
    {
        var looks = PickLooks(mother.Race, BaseGameState.RandomNumber(0, 2), PersonType.Baby);
        var baby = CreateUnpooled("Baby", new BabyCharacterInfo(mother));
        var info = baby.Get<BaseCharacterInfo>()!;
        SetIdentity(info, looks);
        info.Surname = "";
        info.BloodType = identityGenerator.GetRandomBloodType();
        info.Likes = identityGenerator.GetBabyRandomLikes();
        info.Age = 0;
        info.WriteBiography(looks);
        return ApplyLooks(baby, looks);
    }

    public SceneObject DefinedBaby(string biography, BaseCharacterInfo mother)
    {
        var baby = CreateUnpooled("Baby", new BabyCharacterInfo(mother));
        if (baby.Get<BaseCharacterInfo>()!.ReadBiography(biography)) return ApplyLooks(baby, baby.Get<BaseCharacterInfo>()!.Looks);
        baby.Destroy();
        return CreateBaby(mother);
    }

    SceneObject CreateUnpooled(string name, BaseCharacterInfo info)
    {
        var person = new SceneObject(name, Object) { Active = false };
        person.Add(info);
        person.Add<Person>();
        info.Initialize();
        return person;
    }
}
