using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// The number of slots in the queue of a room or machine, including the one for the current elixir, medicine or patient. The player can buy more
/// slots one at a time, and each costs more than the last.
/// </summary>
/// <param name="initialSize">The number of slots that every player starts with.</param>
/// <param name="freeSlots">The number of slots to leave out when the price of the next slot is calculated.</param>
public sealed class QueueCapacity(int initialSize, int freeSlots = 0)
{
    public const int MaxSize = 9;

    readonly int minSize = initialSize;
    int size = initialSize;

    /// <summary>The number of slots. Setting this to less than the current number throws an exception.</summary>
    public int Size
    {
        get => size;
        set
        {
            if (value < size) throw new IsoException("you cannot make queue smaller!");
            size = Math.Min(value, MaxSize);
        }
    }

    public bool CanGrow => size < MaxSize;

    /// <summary>The price of the next slot, in diamonds.</summary>
    public int NextSlotPrice => DiamondCostCalculator.GetQueueSlotCost(size - freeSlots);

    /// <summary>Returns the total price, in diamonds, of extending the queue from its initial size to this number of slots.</summary>
    public int GetTotalPrice(int slots) => DiamondCostCalculator.GetQueueCost(minSize - freeSlots, slots - freeSlots);

    /// <param name="isOwnerUsable">Returns whether the room or machine can still be used. If not, no slot is sold.</param>
    public DiamondOffer CreateOffer(string tag, Vector3? spentAmountPosition, Func<bool> isOwnerUsable, Action onBought) =>
        DiamondOffer.CreateForQueue(NextSlotPrice, tag, spentAmountPosition, () => size, () => isOwnerUsable() && CanGrow, () =>
        {
            Size++;
            onBought();
        });

    /// <summary>Sets the number of slots, for example from a save, and keeps it within the limits.</summary>
    public void SetSize(int slots) => size = ClampSize(slots);

    int ClampSize(int slots) => Math.Clamp(slots, minSize, MaxSize);

    /// <summary>Reads the number of slots from a save, and keeps it within the limits. If the text isn't a number, returns the initial size.</summary>
    public int ParseSize(string? text) => SaveText.TryParse(text, out int slots) ? ClampSize(slots) : minSize;

    /// <summary>Returns the number of slots, to be written into a save. Throws an exception if it isn't within the limits.</summary>
    /// <param name="name">What the number is called in the message of the exception.</param>
    public int GetCheckedSize(string name) => Checkers.CheckedAmount(size, minSize, MaxSize, name);
}
