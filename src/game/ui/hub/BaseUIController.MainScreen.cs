using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

// The counters and buttons over the map.
public abstract partial class BaseUIController
{
    public MainScreen MainScreen { get; private set; } = null!;
    public UICounterScript coinCounter { get; private set; } = null!;
    public UICounterScript diamondCounter { get; private set; } = null!;
    public UICounterScript energyCounter { get; private set; } = null!;

    /// <summary>Counts medicines that fly to the stock.</summary>
    public ElixirStorageCounter storageCounter => field.IsAlive() ? field : field = ElixirStorageCounter.Make(Engine.Current.Ui.Toasts);

    /// <summary>Opens the shop at coins; entered by the shop. Until then the counter has no plus.</summary>
    public Action? ButtonBuyCoins { get; set { field = value; coinCounter.Buy = value; } }

    /// <summary>The same at diamonds.</summary>
    public Action? ButtonBuyDiamonds { get; set { field = value; diamondCounter.Buy = value; } }

    /// <summary>The same at packs, in which there is energy, too.</summary>
    public Action? ButtonBuyBundle { get; set { field = value; energyCounter.Buy = value; } }

    /// <summary>Shows what the next level brings; entered by that screen.</summary>
    public Action? ButtonXPBar { get; set; }

    /// <summary>Opens the settings; entered by them.</summary>
    public Action? ButtonSettings { get; set; }

    /// <summary>Opens the questions and answers.</summary>
    public Action? ButtonHelp { get; set; }

    /// <summary>Shows a new level; closing it gives the gifts. Entered by the celebration.</summary>
    public Action<LevelNews>? Celebrate { get; set; }

    internal void BuildMainScreen(Element holder)
    {
        MainScreen = new MainScreen(holder);
        MainScreen.LevelBar.Clicked = () => OpenOrSay(ButtonXPBar, NotReady);
        coinCounter = MainScreen.AddCounter("Coins", Icons.Coin, 158);
        diamondCounter = MainScreen.AddCounter("Diamonds", Icons.Diamond, 142);
        energyCounter = MainScreen.AddCounter("Energy", Icons.Energy, 128);
        Explain(coinCounter, "COINS");
        Explain(diamondCounter, "DIAMONDS");
        Explain(energyCounter, "SPECIAL_ITEMS/POSITIVE_ENERGY");
        MainScreen.Settings = new Button("Settings", MainScreen.Counters, Theme.White)
        { IsRound = true, Icon = Icons.Cog, Clicked = () => OpenOrSay(ButtonSettings, NotReady) }.Sized(40, 40);
        holder.Add(new HospitalUIPrefabController(MainScreen));
        BaseGameState.Display = new PlayerDisplay(this);
    }

    static void Explain(UICounterScript counter, string textKey) =>
        counter.PointerDown = _ => TextTooltip.Open(Texts.Get(textKey), Texts.Get(textKey + "_TOOLTIP"));

    static readonly string ShopIsClosed = $"TOAST/{(int)Toast.ShopIsClosed}", NotReady = "OPENS_LATER";

    /// <summary>Leads back to where the player came from, once, when the shop closes; set by whoever makes way for it.</summary>
    public Action? AfterShop { get; set; }

    /// <summary>The player has too few diamonds for something: opens the shop, or says that it is closed.</summary>
    /// <param name="makeWay">Closes what would stand before the shop; not called while that is closed.</param>
    public void BuyDiamonds(Action? makeWay = null)
    {
        if (ButtonBuyDiamonds is not null)
        {
            AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.MissingDiamonds;
            makeWay?.Invoke();
        }
        OpenOrSay(ButtonBuyDiamonds, ShopIsClosed);
    }

    /// <summary>To be called by the shop when it has closed.</summary>
    public void ShopClosed()
    {
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.PopUp;
        var back = AfterShop;
        AfterShop = null;
        back?.Invoke();
    }

    static void OpenOrSay(Action? open, string textKey)
    {
        if (open is not null) open();
        else MessageController.instance?.ShowMessage(Texts.Get(textKey));
    }

    public void SetLevelText(int level) => MainScreen.LevelBar.ShowLevel(level);

    public void SetCounters(bool active) => coinCounter.Active = diamondCounter.Active = energyCounter.Active = MainScreen.Settings.Active = active;

    protected override void OnDestroyed()
    {
        BaseGameState.Display = null!;
        BaseGameState.HoldsCelebration.Remove(IsCelebrationHeld);
    }
}
