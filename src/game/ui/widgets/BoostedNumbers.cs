using Wendmoor.Events;
using static Wendmoor.Balance.StandardEventKeys;

namespace Wendmoor.SimpleUI;

/// <summary>Highlights numbers that a special day or a booster is currently changing.</summary>
public static class BoostedNumbers
{
    /// <param name="numberKey">The number to check, such as the coins that patients pay in doctors' rooms.</param>
    public static bool IsBoosted(StandardEventKeys numberKey) =>
        numberKey != generalData && (StandardEventConfig.IsPartialDataIsActiveInEvent(numberKey) || numberKey switch
        {
            coinsForDoctorRooms_FACTOR => IsBoosterActive(BoosterType.Coin, BoosterTarget.DoctorPatient),
            expForDoctors_FACTOR => IsBoosterActive(BoosterType.Exp, BoosterTarget.DoctorPatient),
            coinsForTreatmentRooms_FACTOR => IsBoosterActive(BoosterType.Coin, BoosterTarget.PatientCard),
            expForTreatmentRooms_FACTOR => IsBoosterActive(BoosterType.Exp, BoosterTarget.PatientCard),
            _ => false,
        });

    static bool IsBoosterActive(BoosterType reward, BoosterTarget patients) => BoosterManager.Instance.ActiveBooster?.Raises(reward, patients) == true;

    /// <summary>Highlights the label if its number is currently boosted. The highlight isn't updated automatically.</summary>
    public static T HighlightIfBoosted<T>(this T label, StandardEventKeys numberKey, TextStyle normalStyle) where T : Label
    {
        label.Style = IsBoosted(numberKey) ? Theme.Outlined(normalStyle.Size * 1.1f, Theme.Violet.Outline) with { Fill = Fill.Gradient(0xFFFFFF, 0xF3D9FF) }
            : normalStyle;
        return label;
    }
}
