using Wendmoor.Platform.Plays;

namespace Wendmoor.Maternity;

/// <summary>Adds the maternity ward to the hospital's map, as a house that the player can renovate and then enter.</summary>
sealed class MaternityBuildingFeature : Feature
{
    public override void EnterScene(SceneObject scene)
    {
        Engine.Current.Scenes.Register(MaternityScene.Name, MaternityScene.Build);
        SceneLoader.Register(Engine.Current, MaternityScene.Name);
    }

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(MaternityWard), static () => new MaternityWard())];

    static MaternityWard? WardBuilding => AreaMapController.Map?.GetBuilding<MaternityWard>();

    public override bool IsSeenByVisitors => true;
    public override void ReadAfterRooms(LoadContext context) => WardBuilding?.LoadFromList(context.Save.MaternityWardData, context.TimeAway);

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.MaternityWard, static save => save.MaternityWardData = WardBuilding?.SaveToList() ?? save.MaternityWardData)];

    public override void AddPlayCommands(PlayVocabulary plays) => plays.AddCommand("ward", static _ => EnterWard());

    static IEnumerable<int> EnterWard()
    {
        VisitingController.Instance.RedirectToMaternityMap(sourceFromButton: false);
        var plays = PlayVocabulary.Current;
        foreach (var step in plays.WaitUntil(static () => ReferenceHolder.GetMaternity() is not null && AreaMapController.HomeMapLoaded, "the ward"))
            yield return step;
        foreach (var step in plays.WaitUntilReady()) yield return step;
    }
}
