namespace Wendmoor.Core;

// What outlives a scene's player state.
public abstract partial class BaseGameState
{
    sealed class AcrossScenes
    {
        public BaseGameState? Running;
        public bool IsHoverOn, SaveFilePrepared;
        public Action? Loaded;
        public onLvl? OnLevelUp;
        public Dictionary<string, int> Built = [], Stored = [];
        public IPlayerDisplay Display = NoDisplay.Instance;
        public readonly List<Func<bool>> HoldsCelebration = [];
    }

    static readonly PerRun<AcrossScenes> SharedRun = new(() => new());
    static AcrossScenes Shared => SharedRun.Value;

    /// <summary>A panel stands open over an object of the map.</summary>
    public static bool isHoverOn { get => Shared.IsHoverOn; set => Shared.IsHoverOn = value; }

    /// <summary>The player's own hospital was saved whole in this run.</summary>
    public static bool saveFilePrepared { get => Shared.SaveFilePrepared; set => Shared.SaveFilePrepared = value; }

    /// <summary>How many of each type (by its tag) stand on the map.</summary>
    public static Dictionary<string, int> BuildedObjects { get => Shared.Built; set => Shared.Built = value ?? []; }

    /// <summary>How many of each type (by its tag) the player owns but has not placed.</summary>
    public static Dictionary<string, int> StoredObjects { get => Shared.Stored; set => Shared.Stored = value ?? []; }

    /// <summary>The main screen, when there is one. Whatever it is asked, no rule fails of it.</summary>
    public static IPlayerDisplay Display { get => Shared.Display; set => Shared.Display = value is null ? NoDisplay.Instance : new GuardedDisplay(value); }

    /// <summary>What the celebration of a level must wait for, as an unboxing or a speech of the tutorial; entered by its owner.</summary>
    public static List<Func<bool>> HoldsCelebration => Shared.HoldsCelebration;

    /// <summary>Something holds the celebration now. Whoever can't tell is asked no more, for the player would wait for ever.</summary>
    public static bool IsCelebrationHeld
    {
        get
        {
            for (var i = HoldsCelebration.Count - 1; i >= 0; i--)
            {
                try { if (HoldsCelebration[i]()) return true; }
                catch (Exception problem) when (!Content.Stops(problem))
                {
                    Log.Error("Somebody can't tell whether a level may be celebrated", problem);
                    HoldsCelebration.RemoveAt(i);
                }
            }
            return false;
        }
    }

    /// <summary>A record has been read into the player's state.</summary>
    public static event Action Loaded { add => Shared.Loaded += value; remove => Shared.Loaded -= value; }

    /// <summary>Once for each level gained; emptied when the player's state goes away.</summary>
    public static event onLvl OnLevelUp { add => Shared.OnLevelUp += value; remove => Shared.OnLevelUp -= value; }

    public void SetSaveFilePrepared(bool isPrepared) => saveFilePrepared = isPrepared;

    protected static void OnLoaded() => Listeners.Tell(Shared.Loaded);

    // Any thread may ask; a worker has no engine and no part in what must repeat exactly.

    /// <summary>At least <paramref name="min"/> and below <paramref name="max"/>.</summary>
    public static int RandomNumber(int min, int max)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(min, max);
#pragma warning disable RS0030 // Only for workers, see above.
        return Engine.IsRunning ? Engine.Current.Chance.Between(min, max) : Random.Shared.Next(min, max);
#pragma warning restore RS0030
    }

    public static int RandomNumber(int max) => RandomNumber(0, max);

    /// <summary>In hundredths: from 0 to 1 it gives 0.00 to 0.99.</summary>
    public static float RandomFloat(float min, float max) => RandomNumber((int)(min * 100), (int)(max * 100)) / 100f;
}
