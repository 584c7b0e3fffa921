using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Market;

/// <summary>
/// The pharmacy on the street. When it is tapped, it opens the player's own stalls, or those of the hospital that they are visiting. A sign above
/// it shows when there is something to collect or to buy.
/// </summary>
public sealed class Pharmacy : SuperObject
{
    public const int FirstLevel = 7;
    const float SignSize = 54, CheckInterval = 120;

    static readonly Vector3 SignAt = new(0, 4.3f, 0), UnpackAt = new(-1, 0, 0.6f);

    static readonly ParticleLook Hearts = ValentineHearts.Few with { Rate = 2, Reach = 1.8f, Size = new(0.16f, 0.30f) };

    SceneObject shutters = null!, crossGlow = null!;
    Button? sign;

    static PharmacyMarket Market => AllFeatures.Of<PharmacyMarket>();

    public override bool IsOpened => crossGlow.Active;

    protected override void OnCreated()
    {
        shutters = new SceneObject("Shutters", Object);
        shutters.Add(new StillModel(MarketLooks.Shutters));
        crossGlow = new SceneObject("Cross glow", Object);
        crossGlow.Add(new StillModel(MarketLooks.Glow));
        ShowOpened(false);
        crossGlow.Add(new ValentineHearts(Hearts));
        Run(KeepChecking());
    }

    // Regularly checks the tables for new sales while the player is in their own hospital.
    IEnumerator<float> KeepChecking()
    {
        while (true)
        {
            yield return Routines.Seconds(CheckInterval);
            if (!visitingMode && !HasSoldOffers) _ = UpdateSign();
        }
    }

    protected override void OnFrame() => Market.Board.Pass(Engine.Current.Clock.Delta);

    // The sign is part of the interface, so it must be destroyed separately.
    protected override void OnDestroyed() => sign?.Destroy();

    void ShowOpened(bool isOpen) => (shutters.Active, crossGlow.Active) = (!isOpen, isOpen);

    protected override void OnClick() => BaseGameState.Display.Show(hub =>
    {
        if (hub.IsDrawerOpen) hub.CloseDrawers();
        else if (visitingMode) hub.Popup<PharmacyPopUpController>().Open(true, SaveLoadController.SaveState.ID, SaveLoadController.SaveState.HospitalName);
        else if (Game.Instance.gameState().GetHospitalLevel() < FirstLevel)
            hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.Pharmacy, canUnlock: false);
        else
        {
            if (!IsOpened) Unveil();
            hub.Popup<PharmacyPopUpController>().Open(false, null, null);
        }
    });

    void Unveil()
    {
        ShowOpened(true);
        new SceneObject("unpack") { Position = Object.WorldPosition + UnpackAt }.Add(new Particles(MarketLooks.Unpacking) { EndsObject = true });
        SoundsController.Instance.PlayCheering();
        NotificationCenter.Instance.PharmacyOpened.Invoke(new PharmacyOpenedEventArgs());
    }

    /// <summary>Called when a hospital has been loaded, whether it is the player's own or another.</summary>
    public void OnLoad(bool isVisit) =>
        ShowOpened(isVisit || Game.Instance.gameState() is var player && player.GetHospitalLevel() >= FirstLevel && player.IsHomePharmacyVisited());

    // The sign above it --------------------------------------------------------------------------------------------------

    /// <summary>Whether the visited hospital has something for sale.</summary>
    public bool HasNewOffers { get; set { field = value; ShowSign(value, MarketIcons.Basket); } }

    /// <summary>Whether there are coins for the player to collect.</summary>
    public bool HasSoldOffers { get; set { field = value; ShowSign(value, Icons.Coin); } }

    void ShowSign(bool isShown, IconArt art)
    {
        sign?.Destroy();
        sign = isShown ? PutUpSign("Pharmacy sign", Theme.Green, art, SignAt, SignSize) : null;
    }

    /// <summary>
    /// Reads the offers from the tables to decide what the sign shows. In the player's own hospital, it also settles trades that were
    /// interrupted.
    /// </summary>
    public async Task UpdateSign()
    {
        var (isVisit, hospital) = (visitingMode, SaveLoadController.SaveState);
        if (hospital.Level < FirstLevel || string.IsNullOrEmpty(hospital.ID)) { ShowSign(false, Icons.Coin); return; }
        try
        {
            var offers = await PharmacyManager.RefreshUserOrders(hospital.ID);
            // By the time the answer arrives, another hospital may be shown.
            if (IsDestroyed || visitingMode != isVisit || SaveLoadController.SaveState.ID != hospital.ID) return;
            if (isVisit) HasNewOffers = HasOffersToSell(offers);
            else
            {
                await Market.Stalls.Settle(offers);
                HasSoldOffers = !visitingMode && offers.All.Any(static order => order.IsSold);
            }
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"Can't fetch the offers of the pharmacy: {problem.GetBaseException().Message}");
        }
    }

    public static bool HasOffersToSell(Offers offers) => offers.All.Any(static order => !order.bought && !CacheManager.IsOfferBought(order.ID, order.UserID))
        || visitingMode && SaveLoadController.SaveState.ID == VisitingController.Wise && Market.Wise.GetOffers().Any(static order => !order.bought);
}
