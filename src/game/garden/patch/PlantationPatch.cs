namespace Wendmoor.Garden;

/// <summary>The state of a patch. The names are saved.</summary>
public enum EPatchState
{
    /// <summary>The patch is in a row that isn't open yet.</summary>
    disabled = 0,
    waitingForRenew = 1,
    renewing = 2,
    empty = 3,
    producing = 4,
    /// <summary>The plant is ripe.</summary>
    waitingForUser = 5,
    /// <summary>Exhausted soil.</summary>
    fallow = 6,
    /// <summary>Exhausted soil that friends have been asked to restore.</summary>
    waitingForHelp = 7,
}

/// <summary>
/// A patch of the garden. After each harvest, the plant grows again for free until the soil is exhausted. The soil can then be restored with a
/// shovel or with a friend's help. Friends can't restore it twice in a row.
/// </summary>
public sealed partial class PlantationPatch(Plantation garden, Vector2i position) : Component
{
    public static readonly MedicineRef Shovel = new(MedicineType.Special, id: 3);

    /// <summary>The value of <see cref="RegrowthLeft"/> when only a shovel can restore the soil.</summary>
    const int RegrowthWhenShovelNeeded = -1;

    static GardenSettings Settings => GardenSettings.Current;
    static GameState Player => GameState.Get();

    // After a few hours, a float would no longer be precise enough to add the duration of a single frame.
    double timeFromSeed;

    /// <summary>The patch's column and row.</summary>
    public Vector2i position { get; } = position;

    /// <summary>The name of the patch in the requests for help.</summary>
    public string PlaceID => position.ToString();

    /// <summary>The plant that was sown last, or null if there was none. It is kept even when the soil is exhausted or has been restored.</summary>
    public MedicineRef? GrowingPlant { get; private set; }

    /// <summary>
    /// The number of harvests that are left until the soil is exhausted. At 0, a friend can restore the soil for one more harvest. After that
    /// harvest, the value is <see cref="RegrowthWhenShovelNeeded"/>.
    /// </summary>
    public int RegrowthLeft { get; private set => field = Math.Clamp(value, RegrowthWhenShovelNeeded, Settings.maxRegrowth); }

    /// <summary>The number of herbs of the current harvest that haven't been taken yet.</summary>
    public int HarvestLeft { get; private set => field = Math.Clamp(value, 0, Settings.harvestAmount); }

    public EPatchState PatchState
    {
        get;
        private set
        {
            var previousState = field;
            field = value;
            if (value == EPatchState.disabled) RegrowthLeft = Settings.maxRegrowth;
            if (value == EPatchState.producing && previousState != value) RegisterHerbsInProduction();
            UpdateModels();
        }
    }

    public float TimeFromSeed => (float)timeFromSeed;

    public float productionTime => PatchState == EPatchState.renewing ? Settings.renewTime : GrowingPlant?.Entry.ProductionTime ?? 0;

    public float GetTimeToEndProducing() => (float)(productionTime - timeFromSeed);

    public bool IsGrowing => PatchState is EPatchState.producing or EPatchState.renewing;

    public bool CanAskForHelp => PatchState == EPatchState.fallow && RegrowthLeft > RegrowthWhenShovelNeeded;

    internal bool NeedsHelp => PatchState == EPatchState.waitingForHelp || CanAskForHelp;

    public bool IsFieldOnlyToExcavate() => PatchState == EPatchState.fallow && !isSendingRequest;

    bool isVisited => garden.IsVisited;

    // Time ----------------------------------------------------------------------------------------------------------------

    /// <summary>Continues the growth of the plant, or the preparation of the ground, for this many seconds.</summary>
    public void AdvanceGrowth(float seconds)
    {
        if (!IsGrowing) return;
        timeFromSeed += seconds;
        if (timeFromSeed < productionTime) { ShowGrowth(); return; }
        PatchState = PatchState == EPatchState.renewing ? EPatchState.empty : EPatchState.waitingForUser;
    }

    /// <summary>
    /// Adds the whole seconds that have passed while the player was away. The fraction of a second is taken from the clock, so that rounding
    /// errors don't accumulate.
    /// </summary>
    internal void CatchUp(long seconds) => timeFromSeed = Math.Floor(timeFromSeed) + seconds + ServerTime.getTime() % 1;

    // What the tools do ---------------------------------------------------------------------------------------------------

    /// <summary>Returns the price for sowing the plant, in coins. The first seed is free during the tutorial.</summary>
    public static int GetSeedPrice(BasePlantInfo plant) => TutorialStatus.Progress.CurrentStepTag == StepTag.garden_text ? 0 : plant.Price;

