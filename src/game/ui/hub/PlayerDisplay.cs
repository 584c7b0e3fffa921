using System.Numerics;
using Wendmoor.Lab;

namespace Wendmoor.SimpleUI;

/// <summary>Lets the rules of the game show amounts, rewards, messages and popups in the interface of the current scene.</summary>
sealed class PlayerDisplay(BaseUIController hub) : IPlayerDisplay
{
    const float FlightSeconds = 1.75f;

    public void Show(ResourceType type, int amount) => FindCounter(type)?.SetValue(amount);

    public void AnimateCounter(ResourceType type, int amount) => FindCounter(type)?.CountTo(amount);

    public void ShowExperience(int amount, int neededForLevel) => hub.MainScreen.LevelBar.ShowExperience(amount, neededForLevel);
    public void ShowLevel(int level) => hub.MainScreen.LevelBar.ShowLevel(level);

    public void FlyToCounter(Gift gift, Action onArrival)
    {
        if (gift.IsDelayed?.Invoke() == true)
        {
            Routines.Run(FlyLater(gift, onArrival));
            return;
        }
        if (ReferenceHolder.Get().giftSystem is not { } gifts) { onArrival(); return; }
        var type = gift.Medicine is { } reference ? reference.type == MedicineType.Special ? GiftType.Special : GiftType.Medicine : GetGiftType(gift.Type);
        var end = new Vector3(0.75f);
        var picture = gift.Medicine?.ToString();
        var onIconArrived = gift.Medicine is { } medicine ? PrepareStorageCounter(medicine, gift.Amount) + onArrival : onArrival;
        if (gift.MapPosition is { } mapPosition)
        {
            gifts.CreateGiftParticle(type, mapPosition, gift.Amount, gift.Delay, FlightSeconds, Vector3.One, end, picture, end: onIconArrived);
            return;
        }
        var from = gift.CanvasPosition ?? Engine.Current.Ui.Pointer.Position;
        gifts.CreateGiftParticleUI(type, from, gift.Amount, gift.Delay, FlightSeconds, Vector3.One, end, picture, end: onIconArrived);
    }

    IEnumerator<float> FlyLater(Gift gift, Action onArrival)
    {
        while (hub.IsAlive() && gift.IsDelayed!()) yield return Routines.NextFrame;
        if (hub.IsAlive()) FlyToCounter(gift, onArrival);
    }

    // The medicine is already in the storage, but the counter only includes it when its icon arrives.
    Action PrepareStorageCounter(MedicineRef medicine, int amount)
    {
        var counter = hub.storageCounter;
        var isTank = medicine.IsMedicineForTankElixir();
        counter.AddLater(amount, isTank);
        return () => { if (counter.IsAlive()) counter.Remove(amount, isTank); };
    }

    public void ShowSpentAmount(Vector3 position, int amount, IconArt icon, float delay)
    {
        if (amount > 0) ReferenceHolder.Get().giftSystem?.CreateItemUsed(position, amount, delay, icon);
    }

    public void ShowSparkles(Vector3 position, bool isCure) => ReferenceHolder.Get().giftSystem?.SpawnPickUpParticle(position, isCure);

    public void CelebrateLevel(LevelUpInfo levelUp)
    {
        var reopenInterruptedPopup = hub.ActivePopUps.Select(static popup => popup.ReopenAction).LastOrDefault(static reopen => reopen is not null);
        hub.ExitAllPopUps();
        if (hub.CelebrateLevel is { } celebrate) celebrate(levelUp);
        else Game.Instance.gameState().GiveLevelUpGifts();
        if (reopenInterruptedPopup is not null) hub.StartRoutine(HospitalUIController.OpenWhenIdle(_ => reopenInterruptedPopup()), realTime: true);
    }

    public void ShowMessage(Toast toast) => MessageController.instance?.ShowMessage(toast);
    public void ShowMessage(string text) => MessageController.instance?.ShowMessage(text);
    public void QueueNews(string news, Func<bool>? isOutdated) =>
        Routines.Run(HospitalUIController.OpenWhenIdle(_ => ShowMessage(news), isCancelled: isOutdated), realTime: true);

    public void SetPlacementMessage(Toast? reason)
    {
        if (reason is { } toast) MessageController.instance?.ShowMessageWithoutStacking((int)toast);
        else MessageController.instance?.DisableStackedMessage();
    }

    public void OfferMissingResources(MissingResources missing, Action onBought, Action onResigned) =>
        hub.Popup<BuyResourcesPopUp>().Open(missing, onBought, onResigned, missing.AskFriends, canRequestHelp: missing.CanAskFriends);
    public void OfferLand(IMapArea land) => hub.Popup<ExpandPopUpController>().Open(land);
    public void Show(Action<BaseUIController> show) => show(hub);

    public void OfferStorageUpgrade(bool isTank, bool keepsPanel)
    {
        ShowMessage(isTank ? Toast.TankIsFull : Toast.StorageIsFull);
        var popup = hub.Popup<StorageFullPopUp>();
        popup.preserveHover = keepsPanel;
        popup.Open(isTank);
    }

    public void OpenShop(Action? beforeOpening) => hub.OpenDiamondShop(beforeOpening);
    public void ShowAlert(AlertType type, string? message) => hub.StartRoutine(hub.alertPopUp.Open(type, message), realTime: true);
    public void ShowConnectionAlert(Exception exception) => hub.ShowServerOrInternetConnectionProblem(exception);

    UICounterScript? FindCounter(ResourceType type) => type switch
    {
        ResourceType.Coin => hub.coinCounter,
        ResourceType.Diamonds => hub.diamondCounter,
        ResourceType.PositiveEnergy => hub.energyCounter,
        _ => null,
    };

    static GiftType GetGiftType(ResourceType type) => type switch
    {
        ResourceType.Coin => GiftType.Coin,
        ResourceType.Diamonds => GiftType.Diamond,
        ResourceType.PositiveEnergy => GiftType.PositiveEnergy,
        ResourceType.Exp => GiftType.Exp,
        ResourceType.Booster => GiftType.Booster,
        _ => GiftType.Drawer,
    };
}
