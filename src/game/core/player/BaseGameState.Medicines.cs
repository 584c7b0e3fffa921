namespace Wendmoor.Core;

// The player's medicines. The amount of each is kept here; the two storage buildings only know the totals.
public abstract partial class BaseGameState
{
    /// <summary>The amount of each medicine, by <see cref="MedicineRef.Key"/>.</summary>
    Dictionary<int, int> resources = [];

    public IElixirStorage? ElixirStore { get; set; }
    public IElixirStorage? ElixirTank { get; set; }
    public IPanaceaCollector? PanaceaCollector { get; set; }

    /// <summary>
    /// The number of levels that this storage has gained during visits. They are added to it when the player's own hospital is next loaded.
    /// </summary>
    public int ElixirStoreToUpgrade { get; set => field = Math.Max(0, value); }

    /// <inheritdoc cref="ElixirStoreToUpgrade"/>
    public int ElixirTankToUpgrade { get; set => field = Math.Max(0, value); }

    public event Action<MedicineRef>? onMedicineAmountChanged;

    // While the scene is being built, the storages may not exist yet. Any amount can then be added.
    static bool HasSpace(IElixirStorage? storage, int amount) =>
        storage is null || storage.maximumAmount >= (long)storage.actualAmount + amount;

    IElixirStorage? GetStorage(MedicineRef medicine) => medicine.IsMedicineForTankElixir() ? ElixirTank : ElixirStore;

    public bool CanAddAmountForElixirStorage(int amount) => HasSpace(ElixirStore, amount);
    public bool CanAddAmountForTankStorage(int amount) => HasSpace(ElixirTank, amount);

    /// <summary>Returns 1 if this amount can be added to the storage, otherwise 0.</summary>
    public int CanAddResource(MedicineRef type, int amount, bool canExceedLimit) =>
        canExceedLimit || HasSpace(GetStorage(type), amount) ? 1 : 0;

    public int GetTankSorageLeftCapacity() => Math.Max(0, maximimElixirTankAmount - elixirTankAmount);

    public int elixirStorageAmount { get => ElixirStore?.actualAmount ?? 0; set => ElixirStore?.SetActualAmount(value); }
    public int elixirTankAmount { get => ElixirTank?.actualAmount ?? 0; set => ElixirTank?.SetActualAmount(value); }
    public int maximimElixirStorageAmount => ElixirStore?.maximumAmount ?? 0;
    public int maximimElixirTankAmount => ElixirTank?.maximumAmount ?? 0;

    /// <summary>
    /// Adds the whole amount or, if the storage doesn't have enough room and its limit can't be exceeded, nothing. Returns the amount that was
    /// added.
    /// </summary>
    public int AddResource(MedicineRef type, int amount, bool canExceedLimit, EconomySource source)
    {
        if (CanAddResource(type, amount, canExceedLimit) == 0)
        {
            Log.Info("Elixr Storage Full");
            return 0;
        }
        var storage = GetStorage(type);
        storage?.SetActualAmount(AddClamped(storage.actualAmount, amount));
        var heldAmount = resources[type.Key] = AddClamped(GetCureCount(type), amount);
        NotificationCenter.Instance.ResourceAmountChanged.Invoke(new ResourceAmountChangedEventArgs(type, amount, heldAmount, source));
        Listeners.Notify(onMedicineAmountChanged, type);
        SaveSynchronizer.Instance.MarkToSave(amount * SavePriorities.MedicineManipulation);
        return amount;
    }

    /// <summary>Takes medicines out of the stock: either the whole amount or none.</summary>
    public bool GetCure(MedicineRef type, int amount, EconomySource source)
    {
        if (!resources.TryGetValue(type.Key, out var heldAmount) || heldAmount < amount) return false;
        var storage = GetStorage(type);
        storage?.SetActualAmount(Math.Max(0, storage.actualAmount - amount));
        var center = NotificationCenter.Instance;
        center.ResourceAmountChanged.Invoke(new ResourceAmountChangedEventArgs(type, amount, heldAmount, source));
        resources[type.Key] = heldAmount - amount;
        SaveSynchronizer.Instance.MarkToSave(amount * SavePriorities.MedicineManipulation);
        center.ElixirDelivered.Invoke(new ElixirDeliveredEventArgs());
        Listeners.Notify(onMedicineAmountChanged, type);
        return true;
    }

    public int GetCureCount(MedicineRef type) => resources.GetValueOrDefault(type.Key);

    /// <summary>Returns the amount of a medicine; -1 if the stock has no entry for it.</summary>
    public int CheckCureCount(MedicineRef type) => resources.GetValueOrDefault(type.Key, -1);

    public Dictionary<int, int> GetStorageResources() => resources;

    public IEnumerable<KeyValuePair<int, int>> EnumerateResources() => resources.Where(static entry => entry.Value != 0);

    public int ResourceCount() => EnumerateResources().Count();

    public IEnumerable<KeyValuePair<MedicineRef, int>> EnumerateResourcesMedRef() =>
        EnumerateResources().Select(static entry => KeyValuePair.Create(MedicineRef.FromKey(entry.Key), entry.Value));

    /// <summary>Recalculates how full the two storage buildings are.</summary>
    public void RecountElixirs()
    {
        int amountInStore = 0, amountInTank = 0;
        foreach (var (medicine, amount) in EnumerateResourcesMedRef())
            if (medicine.IsMedicineForTankElixir()) amountInTank += amount;
            else amountInStore += amount;
        ElixirStore?.SetActualAmount(amountInStore);
        ElixirTank?.SetActualAmount(amountInTank);
    }

    // Reads the amounts of the medicines. For example, "102+5" means five of the medicine with the key 102.
    protected void LoadStock(IEnumerable<string> entries)
    {
        var stock = new Dictionary<int, int>();
        foreach (var entry in entries)
        {
            if (entry.Split('+') is [var key, var amount]
                && SaveText.TryParse(key, out int medicine)
                && SaveText.TryParse(amount, out int heldAmount)
                && GameData.Current.Medicines.Find(MedicineRef.FromKey(medicine)) is not null)
                stock[medicine] = Math.Max(0, heldAmount);
            else Log.Warning($"Medicine stock: cannot read \"{entry}\"; it is left out.");
        }
        resources = stock;
    }
}
