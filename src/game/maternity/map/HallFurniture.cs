using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Maternity;

/// <summary>
/// Makes the large hall look homely until it fills with rooms. The furniture is never in the way: a piece disappears if something is built on its
/// tiles, if the wall behind it is removed, or while the player is placing something.
/// </summary>
sealed class HallFurniture(MaternityAreasMapController map) : Component
{
    /// <param name="name">The name in <see cref="MaternityHallFurniture"/>.</param>
    /// <param name="turn">The rotation in quarter turns; 0 faces −y.</param>
    /// <param name="walls">The tiles behind the walls at which the object stands. Once the building has been extended to one of them, the wall is
    /// gone and the object is hidden.</param>
    sealed record FurniturePiece(string name, float x, float y, Rectangle ground, int turn = 0, Vector2i[]? walls = null);

    (FurniturePiece Thing, StillModel Look)[] pieces = [];

    protected override void OnCreated() => pieces = [.. SitePlaces.Read<FurniturePiece[]>("hall", SitePlaces.WardFile).Select(thing =>
        (thing, new SceneObject(thing.name, Object) { Position = new(thing.x, 0, thing.y) }
            .Add(new StillModel(MaternityHallFurniture.Find(thing.name) ?? throw new InvalidDataException($"There is no model for \"{thing.name}\" in the ward's hall"), thing.turn)
            { Enabled = false })))];

    protected override void OnFrame()
    {
        foreach (var (thing, look) in pieces) look.Enabled = IsPlaceFree(thing);
    }

    bool IsPlaceFree(FurniturePiece thing)
    {
        if (map.AnyLifted || !map.Ground.IsFree(thing.ground.x, thing.ground.y, thing.ground.xSize, thing.ground.ySize)) return false;
        foreach (var behind in thing.walls ?? [])
            if (map.FloorAt(behind.x, behind.y) is not null) return false;
        return true;
    }
}
