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
    /// <param name="walls">The tiles on the other side of the walls that the object stands against. If the building is extended to one of these
    /// tiles, the wall disappears and the object is hidden.</param>
    sealed record FurniturePiece(string name, float x, float y, Rectangle ground, int turn = 0, Vector2i[]? walls = null);

    (FurniturePiece Piece, StillModel Model)[] pieces = [];

    protected override void OnCreated() => pieces = [.. SitePlaces.Read<FurniturePiece[]>("hall", SitePlaces.MaternityFile).Select(piece =>
        (piece, new SceneObject(piece.name, Object) { Position = new(piece.x, 0, piece.y) }
            .Add(new StillModel(MaternityHallFurniture.Find(piece.name) ?? throw new InvalidDataException($"There is no model for \"{piece.name}\" in the ward's hall"), piece.turn)
            { Enabled = false })))];

    protected override void OnFrame()
    {
        foreach (var (piece, model) in pieces) model.Enabled = IsPlaceFree(piece);
    }

    bool IsPlaceFree(FurniturePiece piece)
    {
        if (map.IsAnythingLifted || !map.Ground.IsFree(piece.ground.x, piece.ground.y, piece.ground.xSize, piece.ground.ySize)) return false;
        foreach (var tile in piece.walls ?? [])
            if (map.GetFloor(tile.x, tile.y) is not null) return false;
        return true;
    }
}
