namespace Wendmoor.Market;

/// <summary>The pharmacy market: the player's stalls, other players' stalls, and the noticeboard with offers of other players.</summary>
public sealed class PharmacyMarket : Feature
{
    public PharmacyMarket() => OfferActions = new(OfferManager);

    public PharmacyManager OfferManager { get; } = new();

    public OfferActions OfferActions { get; }

    public Noticeboard Board { get; } = new();

    public DailyDealController DailyDeals { get; } = new();

    /// <summary>The stalls of the old doctor, a friend whom every player has and who is played by the computer.</summary>
    public WisePharmacyManager WisePharmacy { get; } = new();

    /// <summary>The pharmacy on the map; null if there is none, as in the maternity ward.</summary>
    public static Pharmacy? Building => HospitalAreasMapController.HospitalMap?.GetBuilding<Pharmacy>();

    public int OwnStallCount { get; set; } = 1;

    /// <summary>The number of stalls in the visited hospital. In the player's own hospital, use <see cref="OwnStallCount"/> instead.</summary>
    public int ShownStallCount { get; internal set; } = 1;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Pharmacy), static () => new Pharmacy())];
    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourTrade()];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
        Game.Instance.gameState().GetHospitalLevel() >= Pharmacy.UnlockLevel
            ? [DailyTask.DailyTaskType.SellInThePharmacy, DailyTask.DailyTaskType.BuyInPharmacy, DailyTask.DailyTaskType.BuyGoods] : [];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleOffers.All;

    public override void EnterScene(SceneObject scene)
    {
        VisitingController.OpenPharmacyOnVisit = static () => Building?.Clicked();
        RunUntilSceneEnds(RenewExpiredDeals());
    }

    /// <summary>Renews the deal of the day, but never while a popup is open, because the player may be looking at the current deal.</summary>
    IEnumerator<float> RenewExpiredDeals()
    {
        while (true)
        {
            yield return Routines.Seconds(0.5f);
            if (AreaMapController.HomeMapLoaded && UIController.Current is not { ActivePopUps.Count: > 0 }) DailyDeals.RenewIfExpired();
        }
    }

    public override void LeaveScene()
    {
        OfferManager.UnbindUserOffersRefreshCallback();
        VisitingController.OpenPharmacyOnVisit = null;
    }

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        ShownStallCount = Math.Max(1, context.Save.PharmacySlots);
        if (!context.IsVisit)
        {
            OwnStallCount = ShownStallCount;
            // After a visit, Dr Wise's offers, the noticeboard and the deal of the day are still up to date, so they aren't loaded again.
            if (!context.IsReturnFromVisit)
            {
                WisePharmacy.Initialize(context.Save);
                Board.LoadState(context.Save, context.TimeAway);
                DailyDeals.Load(context.Save.DailyDeal);
            }
        }
        Building?.OnLoad(context.IsVisit);
        _ = Building?.UpdateSign();
    }

    public override void EmulateTime(TimePassedObject timePassed) => Board.EmulateTime(timePassed);

    public override void WritePublicSave(PublicSaveModel publicSave)
    {
        publicSave.lastPromotionOfferAdd = GameState.Get().LastPromotionOfferAdd;
        publicSave.lastStandardOfferAdd = GameState.Get().LastStandardOfferAdd;
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Pharmacy, WriteDataChangedByVisits)];

    public override void WriteDataChangedByVisits(Save save)
    {
        save.PharmacySlots = OwnStallCount;
        save.DailyDeal = DailyDeals.Save();
        WisePharmacy.SaveState(save);
        Board.SaveState(save);
    }
}
