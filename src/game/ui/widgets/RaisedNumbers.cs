using Wendmoor.Events;
using static Wendmoor.Balance.StandardEventKeys;

namespace Wendmoor.SimpleUI;

/// <summary>Highlights numbers that a special day or a booster is currently changing.</summary>
public static class RaisedNumbers
{
    /// <param name="number">The number to check, such as the coins that patients pay in doctors' rooms.</param>
    public static bool IsRaised(StandardEventKeys number) => number != generalData && (StandardEventConfig.IsPartialDataIsActiveInEvent(number) || number switch
    {
        coinsForDoctorRooms_FACTOR => Boosts(BoosterType.Coin, BoosterTarget.DoctorPatient),
        expForDoctors_FACTOR => Boosts(BoosterType.Exp, BoosterTarget.DoctorPatient),
        coinsForTreatmentRooms_FACTOR => Boosts(BoosterType.Coin, BoosterTarget.PatientCard),
        expForTreatmentRooms_FACTOR => Boosts(BoosterType.Exp, BoosterTarget.PatientCard),
        _ => false,
    });

    static bool Boosts(BoosterType what, BoosterTarget whose) => BoosterManager.Instance.Current is { } booster
        && (booster.boosterType == what || booster.boosterType == BoosterType.CoinAndExp)
        && (booster.boosterTarget == whose || booster.boosterTarget == BoosterTarget.AllPatients);

    /// <summary>Highlights a label if a special day or a booster currently affects its number. Must be called whenever the number is updated.</summary>
    /// <param name="usual">The style of the label while it isn't highlighted.</param>
    public static T Marked<T>(this T label, StandardEventKeys number, TextStyle usual) where T : Label
    {
        label.Style = IsRaised(number) ? Theme.Raised(usual.Size * 1.1f, Theme.Violet.Outline) with { Fill = Fill.Of(0xFFFFFF, 0xF3D9FF) } : usual;
        return label;
    }
}
