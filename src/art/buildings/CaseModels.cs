using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>Models of the prize boxes on the map. Their ids are the same as those of the boxes' pictures.</summary>
public static class CaseModels
{
    public const int Kinds = 14, TreasureChest = RewardModels.TreasureChest;

    static readonly Lazy<StillShape>[] shapes = [.. Enumerable.Range(0, Kinds).Select(id => new Lazy<StillShape>(() =>
        StillShape.Build(m => m.Placed(Matrix4x4.CreateScale(id == TreasureChest ? 0.6f : 0.72f), box => RewardModels.Case(box, id)))))];

    public static StillShape Get(int id) => shapes[Math.Clamp(id, 0, Kinds - 1)].Value;
}
