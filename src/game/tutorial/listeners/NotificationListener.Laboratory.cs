using System.Numerics;
using Wendmoor.Lab;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for probe tables and machines, the market, friends, parcels and other things.
public sealed partial class NotificationListener
{
    /// <summary>The maximum number of probe tables that the player has to empty or fill in a step.</summary>
    const int MaxRequiredTables = 6;

    static IEnumerable<ProbeTable> AllTables => ProbeTableTool.fillable.OfType<ProbeTable>();

    // Tables --------------------------------------------------------------------------------------------------------------

    [Until(BluePotionsCollected)]
    public void SubscribeBluePotionsCollectedNotification() => WaitForTables(Events.BluePotionsCollected, static table => table.IsReadyToCollect());
    [Until(ProductionStarted)]
    public void SubscribeProductionStartedNotification() => WaitForTables(Events.ProductionStarted, static table => table.ReadyToFill());

    /// <summary>
    /// Waits until the player has emptied or filled the required number of tables, or all of them if there are fewer. The next step begins when
    /// the player has put the tool away.
    /// </summary>
    void WaitForTables<T>(NotificationCenter.Notifier<T> notifier, Func<ProbeTable, bool> isPending, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
        where T : BaseNotificationEventArgs
    {
        var remaining = Math.Min(MaxRequiredTables, AllTables.Count(isPending));
        if (remaining == 0)
        {
            GoToNextStep();
            return;
        }
        Ui.ShowIndictator(AllTables.First(isPending));
        Listen(notifier, _ => StartRoutine(AdvanceWhenToolIsReleased()), _ =>
        {
            if (--remaining <= 0) return true;
            var next = AllTables.FirstOrDefault(isPending);
            Ui.ShowIndictator(next);
            // The player may click on the tables one by one instead of dragging a tool over them. In that case, open the panel of the next table.
            if (!Hub.isAnyToolActive()) next?.OnClickWorking();
            return false;
        }, name: name);
    }

    static IEnumerator<float> AdvanceWhenToolIsReleased()
    {
        while (Hub.isAnyToolActive()) yield return Routines.NextFrame;
        GoToNextStep();
    }

    [Until(PanaceaCollected)] public void SubscribePanaceaCollectedNotification() => Listen(Events.PanaceaCollected, GoToNextStep);
    [WaitsFor(Condition.NotEnoughPanacea), Until(NotificationType.NotEnoughPanacea)]
    public void SubscribeNotEnoughPanaceaNotification() => Listen(Events.NotEnoughPanacea, GoToNextStep);

    [Until(PanaceaCollectorUpgraded)]
    public void SubscribePanaceaCollectorUpgraded() => Listen(AchievementNotificationCenter.Instance.PanaceaCollectorUpgraded, GoToNextStep);

    // Syrups --------------------------------------------------------------------------------------------------------------

    [Until(BlueSyrupProductionStarted)]
    public void SubscribeBlueSyrupProductionStartedNotification()
    {
        if (AllSyrupLabs.Any(static lab => lab.GetMedicineCountInQueue(FirstSyrup) > 0 || lab.Collectables.Count > 0)
            || GameState.Get().GetCureCount(FirstSyrup) > 0)
            GoToNextStep();
        else
        {
            Listen(Events.BlueSyrupProductionStarted, static () =>
            {
                Ui.StopBlinking();
                GoToNextStep();
            });
            StartRoutine(GiveMissingIngredients());
        }
    }

    /// <summary>
    /// Gives the player any missing ingredients of the first syrup while the panel of a production machine is open. Otherwise, the player might
    /// have to buy them, because a doctor may have used some.
    /// </summary>
    static IEnumerator<float> GiveMissingIngredients()
    {
        while (true)
        {
            yield return Routines.Seconds(0.5f);
            if (UIController.Current?.ActiveHover is not MedicineProductionHover) continue;
            foreach (var (medicine, amount) in FirstSyrup.Entry.Prerequisities)
                GameState.Get().GiveMedicineWithAnimationUpToAmount(medicine.reference.type, medicine.reference.id, amount);
        }
    }

    static readonly MedicineRef FirstSyrup = new(MedicineType.Syrop, 1);
    static IEnumerable<MedicineProductionMachine> AllSyrupLabs =>
        Map.AllObjects.OfType<MedicineProductionMachine>().Where(static machine => machine.Tag == "SyrupLab");

    [Until(BlueSyrupExtractionCompleted)]
    public void SubscribeBlueSyrupExtractionCompleted()
    {
        if (AllSyrupLabs.All(static lab => lab.GetMedicineCountInQueue(FirstSyrup) == 0)) GoToNextStep();
        else Listen(Events.BlueSyrupExtractionCompleted,
            GoToNextStep);
    }

    [Until(BlueSyrupCollected)]
    public void SubscribeBlueSyrupCollected()
    {
        if (AllSyrupLabs.All(static lab => lab.Collectables.Count == 0)) GoToNextStep(); else Listen(Events.BlueSyrupCollected, GoToNextStep);
    }

    [Until(MedicineExistInStorage)]
    public void SubscribeMedicineExistInStorageNotification()
    {
        var isSyrup = CurrentStepTag == StepTag.syrup_in_production;
        var (requiredMedicine, requiredAmount) = isSyrup ? (FirstSyrup, 1) : (new MedicineRef(MedicineType.BaseElixir, 1), 3);
        if (GameState.Get().GetCureCount(requiredMedicine) >= requiredAmount) GoToNextStep();
        else Listen(Events.MedicineExistInStorage, static _ =>
        {
            GoToNextStep();
            Ui.StopBlinking();
        }, args => requiredMedicine.Equals(args.medicineType) && args.medicineRate >= requiredAmount);
    }

    // The pharmacy --------------------------------------------------------------------------------------------------------

    [Until(PharmacyOpened)]
    public void SubscribePharmacyOpenedNotification()
    {
        Listen(Events.PharmacyOpened, GoToNextStep);
        // The step also ends if the player leaves the old doctor's hospital without looking into his pharmacy.
        if (Chain.CurrentTutorialStepTag == StepTag.wise_pharmacy) Listen(Events.HomeHospitalLoaded, GoToNextStep, nameof(Events.HomeHospitalLoaded));
        RunAfterSeconds(2, PointAtPharmacy);
    }

    static bool IsPharmacyOpen => UIController.getHospital?.FindPopup<Market.PharmacyPopUpController>() is { IsVisible: true };

    static void PointAtPharmacy()
    {
        if (IsPharmacyOpen || Map.Ground.Object.GetAllInChildren<Market.Pharmacy>().FirstOrDefault() is not { } pharmacy) return;
        PointAt(pharmacy.Object);
        MoveCamera(pharmacy.Object.WorldPosition);
    }

    /// <summary>Waits until the player has clicked on the board with the offers. Closing the pharmacy also ends the step.</summary>
    [Until(PharmacyOffersClicked)]
    public void SubscribePharmacyOffersClickedNotification()
    {
        Listen(Events.PharmacyOffersClicked, GoToNextStep);
        Listen(Events.PharmacyClosed, GoToNextStep, nameof(Events.PharmacyClosed));
        RunAfterSeconds(2, PointAtPharmacy);
    }

    [Until(PharmacyClosed)]
    public void SubscribePharmacyClosedNotification()
    {
        if (IsPharmacyOpen) Listen(Events.PharmacyClosed, GoToNextStep); else GoToNextStep();
    }

    // Friends and visits --------------------------------------------------------------------------------------------------

    [Until(WiseHospitalLoaded)]
    public void SubscribeWiseHospitalLoadedNotification()
    {
        Ui.BlinkFriendsButton(isBlinking: true);
        SubscribeFriendsDrawerOpenedNotification();
        Listen(Events.WiseHospitalLoaded, () =>
        {
            Unsubscribe(nameof(SubscribeFriendsDrawerOpenedNotification));
            Unsubscribe(nameof(SubscribeFriendsDrawerClosedNotification));
            Ui.BlinkFriendsButton(isBlinking: false);
            Ui.StopBlinking();
            GoToNextStep();
        });
    }

    // The speech bubble is hidden while the drawer with the friends is open.
    public void SubscribeFriendsDrawerOpenedNotification() => Listen(Events.FriendsDrawerOpened, () =>
    {
        SubscribeFriendsDrawerClosedNotification();
        Ui.InGameCloud.Hide(forceHide: false);
    });

    public void SubscribeFriendsDrawerClosedNotification() => Listen(Events.FriendsDrawerClosed, () =>
    {
        SubscribeFriendsDrawerOpenedNotification();
        Ui.InGameCloud.Show(showTapToContinue: false);
    });

    [WaitsFor(HomeHospitalLoaded)]
    public void SubscribeHomeHospitalLoaded()
    {
        if (!VisitingController.Visiting) ConfirmAndShowStep();
        else Listen(Events.HomeHospitalLoaded, static () =>
        {
            Ui.StopBlinking();
            ConfirmAndShowStep();
        });
    }

    [WaitsFor(WisePharmacyVisited)]
    public void SubscribeWisePharmacyVisited()
    {
        if (VisitingController.Visiting) Listen(Events.PharmacyClosed, ConfirmAndShowStep); else ConfirmAndShowStep();
    }

    // Parcels, presents, the patio ----------------------------------------------------------------------------------------

    [Until(PackageArrived)] public void SubscribePackageArrived() => DeliverBoxAndListen(Events.PackageArrived);
    [Until(PackageClicked)] public void SubscribePackageClicked() => DeliverBoxAndListen(Events.PackageClicked);

    void DeliverBoxAndListen(NotificationCenter.Notifier<BaseNotificationEventArgs> notifier, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        Listen(notifier, GoToNextStep, name);
        AllFeatures.Get<Boxes.BoxesAndChests>().DeliverTutorialBox();
    }

    [WaitsFor(PackageCollected)] public void SubscribePackageCollected() => Listen(Events.PackageCollected, ConfirmAndShowStep);
    [WaitsFor(TreasurePopUpOpened)] public void SubscribeTreasurePopUpOpened() => Listen(Events.TreasurePopUpOpened, ConfirmAndShowStep);
    [Until(TreasurePopUpClosed)] public void SubscribeTreasurePopUpClosed() => Listen(Events.TreasurePopUpClosed, GoToNextStep);
    [Until(BoxPopUpOpen)] public void SubscribeBoxPopUpClosed() => Listen(Events.BoxPopupClosed, GoToNextStep);
    [Until(VipPopUpOpen)] public void SubscribeVipPopUpOpen() => Listen(Events.VipPopUpOpen, GoToNextStep);
    [Until(KidsClicked)] public void SubscribeKidsClickedNotification() => Listen(Events.KidsClicked, GoToNextStep);

    [Until(PackageText)]
    public void SubscribePackageText()
    {
        Listen(Events.PackageText, GoToNextStep);
        RunAfterSeconds(Chain.GetCurrentStepData().StepCameraDelay, static () => Events.PackageText.Invoke(new BaseNotificationEventArgs()));
    }

    /// <summary>Points at one piece of scenery after another until the player has cleared all of them from the patio.</summary>
    [Until(PatioElementCleared)]
    public void SubscribePatioElementCleared()
    {
        if (FindNextDecoration() is not { } first)
        {
            GoToNextStep();
            return;
        }
        PointAtDecoration(first);
        Listen(Events.PatioElementCleared, static _ => GoToNextStep(), _ =>
        {
            if (FindNextDecoration() is not { } next) return true;
            PointAtDecoration(next);
            return false;
        });

        static RemovableDecoration? FindNextDecoration() => Map.GetArea(HospitalArea.Patio)!.rotatableObjects.OfType<RemovableDecoration>().FirstOrDefault();
        static void PointAtDecoration(RemovableDecoration decoration)
        {
            Ui.ShowIndictator(decoration);
            MoveCamera(new Vector3(decoration.position.x, 0, decoration.position.y), zoom: 8);
        }
    }
}
