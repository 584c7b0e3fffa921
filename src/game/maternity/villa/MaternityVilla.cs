using Wendmoor.Platform.Plays;

namespace Wendmoor.Maternity;

/// <summary>The ward as the hospital knows it: the way there.</summary>
sealed class MaternityVilla : Feature
{
    public override void Enter(SceneObject scene)
    {
        Engine.Current.Scenes.Register(MaternityScene.Name, MaternityScene.Build);
        SceneLoader.Register(Engine.Current, MaternityScene.Name);
    }

    public override void Teach(PlayVocabulary plays) => plays.Add("ward", static _ => VisitingController.Instance.RedirectToMaternityMap(sourceFromButton: false));
}
