using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// The number of slots in the queue of a room or machine, including the one for the current elixir, medicine or patient. The player can buy more
/// slots one at a time, and each costs more than the last.
/// </summary>
/// <param name="first">The number of slots that every player starts with.</param>
/// <param name="unpriced">The number of slots to leave out when the price of the next slot is calculated.</param>
public sealed class WorkQueue(int first, int unpriced = 0)
{
    public const int Most = 9;

    readonly int least = first;
    int size = first;

    /// <summary>The number of slots. Setting this to less than the current number throws an exception.</summary>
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

    /// <summary>The price of the next slot, in diamonds.</summary>
    public int Cost => DiamondCostCalculator.GetQueueSlotCost(size - unpriced);

    /// <summary>Returns how many diamonds it takes in total to extend the queue to this size.</summary>
    public int PaidFor(int places) => DiamondCostCalculator.GetQueueCost(least - unpriced, places - unpriced);

    /// <summary>Creates an offer to buy one more slot.</summary>
    /// <param name="works">Returns whether the room or machine can still be used. If not, no slot is sold.</param>
    public DiamondOffer Offer(string tag, Vector3? spentAt, Func<bool> works, Action bought) =>
        DiamondOffer.ForQueue(Cost, tag, spentAt, () => size, () => works() && CanGrow, () =>
        {
            Size++;
            bought();
        });

    /// <summary>Sets the number of slots, for example from a save, and keeps it within the limits.</summary>
    public void SetSize(int places) => size = Possible(places);

    int Possible(int places) => Math.Clamp(places, least, Most);

    /// <summary>Reads the number of slots from a save, and keeps it within the limits.</summary>
    public int Read(string? text) => SaveText.Read(text, out int places) ? Possible(places) : least;

    /// <summary>Returns the number of slots for a save. Throws an exception if it isn't within the limits.</summary>
    /// <param name="name">What the number is called in the message of the exception.</param>
    public int Checked(string name) => Checkers.CheckedAmount(size, least, Most, name);
}
