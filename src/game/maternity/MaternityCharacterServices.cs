namespace Wendmoor.Maternity;

/// <summary>Adds the services that create people in the ward and handle taps on them.</summary>
static class MaternityCharacterServices
{
    public static void AddTo(SceneObject scene)
    {
        var people = new SceneObject("People", scene);
        scene.Get<Base_ReferenceHolder>()!.PersonCreator = people.Add(new CharacterCreator { Pools = people.Add<CharactersList>() });
        people.Add(new PersonTapHandler());
    }
}
