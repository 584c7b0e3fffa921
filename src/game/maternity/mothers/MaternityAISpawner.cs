using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>Creates new mothers and babies, and restores saved ones.</summary>
public static class MaternityAISpawner
{
    static CharacterCreator Creator => ReferenceHolder.Get().PersonCreator;

    public static MaternityPatientAI SpawnMother(MaternityWaitingRoom destRoom)
    {
        var mother = Creator.CreateRandomMotherPatient(race: BaseGameState.RandomNumber(0, 3), PersonType.Mother, new MaternityCharacterInfo(),
            static looks => Mothers.Current.All.Any(other => GetHeadLook(other.Info.Looks) == GetHeadLook(looks)))
            .Add(new MaternityPatientAI());
        mother.Info.Randomize();
        mother.Initialize(MaternityCoreLoopParametersHolder.GetMotherSpawnPosition(), destRoom);
        return mother;
    }

    /// <summary>Returns a mother's hair and glasses. They help the player to tell the mothers apart from a distance.</summary>
    static (Hair, FaceWear) GetHeadLook(LookIndices looks) =>
        Wardrobe.GetLook(PersonGroup.Mother, looks.Race, looks.Gender, looks.Head, body: 0, legs: 0).Head is var head ? (head.Hair, head.Wear) : default;

    /// <summary>Restores a saved mother; returns null if the text can't be read.</summary>
    public static MaternityPatientAI? LoadMother(MaternityWaitingRoom room, string text)
    {
        var person = Creator.DefinedMother(text.Split('^').ElementAtOrDefault(1) ?? "", new MaternityCharacterInfo());
        var mother = person.Add(new MaternityPatientAI());
        var isLoaded = false;
        SafeParsing.ParseOrLog(text, () => isLoaded = mother.Load(room, text));
        if (!isLoaded) person.Destroy();
        return isLoaded ? mother : null;
    }

    public static BabyCharacterInfo SpawnBaby(MaternityPatientAI mother) => HideBabyObject(Creator.CreateBaby(mother.Info));
    public static BabyCharacterInfo LoadBaby(MaternityPatientAI mother, string identity) => HideBabyObject(Creator.DefinedBaby(identity, mother.Info));

    /// <summary>Hides the baby's own object, because the baby is drawn as part of its mother, who carries it.</summary>
    static BabyCharacterInfo HideBabyObject(SceneObject baby)
    {
        baby.Active = false;
        return baby.Get<BabyCharacterInfo>()!;
    }
}
