using System.Numerics;

namespace Wendmoor.Core;

// Takes the ingredients of medicines from the player's stock.
public abstract partial class BaseGameState
{
    /// <summary>The delay in seconds between the icons of two ingredients. They go into the machine one after another, so that each can be seen.</summary>
    const float IngredientDelay = 0.75f;

    /// <summary>
    /// Takes all ingredients of a medicine out of the stock. If any are missing, takes none, offers to sell the missing ones for diamonds, and
    /// returns false. If the player buys them, the medicine is added to the machine's queue.
    /// </summary>
    public bool GetPrerequisitesForMedicine(MedicineRef medicine, IProductables? machine)
    {
        var ingredients = medicine.Entry.Prerequisities;
        var missing = ingredients
            .Select(part => (Amount: part.amount - GetCureCount(part.medicine.reference), Medicine: part.medicine))
            .Where(static part => part.Amount > 0).ToList();
        if (missing.Count > 0)
        {
            Display.OfferMissing(new MissingResources(medicines: missing) { IsStillNeeded = () => machine is null or { IsDestroyed: false } },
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
        foreach (var part in ingredients)
        {
            GetCure(part.medicine.reference, part.amount, EconomySource.ProductionMachine);
            if (machine is null) continue;
            var tile = machine.GetPosition();
            Display.ShowSpent(new Vector3(tile.x + 1, 1, tile.y + 1), part.amount, Art.MedicineIcons.Of(part.medicine.reference), delay);
            delay += IngredientDelay;
        }
        return true;
    }
}
