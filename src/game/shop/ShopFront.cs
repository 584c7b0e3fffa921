namespace Wendmoor.Shop;

/// <summary>
/// The way into the shop, for whoever is short of something or has something to show there:
/// <code>ShopFront.Open(IAPShopSection.sectionCoins, onExit: () => market.Open());</code>
/// </summary>
public sealed class ShopFront
{
    static readonly PerRun<ShopFront> current = new(static () => new());

    Action<IAPShopSection, Action?>? open;
    Action<Func<bool>>? openForCharity;
    bool sellsShovels;

    /// <summary>Entered by the shop, for the scene that runs.</summary>
    public static Action<IAPShopSection, Action?>? Door { set => current.Value.open = value; }

    /// <summary>Opens the deal whose price goes to those who look after others, for as long as it stands; entered by the shop, too.</summary>
    public static Action<Func<bool>>? Charity { get => current.Value.openForCharity; set => current.Value.openForCharity = value; }

    /// <summary>Set by whoever brings a use for them.</summary>
    public static bool SellsShovels { get => current.Value.sellsShovels; set => current.Value.sellsShovels = value; }

    /// <param name="shelf">Comes into view at once.</param>
    /// <param name="onExit">Leads back to where the player came from.</param>
    public static void Open(IAPShopSection shelf = IAPShopSection.Default, Action? onExit = null)
    {
        if (current.Value.open is { } open && IAPController.instance.IsInitialized()) open(shelf, onExit);
        else BaseGameState.Display.Say(Toast.ShopIsClosed);
    }
}
