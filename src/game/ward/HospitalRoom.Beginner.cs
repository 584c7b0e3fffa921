namespace Wendmoor.Wards;

// Tells beginners what to do next so that they can cure the patients in bed.
public sealed partial class HospitalRoom : IGuidesBeginners
{
    public RotatableObject? NextStep
    {
        get
        {
            if (beds.Exists(static bed => bed.CanCure || bed.Info is { WasPatientCardSeen: false })) return this;
            return MissingMedicines.Select(static medicine => medicine.ProducedInTag is { } tag ? AreaMapController.Map!.FindRotatableObject(tag) : null)
                .FirstOrDefault(static maker => maker is { Collectables.Count: > 0 })
                    ?? MissingMedicines.Where(HasIngredientsFor).Select(FindAvailableMachine).FirstOrDefault(static maker => maker is not null);
        }
    }

    public ShopRoomInfo? SuggestedType
    {
        get
        {
            var player = Game.Instance.gameState();
            return MissingMedicines.Select(static medicine => GameData.Current.Shop.Find(medicine.ProducedInTag))
                .FirstOrDefault(maker => maker is { ComingSoon: null }
                && maker.unlockLVL <= player.GetHospitalLevel() && maker.GetPriceInCoins(0) <= player.GetCoinAmount()
                && !map.FindRotatableObjectExist(maker.Tag));
        }
    }

    /// <summary>The medicines, including ingredients, that patients need and of which there aren't enough in stock and in production.</summary>
    static IEnumerable<MedicineDatabaseEntry> MissingMedicines
    {
        get
        {
            var needs = MedicineBadgeHintsController.Get();
            foreach (var entry in needs.GetNeededMedicines())
                foreach (var medicine in WithIngredients(entry.GetMedicineRef().Entry))
                    if (needs.GetMedicineNeededToHealCount(medicine.reference) > 0
                        || needs.GetMedicineNeededToHealCountFromNeededMedicines(medicine.reference) > 0)
                        yield return medicine;
        }
    }

    static IEnumerable<MedicineDatabaseEntry> WithIngredients(MedicineDatabaseEntry medicine) =>
        medicine.Prerequisities.SelectMany(static part => WithIngredients(part.medicine)).Prepend(medicine);

    static bool HasIngredientsFor(MedicineDatabaseEntry medicine) => GameState.Get() is var player
        && medicine.Prerequisities.All(part => player.GetCureCount(part.medicine.reference) >= part.amount)
        && (medicine is not BaseElixirInfo elixir || player.CheckPanaceaAmount() >= elixir.PanaceaAmount);

    /// <summary>Returns a machine that makes the medicine and has room for another one.</summary>
    static RotatableObject? FindAvailableMachine(MedicineDatabaseEntry medicine) => AreaMapController.Map!.AllObjects
        .FirstOrDefault(thing => thing.Tag == medicine.ProducedInTag && thing.state == State.working && thing.CanQueueMore);
}
