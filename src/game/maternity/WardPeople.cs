namespace Wendmoor.Maternity;

/// <summary>Who can be met in the ward: nobody from the hospital's street comes here.</summary>
static class WardPeople
{
    public static void AddTo(SceneObject scene)
    {
        var people = new SceneObject("People", scene);
        scene.Get<Base_ReferenceHolder>()!.PersonCreator = people.Add(new CharacterCreator { Pools = people.Add<CharactersList>() });
        people.Add(new PersonTaps());
    }
}
