using Wendmoor.Maternity;

namespace Wendmoor.Tests;

public class BabyTests
{
    [Fact]
    public void A_baby_takes_after_its_mother_and_looks_the_same_after_a_restart()
    {
        using var engine = new Engine();
        var creator = new SceneObject("people").Add<CharacterCreator>();
        var mother = creator.CreateRandomMotherPatient(race: 2, PersonType.Mother, new MaternityCharacterInfo()).Get<BaseCharacterInfo>()!;
        var baby = creator.CreateBaby(mother).Get<BaseCharacterInfo>()!;
        Assert.Equal((2, "", 0, PersonType.Baby), (baby.Race, baby.Surname, baby.Age, baby.Type));

        var restored = creator.DefinedBaby(baby.personalBIO, mother).Get<BaseCharacterInfo>()!;
        Assert.Equal((baby.Name, baby.Likes, baby.Looks), (restored.Name, restored.Likes, restored.Looks));
        Assert.Equal(2, creator.DefinedBaby("torn", mother).Get<BaseCharacterInfo>()!.Race);
    }
}