    /// <returns>Whether the seed was sown at once. If the player has too few coins, the missing ones are offered first.</returns>
    public bool Seed(MedicineRef medicine)
    {
        if (isVisited || PatchState != EPatchState.empty || medicine.Entry is not BasePlantInfo plant) return false;
        var isFirst = TutorialStatus.Progress.CurrentStepTag == StepTag.garden_text;
        // The first seed is free during the tutorial. Even so, players who couldn't pay for it are offered the missing coins first.
        return new CoinOffer(Player.Coins < plant.Price ? plant.Price : GetSeedPrice(plant), EconomySource.PlantationRegrow)
        {
            Retry = () => Seed(medicine),
            IsValid = () => this.IsAlive() && !isVisited && PatchState == EPatchState.empty,
            SpentAmountPosition = Middle,
            Deliver = () =>
            {
                Sow(medicine);
                // The panel is still open if the player had to buy missing coins first.
                CloseHover();
                SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationSeeded);
                if (isFirst) NotificationCenter.Instance.FirstPlantPlanted.Invoke(new BaseNotificationEventArgs());
            },
        }.Buy();
    }

    void Sow(MedicineRef medicine)
    {
        GrowingPlant = medicine;
        timeFromSeed = 0;
        HarvestLeft = Settings.harvestAmount;
        PatchState = EPatchState.producing;
        ShowSeeding();
    }

    /// <returns>False if some herbs stay in the patch because the storage is full.</returns>
    public bool Collect()
    {
        if (isVisited || PatchState != EPatchState.waitingForUser || GrowingPlant?.Entry is not BasePlantInfo plant) return true;
        var amount = HarvestLeft;
        while (amount > 0 && !HasSpaceFor(plant, amount)) amount--;
        // Reduce the number of remaining herbs first, so that the player can't get a herb twice if something goes wrong.
        HarvestLeft -= amount;
        if (amount > 0) GiveHerbs(plant, amount);
        if (HarvestLeft > 0)
        {
            BaseGameState.Display.OfferStorageUpgrade(plant.isTankStorageItem);
            return false;
        }
        (plant.Kingdom == LifeKingdom.Fungi
            ? AchievementNotificationCenter.Instance.MedicalFungiPicked
            : AchievementNotificationCenter.Instance.MedicalPlantsPicked)
            .Invoke(new AchievementProgressEventArgs(amount: 1));
        RegrowthLeft--;
        if (RegrowthLeft < 1) PatchState = EPatchState.fallow; else Sow(plant.reference);
        return true;
    }

    static bool HasSpaceFor(BasePlantInfo plant, int amount) =>
        plant.isTankStorageItem ? Player.CanAddAmountForTankStorage(amount) : Player.CanAddAmountForElixirStorage(amount);

    void GiveHerbs(BasePlantInfo plant, int amount)
    {
        var player = Player;
        ShowHarvest(plant, amount);
        for (var i = 0; i < amount && registeredHerbCount > 0; i++, registeredHerbCount--) MedicineBadgeHintsController.Get()
            .RemoveMedInProduction(plant.reference);
        player.Give(new Gift(plant.reference, amount) { Delay = 0.5f, MapPosition = Middle }, EconomySource.Plantation);
        player.Give(new Gift(ResourceType.Exp, amount * plant.Exp) { MapPosition = Middle }, EconomySource.PlantProduced);
        for (var i = 0; i < amount; i++) player.UpdateExtraGift(Middle, isDoctor: false, SpecialItemTarget.Storage);
        RotatableObject.HandlePickupParticle(Middle, isProbeTable: true);
        NotificationCenter.Instance.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(plant.reference, player.GetCureCount(plant.reference)));
    }

    /// <summary>Restores the soil completely with a shovel.</summary>
    /// <returns>Whether the patch was dug over at once. If the player has no shovel, one is offered first.</returns>
    public bool Cultivate()
    {
        if (!IsExhausted()) return false;
        if (Player.GetCureCount(Shovel) < 1)
        {
            // The shovel is only offered as long as the patch needs it, because a friend may restore the patch in the meantime.
            BaseGameState.Display.OfferMissingResources(new MissingResources(medicines: [(Amount: 1, Shovel.Entry)]) { IsStillNeeded = IsExhausted },
                onBought: () => Cultivate(), onResigned: static () => { });
            return false;
        }
        if (PatchState == EPatchState.waitingForHelp) garden.Help.WithdrawRequest(PlaceID);
        Player.GetCure(Shovel, amount: 1, EconomySource.Plantation);
        RegrowthLeft = Settings.maxRegrowth;
        PatchState = EPatchState.empty;
        // The panel is still open if the player had to buy the shovel first.
        CloseHover();
        BaseGameState.Display.ShowSpentAmount(Middle, amount: 1, Art.MedicineIcons.Of(Shovel));
        ShowDigging();
        DailyTask.ReportProgress(DailyTask.DailyTaskType.UseShovels);
        return true;

        bool IsExhausted() => this.IsAlive() && !isVisited && PatchState is EPatchState.fallow or EPatchState.waitingForHelp;
    }

    internal void Unlock()
    {
        if (PatchState == EPatchState.disabled) PatchState = EPatchState.empty;
    }

    void StartPreparingSoil()
    {
        timeFromSeed = 0;
        PatchState = EPatchState.renewing;
    }

    // Speeding up --------------------------------------------------------------------------------------------------------

    public int SpeedUpCost => DiamondCostCalculator.GetCostForAction(GetTimeToEndProducing(), productionTime);

    public void SpeedUpWithDiamonds(IDiamondTransactionMaker maker, Action onSuccess)
    {
        var plant = GrowingPlant;
        var state = PatchState;
        new DiamondOffer(SpeedUpCost, EconomySource.SpeedUpPlantation)
        {
            // The plant may have ripened by itself before the player confirms the payment.
            IsValid = () => this.IsAlive() && IsGrowing && (plant, state) == (GrowingPlant, PatchState),
            SpentAmountPosition = Middle,
            Deliver = () =>
            {
                timeFromSeed = productionTime;
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
                onSuccess();
            },
        }.Buy(maker);
    }

    /// <summary>The number of this patch's herbs that <see cref="MedicineBadgeHintsController"/> counts as being in production.</summary>
    int registeredHerbCount;

    void RegisterHerbsInProduction()
    {
        if (GrowingPlant is not { } plant || isVisited) return;
        MedicineBadgeHintsController.Get().AddSingleMedInProduction(plant, HarvestLeft);
        registeredHerbCount += HarvestLeft;
    }

    void UnregisterHerbsInProduction()
    {
        for (; registeredHerbCount > 0; registeredHerbCount--) MedicineBadgeHintsController.Get().RemoveMedInProduction(GrowingPlant!);
    }
}
