namespace Wendmoor.Core;

// Coins, diamonds and positive energy. Their amounts can't become negative or overflow, because an invalid amount would make every later save fail.
public abstract partial class BaseGameState
{
    public int Coins { get; set => field = Math.Max(0, value); }
    public int Diamonds { get; set => field = Math.Max(0, value); }
    public int PositiveEnergyAmount { get; set => field = Math.Max(0, value); }

    /// <summary>Whether the player has unlocked positive energy.</summary>
    public abstract bool CanAddPositiveEnergy { get; }

    /// <summary>The total amount of this currency that was added with <see cref="EconomySource.IAP"/>.</summary>
    public int CoinAmountFromIAP { get; set => field = Math.Max(0, value); }

    /// <inheritdoc cref="CoinAmountFromIAP"/>
    public int DiamondAmountFromIAP { get; set => field = Math.Max(0, value); }

    public int GetCoinAmount() => Coins;
    public int GetDiamondAmount() => Diamonds;
    public int GetPositiveEnergyAmount() => PositiveEnergyAmount;

    /// <summary>Sets the amount without saving it, reporting it or animating the counter.</summary>
    public void SetCoinAmount(int amount)
    {
        Coins = amount;
        ShowFullAmount(ResourceType.Coin);
    }

    /// <inheritdoc cref="SetCoinAmount"/>
    public void SetDiamondAmount(int amount)
    {
        Diamonds = amount;
        ShowFullAmount(ResourceType.Diamonds);
    }

    /// <param name="updateCounter">False if an icon is going to fly to the counter. In that case, call <see cref="UpdateCounter"/> when it arrives.</param>
    public void AddCoins(int amount, EconomySource source, bool updateCounter = true, string? buildingTag = null)
    {
        var previousAmount = Coins;
        Coins = AddClamped(previousAmount, amount);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.CoinManipulation);
        if (source == EconomySource.IAP) CoinAmountFromIAP = AddClamped(CoinAmountFromIAP, amount);
        ReportCurrencyChange(EconomyAction.Earn, ResourceType.Coin, source, amount, buildingTag);
        if (!updateCounter)
        {
            amountsInFlight[(int)ResourceType.Coin] += Coins - previousAmount;
            return;
        }
        AnimateCounter(ResourceType.Coin);
        if (amount > 0) SoundsController.Instance.PlayCoinIncrease();
    }

    public void RemoveCoins(int amount, EconomySource source, bool updateCounter = true, string? buildingTag = null)
    {
        Coins = SubtractClamped(Coins, amount, "coins", source);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.CoinManipulation);
        if (updateCounter) AnimateCounter(ResourceType.Coin);
        ReportCurrencyChange(EconomyAction.Spend, ResourceType.Coin, source, amount, buildingTag);
        if (amount > 0) SoundsController.Instance.PlayCashing();
        // Ignore the second click of a double click, because it could pay for whatever appears next.
        Engine.Current.Input.IgnoreNextDoubleClick();
    }

    /// <param name="fromIAP">If true, this method doesn't save. The caller has to do that after recording everything else.</param>
    public void AddDiamonds(int amount, EconomySource source, bool updateCounter = true, bool fromIAP = false, string? buildingTag = null)
    {
        var previousAmount = Diamonds;
        Diamonds = AddClamped(previousAmount, amount);
        if (source == EconomySource.IAP) DiamondAmountFromIAP = AddClamped(DiamondAmountFromIAP, amount);
        if (!fromIAP) SaveSynchronizer.Instance.InstantSave();
        ReportCurrencyChange(EconomyAction.Earn, ResourceType.Diamonds, source, amount, buildingTag);
        if (!updateCounter)
        {
            amountsInFlight[(int)ResourceType.Diamonds] += Diamonds - previousAmount;
            return;
        }
        SoundsController.Instance.PlayDiamondSpend();
        AnimateCounter(ResourceType.Diamonds);
    }

    public void RemoveDiamonds(int amount, EconomySource source, string? buildingTag = null)
    {
        Diamonds = SubtractClamped(Diamonds, amount, "diamonds", source);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiamondManipulation);
        AnimateCounter(ResourceType.Diamonds);
        ReportCurrencyChange(EconomyAction.Spend, ResourceType.Diamonds, source, amount, buildingTag);
        if (amount > 0) SoundsController.Instance.PlayDiamondSpend();
        DiamondUsedLately = true;
        Engine.Current.Input.IgnoreNextDoubleClick();
    }

    public void AddPositiveEnergy(int amount, EconomySource source, string? buildingTag = null) =>
        AddPositiveEnergy(amount, source, updateCounter: true, buildingTag);

    void AddPositiveEnergy(int amount, EconomySource source, bool updateCounter, string? buildingTag)
    {
        var previousAmount = PositiveEnergyAmount;
        SoundsController.Instance.PlayPositiveEnergyIncrease();
        PositiveEnergyAmount = AddClamped(previousAmount, amount);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PositiveEnergyManipulation);
        if (updateCounter) AnimateCounter(ResourceType.PositiveEnergy);
        else amountsInFlight[(int)ResourceType.PositiveEnergy] += PositiveEnergyAmount - previousAmount;
        ReportCurrencyChange(EconomyAction.Earn, ResourceType.PositiveEnergy, source, amount, buildingTag);
    }

    public void RemovePositiveEnergy(int amount, EconomySource source, string? buildingTag = null)
    {
        PositiveEnergyAmount = SubtractClamped(PositiveEnergyAmount, amount, "positive energy", source);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PositiveEnergyManipulation);
        AnimateCounter(ResourceType.PositiveEnergy);
        ReportCurrencyChange(EconomyAction.Spend, ResourceType.PositiveEnergy, source, amount, buildingTag);
    }

    void ReportCurrencyChange(EconomyAction action, ResourceType type, EconomySource source, int amount, string? buildingTag)
    {
        AnalyticsGeneralParameters.softCurrency = Coins;
        AnalyticsGeneralParameters.hardCurrency = Diamonds;
        AnalyticsController.instance.ReportInGameItem(action, type, source, amount, MedicineType.BaseElixir, medIndex: -1, boosterId: -1, buildingTag);
    }

    static int AddClamped(int heldAmount, int amount) => (int)Math.Clamp((long)heldAmount + amount, 0, int.MaxValue);

    static int SubtractClamped(int heldAmount, int amount, string currency, EconomySource source)
    {
        if (amount > heldAmount) Log.Warning($"{source} takes {amount} {currency}, but the player only has {heldAmount} and is left with none.");
        return (int)Math.Clamp((long)heldAmount - amount, 0, int.MaxValue);
    }
}
