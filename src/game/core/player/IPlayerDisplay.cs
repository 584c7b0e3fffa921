using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// Lets the rules of the game show something on the main screen. Use it through <see cref="BaseGameState.Display"/>, which also works without a
/// screen.
/// </summary>
public interface IPlayerDisplay
{
    /// <summary>Shows an amount of coins, diamonds or positive energy immediately, without animation.</summary>
    void Show(ResourceType type, int amount);

    void AnimateCounter(ResourceType type, int amount);

    void ShowExperience(int amount, int neededForLevel);
    void ShowLevel(int level);

    /// <summary>Makes a gift fly to its counter, and runs the callback when it arrives.</summary>
    void FlyToCounter(Gift gift, Action onArrival);

    /// <summary>Marks a position on the map with an amount that was paid or used up. Does nothing if the amount is 0.</summary>
    void ShowSpentAmount(Vector3 mapPosition, int amount, IconArt icon, float delay = 0);

    /// <summary>Shows a burst of stars or hearts at a position on the map, for example where something was picked up.</summary>
    /// <param name="isCure">Whether to show hearts instead of stars. Hearts mean that a patient has been helped or can now be cured.</param>
    void ShowSparkles(Vector3 mapPosition, bool isCure);

    /// <summary>Celebrates the new level, and then calls <see cref="IGameState.GiveLevelUpGifts"/>.</summary>
    void CelebrateLevel(LevelUpInfo levelUp);

    void ShowMessage(Toast toast);
    void ShowMessage(string text);

    /// <summary>Shows news that the player didn't ask for, as soon as the player isn't busy and nothing covers the map.</summary>
    /// <param name="isOutdated">Returns whether the news is no longer worth showing.</param>
    void QueueNews(string news, Func<bool>? isOutdated = null);

    /// <summary>
    /// Sets the message that explains why an object can't be put down at its current position; null removes the message. It is shown when the
    /// player tries to put the object down.
    /// </summary>
    void SetPlacementMessage(Toast? reason);

    /// <summary>Offers to sell whatever is missing for an action.</summary>
    /// <param name="onBought">Called after the purchase, to try the action again.</param>
    void OfferMissingResources(MissingResources missing, Action onBought, Action onResigned);

    /// <summary>Tells the player that the storage or the tank is full, and offers to enlarge it.</summary>
    /// <param name="keepsPanel">Whether a panel that was open next to an object opens again afterwards.</param>
    void OfferStorageUpgrade(bool isTank, bool keepsPanel = false);

    void OfferLand(IMapArea land);

    /// <summary>
    /// Opens a screen or shows something that is purely visual, for example
    /// <c>Display.Show(hub => hub.Popup&lt;StoragePopup&gt;().Open(isTank))</c>. Does nothing if there is no main screen.
    /// </summary>
    void Show(Action<BaseUIController> show);

    /// <summary>Opens the shop because the player has too few diamonds, or tells the player that the shop is closed.</summary>
    /// <param name="beforeOpening">If the shop opens, this is called first, for example to close anything that would cover it.</param>
    void OpenShop(Action? beforeOpening = null);

    void ShowAlert(AlertType type, string? message = null);

    /// <summary>Shows an alert if a cloud table couldn't be reached, or if it has refused the request because the device's clock is wrong.</summary>
    void ShowConnectionAlert(Exception exception);
}

/// <summary>Something that the player is given: a medicine, a currency, experience or a booster.</summary>
/// <param name="MapPosition">The position on the map from which the icon flies.</param>
/// <param name="CanvasPosition">The position on the canvas from which the icon flies. If neither position is set, it flies from the pointer.</param>
public readonly record struct Gift(ResourceType Type, int Amount, MedicineRef? Medicine = null, float Delay = 0, Vector3? MapPosition = null,
    Vector2? CanvasPosition = null)
{
    public Gift(MedicineRef medicine, int amount) : this(ResourceType.Medicine, amount, medicine) { }

    /// <summary>Delays the icon for as long as this returns true. The gift already belongs to the player.</summary>
    public Func<bool>? IsDelayed { get; init; }
}

public sealed record LevelUpInfo(int Level, IReadOnlyList<MedicineRef> Medicines, IReadOnlyList<Rotations> Machines, IReadOnlyList<Gift> Gifts);

/// <summary>The display that is used while there is no screen. Gifts reach their counters immediately.</summary>
sealed class NoDisplay : IPlayerDisplay
{
    public static readonly NoDisplay Instance = new();

    public void Show(ResourceType type, int amount) { }
    public void AnimateCounter(ResourceType type, int amount) { }
    public void ShowExperience(int amount, int neededForLevel) { }
    public void ShowLevel(int level) { }
    public void FlyToCounter(Gift gift, Action onArrival) => onArrival();
    public void ShowSpentAmount(Vector3 mapPosition, int amount, IconArt icon, float delay) { }
    public void ShowSparkles(Vector3 mapPosition, bool isCure) { }
    public void CelebrateLevel(LevelUpInfo levelUp) => Game.Instance.gameState().GiveLevelUpGifts();
    public void ShowMessage(Toast toast) { }
    public void ShowMessage(string text) { }
    public void QueueNews(string news, Func<bool>? isOutdated) { }
    public void SetPlacementMessage(Toast? reason) { }
    public void OfferMissingResources(MissingResources missing, Action onBought, Action onResigned) => onResigned();
    public void OfferStorageUpgrade(bool isTank, bool keepsPanel) { }
    public void OfferLand(IMapArea land) { }
    public void Show(Action<BaseUIController> show) { }
    public void OpenShop(Action? beforeOpening) { }
    public void ShowAlert(AlertType type, string? message) => Log.Warning($"There is no screen to show the alert {type}: {message}");
    public void ShowConnectionAlert(Exception exception) => Log.Warning($"There is no screen to tell the player about this problem: {exception.Message}");
}
