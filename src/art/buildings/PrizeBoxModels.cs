using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>Models of the prize boxes on the map. Their ids are the same as in the names of their pictures, such as "Case(0)".</summary>
public static class PrizeBoxModels
{
    public const int KindCount = 14, TreasureChest = RewardModels.TreasureChest;

    static readonly Lazy<StillShape>[] shapes = [.. Enumerable.Range(0, KindCount).Select(id => new Lazy<StillShape>(() =>
        StillShape.Build(m => m.PlaceGroup(Matrix4x4.CreateScale(id == TreasureChest ? 0.6f : 0.72f), box => RewardModels.PrizeBox(box, id)))))];

    public static StillShape Get(int id) => shapes[Math.Clamp(id, 0, KindCount - 1)].Value;
}
