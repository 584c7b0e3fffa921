namespace Wendmoor.Garden;

/// <summary>The names are saved.</summary>
public enum EPatchState
{
    /// <summary>Its row isn't open yet.</summary>
    disabled = 0,
    waitingForRenew = 1,
    renewing = 2,
    empty = 3,
    producing = 4,
    /// <summary>Ripe.</summary>
    waitingForUser = 5,
    /// <summary>Tired: needs a shovel or a friend.</summary>
    fallow = 6,
    /// <summary>Friends were asked.</summary>
    waitingForHelp = 7,
}

/// <summary>
/// A bed of the garden. A seed is harvested some times and grows again for nothing in between; then the soil is tired, and wakes up by a
/// shovel or, once, by a friend's help.
/// </summary>
public sealed partial class PlantationPatch(Plantation garden, Vector2i position) : Component
{
    public static readonly MedicineRef Shovel = new(MedicineType.Special, 3);

    /// <summary>A friend has woken it already: only a shovel will do.</summary>
    const int NeedsShovel = -1;

    static GardenNumbers Numbers => GardenNumbers.Current;
    static GameState Player => GameState.Get();

    // 64 bits: a thirtieth of a second would be lost beside some hours.
    double timeFromSeed;

    /// <summary>Column and row.</summary>
    public Vector2i position { get; } = position;

    /// <summary>What help is asked for, in the tables.</summary>
    public string PlaceID => position.ToString();

    /// <summary>Null until something was sown. A tired patch still knows what grew there.</summary>
    public MedicineRef? GrowingPlant { get; private set; }

    /// <summary>Harvests until the soil is tired; -1 when only a shovel helps.</summary>
    public int RegrowthLeft { get; private set => field = Math.Clamp(value, NeedsShovel, Numbers.maxRegrowth); }

    /// <summary>Herbs of the present harvest that nobody has taken yet.</summary>
    public int HarvestLeft { get; private set => field = Math.Clamp(value, 0, Numbers.harvestAmount); }

    public EPatchState PatchState
    {
        get;
        private set
        {
            var before = field;
            field = value;
            if (value == EPatchState.disabled) RegrowthLeft = Numbers.maxRegrowth;
            if (value == EPatchState.producing && before != value) CountAsMade();
            Show();
        }
    }

    public float TimeFromSeed => (float)timeFromSeed;

    public float productionTime => PatchState == EPatchState.renewing ? Numbers.renewTime : GrowingPlant?.Entry.ProductionTime ?? 0;

    public float GetTimeToEndProducing() => (float)(productionTime - timeFromSeed);

    public bool IsGrowing => PatchState is EPatchState.producing or EPatchState.renewing;

    /// <summary>Friends may still be asked.</summary>
    public bool CanAskForHelp => PatchState == EPatchState.fallow && RegrowthLeft > NeedsShovel;

    internal bool NeedsHelp => PatchState == EPatchState.waitingForHelp || CanAskForHelp;

    public bool IsFieldOnlyToExcavate() => PatchState == EPatchState.fallow && !isAsking;

    bool isVisited => garden.IsVisited;

    // Time ----------------------------------------------------------------------------------------------------------------

    /// <summary>Lets it grow by what a frame takes.</summary>
    public void Grow(float seconds)
    {
        if (!IsGrowing) return;
        timeFromSeed += seconds;
        if (timeFromSeed < productionTime) { ShowGrowth(); return; }
        PatchState = PatchState == EPatchState.renewing ? EPatchState.empty : EPatchState.waitingForUser;
        hover?.Refresh();
    }

    /// <summary>
    /// Whole seconds of the calendar have passed. From the first time on it counts the calendar's own seconds, so that many pauses and
    /// restarts add up to no error.
    /// </summary>
    internal void CatchUp(long seconds) => timeFromSeed = Math.Floor(timeFromSeed) + seconds + ServerTime.getTime() % 1;

    // What the tools do ---------------------------------------------------------------------------------------------------

    /// <summary>The first seed is a present, as long as the tutorial is here.</summary>
    public static int PriceOf(BasePlantInfo plant) => Guides.Chain.CurrentStepTag == StepTag.garden_text ? 0 : plant.Price;

