using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

// The counters and buttons over the map.
public abstract partial class BaseUIController
{
    public MainScreen MainScreen { get; private set; } = null!;
    public UICounterScript coinCounter { get; private set; } = null!;
    public UICounterScript diamondCounter { get; private set; } = null!;
    public UICounterScript energyCounter { get; private set; } = null!;

    /// <summary>The counter of stored medicines. It appears when new ones fly into the storage.</summary>
    public ElixirStorageCounter storageCounter => field.IsAlive() ? field : field = ElixirStorageCounter.Make(Engine.Current.Ui.Toasts);

    /// <summary>Opens the coin section of the shop. It is set by the shop; until then the coin counter has no plus button.</summary>
    public Action? ButtonBuyCoins { get; set { field = value; coinCounter.PlusClicked = value; } }

    /// <summary>Opens the diamond section of the shop. It is set by the shop; until then the diamond counter has no plus button.</summary>
    public Action? ButtonBuyDiamonds { get; set { field = value; diamondCounter.PlusClicked = value; } }

    /// <summary>
    /// Opens the shop's section with packs, some of which contain positive energy. It is set by the shop; until then the energy counter has no
    /// plus button.
    /// </summary>
    public Action? ButtonBuyBundle { get; set { field = value; energyCounter.PlusClicked = value; } }

    /// <summary>Called when the player taps the level bar. Shows what the next level brings.</summary>
    public Action? ButtonXPBar { get; set; }

    public Action? ButtonSettings { get; set; }

    /// <summary>Opens the frequently asked questions.</summary>
    public Action? ButtonHelp { get; set; }

    /// <summary>Celebrates a new level. The gifts fly to their counters when the celebration is closed.</summary>
    public Action<LevelUpInfo>? CelebrateLevel { get; set; }

    internal void BuildMainScreen(Element holder)
    {
        MainScreen = new MainScreen(holder);
        MainScreen.LevelBar.Clicked = () => OpenOrShowMessage(ButtonXPBar, OpensLaterKey);
        coinCounter = MainScreen.AddCounter("Coins", Icons.Coin, width: 158);
        diamondCounter = MainScreen.AddCounter("Diamonds", Icons.Diamond, width: 142);
        energyCounter = MainScreen.AddCounter("Energy", Icons.Energy, width: 128);
        AddTooltip(coinCounter, "COINS");
        AddTooltip(diamondCounter, "DIAMONDS");
        AddTooltip(energyCounter, "SPECIAL_ITEMS/POSITIVE_ENERGY");
        MainScreen.Settings = new Button("Settings", MainScreen.Counters, Theme.White)
        { IsRound = true, Icon = Icons.Cog, Clicked = () => OpenOrShowMessage(ButtonSettings, OpensLaterKey) }.Sized(40, 40);
        holder.Add(new HospitalUIPrefabController(MainScreen));
        BaseGameState.Display = new PlayerDisplay(this);
    }

    static void AddTooltip(UICounterScript counter, string textKey) =>
        counter.PointerDown = _ => TextTooltip.Open(Texts.Get(textKey), Texts.Get(textKey + "_TOOLTIP"));

    static readonly string ShopClosedKey = $"TOAST/{(int)Toast.ShopIsClosed}", OpensLaterKey = "OPENS_LATER";

    /// <summary>Called once when the shop closes, for example to reopen the build menu.</summary>
    public Action? AfterStorefrontCloses { get; set; }

    /// <summary>Called when the player has too few diamonds for something. Opens the shop, or says that it is closed.</summary>
    /// <param name="beforeOpening">Called before the shop opens, for example to close anything that would cover it. Not called if the shop is closed.</param>
    public void OpenDiamondShop(Action? beforeOpening = null)
    {
        if (ButtonBuyDiamonds is not null)
        {
            AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.MissingDiamonds;
            beforeOpening?.Invoke();
        }
        OpenOrShowMessage(ButtonBuyDiamonds, ShopClosedKey);
    }

    /// <summary>Must be called by the shop when it has closed.</summary>
    public void HandleStorefrontClosed()
    {
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.PopUp;
        var callback = AfterStorefrontCloses;
        AfterStorefrontCloses = null;
        callback?.Invoke();
    }

    static void OpenOrShowMessage(Action? open, string textKey)
    {
        if (open is not null) open();
        else MessageController.instance?.ShowMessage(Texts.Get(textKey));
    }

    public void SetLevelText(int level) => MainScreen.LevelBar.ShowLevel(level);

    public void SetCounters(bool active) => coinCounter.Active = diamondCounter.Active = energyCounter.Active = MainScreen.Settings.Active = active;

    protected override void OnDestroyed()
    {
        BaseGameState.Display = null!;
        BaseGameState.CelebrationBlockers.Remove(IsCelebrationBlocked);
    }
}
