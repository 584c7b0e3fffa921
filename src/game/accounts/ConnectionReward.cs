using Wendmoor.Platform.Storage;

namespace Wendmoor.Accounts;

/// <summary>
/// Pays a few diamonds for the first account that a player links, whichever it is. Each hospital and each device gets this reward only once.
/// </summary>
static class ConnectionReward
{
    public const int Diamonds = 5;

    const string ClaimedHere = "GPGRewardClaimed";

    static IGameState Player => Game.Instance.gameState();

    /// <summary>Whether neither this hospital nor this device has received the reward yet.</summary>
    public static bool IsPromised => !Player.IsFBRewardConnectionClaimed() && Preferences.GetInt(ClaimedHere) != 1;

    static bool IsDue => Player.IsFBConnectionRewardEnabled() && IsPromised;

    static void Note()
    {
        Player.SetFBConnectionRewardEnabled(true);
        Player.SetEverLoggedInFB(true);
    }

    /// <summary>Records in this hospital that an account has been linked. This is needed if the player has linked it while in the maternity ward.</summary>
    public static void CatchUp()
    {
        if (!Player.IsEverLoggedInFB()) Note();
    }

    public static void Earn(SocialServiceType _)
    {
        Note();
        SaveSynchronizer.Instance.InstantSave();
        TryToShow();
    }

    /// <summary>If the reward is due, pays it as soon as the player has nothing else open.</summary>
    public static void TryToShow()
    {
        if (IsDue) Routines.Run(HospitalUIController.Surprise(static _ => Pay()), realTime: true);
    }

    static void Pay()
    {
        if (!IsDue) return;
        Player.SetFBRewardConnectionClaimed(true);
        Player.Give(new Gift(ResourceType.Diamonds, Diamonds) { Place = Engine.Current.Ui.CanvasSize / 2 }, EconomySource.FacebookConnected);
        BaseGameState.Display.Say(Texts.Get("ACCOUNT/REWARD", Diamonds));
        _ = Remember();
    }

    // The device notes the payment only after the diamonds have been saved. Otherwise, a crash in between could cost the player the reward.
    static async Task Remember()
    {
        if (!await SaveSynchronizer.Instance.SaveFirst()) return;
        Preferences.SetInt(ClaimedHere, 1);
        Preferences.Flush();
    }
}
