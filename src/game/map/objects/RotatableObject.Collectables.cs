using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Map;

// The rewards that float over it until they are taken, first come, first taken.
public partial class RotatableObject
{
    const float Apart = 9, IconSize = 46, BumpPause = 0.15f;

    /// <summary>Where the icons hang, in one pile over the object, the first on top; made with the first.</summary>
    Element? rewards;

    /// <summary>Seconds until the newest reward shows; its patient has to get out of the way first.</summary>
    protected void HideLastCollectable(float seconds)
    {
        if (rewards is not { IsDestroyed: false } row || row.Children is not [Element last, ..]) return;
        last.Active = false;
        Routines.After(seconds, () => { if (last.IsAlive()) last.Active = true; });
    }

    /// <summary>Shows what there is to take; the first glows.</summary>
    public void UpdateCollectablesPosition()
    {
        rewards?.Destroy();
        rewards = null;
        if (Collectables.Count > 0 && Object.IsAlive()) BaseGameState.Display.Show(_ => ShowCollectables());
    }

    void ShowCollectables()
    {
        rewards = new Element("Rewards", Engine.Current.Ui.World) { Follows = CollectablePoint, Pivot = At.Middle, Size = new Vector2(IconSize) };
        rewards.SiblingIndex = 0;
        // All others lie in the last one's place.
        var shown = Math.Min(Collectables.Count, 5);
        for (var i = shown - 1; i >= 0; i--)
        {
            var reward = new Element($"Reward {i + 1}", rewards).Centre(At.Middle, IconSize, IconSize, (i - (shown - 1) / 2f) * Apart, -i * Apart / 3);
            if (i == 0) new Icon("Glow", reward, Icons.GoldStar) { Alpha = 0.45f }.Fill(-12);
            new Icon("Icon", reward, IconOf(Collectables[i])) { Stands = true }.Fill();
            reward.Animate(0.5f, t => reward.Shift = new Vector2(0, -14 * MathF.Sin(t * MathF.PI)), delay: BumpPause * (i + 1), channel: "bump");
        }
    }

    static IconArt IconOf(Collectable reward) =>
        reward.medicine is { } medicine ? MedicineIcons.Of(medicine) : reward.isPositiveEnergy ? Icons.Energy
            : reward.patientID is not null ? MaternityIcons.BloodTest : Icons.Coin;

    Vector3 CollectablePoint() => new(position.x + (actualData.tilesX - 1) / 2f, 1.9f, position.y + (actualData.tilesY - 1) / 2f);

    /// <summary>Takes the first reward away from the object. Whoever calls pays it.</summary>
    protected Collectable TakeFirstCollectable()
    {
        var first = collectables![0];
        collectables.RemoveAt(0);
        UpdateCollectablesPosition();
        return first;
    }

    /// <summary>Where the first reward floats.</summary>
    protected Vector3 RewardPoint => CollectablePoint();

    /// <summary>Takes the first reward, a medicine, into the stock. Without room for it there it goes on waiting.</summary>
    /// <param name="overflowStorage">There is always room.</param>
    public virtual void CollectCollectable(bool overflowStorage = false)
    {
        if (map.VisitingMode || Collectables is not [{ medicine: { } medicine } first, ..]) return;
        var (player, from, isTank) = (GameState.Get(), RewardPoint, medicine.IsMedicineForTankElixir());
        if (player.CanAddResource(medicine, first.amount, overflowStorage) < 1)
        {
            BaseGameState.Display.OfferRoom(isTank, keepsPanel: true);
            return;
        }
        TakeFirstCollectable();
        MedicineBadgeHintsController.Get().RemoveMedInProduction(medicine);
        PayMedicine(medicine, first.amount, from, EconomySource.ProductionMachine, delay: 0);
        player.UpdateExtraGift(from, isDoctor: false, isTank ? SpecialItemTarget.Tank : SpecialItemTarget.Storage);
        HandlePickupParticle(from, isProbeTable: false);
        var events = NotificationCenter.Instance;
        events.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(medicine, player.GetCureCount(medicine)));
        events.CollectableCollected.Invoke(new CollectableCollectedEventArgs());
        if (medicine.type == MedicineType.Syrop && Guides.Chain.CurrentStepTag == StepTag.syrup_collect_text)
            events.BlueSyrupCollected.Invoke(new SyrupCollectedEventArgs());
        Deeds.Tell(new Gathered(medicine, first.amount));
    }

    public delegate void MedicineCollectedAction(bool medicineCollected);

    sealed class Collected
    {
        public MedicineCollectedAction? Told;
        public bool IsNewCureAvailable;
    }

    static readonly PerRun<Collected> collected = new(() => new());

    /// <summary>A medicine was collected, wherever it came from; told with true.</summary>
    public static event MedicineCollectedAction OnMedicineCollected { add => collected.Value.Told += value; remove => collected.Value.Told -= value; }

    /// <summary>Set by whoever hears of a medicine with which somebody in bed can be cured at last; its pick-up is celebrated then.</summary>
    public static bool isNewCureAvailable { get => collected.Value.IsNewCureAvailable; set => collected.Value.IsNewCureAvailable = value; }

    public static void FireOnMedicineCollected() => Listeners.Tell(collected.Value.Told, true, static (listener, isNew) => listener(isNew));

    /// <summary>Tells of a collected medicine, and shows where it was picked up.</summary>
    protected internal static void HandlePickupParticle(Vector3 pos, bool isProbeTable)
    {
        FireOnMedicineCollected();
        if (isNewCureAvailable)
        {
            SoundsController.Instance.PlayAlert();
            BaseGameState.Display.Sparkle(pos, isCure: true);
        }
        else if (!isProbeTable && BundleManager.IsParticlesInGameEnabled()) BaseGameState.Display.Sparkle(pos, isCure: false);
        isNewCureAvailable = false;
    }

    /// <summary>Medicine and experience are the player's at once; their icons arrive later.</summary>
    /// <param name="delay">Seconds until the medicine's icon flies.</param>
    protected void PayMedicine(MedicineRef medicine, int amount, Vector3 from, EconomySource source, float delay)
    {
        var player = Game.Instance.gameState();
        // Whoever calls has made sure that there is room, or that none is needed.
        player.Give(new Gift(medicine, amount) { Delay = delay, From = from }, source);
        player.Give(new Gift(ResourceType.Exp, medicine.Entry.Exp) { Delay = delay + 0.5f, From = from }, EconomySource.MedicineProduced, Tag);
    }
}
