using System.Numerics;
using Wendmoor.Lab;

namespace Wendmoor.SimpleUI;

/// <summary>Lets the rules of the game show amounts, rewards, messages and popups in the interface of the current scene.</summary>
sealed class PlayerDisplay(BaseUIController hub) : IPlayerDisplay
{
    const float FlightSeconds = 1.75f;

    public void Show(ResourceType type, int amount) => Counter(type)?.SetValue(amount);

    public void Count(ResourceType type, int amount) => Counter(type)?.CountTo(amount);

    public void ShowExperience(int amount, int neededForLevel) => hub.MainScreen.LevelBar.ShowExperience(amount, neededForLevel);
    public void ShowLevel(int level) => hub.MainScreen.LevelBar.ShowLevel(level);

    public void Fly(Gift gift, Action whenThere)
    {
        if (gift.Waits?.Invoke() == true)
        {
            Routines.Run(FlyLater(gift, whenThere));
            return;
        }
        if (ReferenceHolder.Get().giftSystem is not { } gifts) { whenThere(); return; }
        var (type, end) =
            (gift.Medicine is { } what ? what.type == MedicineType.Special ? GiftType.Special : GiftType.Medicine : TypeOf(gift.Type), new Vector3(0.75f));
        var (picture, arrived) = (gift.Medicine?.ToString(), gift.Medicine is { } medicine ? Expect(medicine, gift.Amount) + whenThere : whenThere);
        if (gift.From is { } onMap) gifts.CreateGiftParticle(type, onMap, gift.Amount, gift.Delay, FlightSeconds, Vector3.One, end, picture, end: arrived);
        else
            gifts.CreateGiftParticleUI(type, gift.Place
                ?? Engine.Current.Ui.Pointer.Position, gift.Amount, gift.Delay, FlightSeconds, Vector3.One, end, picture, end: arrived);
    }

    IEnumerator<float> FlyLater(Gift gift, Action whenThere)
    {
        while (hub.IsAlive() && gift.Waits!()) yield return Routines.NextFrame;
        if (hub.IsAlive()) Fly(gift, whenThere);
    }

    // The medicine is already in the storage, but the counter only includes it when its icon arrives.
    Action Expect(MedicineRef medicine, int amount)
    {
        var (counter, isTank) = (hub.storageCounter, medicine.IsMedicineForTankElixir());
        counter.AddLater(amount, isTank);
        return () => { if (counter.IsAlive()) counter.Remove(amount, isTank); };
    }

    public void ShowSpent(Vector3 place, int amount, IconArt icon, float delay)
    {
        if (amount > 0) ReferenceHolder.Get().giftSystem?.CreateItemUsed(place, amount, delay, icon);
    }

    public void Sparkle(Vector3 place, bool isCure) => ReferenceHolder.Get().giftSystem?.SpawnPickUpParticle(place, isCure);

    public void CelebrateLevel(LevelNews news)
    {
        var interrupted = hub.ActivePopUps.Select(static popup => popup.ComesBack).LastOrDefault(static back => back is not null);
        hub.ExitAllPopUps();
        if (hub.Celebrate is { } celebrate) celebrate(news);
        else Game.Instance.gameState().GiveLevelUpGifts();
        if (interrupted is not null) hub.Run(HospitalUIController.Surprise(_ => interrupted()), realTime: true);
    }

    public void Say(Toast toast) => MessageController.instance?.ShowMessage(toast);
    public void Say(string text) => MessageController.instance?.ShowMessage(text);
    public void Tell(string news) => Routines.Run(HospitalUIController.Surprise(_ => Say(news)), realTime: true);

    public void Refuse(Toast? why)
    {
        if (why is { } reason) MessageController.instance?.ShowMessageWithoutStacking((int)reason);
        else MessageController.instance?.DisableStackedMessage();
    }

    public void OfferMissing(MissingResources missing, Action onBought, Action onResigned) =>
        hub.Popup<BuyResourcesPopUp>().Open(missing, onBought, onResigned, missing.AskFriends, canRequestHelp: missing.MayAskFriends);
    public void OfferLand(IMapArea land) => hub.Popup<ExpandPopUpController>().Open(land);
    public void Show(Action<BaseUIController> show) => show(hub);

    public void OfferRoom(bool isTank, bool keepsPanel)
    {
        Say(isTank ? Toast.TankIsFull : Toast.StorageIsFull);
        var popup = hub.Popup<StorageFullPopUp>();
        popup.preserveHover = keepsPanel;
        popup.Open(isTank);
    }

    public void OpenShop(Action? makeWay) => hub.BuyDiamonds(makeWay);
    public void Alert(AlertType type, string? message) => hub.Run(hub.alertPopUp.Open(type, message, null, null), realTime: true);
    public void AlertOf(Exception failure) => hub.ShowServerOrInternetConnectionProblem(failure);

    UICounterScript? Counter(ResourceType type) => type switch
    {
        ResourceType.Coin => hub.coinCounter,
        ResourceType.Diamonds => hub.diamondCounter,
        ResourceType.PositiveEnergy => hub.energyCounter,
        _ => null,
    };

    static GiftType TypeOf(ResourceType type) => type switch
    {
        ResourceType.Coin => GiftType.Coin,
        ResourceType.Diamonds => GiftType.Diamond,
        ResourceType.PositiveEnergy => GiftType.PositiveEnergy,
        ResourceType.Exp => GiftType.Exp,
        ResourceType.Booster => GiftType.Booster,
        _ => GiftType.Drawer,
    };
}
