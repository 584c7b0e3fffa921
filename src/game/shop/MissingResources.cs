using Wendmoor.Wards;

namespace Wendmoor.Shop;

/// <summary>
/// Resources that are missing for an action, with their price in diamonds and an offer that sells them. They never include both coins and
/// positive energy.
/// </summary>
public sealed class MissingResources
{
    static readonly MedicineRef shovel = new(MedicineType.Special, 3);

    readonly int currencyPrice;
    readonly float medicinePriceFactor;

    /// <param name="medicinePriceFactor">The factor by which the price of the medicines and their diagnosis is multiplied.</param>
    /// <param name="diagnosis">The state of the patient's diagnosis. If one is needed and isn't finished yet, it is sold together with the
    /// medicine.</param>
    public MissingResources(int coins = 0, int positiveEnergy = 0, IReadOnlyList<(int Amount, MedicineDatabaseEntry Medicine)>? medicines = null,
        float medicinePriceFactor = 1, DiagnosisState diagnosis = DiagnosisState.NotNeeded)
    {
        Coins = Math.Max(coins, 0);
        PositiveEnergy = Math.Max(positiveEnergy, 0);
        Medicines = medicines ?? [];
        this.medicinePriceFactor = medicinePriceFactor;
        var coinPrice = Coins > 0 ? DiamondCostCalculator.GetMissingCoinsCost(Coins) : 0;
        currencyPrice = coinPrice + DiamondCostCalculator.GetMissingPositiveCost(PositiveEnergy);
        var medicinePrice = 0;
        foreach (var (amount, medicine) in Medicines)
            medicinePrice += amount * medicine.diamondPrice + (NeedsDiagnosis(medicine, diagnosis) ? GetDiagnosisPrice(medicine, diagnosis) : 0);
        Price = currencyPrice + (int)(medicinePrice * medicinePriceFactor);
        Diagnosis = diagnosis;
    }

    public enum DiagnosisState { NotNeeded, Unpaid, Paid }

    public int Coins { get; }
    public int PositiveEnergy { get; }
    public IReadOnlyList<(int Amount, MedicineDatabaseEntry Medicine)> Medicines { get; }
    public DiagnosisState Diagnosis { get; }

    /// <summary>Asks friends for medicines instead. If null, this isn't offered.</summary>
    public Action? AskFriends { get; init; }

    /// <summary>
    /// Returns whether friends can be asked at the moment. If not, <see cref="AskFriends"/> only tells the player when this will be possible.
    /// </summary>
    public Func<bool> CanAskFriends { get; init; } = static () => true;

    /// <summary>
    /// Returns whether the resources are still needed. This is checked for as long as they are offered, because the patient may leave in the
    /// meantime, for example.
    /// </summary>
    public Func<bool> IsStillNeeded { get; init; } = static () => true;

    /// <summary>The total price, in diamonds.</summary>
    public int Price { get; }

    /// <summary>
    /// Returns a function that checks what is still missing. Its result is this object if nothing has changed, a new one if the amounts have
    /// changed, and null if nothing is needed any more.
    /// </summary>
    public Func<MissingResources?> CreateTracker()
    {
        var player = Game.Instance.gameState();
        var initialCoins = player.GetCoinAmount();
        var initialEnergy = player.GetPositiveEnergyAmount();
        int[] initialStock = [.. Medicines.Select(GetOwnedAmount)];
        return () =>
        {
            if (!IsStillNeeded()) return null;
            var medicines = Medicines.Select((need, i) => (Amount: need.Amount + initialStock[i] - GetOwnedAmount(need), need.Medicine)).ToArray();
            var coinsLeft = Coins > 0 ? Coins + initialCoins - player.GetCoinAmount() : 0;
            var energyLeft = PositiveEnergy > 0 ? PositiveEnergy + initialEnergy - player.GetPositiveEnergyAmount() : 0;
            if (coinsLeft == Coins && energyLeft == PositiveEnergy && medicines.SequenceEqual(Medicines)) return this;
            medicines = [.. medicines.Where(static need => need.Amount > 0)];
            return coinsLeft <= 0 && energyLeft <= 0 && medicines.Length == 0 ? null
                : new MissingResources(coinsLeft, energyLeft, medicines, medicinePriceFactor, Diagnosis)
                { IsStillNeeded = IsStillNeeded, AskFriends = AskFriends, CanAskFriends = CanAskFriends };
        };

        // Until an illness has been diagnosed, its medicine counts as missing, even if the player has it in stock.
        int GetOwnedAmount((int Amount, MedicineDatabaseEntry Medicine) need) =>
            NeedsDiagnosis(need.Medicine, Diagnosis) ? 0 : player.GetCureCount(need.Medicine.reference);
    }

    public static bool NeedsDiagnosis(MedicineDatabaseEntry medicine, DiagnosisState diagnosis) =>
        diagnosis != DiagnosisState.NotNeeded && medicine.IsDiagnosisMedicine();

    // The price in diamonds for a whole diagnosis without waiting. It includes the positive energy that the diagnosis costs, unless the player
    // has already paid it.
    static int GetDiagnosisPrice(MedicineDatabaseEntry medicine, DiagnosisState diagnosis)
    {
        var room = (DiagnosticRoomInfo)GameData.Current.ObjectInfos.Find(medicine.DiagnosedInTag)!;
        var mastery = AreaMapController.Map?.FindRotatableObject(room.Tag)?.masterableProperties;
        var time = BalanceableFactory.CreateDiagnosisTime(room.CureTime, mastery).GetBalancedValue();
        return DiamondCostCalculator.GetCostForAction(time, time)
            + (diagnosis == DiagnosisState.Paid ? 0 : DiamondCostCalculator.GetMissingPositiveCost(room.GetPositiveEnergyCost()));
    }

    public DiamondOffer CreateOffer(Func<bool> isValid, Action onBought, Action beforeShopOpens) => new(Price, EconomySource.MissingResources)
    {
        Item = this,
        IsValid = isValid,
        BeforeShopOpens = beforeShopOpens,
        Pay = Pay,
        Deliver = () =>
        {
            Deliver(Game.Instance.gameState());
            onBought();
        },
    };

    // Currencies and medicines have separate entries in analytics reports.
    void Pay(IGameState player)
    {
        if (currencyPrice > 0) player.RemoveDiamonds(currencyPrice, Coins > 0 ? EconomySource.MissingCoins : EconomySource.MissingPositive);
        if (Medicines.Count > 0)
            player.RemoveDiamonds(Price - currencyPrice, Medicines[0].Medicine.reference == shovel
                ? EconomySource.MissingResourcesShovel : EconomySource.MissingResources);
    }

    void Deliver(IGameState player)
    {
        if (Coins > 0) player.AddResource(ResourceType.Coin, Coins, EconomySource.MissingCoins, updateCounter: true);
        if (PositiveEnergy > 0) player.AddResource(ResourceType.PositiveEnergy, PositiveEnergy, EconomySource.MissingPositive, updateCounter: true);
        foreach (var (amount, medicine) in Medicines)
            player.AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.MissingResourcesBuy);
    }
}
