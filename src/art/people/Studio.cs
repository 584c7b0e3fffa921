using System.Collections.Concurrent;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// Creates the models for portraits. The picture of a body part is drawn square by square, so the part's model is kept until the next part is
/// needed. If a person will probably be seen soon, the models are created in advance.
/// </summary>
sealed class Studio<T>(Func<T, Shape> model) where T : struct
{
    const int MostAhead = 24;

    readonly ThreadLocal<(T What, Shape Made)?> last = new();
    readonly ConcurrentDictionary<T, Shape> ahead = [];

    public Shape ModelOf(T what)
    {
        if (last.Value is { } before && before.What.Equals(what)) return before.Made;
        var made = ahead.TryRemove(what, out var ready) ? ready : model(what);
        last.Value = (what, made);
        return made;
    }

    /// <summary>Creates a model in advance. This can be called on any thread.</summary>
    public void Prepare(T what)
    {
        if (ahead.ContainsKey(what)) return;
        // If too many models were made in advance and never used, they are discarded to make room for new ones.
        if (ahead.Count >= MostAhead) ahead.Clear();
        ahead[what] = model(what);
    }
}
