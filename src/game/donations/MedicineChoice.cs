using System.Numerics;

namespace Wendmoor.Donations;

/// <summary>How much the player is going to give of a medicine that a patient in bed needs.</summary>
public sealed class MedicineChoice(RequestedMedicineInfo need)
{
    public RequestedMedicineInfo Need => need;

    /// <summary>The amount that has been chosen but not given yet.</summary>
    public int donateToSendAmount { get; set; }

    /// <summary>The position of the medicine on the canvas, from which the reward's icons fly.</summary>
    public Vector2? ScreenPosition { get; set; }

    public bool IncreaseDonation(int storageAmount)
    {
        if (donateToSendAmount >= storageAmount || donateToSendAmount >= need.GetMaxValToDonate()) return false;
        donateToSendAmount++;
        return true;
    }

    public bool DecreaseDonation()
    {
        if (donateToSendAmount < 1) return false;
        donateToSendAmount--;
        return true;
    }
}