    /// <returns>Whether it was sown. Whoever lacks coins is offered them, and then sows after all.</returns>
    public bool Seed(MedicineRef medicine)
    {
        if (isVisited || PatchState != EPatchState.empty || medicine.Entry is not BasePlantInfo plant) return false;
        var isFirst = Guides.Chain.CurrentStepTag == StepTag.garden_text;
        // A present, too, is only for whoever could pay for it.
        return new CoinOffer(Player.Coins < plant.Price ? plant.Price : PriceOf(plant), EconomySource.PlantationRegrow)
        {
            Again = () => Seed(medicine),
            Stands = () => this.IsAlive() && !isVisited && PatchState == EPatchState.empty,
            SpentAt = Middle,
            Deliver = () =>
            {
                Sow(medicine);
                SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationSeeded);
                if (isFirst) NotificationCenter.Instance.FirstPlantPlanted.Invoke(new BaseNotificationEventArgs());
            },
        }.Take();
    }

    void Sow(MedicineRef medicine)
    {
        (GrowingPlant, timeFromSeed, HarvestLeft) = (medicine, 0, Numbers.harvestAmount);
        PatchState = EPatchState.producing;
        ShowSeeding();
    }

    /// <returns>False when the storage is full. What was taken until then is the player's, the rest waits.</returns>
    public bool Collect()
    {
        if (isVisited || PatchState != EPatchState.waitingForUser || GrowingPlant?.Entry is not BasePlantInfo plant) return true;
        var taken = HarvestLeft;
        while (taken > 0 && !HasRoomFor(plant, taken)) taken--;
        // Before it pays: whatever goes wrong from here on, a herb is given once.
        HarvestLeft -= taken;
        if (taken > 0) Take(plant, taken);
        if (HarvestLeft > 0)
        {
            BaseGameState.Display.OfferRoom(plant.isTankStorageItem);
            return false;
        }
        (plant.Kingdom == LifeKingdom.Fungi
            ? AchievementNotificationCenter.Instance.MedicalFungiPicked
            : AchievementNotificationCenter.Instance.MedicalPlantsPicked)
            .Invoke(new AchievementProgressEventArgs(1));
        RegrowthLeft--;
        if (RegrowthLeft < 1) PatchState = EPatchState.fallow; else Sow(plant.reference);
        return true;
    }

    static bool HasRoomFor(BasePlantInfo plant, int amount) =>
        plant.isTankStorageItem ? Player.CanAddAmountForTankStorage(amount) : Player.CanAddAmountForElixirStorage(amount);

    void Take(BasePlantInfo plant, int amount)
    {
        var player = Player;
        ShowHarvest(plant, amount);
        for (var i = 0; i < amount && inProduction > 0; i++, inProduction--) MedicineBadgeHintsController.Get().RemoveMedInProduction(plant.reference);
        player.Give(new Gift(plant.reference, amount) { Delay = 0.5f, From = Middle }, EconomySource.Plantation);
        player.Give(new Gift(ResourceType.Exp, amount * plant.Exp) { From = Middle }, EconomySource.PlantProduced);
        for (var i = 0; i < amount; i++) player.UpdateExtraGift(Middle, isDoctor: false, SpecialItemTarget.Storage);
        RotatableObject.HandlePickupParticle(Middle, isProbeTable: true);
        NotificationCenter.Instance.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(plant.reference, player.GetCureCount(plant.reference)));
    }

    /// <summary>With a shovel the soil is as new.</summary>
    /// <returns>Whether it was dug over. Whoever has no shovel is offered one, and then digs after all.</returns>
    public bool Cultivate()
    {
        if (!IsTired()) return false;
        if (Player.GetCureCount(Shovel) < 1)
        {
            // A friend may come with a shovel meanwhile.
            BaseGameState.Display.OfferMissing(new MissingResources(medicines: [(1, Shovel.Entry)]) { IsWanted = IsTired },
                () => Cultivate(), static () => { });
            return false;
        }
        if (PatchState == EPatchState.waitingForHelp) garden.Help.TakeBack(PlaceID);
        Player.GetCure(Shovel, 1, EconomySource.Plantation);
        RegrowthLeft = Numbers.maxRegrowth;
        PatchState = EPatchState.empty;
        BaseGameState.Display.ShowSpent(Middle, 1, Art.MedicineIcons.Of(Shovel));
        ShowDigging();
        DailyTask.Count(DailyTask.DailyTaskType.UseShovels);
        return true;

        bool IsTired() => this.IsAlive() && !isVisited && PatchState is EPatchState.fallow or EPatchState.waitingForHelp;
    }

    /// <summary>Its row has opened.</summary>
    internal void Open()
    {
        if (PatchState == EPatchState.disabled) PatchState = EPatchState.empty;
    }

    /// <summary>Ground that must be made ready first.</summary>
    void Renew()
    {
        timeFromSeed = 0;
        PatchState = EPatchState.renewing;
    }

    // Less time ----------------------------------------------------------------------------------------------------------

    public int SpeedUpCost => DiamondCostCalculator.GetCostForAction(GetTimeToEndProducing(), productionTime);

    public void SpeedUpWithDiamonds(IDiamondTransactionMaker maker, Action onSuccess)
    {
        var (plant, state) = (GrowingPlant, PatchState);
        new DiamondOffer(SpeedUpCost, EconomySource.SpeedUpPlantation)
        {
            // The second tap may come when it has just ripened by itself.
            Stands = () => this.IsAlive() && IsGrowing && (plant, state) == (GrowingPlant, PatchState),
            SpentAt = Middle,
            Deliver = () =>
            {
                timeFromSeed = productionTime;
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
                onSuccess();
            },
        }.Take(maker);
    }

    /// <summary>So many of its herbs are entered as being on their way, for the badges of whoever lacks them.</summary>
    int inProduction;

    void CountAsMade()
    {
        if (GrowingPlant is not { } plant || isVisited) return;
        MedicineBadgeHintsController.Get().AddSingleMedInProduction(plant, HarvestLeft, null);
        inProduction += HarvestLeft;
    }

    void CountNoMore()
    {
        for (; inProduction > 0; inProduction--) MedicineBadgeHintsController.Get().RemoveMedInProduction(GrowingPlant!);
    }
}
