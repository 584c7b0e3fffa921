namespace Wendmoor.Maternity;

/// <summary>Adds people to the ward. There are no visitors from the hospital's street here.</summary>
static class WardPeople
{
    public static void AddTo(SceneObject scene)
    {
        var people = new SceneObject("People", scene);
        scene.Get<Base_ReferenceHolder>()!.PersonCreator = people.Add(new CharacterCreator { Pools = people.Add<CharactersList>() });
        people.Add(new PersonTaps());
    }
}
