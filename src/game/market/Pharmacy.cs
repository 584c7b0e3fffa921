using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Market;

/// <summary>
/// The pharmacy on the street, from which the player opens their own stalls or, on a visit, the host's. A sign above it shows when there is
/// something to collect or to buy.
/// </summary>
public sealed class Pharmacy : SuperObject
{
    public const int UnlockLevel = 7;
    const float SignSize = 54, CheckInterval = 120;

    static readonly Vector3 SignPosition = new(0, 4.3f, 0), UnpackPosition = new(-1, 0, 0.6f);

    static readonly ParticleStyle HeartParticles = ValentineHearts.DefaultStyle with { ParticlesPerSecond = 2, SpawnRadius = 1.8f, Size = new(0.16f, 0.30f) };

    readonly PeriodicCheck salesCheck;
    SceneObject shutters = null!, crossGlow = null!;
    Button? sign;

    public Pharmacy() => salesCheck = new(CheckInterval, CheckForSales);

    static PharmacyMarket Market => AllFeatures.Get<PharmacyMarket>();

    public override bool IsOpened => crossGlow.Active;

    protected override void OnCreated()
    {
        shutters = new SceneObject("Shutters", Object);
        shutters.Add(new StillModel(MarketModels.Shutters));
        crossGlow = new SceneObject("Cross glow", Object);
        crossGlow.Add(new StillModel(MarketModels.Glow));
        SetOpened(false);
        crossGlow.Add(new ValentineHearts(HeartParticles));
        salesCheck.Start(Market);
    }

    // Checks the tables for sales if the player is in their own hospital and has no coins to collect.
    Task CheckForSales() => visitingMode || HasSoldOffers ? Task.CompletedTask : UpdateSign();

    protected override void OnFrame() => Market.Board.UpdateTimers(Engine.Current.Clock.Delta);

    protected override void OnDestroyed()
    {
        salesCheck.Stop();
        // The sign is part of the interface, so it must be destroyed separately.
        sign?.Destroy();
    }

    void SetOpened(bool isOpen)
    {
        shutters.Active = !isOpen;
        crossGlow.Active = isOpen;
    }

    protected override void OnClick() => BaseGameState.Display.Show(hub =>
    {
        if (hub.IsDrawerOpen) hub.CloseDrawers();
        else if (visitingMode) hub.Popup<PharmacyPopUpController>()
            .Open(visitMode: true, SaveLoadController.SaveState.ID, SaveLoadController.SaveState.HospitalName);
        else if (Game.Instance.gameState().GetHospitalLevel() < UnlockLevel)
            hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.Pharmacy, canUnlock: false);
        else
        {
            if (!IsOpened) OpenFirstTime();
            hub.Popup<PharmacyPopUpController>().Open(visitMode: false, visitingID: null, visitingHospitalName: null);
        }
    });

    void OpenFirstTime()
    {
        SetOpened(true);
        new SceneObject("unpack") { Position = Object.WorldPosition + UnpackPosition }.Add(new Particles(MarketModels.OpeningParticles) { DestroysObject = true });
        SoundsController.Instance.PlayCheering();
        NotificationCenter.Instance.PharmacyOpened.Invoke(new PharmacyOpenedEventArgs());
    }

    public void OnLoad(bool isVisit) =>
        SetOpened(isVisit || Game.Instance.gameState() is var player && player.GetHospitalLevel() >= UnlockLevel && player.IsHomePharmacyVisited());

    // The sign -----------------------------------------------------------------------------------------------------------

    /// <summary>Whether the visited hospital has something for sale.</summary>
    public bool HasNewOffers { get; set { field = value; ShowSign(value, MarketIcons.Basket); } }

    /// <summary>Whether there are coins for the player to collect.</summary>
    public bool HasSoldOffers { get; set { field = value; ShowSign(value, Icons.Coin); } }

    void ShowSign(bool isShown, IconArt art)
    {
        sign?.Destroy();
        sign = isShown ? CreateSignButton("Pharmacy sign", Theme.Green, art, SignPosition, SignSize) : null;
    }

    /// <summary>
    /// Reads the offers from the tables to decide what the sign shows. In the player's own hospital, it also settles trades that were
    /// interrupted.
    /// </summary>
    public async Task UpdateSign()
    {
        var isVisit = visitingMode;
        var hospital = SaveLoadController.SaveState;
        if (hospital.Level < UnlockLevel || string.IsNullOrEmpty(hospital.ID)) { ShowSign(isShown: false, Icons.Coin); return; }
        try
        {
            var offers = await PharmacyManager.RefreshUserOrders(hospital.ID);
            // By the time the answer arrives, another hospital may be shown.
            if (IsDestroyed || visitingMode != isVisit || SaveLoadController.SaveState.ID != hospital.ID) return;
            if (isVisit) HasNewOffers = HasOffersToSell(offers);
            else
            {
                await Market.OfferActions.ResolvePendingActions(offers);
                HasSoldOffers = !visitingMode && offers.All.Any(static order => order.IsSold);
            }
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't fetch the offers of the pharmacy: {exception.GetBaseException().Message}");
        }
    }

    public static bool HasOffersToSell(Offers offers) => offers.All.Any(static order => !order.bought && !CacheManager.IsOfferBought(order.ID, order.UserID))
        || visitingMode && SaveLoadController.SaveState.ID == VisitingController.WiseSaveID
        && Market.WisePharmacy.GetOffers().Any(static order => !order.bought);
}
