namespace Wendmoor.Core;

// Values and events that GameState and MaternityGameState share.
public abstract partial class BaseGameState
{
    sealed class SharedState
    {
        public BaseGameState? CurrentGameState;
        public bool IsHoverOn, SaveFilePrepared;
        public Action? Loaded;
        public onLvl? OnLevelUp;
        public Dictionary<string, int> BuiltObjectCounts = [], StoredObjectCounts = [];
        public IPlayerDisplay Display = NoDisplay.Instance;
        public readonly List<Func<bool>> CelebrationBlockers = [];
    }

    static readonly PerRun<SharedState> sharedState = new(() => new());
    static SharedState Shared => sharedState.Value;

    /// <summary>Whether the player has clicked a button that costs diamonds in the panel that is open over the map. Nothing reads this yet.</summary>
    public static bool isHoverOn { get => Shared.IsHoverOn; set => Shared.IsHoverOn = value; }

    /// <summary>Whether the player's save record was written completely at the last attempt.</summary>
    public static bool saveFilePrepared { get => Shared.SaveFilePrepared; set => Shared.SaveFilePrepared = value; }

    /// <summary>The number of objects on the player's own map, by the tag of their type. During a visit, all numbers are 0.</summary>
    public static Dictionary<string, int> BuildedObjects { get => Shared.BuiltObjectCounts; set => Shared.BuiltObjectCounts = value ?? []; }

    /// <summary>The number of objects that the player owns but hasn't placed, by the tag of their type.</summary>
    public static Dictionary<string, int> StoredObjects { get => Shared.StoredObjectCounts; set => Shared.StoredObjectCounts = value ?? []; }

    /// <summary>The main screen, if there is one. If it throws an exception, this is logged and the caller continues.</summary>
    public static IPlayerDisplay Display { get => Shared.Display; set => Shared.Display = value is null ? NoDisplay.Instance : new GuardedDisplay(value); }

    /// <summary>Functions that return true while the celebration of a new level has to wait, for example because the player is opening a present.</summary>
    public static List<Func<bool>> CelebrationBlockers => Shared.CelebrationBlockers;

    /// <summary>Whether one of the <see cref="CelebrationBlockers"/> returns true. A function that throws an exception is removed.</summary>
    public static bool IsCelebrationBlocked
    {
        get
        {
            for (var i = CelebrationBlockers.Count - 1; i >= 0; i--)
            {
                try { if (CelebrationBlockers[i]()) return true; }
                catch (Exception exception) when (!Content.MustEndProgram(exception))
                {
                    Log.Error("Can't check whether a new level may be celebrated", exception);
                    CelebrationBlockers.RemoveAt(i);
                }
            }
            return false;
        }
    }

    /// <summary>Raised when a save record has been read into the player's state.</summary>
    public static event Action Loaded { add => Shared.Loaded += value; remove => Shared.Loaded -= value; }

    /// <summary>Raised once for each level gained. All handlers are removed when the player's state is destroyed.</summary>
    public static event onLvl OnLevelUp { add => Shared.OnLevelUp += value; remove => Shared.OnLevelUp -= value; }

    public void SetSaveFilePrepared(bool isPrepared) => saveFilePrepared = isPrepared;

    protected static void OnLoaded() => Listeners.Notify(Shared.Loaded);

    // These methods can be called from any thread. Worker threads have no engine, so they use ordinary random numbers.

    /// <summary>Returns a random number of at least <paramref name="min"/> and below <paramref name="max"/>. Returns min if they are equal.</summary>
    public static int RandomNumber(int min, int max)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(min, max);
#pragma warning disable RS0030 // Only for workers, see above.
        return Engine.IsRunning ? Engine.Current.Random.Between(min, max) : Random.Shared.Next(min, max);
#pragma warning restore RS0030
    }

    public static int RandomNumber(int max) => RandomNumber(0, max);

    /// <summary>Returns a random number with two decimal places. For a range from 0 to 1, the highest possible result is 0.99.</summary>
    public static float RandomFloat(float min, float max) => RandomNumber((int)(min * 100), (int)(max * 100)) / 100f;
}
