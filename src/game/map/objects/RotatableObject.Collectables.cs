using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Map;

// Shows the rewards that float above the object, and lets the player collect them.
public partial class RotatableObject
{
    const float IconSpacing = 9, IconSize = 46, BumpDelay = 0.15f;

    /// <summary>The icons of the rewards, which overlap above the object; null if there are none.</summary>
    Element? rewards;

    /// <summary>Hides the last of the visible rewards for this many seconds, for example while a cured patient is still cheering.</summary>
    protected void HideLastCollectableFor(float seconds)
    {
        if (rewards is not { IsDestroyed: false } row || row.Children is not [Element last, ..]) return;
        last.Active = false;
        Routines.RunAfter(seconds, () => { if (last.IsAlive()) last.Active = true; });
    }

    /// <summary>Shows up to five of the rewards that can be collected. The first one glows.</summary>
    public void UpdateCollectablesPosition()
    {
        rewards?.Destroy();
        rewards = null;
        if (Collectables.Count > 0 && Object.IsAlive()) BaseGameState.Display.Show(_ => ShowCollectables());
    }

    void ShowCollectables()
    {
        rewards = new Element("Rewards", Engine.Current.Ui.WorldLayer) { FollowedPoint = GetCollectablePoint, Pivot = Anchor.Middle, Size = new Vector2(IconSize) };
        rewards.SiblingIndex = 0;
        var visibleCount = Math.Min(Collectables.Count, 5);
        for (var i = visibleCount - 1; i >= 0; i--)
        {
            var reward = new Element($"Reward {i + 1}", rewards).Centre(Anchor.Middle, IconSize, IconSize, (i - (visibleCount - 1) / 2f) * IconSpacing, -i * IconSpacing / 3);
            if (i == 0) new Icon("Glow", reward, Icons.GoldStar) { Alpha = 0.45f }.Fill(-12);
            new Icon("Icon", reward, GetIcon(Collectables[i])) { HasWhiteRim = true }.Fill();
            reward.Animate(0.5f, t => reward.VisualOffset = new Vector2(0, -14 * MathF.Sin(t * MathF.PI)), delay: BumpDelay * (i + 1), channel: "bump");
        }
    }

    static IconArt GetIcon(Collectable reward) =>
        reward.medicine is { } medicine ? MedicineIcons.Of(medicine) : reward.isPositiveEnergy ? Icons.Energy
            : reward.patientID is not null ? MaternityIcons.BloodTest : Icons.Coin;

    Vector3 GetCollectablePoint() => new(position.x + (actualData.tilesX - 1) / 2f, 1.9f, position.y + (actualData.tilesY - 1) / 2f);

    /// <summary>Removes the first reward from the object and returns it. The caller decides what the player gets for it.</summary>
    protected Collectable TakeFirstCollectable()
    {
        var first = collectables![0];
        collectables.RemoveAt(0);
        UpdateCollectablesPosition();
        return first;
    }

    protected Vector3 RewardPoint => GetCollectablePoint();

    /// <summary>
    /// Moves the first reward into the stock if it is a medicine. If there is no room for it, the reward stays where it is and the player is
    /// offered more room.
    /// </summary>
    /// <param name="overflowStorage">Whether the stock may exceed its limit.</param>
    public virtual void CollectCollectable(bool overflowStorage = false)
    {
        if (map.VisitingMode || Collectables is not [{ medicine: { } medicine } first, ..]) return;
        var player = GameState.Get();
        var from = RewardPoint;
        var isTank = medicine.IsMedicineForTankElixir();
        if (player.CanAddResource(medicine, first.amount, overflowStorage) < 1)
        {
            BaseGameState.Display.OfferStorageUpgrade(isTank, keepsPanel: true);
            return;
        }
        TakeFirstCollectable();
        MedicineBadgeHintsController.Get().RemoveMedInProduction(medicine);
        GiveMedicine(medicine, first.amount, from, EconomySource.ProductionMachine, delay: 0);
        player.UpdateExtraGift(from, isDoctor: false, isTank ? SpecialItemTarget.Tank : SpecialItemTarget.Storage);
        HandlePickupParticle(from, isProbeTable: false);
        var events = NotificationCenter.Instance;
        events.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(medicine, player.GetCureCount(medicine)));
        events.CollectableCollected.Invoke(new CollectableCollectedEventArgs());
        if (medicine.type == MedicineType.Syrop && TutorialStatus.Progress.CurrentStepTag == StepTag.syrup_collect_text)
            events.BlueSyrupCollected.Invoke(new SyrupCollectedEventArgs());
        ProgressEvents.Report(new ProductCollected(medicine, first.amount));
    }

    public virtual bool HasReadyMedicine(MedicineRef medicine) => Collectables.Any(reward => medicine.Equals(reward.medicine));

    /// <summary>
    /// Collects rewards, the oldest first, until none of this medicine is left. Returns false if there isn't enough room for that, or if the
    /// medicine can't be collected in this way.
    /// </summary>
    public bool TryCollectAll(MedicineRef medicine)
    {
        while (HasReadyMedicine(medicine))
        {
            var previousCount = Collectables.Count;
            CollectCollectable();
            if (Collectables.Count == previousCount) return false;
        }
        return true;
    }

    public delegate void MedicineCollectedAction(bool medicineCollected);

    sealed class CollectionState
    {
        public MedicineCollectedAction? Listeners;
        public bool IsNewCureAvailable;
    }

    static readonly PerRun<CollectionState> collectionState = new(() => new());

    /// <summary>
    /// Raised when the player has collected something that was made or grown in the hospital, won a medicine in a bubble, or bought one in the
    /// hospital's report. The argument is always true.
    /// </summary>
    public static event MedicineCollectedAction OnMedicineCollected
    {
        add => collectionState.Value.Listeners += value; remove =>
        collectionState.Value.Listeners -= value;
    }

    /// <summary>
    /// Whether a patient in bed can now be cured because of the medicine that was just collected. A listener sets this, and the player is then
    /// shown a special effect.
    /// </summary>
    public static bool isNewCureAvailable { get => collectionState.Value.IsNewCureAvailable; set => collectionState.Value.IsNewCureAvailable = value; }

    public static void FireOnMedicineCollected() => Listeners.Notify(collectionState.Value.Listeners, true, static (listener, isNew) => listener(isNew));

    /// <summary>Raises the event for a collected medicine, and may show an effect at this position.</summary>
    protected internal static void HandlePickupParticle(Vector3 pos, bool isProbeTable)
    {
        FireOnMedicineCollected();
        if (isNewCureAvailable)
        {
            SoundsController.Instance.PlayAlert();
            BaseGameState.Display.ShowSparkles(pos, isCure: true);
        }
        else if (!isProbeTable && BundleManager.IsParticlesInGameEnabled()) BaseGameState.Display.ShowSparkles(pos, isCure: false);
        isNewCureAvailable = false;
    }

    /// <summary>Gives the player the medicine, and experience for it, at once. Their icons arrive later.</summary>
    /// <param name="delay">Seconds until the medicine's icon starts to fly.</param>
    protected void GiveMedicine(MedicineRef medicine, int amount, Vector3 from, EconomySource source, float delay)
    {
        var player = Game.Instance.gameState();
        // The caller has made sure that there is room, or that the limit may be exceeded.
        player.Give(new Gift(medicine, amount) { Delay = delay, MapPosition = from }, source);
        player.Give(new Gift(ResourceType.Exp, medicine.Entry.Exp) { Delay = delay + 0.5f, MapPosition = from }, EconomySource.MedicineProduced, Tag);
    }
}
