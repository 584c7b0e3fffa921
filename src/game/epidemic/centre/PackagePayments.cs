using System.Numerics;

namespace Wendmoor.Epidemic;

/// <summary>
/// Takes the goods for a box from the player or gives them back, and pays the reward. Most boxes need a medicine, and some need positive energy.
/// </summary>
static class PackagePayments
{
    static IGameState Player => Game.Instance.gameState();

    static bool IsEnergy(MedicineDatabaseEntry medicine) => medicine.reference.type == MedicineType.Fake;

    public static int GetStock(MedicineDatabaseEntry medicine) =>
        IsEnergy(medicine) ? Player.GetPositiveEnergyAmount() : Player.GetCureCount(medicine.reference);

    /// <summary>
    /// Takes everything that the box needs from the player's stock. If there isn't enough, takes nothing, offers the missing amount to the player
    /// and returns false.
    /// </summary>
    /// <param name="isValid">Returns whether the box can still be packed.</param>
    public static bool TryTakeGoodsForBox(Package box, EconomySource source, Func<bool> isValid, Action retry)
    {
        var medicine = box.Medicine!;
        var missingAmount = box.Amount - GetStock(medicine);
        if (missingAmount > 0)
        {
            BaseGameState.Display.OfferMissingResources(IsEnergy(medicine) ? new MissingResources(positiveEnergy: missingAmount) { IsStillNeeded = isValid }
                : new MissingResources(medicines: [(missingAmount, medicine)]) { IsStillNeeded = isValid }, retry, static () => { });
            return false;
        }
        if (IsEnergy(medicine)) Player.RemovePositiveEnergy(box.Amount, EconomySource.Epidemy);
        else if (box.Amount > 0) return Player.GetCure(medicine.reference, box.Amount, source);
        return true;
    }

    public static void GiveBack(MedicineDatabaseEntry medicine, int amount, EconomySource source)
    {
        if (IsEnergy(medicine)) Player.AddResource(ResourceType.PositiveEnergy, amount, source, updateCounter: true);
        else Player.AddResource(medicine.reference, amount, canExceedLimit: true, source);
    }

    /// <param name="coinIconStart">Where the flying coins start, as a position on the canvas.</param>
    public static void PayReward(int coins, int exp, Vector2? coinIconStart = null, Vector2? expIconStart = null)
    {
        Player.Give(new Gift(ResourceType.Coin, coins) { CanvasPosition = coinIconStart }, EconomySource.Epidemy);
        Player.Give(new Gift(ResourceType.Exp, exp) { CanvasPosition = expIconStart }, EconomySource.Epidemy);
    }
}
