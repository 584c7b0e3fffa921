using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// What a screen shows of the player: the counters of the main screen and the celebration of a level. The main screen
/// enters itself as <see cref="BaseGameState.Display"/>; the game plays on without one.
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

    /// <summary>Closes what is open and celebrates; closing the celebration calls <see cref="IGameState.GiveLevelUpGifts"/>.</summary>
    void CelebrateLevel(LevelNews news);
}

/// <summary>Something the player is given: a medicine, or one of the currencies.</summary>
/// <param name="From">Where on the map it starts.</param>
/// <param name="Place">Or where on the canvas; from the pointer when there is neither.</param>
public readonly record struct Gift(ResourceType Type, int Amount, MedicineRef? Medicine = null, float Delay = 0, Vector3? From = null, Vector2? Place = null)
{
    public Gift(MedicineRef medicine, int amount) : this(ResourceType.Medicine, amount, medicine) { }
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
    public void CelebrateLevel(LevelNews news) => Game.Instance.gameState().GiveLevelUpGifts();
}
