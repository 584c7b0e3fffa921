using System.Numerics;
using Wendmoor.Platform.Services;

namespace Wendmoor.Epidemics;

/// <summary>
/// Boxes that the player packs for others. Their medicine leaves the stock at the click, together with a note; when the tables have
/// answered, the note turns into the reward or back into the medicine. One without an answer stays until a later look tells.
/// </summary>
public sealed class SentPackages
{
    /// <summary>
    /// "marigold-house!4!Syrop(1)!3!57!60!1772442000000": whose box, its number, what went into it, what that pays, and which plea it was for, if
    /// that is known.
    /// </summary>
    sealed record Sent(string Host, string Place, MedicineRef Medicine, int Amount, int Coins, int Exp, long? Asked)
    {
        public override string ToString() => SaveText.Join('!', Host, Place, Medicine, Amount, Coins, Exp, Asked);

        public static Sent? Read(string text) =>
            text.Split('!') is [var host, var place, var medicine, var amount, var coins, var exp, .. var more] && MedicineRef.Parse(medicine) is { } what
            && SaveText.Read(amount, out int units) && SaveText.Read(coins, out int money) && SaveText.Read(exp, out int points)
            ? new(host, place, what, units, money, points, more is [var asked] && SaveText.Read(asked, out long time) ? time : null) : null;
    }

    readonly List<Sent> notes = [];
    // Requests outlive a scene: the next one must not settle what is still on its way.
    static readonly PerRun<HashSet<Sent>> underWay = new(static () => []);
    readonly Lookout lookout;

    public SentPackages() => lookout = new(EpidemicNumbers.Current.RefreshAwaitTime, Settle);

    public List<string> SaveToStringList() => [.. notes.Select(static note => note.ToString())];

    /// <summary>The player begins here.</summary>
    public void LoadFromStringList(IEnumerable<string> saved)
    {
        notes.Clear();
        notes.AddRange(saved.Select(Sent.Read).OfType<Sent>());
        if (notes.Count > 0) _ = Settle();
    }

    public void End() => lookout.Close();

    public bool IsUnderWay(string host, Package box) => notes.Exists(note => note.Host == host && note.Place == box.Place);

    /// <summary>Packs a box of the hospital that is shown.</summary>
    /// <param name="coinsFrom">Where the reward's icons set off.</param>
    public bool HelpWithPackage(string host, Package box, Vector2? coinsFrom = null, Vector2? expFrom = null)
    {
        var stay = Stay.Here;
        bool Stands() => !stay.IsOver && box is { IsAskedFor: true, Medicine: not null } && !IsUnderWay(host, box);
        if (!Stands() || !PackageGoods.Take(box, EconomySource.EpidemyHelp, Stands, () => HelpWithPackage(host, box, coinsFrom, expFrom))) return false;
        var note = new Sent(host, box.Place, box.Medicine!.reference, box.Amount, box.CoinsReward, box.ExpReward, box.Asked);
        notes.Add(note);
        _ = Send(note, coinsFrom, expFrom);
        return true;
    }

    async Task Send(Sent note, Vector2? coinsFrom, Vector2? expFrom)
    {
        var home = Stay.AtHome;
        underWay.Value.Add(note);
        try
        {
            var plea = new PackageHelpRequest { UserID = note.Host, BoxID = note.Place, Asked = note.Asked };
            var isSaved = await SaveSynchronizer.Instance.SaveFirst();
            var isPacked = isSaved && await Pleas<PackageHelpRequest>.Help(plea);
            if (home.IsOver) return;
            End(note, isPacked, coinsFrom, expFrom);
            if (!isSaved) BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
            else if (!isPacked) BaseGameState.Display.Say(Toast.NoHelpNeeded);
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Could not save fulfilled package help request: {failure.GetBaseException().Message}");
            if (home.IsOver) return;
            BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
            if (CloudTables.IsRefusal(failure)) End(note, isPacked: false); else Watch();
        }
        finally { underWay.Value.Remove(note); }
    }

    /// <summary>The goods have gone and are paid, or are back.</summary>
    void End(Sent note, bool isPacked, Vector2? coinsFrom = null, Vector2? expFrom = null)
    {
        if (!notes.Remove(note)) return;
        if (isPacked)
        {
            PackageGoods.Pay(note.Coins, note.Exp, coinsFrom, expFrom);
            DailyTask.Count(DailyTask.DailyTaskType.HelpWithAntiEpidemicCentres);
            AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.GiveHelpEpidemy, note.Host);
            GameState.Get().IncrementHelpsCounter();
        }
        else PackageGoods.GiveBack(note.Medicine.Entry, note.Amount, EconomySource.EpidemyHelp);
        SaveSynchronizer.Instance.InstantSave();
        HostPackages.ShowPacked(note.Host, note.Place, isPacked);
    }

    void Watch()
    {
        if (notes.Count == 0) lookout.Close();
        else if (!lookout.IsOpen) lookout.Open(AllFeatures.Of<EpidemicCentre>());
    }

    /// <summary>Asks the tables what has become of boxes without an answer.</summary>
    async Task Settle()
    {
        var home = Stay.AtHome;
        foreach (var note in notes.Except(underWay.Value).ToArray())
        {
            try
            {
                var row = await CloudTables.Load<PackageHelpRequest>(note.Host, note.Place);
                if (home.IsOver) return;
                // One that is gone has been brought home by its owner, who may have asked for that number again since.
                if (notes.Contains(note)) End(note, isPacked: row is not { helped: false } || note.Asked is { } asked && row.Asked != asked);
            }
            catch (Exception failure) when (!Content.Stops(failure))
            {
                Log.Warning($"Nobody knows yet whether {note.Host} has got a box: {failure.GetBaseException().Message}");
            }
        }
        if (!home.IsOver) Watch();
    }
}
