namespace Wendmoor.Core;

// The currencies by their type, for prices and rewards that come as data.
public abstract partial class BaseGameState
{
    /// <summary>0 for what is not counted here.</summary>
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
            case ResourceType.Diamonds: AddDiamonds(amount, source, updateCounter, false, buildingTag); break;
            case ResourceType.Exp: AddExperience(amount, source, updateCounter, buildingTag); break;
            case ResourceType.PositiveEnergy: AddPositiveEnergy(amount, source, updateCounter, buildingTag); break;
        }
    }

    public void RemoveResources(ResourceType type, int amount, EconomySource source, string? buildingTag = null)
    {
        switch (type)
        {
            case ResourceType.Coin: RemoveCoins(amount, source, true, buildingTag); break;
            case ResourceType.Diamonds: RemoveDiamonds(amount, source, buildingTag); break;
            case ResourceType.Exp: Log.Error("Can't remove Exp"); break;
            case ResourceType.PositiveEnergy: RemovePositiveEnergy(amount, source, buildingTag); break;
        }
    }

    /// <summary>Shows a change that was booked before, when its flying icon arrives.</summary>
    public void UpdateCounter(ResourceType type, int amount, int amountBeforeOperation)
    {
        if (amount > 0) PlayIncrease(type);
        if (type == ResourceType.Exp) RefreshXPBar();
        else Display.Count(type, amount, amountBeforeOperation);
    }

    static void PlayIncrease(ResourceType type)
    {
        int? sound = type switch
        {
            ResourceType.Coin => CoinSound,
            ResourceType.Diamonds => DiamondSound,
            ResourceType.Exp => ExperienceSound,
            ResourceType.PositiveEnergy => EnergySound,
            _ => null,
        };
        if (sound is { } known) PlaySound(known);
    }

    const int CoinSound = 6, EnergySound = 25, ExperienceSound = 31, CashSound = 34, DiamondSound = 37;

    static void PlaySound(int index) => SoundsController.Instance.PlaySound(index);
}
