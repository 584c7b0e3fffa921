using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// The places at a machine for what is still to do: elixirs, medicines, people to be examined. The player buys more of them, one by one and
/// each dearer than the last. What stands in them, the owner knows.
/// </summary>
/// <param name="first">Places that everybody has.</param>
/// <param name="unpriced">Those of them that don't make the next one dearer.</param>
public sealed class WorkQueue(int first, int unpriced = 0)
{
    public const int Most = 9;

    readonly int least = first;
    int size = first;

    /// <summary>There can only be more.</summary>
    public int Size
    {
        get => size;
        set
        {
            if (value < size) throw new IsoException("you cannot make queue smaller!");
            size = Math.Min(value, Most);
        }
    }

    public bool CanGrow => size < Most;

    /// <summary>Diamonds for one more place.</summary>
    public int Cost => DiamondCostCalculator.GetQueueSlotCost(size - unpriced);

    /// <summary>Diamonds that a queue of this size has cost.</summary>
    public int PaidFor(int places) => DiamondCostCalculator.GetQueueCost(least - unpriced, places - unpriced);

    /// <summary>Sells one more.</summary>
    /// <param name="works">Whether there is still a machine for it.</param>
    public DiamondOffer Offer(string tag, Vector3? spentAt, Func<bool> works, Action bought) =>
        DiamondOffer.ForQueue(Cost, tag, spentAt, () => size, () => works() && CanGrow, () =>
        {
            Size++;
            bought();
        });

    /// <summary>For another machine, or out of a save: as many as can be.</summary>
    public void Become(int places) => size = Possible(places);

    int Possible(int places) => Math.Clamp(places, least, Most);

    /// <summary>The places that a saved text names.</summary>
    public int Read(string? text) => SaveText.Read(text, out int places) ? Possible(places) : least;

    /// <summary>The number to save.</summary>
    /// <param name="name">What the checks of the record call it.</param>
    public int Checked(string name) => Checkers.CheckedAmount(size, least, Most, name);
}
