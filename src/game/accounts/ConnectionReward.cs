using Wendmoor.Platform.Storage;

namespace Wendmoor.Accounts;

/// <summary>
/// Pays a few diamonds for the first account that a player links, whichever it is. Each hospital and each device gets this reward only once.
/// </summary>
static class ConnectionReward
{
    public const int DiamondAmount = 5;

    const string ClaimedKey = "GPGRewardClaimed";

    static IGameState Player => Game.Instance.gameState();

    /// <summary>Whether neither this hospital nor this device has received the reward yet.</summary>
    public static bool IsAvailable => !Player.IsFBRewardConnectionClaimed() && Preferences.GetInt(ClaimedKey) != 1;

    static bool IsDue => Player.IsFBConnectionRewardEnabled() && IsAvailable;

    static void MarkAccountLinked()
    {
        Player.SetFBConnectionRewardEnabled(true);
        Player.SetEverLoggedInFB(true);
    }

    /// <summary>Records in this hospital that an account has been linked. The player may have linked it while in the maternity ward.</summary>
    public static void MarkAccountLinkedIfNeeded()
    {
        if (!Player.IsEverLoggedInFB()) MarkAccountLinked();
    }

    public static void OnAccountLinked(SocialServiceType _)
    {
        MarkAccountLinked();
        SaveSynchronizer.Instance.InstantSave();
        PayWhenIdle();
    }

    /// <summary>If the reward is due, pays it as soon as the player has nothing else open.</summary>
    public static void PayWhenIdle()
    {
        if (IsDue) Routines.Run(HospitalUIController.OpenWhenIdle(static _ => PayIfDue()), realTime: true);
    }

    static void PayIfDue()
    {
        if (!IsDue) return;
        Player.SetFBRewardConnectionClaimed(true);
        Player.Give(new Gift(ResourceType.Diamonds, DiamondAmount) { CanvasPosition = Engine.Current.Ui.CanvasSize / 2 }, EconomySource.FacebookConnected);
        BaseGameState.Display.ShowMessage(Texts.Get("ACCOUNT/REWARD", DiamondAmount));
        _ = MarkClaimedOnDevice();
    }

    // The payment is recorded on the device only after the diamonds have been saved. Otherwise, a crash before the save could cost the player the reward.
    static async Task MarkClaimedOnDevice()
    {
        if (!await SaveSynchronizer.Instance.SaveBeforeRequest()) return;
        Preferences.SetInt(ClaimedKey, 1);
        Preferences.Flush();
    }
}
