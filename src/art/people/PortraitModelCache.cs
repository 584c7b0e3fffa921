using System.Collections.Concurrent;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// Creates the models for portraits. The picture of a body part is drawn square by square, so the part's model is kept until the next part is
/// needed. Models can also be created in advance for people who will probably be seen soon.
/// </summary>
sealed class PortraitModelCache<T>(Func<T, Shape> createModel) where T : struct
{
    const int MaxPreparedModels = 24;

    readonly ThreadLocal<(T Key, Shape Model)?> lastModel = new();
    readonly ConcurrentDictionary<T, Shape> preparedModels = [];

    public Shape Get(T key)
    {
        if (lastModel.Value is { } cached && cached.Key.Equals(key)) return cached.Model;
        var shape = preparedModels.TryRemove(key, out var ready) ? ready : createModel(key);
        lastModel.Value = (key, shape);
        return shape;
    }

    /// <summary>Creates a model in advance. This can be called on any thread.</summary>
    public void Prepare(T key)
    {
        if (preparedModels.ContainsKey(key)) return;
        // If too many models were made in advance and never used, they are discarded to make room for new ones.
        if (preparedModels.Count >= MaxPreparedModels) preparedModels.Clear();
        preparedModels[key] = createModel(key);
    }
}
