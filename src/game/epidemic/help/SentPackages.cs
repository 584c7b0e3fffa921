using System.Numerics;

namespace Wendmoor.Epidemic;

/// <summary>
/// Boxes that the player packs for other players. The goods are taken from the player's stock at once, and usually returned if the help doesn't
/// reach the other player.
/// </summary>
public sealed class SentPackages(Feature owner) : PendingHelpTracker<PackageHelpRequest>(owner, EpidemicSettings.Current.RefreshAwaitTime)
{
    /// <summary>
    /// A box that the player has packed for another player. Saved as "marigold-house!4!Syrop(1)!3!57!60!1772442000000": the owner of the box, its
    /// number, the medicine, the amount, the coins, the experience, and the time of the owner's request, if it is known.
    /// </summary>
    sealed record PackedBox(string HostID, string Place, MedicineRef Medicine, int Amount, int Coins, int Exp, long? RequestTime)
        : PendingHelp(HostID, Place, RequestTime)
    {
        /// <summary>Where the flying icons for coins and experience start, as positions on the canvas.</summary>
        public (Vector2? Coins, Vector2? Exp) IconStarts { get; init; }

        public override string ToString() => SaveText.Join('!', HostID, Place, Medicine, Amount, Coins, Exp, RequestTime);

        public static PackedBox? Parse(string text)
        {
            if (text.Split('!') is not [var host, var place, var medicine, var amount, var coins, var exp, .. var rest]
                || MedicineRef.Parse(medicine) is not { } medicineRef || !SaveText.TryParse(amount, out int medicineAmount)
                || !SaveText.TryParse(coins, out int coinAmount) || !SaveText.TryParse(exp, out int expAmount)) return null;
            (coinAmount, expAmount) = EpidemyPackageGenerator.LimitReward(GameData.Current.Medicines.Find(medicineRef), medicineAmount, coinAmount, expAmount);
            return new(host, place, medicineRef, medicineAmount, coinAmount, expAmount, rest is [var asked] && SaveText.TryParse(asked, out long time) ? time
                : null);
        }

        public override void Complete(bool isHelped)
        {
            if (isHelped)
            {
                PackagePayments.PayReward(Coins, Exp, IconStarts.Coins, IconStarts.Exp);
                DailyTask.ReportProgress(DailyTask.DailyTaskType.HelpWithAntiEpidemicCentres);
                AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.GiveHelpEpidemy, HostID);
                GameState.Get().IncrementHelpsCounter();
            }
            else PackagePayments.GiveBack(Medicine.Entry, Amount, EconomySource.EpidemyHelp);
            HostPackages.ApplyHelpResult(HostID, Place, isHelped);
        }
    }

    protected override string LogName => "package help request";

    protected override PendingHelp? Parse(string text) => PackedBox.Parse(text);

    /// <summary>Packs a box for the host of the current visit.</summary>
    /// <param name="coinIconStart">Where the flying coins start, as a position on the canvas.</param>
    public bool HelpWithPackage(string hostID, Package box, Vector2? coinIconStart = null, Vector2? expIconStart = null)
    {
        var session = PlayerSession.ForCurrentHospital;
        bool IsValid() => !session.IsOver && box is { HasOpenRequest: true, Medicine: not null } && !IsPending(hostID, box.BoxID);
        if (!IsValid() || !PackagePayments.TryTakeGoodsForBox(box, EconomySource.EpidemyHelp, IsValid,
            () => HelpWithPackage(hostID, box, coinIconStart, expIconStart))) return false;
        AddAndSendHelp(new PackedBox(hostID, box.BoxID, box.Medicine!.reference, box.Amount, box.CoinsReward, box.ExpReward,
            box.RequestTime)
        { IconStarts = (coinIconStart, expIconStart) });
        return true;
    }
}
