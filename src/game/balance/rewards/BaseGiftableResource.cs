using System.Numerics;
using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Balance;

/// <summary>
/// A reward that can be given to the player. Each call to <see cref="Collect"/> gives it again. To show its flying icon, call
/// <see cref="SpawnParticle"/> afterwards.
/// </summary>
public abstract class BaseGiftableResource(BaseResroucesType rewardType, int amount, SpriteType spriteType, EconomySource economySource)
{
    protected const float FlightSeconds = 1.75f;

    /// <summary>For a bundle, this is the number of times that its contents are given.</summary>
    protected int amount = amount;

    public BaseResroucesType rewardType { get; } = rewardType;

    protected static IGameState Player => Game.Instance.gameState();

    /// <param name="updateCounter">Whether a counter, such as the one for coins, changes at once rather than when the flying icon arrives.</param>
    public abstract void Collect(bool updateCounter);

    /// <summary>Whether the two rewards can be combined into one by adding their amounts.</summary>
    public abstract bool IsSameAs(BaseGiftableResource resource);

    /// <summary>Returns the name of the reward's standard picture, or null for a box.</summary>
    public abstract string? GetIconForGift();

    /// <summary>Returns the name of the reward's special picture, or of the standard one if it has none.</summary>
    public virtual string? GetMainImageForGift() => GetSprite(spriteType) ?? GetIconForGift();

    /// <summary>
    /// Shows an icon that flies from a point on the canvas to the counter or button where the reward can be found. Does nothing for a box of
    /// rewards.
    /// </summary>
    public abstract void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null);

    /// <summary>Returns the text key of the reward's name, or "-" for experience.</summary>
    public abstract string GetLocalizationKey();

    public int GetGiftAmount() => amount;
    public void SetGiftAmount(int amount) => this.amount = amount;

    public BaseGiftableResource Copy(int amount)
    {
        var copy = (BaseGiftableResource)MemberwiseClone();
        copy.amount = amount;
        return copy;
    }

    public SpriteType GetSpriteType() => spriteType;
    public EconomySource GetEconomySource() => economySource;

    protected void ShowFlyingIcon(GiftType type, Vector2 from, float delay, string? picture, float startScale, Action? onStart = null, Action? onEnd = null)
    {
        if (ReferenceHolder.Current?.giftSystem is { } gifts)
            gifts.CreateGiftParticleUI(type, from, amount, delay, FlightSeconds, new Vector3(startScale), Vector3.One, picture, onStart, onEnd);
        else (onStart + onEnd)?.Invoke();
    }
}
