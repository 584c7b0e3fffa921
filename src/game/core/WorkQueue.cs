using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// The places in a machine's queue, for elixirs, medicines or people to be examined. The player can buy more of them one by one, and each costs
/// more than the last. The owner knows what is in them.
/// </summary>
/// <param name="first">The number of places that every player has.</param>
/// <param name="unpriced">How many of the first places don't make the next one more expensive.</param>
public sealed class WorkQueue(int first, int unpriced = 0)
{
    public const int Most = 9;

    readonly int least = first;
    int size = first;

    /// <summary>The number of places. It can only grow; setting a smaller number throws an exception.</summary>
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

    /// <summary>The price of one more place, in diamonds.</summary>
    public int Cost => DiamondCostCalculator.GetQueueSlotCost(size - unpriced);

    /// <summary>Returns how many diamonds a queue of this size has cost.</summary>
    public int PaidFor(int places) => DiamondCostCalculator.GetQueueCost(least - unpriced, places - unpriced);

    /// <summary>Offers one more place for sale.</summary>
    /// <param name="works">Whether the machine still exists.</param>
    public DiamondOffer Offer(string tag, Vector3? spentAt, Func<bool> works, Action bought) =>
        DiamondOffer.ForQueue(Cost, tag, spentAt, () => size, () => works() && CanGrow, () =>
        {
            Size++;
            bought();
        });

    /// <summary>Sets the number of places, for example from a save, and keeps it within the limits.</summary>
    public void SetSize(int places) => size = Possible(places);

    int Possible(int places) => Math.Clamp(places, least, Most);

    /// <summary>Reads the number of places from a save, and keeps it within the limits.</summary>
    public int Read(string? text) => SaveText.Read(text, out int places) ? Possible(places) : least;

    /// <summary>Returns the number to save.</summary>
    /// <param name="name">The name of the number in the error message if the check fails.</param>
    public int Checked(string name) => Checkers.CheckedAmount(size, least, Most, name);
}
