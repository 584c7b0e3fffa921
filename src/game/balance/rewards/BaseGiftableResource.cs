using System.Numerics;
using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Balance;

/// <summary>
/// One thing that a player can be given. Collecting gives it, as often as it is called; the icon flies afterwards.
/// </summary>
public abstract class BaseGiftableResource(BaseResroucesType rewardType, int amount, SpriteType spriteType, EconomySource economySource)
{
    protected const float FlightSeconds = 1.75f;

    /// <summary>How many; for a bundle, how often its contents.</summary>
    protected int amount = amount;

    public BaseResroucesType rewardType { get; } = rewardType;

    protected static IGameState Player => Game.Instance.gameState();

    /// <param name="updateCounter">The counter on the screen jumps at once; else the flying icon moves it.</param>
    public abstract void Collect(bool updateCounter);

    /// <summary>Whether both name the same thing, so that their amounts may be added.</summary>
    public abstract bool IsSameAs(BaseGiftableResource resource);

    /// <summary>The name of the kind's own picture.</summary>
    public abstract string? GetIconForGift();

    /// <summary>The name of the picture to show.</summary>
    public virtual string? GetMainImageForGift() => GetSprite(spriteType) ?? GetIconForGift();

    /// <summary>Flies the icon from a point of the canvas to where the reward is counted.</summary>
    public abstract void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null);

    /// <summary>The term of its name.</summary>
    public abstract string GetLocalizationKey();

    public int GetGiftAmount() => amount;
    public void SetGiftAmount(int amount) => this.amount = amount;

    /// <summary>The same thing in another amount; this one stays as it is.</summary>
    public BaseGiftableResource Copy(int amount)
    {
        var copy = (BaseGiftableResource)MemberwiseClone();
        copy.amount = amount;
        return copy;
    }

    public SpriteType GetSpriteType() => spriteType;
    public EconomySource GetEconomySource() => economySource;

    protected void Fly(GiftType type, Vector2 from, float delay, string? picture, float startScale, Action? onStart = null, Action? onEnd = null)
    {
        if (ReferenceHolder.GetHospital()?.giftSystem is { } gifts)
            gifts.CreateGiftParticleUI(type, from, amount, delay, FlightSeconds, new Vector3(startScale), Vector3.One, picture, onStart, onEnd);
        else (onStart + onEnd)?.Invoke();
    }
}
