using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// What the rules ask of a screen: to show what the player has, to say something, to offer what is missing. The main screen enters
/// itself as <see cref="BaseGameState.Display"/>; the game plays on without one.
/// </summary>
public interface IPlayerDisplay
{
    /// <summary>Shows coins, diamonds or positive energy as they are, without motion.</summary>
    void Show(ResourceType type, int amount);

    /// <summary>Counts up or down to an amount from what is shown.</summary>
    void Count(ResourceType type, int amount);

    void ShowExperience(int amount, int neededForLevel);
    void ShowLevel(int level);

    /// <summary>Lets something fly to where it is counted, and says when it has arrived.</summary>
    void Fly(Gift gift, Action whenThere);

    /// <summary>Lets what was paid or used up rise from a place on the map; nothing for an amount of 0.</summary>
    void ShowSpent(Vector3 place, int amount, IconArt icon, float delay = 0);

    /// <summary>Lets it sparkle where something was picked up.</summary>
    /// <param name="isCure">Somebody is well, or can be cured with it.</param>
    void Sparkle(Vector3 place, bool isCure);

    /// <summary>Closes what is open and celebrates; closing the celebration calls <see cref="IGameState.GiveLevelUpGifts"/>.</summary>
    void CelebrateLevel(LevelNews news);

    /// <summary>Tells the player in a toast, as why a tap does nothing.</summary>
    void Say(Toast toast);
    void Say(string text);

    /// <summary>The same for news that nobody has asked for: it waits until the player reads nothing else.</summary>
    void Tell(string news);

    /// <summary>Why a thing can't stand where it is held, told once when it is let go; null takes it back.</summary>
    void Refuse(Toast? why);

    /// <summary>Sells what an action lacks.</summary>
    /// <param name="onBought">Tries the action again.</param>
    void OfferMissing(MissingResources missing, Action onBought, Action onResigned);

    /// <summary>Something can't be taken for want of room: says so, and leads to more of it.</summary>
    /// <param name="keepsPanel">The panel over the thing comes back afterwards.</param>
    void OfferRoom(bool isTank, bool keepsPanel = false);

    void OfferLand(IMapArea land);

    /// <summary>
    /// Opens a screen, or shows what is for the eye alone:
    /// <c>Display.Show(hub => hub.Popup&lt;StoragePopup&gt;().Open(isTank))</c>. Nothing without a main screen.
    /// </summary>
    void Show(Action<BaseUIController> show);

    /// <summary>The player has too few diamonds: leads to the shop, or says that it is closed.</summary>
    /// <param name="makeWay">Closes what would stand before the shop; not called while that is closed.</param>
    void OpenShop(Action? makeWay = null);

    /// <summary>Something keeps the game from going on.</summary>
    void Alert(AlertType type, string? message = null);

    /// <summary>A table didn't answer. A refusal is an answer too, and shows nothing.</summary>
    void AlertOf(Exception failure);
}

/// <summary>Something the player is given: a medicine, or one of the currencies.</summary>
/// <param name="From">Where on the map it starts.</param>
/// <param name="Place">Or where on the canvas; from the pointer when there is neither.</param>
public readonly record struct Gift(ResourceType Type, int Amount, MedicineRef? Medicine = null, float Delay = 0, Vector3? From = null, Vector2? Place = null)
{
    public Gift(MedicineRef medicine, int amount) : this(ResourceType.Medicine, amount, medicine) { }

    /// <summary>It is the player's already, but as long as this holds it doesn't set off.</summary>
    public Func<bool>? Waits { get; init; }
}

/// <summary>What a new level brings.</summary>
public sealed record LevelNews(int Level, IReadOnlyList<MedicineRef> Medicines, IReadOnlyList<Rotations> Machines, IReadOnlyList<Gift> Gifts);

/// <summary>Without a screen everything arrives at once.</summary>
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
    public void Alert(AlertType type, string? message) => Log.Warning($"The alert {type} has no screen to show on: {message}");
    public void AlertOf(Exception failure) => Log.Warning($"No screen tells the player: {failure.Message}");
}
