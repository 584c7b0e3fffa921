using Wendmoor.Platform.Plays;

namespace Wendmoor.Maternity;

/// <summary>Adds the maternity ward to the hospital's map, as a house that the player can renovate and then enter.</summary>
sealed class MaternityVilla : Feature
{
    public override void Enter(SceneObject scene)
    {
        Engine.Current.Scenes.Register(MaternityScene.Name, MaternityScene.Build);
        SceneLoader.Register(Engine.Current, MaternityScene.Name);
    }

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(MaternityWard), static () => new MaternityWard())];

    static MaternityWard? House => AreaMapController.Map?.Building<MaternityWard>();

    public override bool IsSeenByVisitors => true;
    public override void ReadLast(Arrival arrival) => House?.LoadFromList(arrival.Save.MaternityWardData, arrival.Away);

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.MaternityWard, static save => save.MaternityWardData = House?.SaveToList() ?? save.MaternityWardData)];

    public override void Teach(PlayVocabulary plays) => plays.Add("ward", static _ => GoThere());

    static IEnumerable<int> GoThere()
    {
        VisitingController.Instance.RedirectToMaternityMap(sourceFromButton: false);
        var plays = PlayVocabulary.Current;
        foreach (var step in plays.Until(static () => ReferenceHolder.GetMaternity() is not null && AreaMapController.HomeMapLoaded, "the ward"))
            yield return step;
        foreach (var step in plays.UntilReady()) yield return step;
    }
}
