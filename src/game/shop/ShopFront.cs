namespace Wendmoor.Shop;

/// <summary>
/// Opens the shop for other features, for example when the player is short of something:
/// <code>ShopFront.Open(IAPShopSection.sectionCoins, onExit: () => market.Open());</code>
/// </summary>
public sealed class ShopFront
{
    static readonly PerRun<ShopFront> current = new(static () => new());

    Action<IAPShopSection, Action?>? open;
    Action<Func<bool>>? openCharityOffer;
    bool sellsShovels;

    /// <summary>The function that opens the shop. The shop sets it for the current scene.</summary>
    public static Action<IAPShopSection, Action?>? Opener { set => current.Value.open = value; }

    /// <summary>
    /// The function that opens the charity offer. Its argument returns whether the offer is still valid. The shop sets this function for the
    /// current scene.
    /// </summary>
    public static Action<Func<bool>>? OpenCharityOffer { get => current.Value.openCharityOffer; set => current.Value.openCharityOffer = value; }

    /// <summary>Whether the shop may sell shovels. Set by the garden.</summary>
    public static bool SellsShovels { get => current.Value.sellsShovels; set => current.Value.sellsShovels = value; }

    /// <param name="section">The section that is shown first.</param>
    /// <param name="onExit">Called when the shop is closed, to take the player back to the previous screen.</param>
    public static void Open(IAPShopSection section = IAPShopSection.Default, Action? onExit = null)
    {
        if (current.Value.open is { } open && IAPController.instance.IsInitialized()) open(section, onExit);
        else BaseGameState.Display.ShowMessage(Toast.ShopIsClosed);
    }
}
