namespace Wendmoor.Market;

/// <summary>The pharmacy market: the player's stalls, other players' stalls, and the noticeboard with everybody's offers.</summary>
public sealed class PharmacyMarket : Feature
{
    public PharmacyMarket() => Stalls = new(Manager);

    /// <summary>Reads and writes offers in the tables.</summary>
    public PharmacyManager Manager { get; } = new();

    /// <summary>Handles what the player does with offers.</summary>
    public Stalls Stalls { get; }

    /// <summary>The player's free advert, and the board with everybody's offers.</summary>
    public Noticeboard Board { get; } = new();

    /// <summary>The deal of the day, which is shown among the offers on the board.</summary>
    public DailyDealController Deal { get; } = new();

    /// <summary>The stalls of the old doctor, a friend whom every player has and who is played by the computer.</summary>
    public WisePharmacyManager Wise { get; } = new();

    /// <summary>The pharmacy on the map; null if no hospital is shown, for example in the maternity ward.</summary>
    public static Pharmacy? House => HospitalAreasMapController.HospitalMap?.Building<Pharmacy>();

    /// <summary>The number of stalls that the player has.</summary>
    public int OwnStalls { get; set; } = 1;

    /// <summary>The number of stalls in the visited hospital. In the player's own hospital, use <see cref="OwnStalls"/> instead.</summary>
    public int ShownStalls { get; internal set; } = 1;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Pharmacy), static () => new Pharmacy())];
    public override IEnumerable<Habit> Habits => [new Trade()];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
        Game.Instance.gameState().GetHospitalLevel() >= Pharmacy.FirstLevel
            ? [DailyTask.DailyTaskType.SellInThePharmacy, DailyTask.DailyTaskType.BuyInPharmacy, DailyTask.DailyTaskType.BuyGoods] : [];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleOffers.All;

    public override void Enter(SceneObject scene)
    {
        VisitingController.OpenPharmacyOnVisit = static () => House?.Clicked();
        Run(RenewDeal());
    }

    /// <summary>
    /// Offers a new deal of the day when it is time, but never while a popup is open, because the player may be looking at the current deal.
    /// </summary>
    IEnumerator<float> RenewDeal()
    {
        while (true)
        {
            yield return Routines.Seconds(0.5f);
            if (AreaMapController.HomeMapLoaded && UIController.Current is not { ActivePopUps.Count: > 0 }) Deal.Renew();
        }
    }

    public override void Leave()
    {
        Manager.UnbindUserOffersRefreshCallback();
        VisitingController.OpenPharmacyOnVisit = null;
    }

    public override bool IsSeenByVisitors => true;

    public override void ReadLast(Arrival arrival)
    {
        ShownStalls = Math.Max(1, arrival.Save.PharmacySlots);
        if (!arrival.IsVisit)
        {
            OwnStalls = ShownStalls;
            // The old doctor's offers, the board and the deal are still up to date after a visit, so they aren't loaded again.
            if (!arrival.IsReturn)
            {
                Wise.Initialize(arrival.Save);
                Board.LoadState(arrival.Save, arrival.Away);
                Deal.Load(arrival.Save.DailyDeal);
            }
        }
        House?.OnLoad(arrival.IsVisit);
        _ = House?.UpdateSign();
    }

    public override void EmulateTime(TimePassedObject away) => Board.EmulateTime(away);

    public override void WriteCard(PublicSaveModel card) =>
        (card.lastPromotionOfferAdd, card.lastStandardOfferAdd) = (GameState.Get().LastPromotionOfferAdd, GameState.Get().LastStandardOfferAdd);

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Pharmacy, WriteOnVisit)];

    public override void WriteOnVisit(Save save)
    {
        (save.PharmacySlots, save.DailyDeal) = (OwnStalls, Deal.Save());
        Wise.SaveState(save);
        Board.SaveState(save);
    }
}
