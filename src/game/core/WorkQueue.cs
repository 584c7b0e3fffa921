using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// The number of places in the queue of a room or machine, where elixirs, medicines or patients wait. The player can buy more places one by one,
/// and each costs more than the last. The room or machine itself keeps track of what is in them.
/// </summary>
/// <param name="first">The number of places that every player has.</param>
/// <param name="unpriced">How many places are ignored when the price of the next one is calculated.</param>
public sealed class WorkQueue(int first, int unpriced = 0)
{
    public const int Most = 9;

    readonly int least = first;
    int size = first;

    /// <summary>The number of places. Setting a smaller number throws an exception.</summary>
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

    /// <summary>Creates an offer to buy one more place.</summary>
    /// <param name="works">Returns whether the room or machine can still be used. If not, no place is sold.</param>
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

    /// <summary>Returns the number of places for a save. Throws an exception if it isn't within the limits.</summary>
    /// <param name="name">What the number is called in the message of the exception.</param>
    public int Checked(string name) => Checkers.CheckedAmount(size, least, Most, name);
}
