using Wendmoor.Platform.Storage;

namespace Wendmoor.Shop;

/// <summary>
/// Makes the player confirm purchases for diamonds with a second tap, if this is switched on in the settings. The diamonds themselves are taken
/// by the <see cref="DiamondOffer"/>.
/// </summary>
public sealed class DiamondTransactionController : IDisposable
{
    const float TRANSACTION_LIFESPAN = 2;
    const string TRANSACTION_REPETITION_LOCKIT = "CONFIRM_DIAMOND_SPEND";

    /// <summary>The key of the preference that is 1 if the player wants to confirm purchases.</summary>
    public const string PLAYER_PREFS_ACTIVATION_BOOL_NAME = "DiamondTransactionSystemActivated";

    static readonly PerRun<DiamondTransactionController> current = new(() => new DiamondTransactionController());

    readonly Engine engine = Engine.Current;
    (Guid Screen, object? Item, Action? Spend)? pendingTransaction;
    Routine? expiryRoutine;
    bool isSystemRunning;

    DiamondTransactionController()
    {
        engine.Paused += DeleteTransaction;
        isSystemRunning = Preferences.GetInt(PLAYER_PREFS_ACTIVATION_BOOL_NAME) == 1;
    }

    public static DiamondTransactionController Instance => current.Value;

    /// <summary>Switches the confirmation of purchases on or off, and keeps the choice for the next start.</summary>
    public void ToggleSystem(bool turnOnSystem)
    {
        isSystemRunning = turnOnSystem;
        Preferences.SetInt(PLAYER_PREFS_ACTIVATION_BOOL_NAME, turnOnSystem ? 1 : 0);
    }

    /// <param name="onSuccess">Takes the diamonds and delivers the item. If the player has to confirm the purchase, this is called at the second
    /// tap or never.</param>
    /// <param name="provider">The screen or card with the offer. It is recognised by its id.</param>
    /// <param name="item">Identifies the item among those that the screen sells.</param>
    public void AddDiamondTransaction(int diamondAmountToWithdraw, Action? onSuccess, IDiamondTransactionMaker provider, object? item = null)
    {
        var screen = provider.GetID();
        if (screen == Guid.Empty) Log.Error($"Because ID is empty, {provider.GetType().Name} spends diamonds without asking the player");
        if (screen == Guid.Empty || !isSystemRunning || diamondAmountToWithdraw < BundleManager.GetDiamondLimitToShowSpendDiamondConfirmation())
        {
            onSuccess?.Invoke();
            return;
        }
        if (pendingTransaction is { } firstTransaction && firstTransaction.Screen == screen && Equals(firstTransaction.Item, item))
        {
            // Run the callback from the first tap and ignore the one from the second.
            DeleteTransaction();
            firstTransaction.Spend?.Invoke();
            return;
        }
        DeleteTransaction();
        pendingTransaction = (screen, item, onSuccess);
        expiryRoutine = Routines.RunAfter(TRANSACTION_LIFESPAN, DeleteTransaction);
        BaseGameState.Display.ShowMessage(Texts.Get(TRANSACTION_REPETITION_LOCKIT));
        // Ignore the second half of a double click, because the player can't have read the question yet.
        engine.Input.IgnoreNextDoubleClick();
    }

    void DeleteTransaction()
    {
        pendingTransaction = null;
        expiryRoutine?.Stop();
    }

    public void Dispose() => engine.Paused -= DeleteTransaction;
}
