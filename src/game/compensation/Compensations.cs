using System.Globalization;
using static Wendmoor.Balance.BaseGiftableResourceFactory;

namespace Wendmoor.Compensation;

/// <summary>
/// Gives the player presents from customer support, which are stored in the cloud tables. A present and the receipt for it are saved together,
/// and only then is the present deleted from the tables.
/// </summary>
public sealed class Compensations : Feature, ICompensation
{
    const char REWARD_SEPARATOR = '!';

    sealed record SupportPresent(RecompensationGiftModel Row, int ID, RecompensationType Type, List<BaseGiftableResource> Rewards);

    /// <summary>The presents that haven't been claimed yet, the latest first.</summary>
    List<SupportPresent> unclaimedPresents = [];

    public override void ReadAfterRooms(LoadContext context)
    {
        // Forget the presents that were fetched before, because the player may have switched to another hospital.
        Routines.StopTagged(this);
        unclaimedPresents = [];
        _ = FetchPresents();
    }

    /// <summary>
    /// Fetches the player's presents. Unclaimed ones are announced when the player looks at the map, and those that were already claimed are
    /// deleted from the tables.
    /// </summary>
    public async Task FetchPresents()
    {
        if (CognitoEntry.SaveID is not { } saveID) return;
        var session = PlayerSession.ForCurrentScene;
        try
        {
            var rows = await RecompensationGiftConnector.QueryAndGetRemainingAsync(saveID);
            if (session.IsOver) return;
            unclaimedPresents =
                [.. rows.Where(static row => row.TransactionID.Length <= Receipts.MaxIDLength && !IsPaid(row)).Select(ParsePresent).OfType<SupportPresent>()
                .OrderByDescending(static present => present.ID)];
            if (unclaimedPresents.Count > 0) RunUntilSceneEnds(HospitalUIController.OpenWhenIdle(AnnouncePresents), realTime: true);
            await DeleteRows(rows.FindAll(IsPaid));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Could not initialize recompensation gifts. Terminating: {exception.GetBaseException().Message}");
        }
    }

    static bool IsPaid(RecompensationGiftModel row) => Receipts.Contains(ReceiptKind.Compensation, row.TransactionID);

    /// <summary>
    /// Returns the rewards with a limited amount of experience, which takes the player no further than the last level that unlocks a medicine.
    /// Players who are already there can gain one more level. Without this limit, a present could bring hundreds of levels, each with a reward of
    /// its own.
    /// </summary>
    static List<BaseGiftableResource> LimitExperience(IEnumerable<BaseGiftableResource> rewards)
    {
        var player = Game.Instance.gameState();
        var limitedRewards = new List<BaseGiftableResource>();
        var level = player.GetHospitalLevel();
        var lastUnlockLevel = GameData.Current.Medicines.GetUnlocked(int.MaxValue).Max(static medicine => medicine.minimumLevel);
        var remainingExperience = Enumerable.Range(level, Math.Max(lastUnlockLevel - level, 1)).Sum(player.GetExpForLevel);
        foreach (var reward in rewards)
            if (reward.rewardType != BaseResroucesType.exp) limitedRewards.Add(reward);
            else if (Math.Min(reward.GetGiftAmount(), remainingExperience) is var amount and > 0)
            {
                limitedRewards.Add(reward.Copy(amount));
                remainingExperience -= amount;
            }
        return limitedRewards;
    }

    /// <summary>Reads a present; returns null if its row can't be read. Such a row stays in the table so that support can check it.</summary>
    static SupportPresent? ParsePresent(RecompensationGiftModel row)
    {
        List<BaseGiftableResource> rewards = [];
        if (int.TryParse(row.TransactionID, CultureInfo.InvariantCulture, out var id) && id != 0 && Enum.TryParse(row.RewardType, out RecompensationType type)
            && Enum.IsDefined(type))
        {
            foreach (var text in (row.Reward ?? "").Split(REWARD_SEPARATOR))
                if (BaseResourceParser.CreateGiftableFromString(text, EconomySource.RecompensationGift, isSaved: true) is { } reward) rewards.Add(reward);
            if (rewards.Count > 0) return new(row, id, type, rewards);
        }
        Log.Warning($"A present from support can't be read: {row.TransactionID}, {row.RewardType}, \"{row.Reward}\".");
        return null;
    }

    /// <summary>
    /// Tells the player about the presents. Only called when the player is looking at the map, because the alert closes every open popup.
    /// </summary>
    void AnnouncePresents(HospitalUIController hub)
    {
        if (unclaimedPresents.Count == 0) return;
        hub.alertPopUp.Compensation = this;
        BaseGameState.Display.ShowAlert(AlertType.RECOMPENSATION);
    }

    public (string Title, string Message) TextKeys => unclaimedPresents is [{ Type: var latest }, ..] ? latest switch
    {
        RecompensationType.reward => ("TITLE_REWARD", "REWARD_DES"),
        RecompensationType.support => ("TITLE_SUPPORT", "SUPPORT_DES"),
        _ => ("TITLE_RECOMPENSATION", "RECOMPENSATION"),
    } : ("TITLE_RECOMPENSATION", "RECOMPENSATION");

    public void ClaimGifts()
    {
        if (unclaimedPresents.Count == 0) return;
        var claimedPresents = unclaimedPresents;
        unclaimedPresents = [];
        var rewards = LimitExperience(claimedPresents.SelectMany(static present => present.Rewards));
        foreach (var reward in rewards) reward.Collect(updateCounter: false);
        Receipts.Add(ReceiptKind.Compensation, claimedPresents.Select(static present => present.Row.TransactionID));
        _ = DeleteRows(claimedPresents.ConvertAll(static present => present.Row));
        new PrizeBox(Platform.Ui.Texts.Get("PRESENT/FROM_SUPPORT"), "Box(premiumBox)", rewards) { CountsForDailyTask = false }.Show();
    }

    static async Task DeleteRows(List<RecompensationGiftModel> rows)
    {
        try
        {
            if (rows.Count > 0 && await SaveSynchronizer.Instance.SaveBeforeRequest()) await RecompensationGiftConnector.DeleteAsync(rows);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Paid presents from support are still in the tables and will be removed next time: {exception.GetBaseException().Message}");
        }
    }
}
