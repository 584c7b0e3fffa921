using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

// What the player can do with a machine, and how its work looks and sounds.
public sealed partial class MedicineProductionMachine
{
    const float UnwrapSeconds = 0.5f, SoundDelay = 0.35f;

    MedicineProductionHover? hover => GetOpenHover<MedicineProductionHover>();

    public override void OnClickWorking()
    {
        if (map.VisitingMode || UIController.Current is { IsDrawerOpen: true }) return;
        if (Collectables.Count > 0)
        {
            CollectCollectable();
            // If there is no room for the next finished medicine, open the panel as well. If every tap only tried to collect that medicine, the
            // player couldn't use the machine.
            if (Collectables is not [{ medicine: { } next }, ..]
                || Game.Instance.gameState().CanAddResource(next, amount: 1, canExceedLimit: false) > 0) return;
        }
        ShowQueuePopup();
    }

    public void ShowMachineHoover() => ShowPanel();

    public override void ShowPanel()
    {
        if (state == State.working) ShowQueuePopup(); else base.ShowPanel();
    }

    int IInfoSubject.CompletedWorkCount => ProducedMedicines;
    public override bool CanQueueMore => HasFreeSlotsForProduction();
    string IProductables.GetTag() => Tag;
    Vector2i IProductables.GetPosition() => position;

    void ShowQueuePopup()
    {
        if (!map.VisitingMode) OpenPanel<MedicineProductionHover>();
    }

    public void CloseQueuePopup() => hover?.Close();

    public override void OnClickWaitForUser()
    {
        if (UnwrapAfter(UnwrapSeconds, Unwrap)) BasePatientAI.NotifyAll(StateNotifications.DoctorRoomUnpacked);
    }

    void Unwrap()
    {
        AddToBuiltMachines();
        base.OnClickWaitForUser();
        SoundsController.Instance.PlayMagicPoof();
        NotificationCenter.Instance.DummyRemoved.Invoke(new DummyRemovedEventArgs(this));
        AchievementNotificationCenter.Instance.CureLabBuilt.Invoke(new AchievementProgressEventArgs(amount: 1));
        MedicineBadgeHintsController.Get().UpdateMedicineWillBeNeededToHealWithMachine(MachineInfo);
    }

    // Diamonds and films --------------------------------------------------------------------------------------------------

    /// <summary>The price in diamonds for finishing the current medicine at once.</summary>
    public int SpeedUpCost => DiamondCostCalculator.GetCostForAction(ActualMedicineProductionTime, productionTime, Tag, MedicineProductionHover.tutorialMode);

    /// <summary>The total production time of the current medicine, in seconds.</summary>
    public float ProductionTime => productionTime;

    public void SpeedUpWithDiamonds(IDiamondTransactionMaker maker)
    {
        if (actualMedicine is not { } medicine) return;
        if (Game.Instance.gameState().CanAddResource(medicine, amount: 1, canExceedLimit: false) == 0)
        {
            BaseGameState.Display.ShowMessage(medicine.IsMedicineForTankElixir() ? Toast.TankIsFull : Toast.StorageIsFull);
            return;
        }
        var initialProducedCount = ProducedMedicines;
        new DiamondOffer(SpeedUpCost, EconomySource.SpeedUpProduction, Tag)
        {
            // The medicine may be finished before the player confirms the price. The offer then ends, so that the player doesn't pay for the next medicine.
            IsValid = () => ProducedMedicines == initialProducedCount && actualMedicine is not null && !speedUpUsed,
            SpentAmountPosition = Middle,
            Deliver = () =>
            {
                timer.StartWithSecondsLeft(0);
                speedUpUsed = true;
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
            },
        }.Buy(maker);
    }

    public void BuySlot(IDiamondTransactionMaker maker) =>
        Slots.CreateOffer(Tag, spentAmountPosition: Middle, isOwnerUsable: () => ShouldWork, onBought: () => hover?.Refresh()).Buy(maker);

    /// <summary>The fraction of the remaining time that the player saves by watching a film.</summary>
    public static float PercentBonusToProductionAfterWatchingAd => BalanceableFactory.CreatePercentToMedicineProductionAfterWatchingAd().GetBalancedValue();

    public void AdvanceProductionTimeAfterWatchingAdvertisement()
    {
        if (actualMedicine is not { } medicine) return;
        timer.StartWithSecondsLeft(timer.SecondsLeft * (1 - PercentBonusToProductionAfterWatchingAd));
        AnalyticsController.instance.ReportSpeedUpMedicineForAdd(medicine);
    }

    // Looks and sounds ----------------------------------------------------------------------------------------------------

    /// <summary>Shows the ingredients flying from the storage and the tank to the machine.</summary>
    void AnimateIngredients(MedicineRef medicine) => BaseGameState.Display.Show(_ =>
    {
        const float interval = 0.18f, flightSeconds = 0.7f, arcHeight = 90, iconSize = 46;
        var ui = Engine.Current.Ui;
        var delay = 0f;
        foreach (var ingredient in medicine.Entry.Prerequisities)
        {
            var store = map.FindRotatableObject(ingredient.medicine.isTankStorageItem ? ElixirTank.ObjectTag : ElixirStorage.ObjectTag);
            if (store is null) continue;
            var from = new Vector3(store.position.x + 1, 1.2f, store.position.y + 1);
            for (var i = 0; i < ingredient.amount; i++, delay += interval)
            {
                var icon = new Icon("Ingredient", ui.WorldLayer, MedicineIcons.Of(ingredient.medicine.reference)) { HasWhiteRim = true, Alpha = 0 }
                    .Centre(Anchor.TopLeft, iconSize, iconSize);
                icon.Animate(flightSeconds, t =>
                {
                    icon.Offset =
                        Vector2.Lerp(ui.WorldToCanvas(from), ui.WorldToCanvas(Middle), Ease.Out(t)) - new Vector2(0, arcHeight * MathF.Sin(t * MathF.PI));
                    icon.Alpha = Math.Min(1, t * 8);
                    icon.Zoom = 1 - 0.45f * t * t;
                }, delay: delay);
                Routines.RunAfter(delay + flightSeconds, icon.Destroy);
            }
        }
        Routines.RunAfter(delay + flightSeconds, () => { if (this.IsAlive()) BounceMachineObject(); });
    });

    Vector3 Middle => new(position.x + 1, 1, position.y + 1);

    public override void AddToMap()
    {
        base.AddToMap();
        UpdateMovingParts();
    }

    void UpdateMovingParts()
    {
        if (MovingParts is { } parts) parts.IsWorking = actualMedicine is not null;
    }

    /// <summary>Plays the machine's own sound, a moment after the sound of adding a medicine.</summary>
    void PlaySoundAfterDelay() => Routines.RunAfter(SoundDelay, () => { if (this.IsAlive()) SoundsController.Instance.PlaySound(MachineInfo.tapSound); });

    void BounceMachineObject()
    {
        if (GetObj() is { } modelObject) PlayTapAnimation(modelObject);
    }

    protected override void PlayTapAnimation(SceneObject modelObject)
    {
        base.PlayTapAnimation(modelObject);
        MovingParts?.Bounce();
    }
}
