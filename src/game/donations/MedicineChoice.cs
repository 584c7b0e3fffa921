using System.Numerics;

namespace Wendmoor.Donations;

/// <summary>How much the player is about to give of a medicine that somebody in bed asks for.</summary>
public sealed class MedicineChoice(RequestedMedicineInfo need)
{
    public RequestedMedicineInfo Need => need;

    /// <summary>Chosen, and not given yet.</summary>
    public int donateToSendAmount { get; set; }

    /// <summary>Where it is shown on the screen: its thanks fly from there.</summary>
    public Vector2? Place { get; set; }

    /// <param name="storageAmount">What the player has of it.</param>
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
