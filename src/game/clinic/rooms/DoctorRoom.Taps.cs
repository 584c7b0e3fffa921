namespace Wendmoor.Clinics;

// What the player can do with the room, such as unwrapping it, adding elixirs and collecting the rewards.
public sealed partial class DoctorRoom
{
    const int FirstLevelWithOffers = 2;
    const float CollectInterval = 0.15f, RewardDelay = 2.1f, UnwrapSeconds = 0.3f;

    DoctorHover? hover => GetOpenHover<DoctorHover>();
    Routine? collectRoutine;

    static bool IsDrawerOpen()
    {
        if (UIController.Current is not { IsDrawerOpen: true }) return false;
        Log.Info("Click won't work because drawer is visibile");
        return true;
    }

    public override void OnClickWorking()
    {
        if (IsDrawerOpen() || map.VisitingMode) return;
        if (Collectables.Count > 0)
        {
            if (collectRoutine is not { IsRunning: true }) collectRoutine = StartRoutine(CollectRewards());
            return;
        }
        ShowQueuePopup();
    }

    public void ShowDoctorHoover()
    {
        if (!IsDrawerOpen()) ShowQueuePopup();
    }

    public void ShowQueuePopup()
    {
        if (state == State.working) OpenPanel<DoctorHover>();
    }

    public void CloseQueuePopup() => hover?.Close();

    // Rewards -------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Leaves the reward for a cure above the room: a coin, and also positive energy if the patient was a child. What the coin is worth is
    /// calculated when the player collects it.
    /// </summary>
    void LeaveReward(BasePatientAI cured)
    {
        if (cured.isKid) CreateCollectable(medicine: null, PositiveEnergyRewardMastered, isPositiveEnergy: true);
        CreateCollectable(medicine: null, amount: 0, isPositiveEnergy: false);
    }

    void CreateCollectableDoc(BasePatientAI cured)
    {
        LeaveReward(cured);
        // The coin only appears after the patient has cheered.
        HideLastCollectableFor(RewardDelay);
    }

    IEnumerator<float> CollectRewards()
    {
        while (Collectables.Count > 0)
        {
            CollectCollectable();
            yield return Routines.Seconds(CollectInterval);
        }
    }

    /// <summary>Gives the player the first of the rewards above the room. If it is a coin, the amount is what the room currently pays for a cure.</summary>
    public override void CollectCollectable(bool overflowStorage = false)
    {
        var player = Game.Instance.gameState();
        var rewardPosition = RewardPoint;
        if (TakeFirstCollectable() is { isPositiveEnergy: true } energy)
        {
            player.Give(new Gift(ResourceType.PositiveEnergy, energy.amount) { MapPosition = rewardPosition }, EconomySource.KidCured);
            NotificationCenter.Instance.CollectableCollected.Invoke(new CollectableCollectedEventArgs());
            ProgressEvents.Report(new ChildRewardCollected());
        }
        else
        {
            player.Give(new Gift(ResourceType.Coin, CoinRewardMastered) { Delay = 0.1f, MapPosition = rewardPosition }, EconomySource.DoctorPatientCured, Tag);
            player.Give(new Gift(ResourceType.Exp, ExpRewardMastered) { MapPosition = rewardPosition }, EconomySource.DoctorPatientCured, Tag);
            NotificationCenter.Instance.DoctorRewardCollected.Invoke(new DoctorRewardCollectedEventArgs());
            ProgressEvents.Report(new PatientRewardCollected(Tag, CoinRewardMastered));
        }
        if (BundleManager.IsParticlesInGameEnabled()) BaseGameState.Display.ShowSparkles(rewardPosition, isCure: false);
        GameState.Get().UpdateExtraGift(rewardPosition, isDoctor: true, SpecialItemTarget.All);
    }

    // Elixirs and diamonds ------------------------------------------------------------------------------------------------

    /// <summary>Puts an elixir from the player's stock into the room. If this isn't possible, the player is told why or is offered an elixir.</summary>
    public void AddCure()
    {
        var player = Game.Instance.gameState();
        if (cureAmount + 1 > QueueSize)
        {
            Log.Info("EVERY PATIENT HAS A CURE");
            BaseHover.ShowLimitMessage(Toast.AllPatientsHaveElixirs);
        }
        else if (player.GetCureCount(Kind.cure) > 0)
        {
            player.GetCure(Kind.cure, 1, EconomySource.DoctorRoom);
            cureAmount++;
            SoundsController.Instance.PlayCureInSlot();
            HideZzz();
            hover?.ShowElixirAdded();
        }
        else
        {
            Log.Info("Not enough medicines in storage");
            if (player.GetHospitalLevel() < FirstLevelWithOffers) BaseGameState.Display.ShowMessage(Toast.NoElixirForDoctor);
            else
                BaseGameState.Display.OfferMissingResources(new MissingResources(medicines: [(1, Kind.cure.Entry)])
                { IsStillNeeded = () => this.IsAlive() && cureAmount < QueueSize },
                    onBought: AddBoughtElixir, onResigned: ShowQueuePopup);
        }
    }

    void AddBoughtElixir()
    {
        ShowQueuePopup();
        AddCure();
    }

    /// <summary>The price in diamonds for finishing the current cure at once.</summary>
    public int SpeedUpCost =>
        DiamondCostCalculator.GetCostForAction(GetTimeToEndCuringCurrentPatient(), CureTimeMastered, Tag, hover is { tutorialMode: true });

    public void HealNow(IDiamondTransactionMaker diamondTransactionMaker)
    {
        if (currentPatient is not { } patient) return;
        new DiamondOffer(SpeedUpCost, EconomySource.SpeedUpDoctor, Tag)
        {
            // The price is only valid for the current cure, which may end while the player is deciding.
            IsValid = () => currentPatient == patient && IsCuring(),
            SpentAmountPosition = HoverPoint with { Y = 1 },
            Deliver = () =>
            {
                // If the patient is still on the way, move them to the machine, so that the cure doesn't end outside the room.
                if (!isPatientReady) patient.TeleportTo(GetMachineSpot());
                curationTime = CureTimeMastered;
                NotificationCenter.Instance.PatientCured.Invoke(new PatientCuredEventArgs(patient, Tag));
            },
        }.Buy(diamondTransactionMaker);
    }

    public void BuySlot(IDiamondTransactionMaker diamondTransactionMaker) =>
        ElixirCapacity.CreateOffer(Tag, HoverPoint with { Y = 1 }, () => shouldWork, () =>
        {
            hover?.Refresh();
            NotificationCenter.Instance.QueueExtended.Invoke(new QueueExtendedEventArgs());
        }).Buy(diamondTransactionMaker);

    // Unwrapping ----------------------------------------------------------------------------------------------------------

    public override void OnClickWaitForUser()
    {
        if (!UnwrapAfter(UnwrapSeconds, Unwrap)) return;
        AchievementNotificationCenter.Instance.ClinicRoomBuilt.Invoke(new AchievementProgressEventArgs(1));
        BasePatientAI.NotifyAll(StateNotifications.DoctorRoomUnpacked);
    }

    void Unwrap()
    {
        base.OnClickWaitForUser();
        SoundsController.Instance.PlayMagicPoof();
        NotificationCenter.Instance.DummyRemoved.Invoke(new DummyRemovedEventArgs(this, Texts.Get(Kind.ShopTitle)));
        doctor = Spawner?.SpawnDoctor(this);
        foreach (var patient in ClinicPatientAI.Patients.ToArray()) patient.HandleNewDoctor(this);
    }
}
