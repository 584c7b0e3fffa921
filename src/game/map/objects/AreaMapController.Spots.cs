namespace Wendmoor.Map;

// Finds places where people can pass the time while they wait.
public abstract partial class AreaMapController
{
    readonly List<Vector2i> candidateTiles = [];

    /// <summary>Returns a free tile for somebody who is strolling through the clinic; (0, 0) if none was found.</summary>
    /// <param name="withPatio">Whether the tile can also be on the patio. The patio is then chosen more often than the clinic.</param>
    public Vector2i GetWaitingSpot(Vector2i currentPos, bool withPatio)
    {
        if (areas.Count == 0)
        {
            Log.Error($"Can't set Waiting spot for {currentPos}. Areas are null");
            return Vector2i.zero;
        }
        var kind = withPatio && BaseGameState.RandomNumber(0, 10) < 6 ? HospitalArea.Patio : HospitalArea.Clinic;
        if (GetArea(kind)?.avaiableAreas is not { Count: > 0 } land) return Vector2i.zero;
        var (left, bottom, width, depth) = land[land.Count * BaseGameState.RandomNumber(0, 100) / 100].rect;
        candidateTiles.Clear();
        for (var x = left; x < left + width; x++)
            for (var y = bottom; y < bottom + depth; y++)
                if (!isAnyObjectExistOnPosition(x, y) && !isAnyPersonOnTile(new Vector2i(x, y))) candidateTiles.Add(new Vector2i(x, y));
        return candidateTiles.Count == 0 ? Vector2i.zero : candidateTiles[BaseGameState.RandomNumber(0, candidateTiles.Count)];
    }

    /// <summary>
    /// Returns a decoration that nobody is using, or null if none was found. Also returns the tile where a person can use it, and on which side
    /// this tile is.
    /// </summary>
    protected Decoration? GetAvailableDecoration(out Vector2i pos, out Rotation rot, IReadOnlyList<RotatableObject> decoToConsider)
    {
        if (decoToConsider.Count > 0 && BaseGameState.RandomNumber(0, 100) > 20)
            for (var i = BaseGameState.RandomNumber(0, decoToConsider.Count); i < decoToConsider.Count; i += 2)
            {
                if (decoToConsider[i] is not Decoration decoration) continue;
                pos = decoration.GetDecorationSpot(out rot);
                if (!decoration.isPatientUsing && pos != Vector2i.zero && !isAnyPersonOnTile(pos)) return decoration;
            }
        pos = Vector2i.zero;
        rot = Rotation.North;
        return null;
    }
}
