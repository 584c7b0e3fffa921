using System.Numerics;

namespace Wendmoor.Core;

public abstract partial class BaseGameState
{
    /// <summary>The delay in seconds between the icons of two ingredients, which would otherwise cover each other.</summary>
    const float IngredientDelay = 0.75f;

    /// <summary>
    /// Takes all ingredients of a medicine out of the stock. If any are missing, takes none, offers to sell the missing ones for diamonds, and
    /// returns false. If the player buys them, the medicine is added to the machine's queue.
    /// </summary>
    public bool GetPrerequisitesForMedicine(MedicineRef medicine, IProductables? machine)
    {
        var ingredients = medicine.Entry.Prerequisities;
        var missingIngredients = ingredients
            .Select(ingredient => (Amount: ingredient.amount - GetCureCount(ingredient.medicine.reference), Medicine: ingredient.medicine))
            .Where(static ingredient => ingredient.Amount > 0).ToList();
        if (missingIngredients.Count > 0)
        {
            Display.OfferMissingResources(new MissingResources(medicines: missingIngredients)
            {
                IsStillNeeded = () =>
                machine is null or { IsDestroyed: false }
            },
                onBought: () =>
                {
                    if (machine is not { IsDestroyed: false }) return;
                    machine.AddMedicineToQueue(medicine);
                    machine.ShowMachineHoover();
                },
                onResigned: () => { if (machine is { IsDestroyed: false }) machine.ShowMachineHoover(); });
            return false;
        }
        var delay = 0f;
        foreach (var ingredient in ingredients)
        {
            GetCure(ingredient.medicine.reference, ingredient.amount, EconomySource.ProductionMachine);
            if (machine is null) continue;
            var tile = machine.GetPosition();
            Display.ShowSpentAmount(new Vector3(tile.x + 1, 1, tile.y + 1), ingredient.amount, Art.MedicineIcons.Of(ingredient.medicine.reference), delay);
            delay += IngredientDelay;
        }
        return true;
    }
}
