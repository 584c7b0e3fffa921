using System.Numerics;

namespace Wendmoor.Wards;

// Tells beginners what to do next so that they can cure the patients in bed.
public sealed partial class HospitalRoom : IGuidesBeginners
{
    public RotatableObject? NextObjectToTap
    {
        get
        {
            if (NextBedToTap is not null) return this;
            return MissingMedicines.Select(static medicine => medicine.ProducedInTag is { } tag ? AreaMapController.Map!.FindRotatableObject(tag) : null)
                .FirstOrDefault(static maker => maker is { Collectables.Count: > 0 })
                    ?? MissingMedicines.Where(HasIngredientsFor).Select(FindAvailableMachine).FirstOrDefault(static maker => maker is not null);
        }
    }

    /// <summary>A position close to <see cref="NextBedToTap"/>, so that a tap there can't open the card of the patient in the other bed.</summary>
    public Vector3? NextTapPosition => NextBedToTap is { } bed
        ? Vector3.Lerp(new Vector3(position.x + HalfSize.x, 0, position.y + HalfSize.y), bed.Position with { Y = 0 }, 0.6f) : null;

    /// <summary>The first bed with a patient who can be cured, or whose card the player hasn't seen yet; null if there is none.</summary>
    HospitalBed? NextBedToTap => beds.Find(static bed => bed.CanCure || bed.Info is { WasPatientCardSeen: false });

    public ShopRoomInfo? SuggestedPurchase
    {
        get
        {
            var player = Game.Instance.gameState();
            return MissingMedicines.Select(static medicine => GameData.Current.ObjectInfos.Find(medicine.ProducedInTag))
                .FirstOrDefault(maker => maker is { ComingSoonTextKey: null }
                && maker.unlockLVL <= player.GetHospitalLevel() && maker.GetPriceInCoins(0) <= player.GetCoinAmount()
                && !map.FindRotatableObjectExist(maker.Tag));
        }
    }

    /// <summary>The medicines that patients need, including ingredients, unless there are enough of them in stock or in production.</summary>
    static IEnumerable<MedicineDatabaseEntry> MissingMedicines
    {
        get
        {
            var needs = MedicineBadgeHintsController.Get();
            foreach (var entry in needs.GetNeededMedicines())
                foreach (var medicine in GetWithIngredients(entry.GetMedicineRef().Entry))
                    if (needs.GetMedicineNeededToHealCount(medicine.reference) > 0
                        || needs.GetMedicineNeededToHealCountFromNeededMedicines(medicine.reference) > 0)
                        yield return medicine;
        }
    }

    static IEnumerable<MedicineDatabaseEntry> GetWithIngredients(MedicineDatabaseEntry medicine) =>
        medicine.Prerequisities.SelectMany(static part => GetWithIngredients(part.medicine)).Prepend(medicine);

    static bool HasIngredientsFor(MedicineDatabaseEntry medicine) => GameState.Get() is var player
        && medicine.Prerequisities.All(part => player.GetCureCount(part.medicine.reference) >= part.amount)
        && (medicine is not BaseElixirInfo elixir || player.CheckPanaceaAmount() >= elixir.PanaceaAmount);

    /// <summary>Returns a machine that makes the medicine and isn't full.</summary>
    static RotatableObject? FindAvailableMachine(MedicineDatabaseEntry medicine) => AreaMapController.Map!.AllObjects
        .FirstOrDefault(machine => machine.Tag == medicine.ProducedInTag && machine.state == State.working && machine.CanQueueMore);
}
