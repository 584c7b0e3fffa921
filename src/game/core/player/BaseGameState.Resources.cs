namespace Wendmoor.Core;

// Access to the currencies and to experience by type, and the amounts that their counters show.
public abstract partial class BaseGameState
{
    /// <summary>Returns how much the player has of a currency or of experience; 0 for all other types.</summary>
    public int GetResourceAmount(ResourceType type) => type switch
    {
        ResourceType.Coin => Coins,
        ResourceType.Diamonds => Diamonds,
        ResourceType.Exp => ExperienceAmount,
        ResourceType.PositiveEnergy => PositiveEnergyAmount,
        _ => 0,
    };

    public int GetCurrencyAmount(ResourceType type)
    {
        if (type > ResourceType.PositiveEnergy) Log.Error("returning zero");
        return GetResourceAmount(type);
    }

    public void AddResource(ResourceType type, int amount, EconomySource source, bool updateCounter, string? buildingTag = null)
    {
        switch (type)
        {
            case ResourceType.Coin: AddCoins(amount, source, updateCounter, buildingTag); break;
            case ResourceType.Diamonds: AddDiamonds(amount, source, updateCounter, fromIAP: false, buildingTag); break;
            case ResourceType.Exp: AddExperience(amount, source, updateCounter, buildingTag); break;
            case ResourceType.PositiveEnergy: AddPositiveEnergy(amount, source, updateCounter, buildingTag); break;
        }
    }

    public void RemoveResources(ResourceType type, int amount, EconomySource source, string? buildingTag = null)
    {
        switch (type)
        {
            case ResourceType.Coin: RemoveCoins(amount, source, updateCounter: true, buildingTag); break;
            case ResourceType.Diamonds: RemoveDiamonds(amount, source, buildingTag); break;
            case ResourceType.Exp: Log.Error("Can't remove Exp"); break;
            case ResourceType.PositiveEnergy: RemovePositiveEnergy(amount, source, buildingTag); break;
        }
    }

    /// <summary>
    /// Gives a medicine, a currency or experience to the player, who owns it immediately. Its icon then flies to the counter, which changes when
    /// the icon arrives.
    /// </summary>
    public void Give(Gift gift, EconomySource source, string? buildingTag = null, Action? onArrival = null)
    {
        if (gift.Amount <= 0) return;
        if (gift.Medicine is { } medicine) AddResource(medicine, gift.Amount, canExceedLimit: true, source);
        else AddResource(gift.Type, gift.Amount, source, updateCounter: false, buildingTag);
        Display.FlyToCounter(gift, () =>
        {
            UpdateCounter(gift.Type, gift.Amount);
            onArrival?.Invoke();
        });
    }

    // What the counters show ----------------------------------------------------------------------------------------------

    /// <summary>The amount of each resource that its counter doesn't show yet, because the icons haven't arrived. The player already owns it.</summary>
    readonly int[] amountsInFlight = new int[(int)ResourceType.PositiveEnergy + 1];

    int GetShownAmount(ResourceType type) => Math.Max(GetResourceAmount(type) - amountsInFlight[(int)type], 0);

    /// <summary>
    /// Shows the full amount immediately, even if some icons are still flying to the counter. This is used after loading, when those icons are
    /// out of date.
    /// </summary>
    protected void ShowFullAmount(ResourceType type)
    {
        amountsInFlight[(int)type] = 0;
        if (type == ResourceType.Exp) RefreshXPBar(); else Display.Show(type, GetShownAmount(type));
    }

    void AnimateCounter(ResourceType type)
    {
        if (type == ResourceType.Exp) RefreshXPBar(); else Display.AnimateCounter(type, GetShownAmount(type));
    }

    /// <summary>Called when an icon has reached its counter, with the amount that the icon stands for.</summary>
    public void UpdateCounter(ResourceType type, int amount)
    {
        // If the player has changed scenes in the meantime, the counters no longer belong to this state.
        if (type > ResourceType.PositiveEnergy || Current != this) return;
        if (amount > 0) PlayIncreaseSound(type);
        amountsInFlight[(int)type] = Math.Max(amountsInFlight[(int)type] - amount, 0);
        AnimateCounter(type);
    }

    static void PlayIncreaseSound(ResourceType type)
    {
        switch (type)
        {
            case ResourceType.Coin: SoundsController.Instance.PlayCoinIncrease(); break;
            case ResourceType.Diamonds: SoundsController.Instance.PlayDiamondSpend(); break;
            case ResourceType.Exp: SoundsController.Instance.PlayXPIncrease(); break;
            case ResourceType.PositiveEnergy: SoundsController.Instance.PlayPositiveEnergyIncrease(); break;
        }
    }
}
