namespace Wendmoor.Lab;

/// <summary>The base class of the storage and the tank, in which players keep their stock.</summary>
public abstract class ElixirContainer : ProductionRotatable, IElixirStorage
{
    public const int MaxLevel = 999;

    public override int GetMaxLevel() => MaxLevel;
    public override int GetAmountOnLevel(bool atNextLevel) => GetCapacity(actualLvl + (atNextLevel ? 1 : 0));

    internal static int GetCapacity(int level) => level * 20 + 10;

    /// <summary>The number of levels that the building has gained during visits. They are added when the player's own hospital is loaded again.</summary>
    protected abstract int PendingUpgrades { get; set; }

    protected override void OpenScreen() => BaseGameState.Display.Show(hub => hub.Popup<StoragePopup>().Open(isElixirTank: this is ElixirTank));

    protected abstract void RegisterWithPlayer();

    protected override bool TryDeferUpgrade(int byLevel)
    {
        PendingUpgrades += byLevel;
        return true;
    }

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        base.Initialize(info, position, rotation, _state, shouldDisappear);
        if (!IsVisiting) RegisterWithPlayer();
    }

    public override void LoadLevelFromString(string? text)
    {
        base.LoadLevelFromString(text);
        if (IsVisiting || PendingUpgrades <= 0) return;
        var pending = PendingUpgrades;
        PendingUpgrades = 0;
        Upgrade(pending);
    }
}

/// <summary>The storage for medicines, plants and tools.</summary>
public sealed class ElixirStorage : ElixirContainer
{
    public const string ObjectTag = "EliStore";

    protected override int PendingUpgrades { get => GameState.Get().ElixirStoreToUpgrade; set => GameState.Get().ElixirStoreToUpgrade = value; }
    protected override void RegisterWithPlayer() => Game.Instance.gameState().ElixirStore = this;
}

/// <summary>The tank for elixirs and vitamins.</summary>
public sealed class ElixirTank : ElixirContainer
{
    public const string ObjectTag = "EliTank";

    protected override int PendingUpgrades { get => GameState.Get().ElixirTankToUpgrade; set => GameState.Get().ElixirTankToUpgrade = value; }
    protected override void RegisterWithPlayer() => Game.Instance.gameState().ElixirTank = this;
}
