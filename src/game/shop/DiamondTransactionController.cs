using Wendmoor.Platform.Storage;

namespace Wendmoor.Shop;

/// <summary>
/// If the player has asked for it in the settings, a dear <see cref="DiamondOffer"/> wants a second tap on the same screen within two
/// seconds. It takes no diamonds itself: the offer pays and delivers.
/// </summary>
public sealed class DiamondTransactionController : IDisposable
{
    const float TRANSACTION_LIFESPAN = 2;
    const string TRANSACTION_REPETITION_LOCKIT = "CONFIRM_DIAMOND_SPEND";

    /// <summary>1 when the player wants to be asked.</summary>
    public const string PLAYER_PREFS_ACTIVATION_BOOL_NAME = "DiamondTransactionSystemActivated";

    static readonly PerRun<DiamondTransactionController> current = new(() => new DiamondTransactionController());

    readonly Engine engine = Engine.Current;
    (Guid Screen, object? What, Action? Spend)? pending;
    Routine? timer;
    bool isSystemRunning;

    DiamondTransactionController()
    {
        engine.Paused += DeleteTransaction;
        isSystemRunning = Preferences.GetInt(PLAYER_PREFS_ACTIVATION_BOOL_NAME) == 1;
    }

    public static DiamondTransactionController Instance => current.Value;

    /// <summary>Also keeps the choice for the next start.</summary>
    public void ToggleSystem(bool turnOnSystem)
    {
        isSystemRunning = turnOnSystem;
        Preferences.SetInt(PLAYER_PREFS_ACTIVATION_BOOL_NAME, turnOnSystem ? 1 : 0);
    }

    /// <param name="onSuccess">Takes the diamonds and delivers; called now, at the second tap, or never.</param>
    /// <param name="provider">The screen that asks: each opening of it counts as another.</param>
    /// <param name="what">Tells the things apart that the screen sells.</param>
    public void AddDiamondTransaction(int diamondAmountToWithdraw, Action? onSuccess, IDiamondTransactionMaker provider, object? what = null)
    {
        var screen = provider.GetID();
        if (screen == Guid.Empty) Log.Error($"Because ID is empty, {provider.GetType().Name} spends without being asked");
        if (screen == Guid.Empty || !isSystemRunning || diamondAmountToWithdraw < BundleManager.GetDiamondLimitToShowSpendDiamondConfirmation())
        {
            onSuccess?.Invoke();
            return;
        }
        if (pending is { } first && first.Screen == screen && Equals(first.What, what))
        {
            // What was said at the first tap is done, not what a changed screen would say now.
            DeleteTransaction();
            first.Spend?.Invoke();
            return;
        }
        DeleteTransaction();
        pending = (screen, what, onSuccess);
        timer = Routines.After(TRANSACTION_LIFESPAN, DeleteTransaction);
        BaseGameState.Display.Say(Texts.Get(TRANSACTION_REPETITION_LOCKIT));
        // The other half of a double click can't be the answer: nobody has read the question by then.
        engine.Input.Spend();
    }

    void DeleteTransaction()
    {
        pending = null;
        timer?.Stop();
    }

    public void Dispose() => engine.Paused -= DeleteTransaction;
}
