using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// What the rules of the game need from a screen: to show what the player has, to display messages and to offer what is missing. The main screen
/// registers itself as <see cref="BaseGameState.Display"/>. The game also runs without one.
/// </summary>
public interface IPlayerDisplay
{
    /// <summary>Shows an amount of coins, diamonds or positive energy immediately, without animation.</summary>
    void Show(ResourceType type, int amount);

    /// <summary>Counts up or down from the amount that is shown to a new one.</summary>
    void Count(ResourceType type, int amount);

    void ShowExperience(int amount, int neededForLevel);
    void ShowLevel(int level);

    /// <summary>Lets a gift fly to its counter, and calls back when it has arrived.</summary>
    void Fly(Gift gift, Action whenThere);

    /// <summary>Lets an amount that was paid or used up rise from a position on the map. Does nothing if the amount is 0.</summary>
    void ShowSpent(Vector3 place, int amount, IconArt icon, float delay = 0);

    /// <summary>Shows sparkles where something was picked up.</summary>
    /// <param name="isCure">Whether somebody has been cured, or can now be cured with the medicine that was picked up.</param>
    void Sparkle(Vector3 place, bool isCure);

    /// <summary>Closes whatever is open and celebrates the level. Closing the celebration calls <see cref="IGameState.GiveLevelUpGifts"/>.</summary>
    void CelebrateLevel(LevelNews news);

    /// <summary>Shows a toast, for example to explain why a tap does nothing.</summary>
    void Say(Toast toast);
    void Say(string text);

    /// <summary>Shows news that the player didn't ask for, as soon as only the map is in view and the player pauses.</summary>
    void Tell(string news);

    /// <summary>
    /// Explains why an object can't be placed somewhere, but only when the player lets go of it there. Null withdraws the last explanation.
    /// </summary>
    void Refuse(Toast? why);

    /// <summary>Offers to sell whatever is missing for an action.</summary>
    /// <param name="onBought">Called after the purchase, to try the action again.</param>
    void OfferMissing(MissingResources missing, Action onBought, Action onResigned);

    /// <summary>Tells the player that the storage or the tank is full, and offers to enlarge it.</summary>
    /// <param name="keepsPanel">Whether the panel above the object comes back afterwards.</param>
    void OfferRoom(bool isTank, bool keepsPanel = false);

    void OfferLand(IMapArea land);

    /// <summary>
    /// Opens a screen, or shows something purely visual: <c>Display.Show(hub => hub.Popup&lt;StoragePopup&gt;().Open(isTank))</c>. Does nothing
    /// without a main screen.
    /// </summary>
    void Show(Action<BaseUIController> show);

    /// <summary>Opens the shop because the player has too few diamonds, or tells the player that the shop is closed.</summary>
    /// <param name="makeWay">Closes anything that would be in front of the shop. Not called while the shop is closed.</param>
    void OpenShop(Action? makeWay = null);

    /// <summary>Shows an alert about a problem that stops the game.</summary>
    void Alert(AlertType type, string? message = null);

    /// <summary>Shows an alert if a cloud table didn't answer. A refusal is also an answer, and shows nothing.</summary>
    void AlertOf(Exception failure);
}

/// <summary>Something the player is given: a medicine, or one of the currencies.</summary>
/// <param name="From">The position on the map from which the icon flies.</param>
/// <param name="Place">The position on the canvas from which the icon flies. If neither position is set, it flies from the pointer.</param>
public readonly record struct Gift(ResourceType Type, int Amount, MedicineRef? Medicine = null, float Delay = 0, Vector3? From = null, Vector2? Place = null)
{
    public Gift(MedicineRef medicine, int amount) : this(ResourceType.Medicine, amount, medicine) { }

    /// <summary>While this returns true, the icon waits before it flies to the counter. The gift already belongs to the player.</summary>
    public Func<bool>? Waits { get; init; }
}

/// <summary>The medicines, the types of rooms, machines and decorations, and the gifts that a new level brings.</summary>
public sealed record LevelNews(int Level, IReadOnlyList<MedicineRef> Medicines, IReadOnlyList<Rotations> Machines, IReadOnlyList<Gift> Gifts);

/// <summary>The display that is used while there is no screen. Gifts reach their counters immediately.</summary>
sealed class NoDisplay : IPlayerDisplay
{
    public static readonly NoDisplay Instance = new();

    public void Show(ResourceType type, int amount) { }
    public void Count(ResourceType type, int amount) { }
    public void ShowExperience(int amount, int neededForLevel) { }
    public void ShowLevel(int level) { }
    public void Fly(Gift gift, Action whenThere) => whenThere();
    public void ShowSpent(Vector3 place, int amount, IconArt icon, float delay) { }
    public void Sparkle(Vector3 place, bool isCure) { }
    public void CelebrateLevel(LevelNews news) => Game.Instance.gameState().GiveLevelUpGifts();
    public void Say(Toast toast) { }
    public void Say(string text) { }
    public void Tell(string news) { }
    public void Refuse(Toast? why) { }
    public void OfferMissing(MissingResources missing, Action onBought, Action onResigned) => onResigned();
    public void OfferRoom(bool isTank, bool keepsPanel) { }
    public void OfferLand(IMapArea land) { }
    public void Show(Action<BaseUIController> show) { }
    public void OpenShop(Action? makeWay) { }
    public void Alert(AlertType type, string? message) => Log.Warning($"There is no screen to show the alert {type}: {message}");
    public void AlertOf(Exception failure) => Log.Warning($"There is no screen to tell the player about this problem: {failure.Message}");
}
