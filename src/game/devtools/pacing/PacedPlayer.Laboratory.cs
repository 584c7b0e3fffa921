using Wendmoor.Lab;

namespace Wendmoor.DevTools.Pacing;

// Panacea, probe tables, machines, garden and stores.
public sealed partial class PacedPlayer
{
    sealed class Machine(string tag, IReadOnlyList<MedicineDatabaseEntry> makes, int places)
    {
        public readonly string Tag = tag;
        public readonly IReadOnlyList<MedicineDatabaseEntry> Makes = makes;
        public readonly List<MedicineDatabaseEntry> Queue = [], Done = [];
        public double Left;
        public int Places = places;
    }

    /// <summary>A probe table or a patch of the garden.</summary>
    sealed class Cell
    {
        public MedicineDatabaseEntry? Grows;
        public double ReadyAt;
    }

    // By the medicines' keys.
    static readonly int Keys = Enum.GetValues<MedicineType>().Length * 100;
    readonly int[] stock = new int[Keys], wanted = new int[Keys], making = new int[Keys];

    readonly List<Machine> machines = [];
    readonly List<Cell> tables = [.. Enumerable.Range(0, 6).Select(_ => new Cell())], patches = [];
    readonly Dictionary<int, double> vitamins = [];
    readonly int[] tools = [0, 0], found = [0, 0], stores = [1, 1];
    double panacea;
    int panaceaLevel, panaceaShort;

    StorageLevelAmount[] PanaceaLevels => data.LaboratoryStores.panaceaCollector.Levels;
    StorageLevelAmount PanaceaRow => PanaceaLevels[panaceaLevel];

    void AddPatches(int count) => patches.AddRange(Enumerable.Range(0, count).Select(_ => new Cell()));

    void AdvanceLaboratory(double seconds)
    {
        if (level > 1) panacea = Math.Min(Math.Max(PanaceaRow.Amount, panacea), panacea + PanaceaRow.CollectionRate * seconds / 3600);
        foreach (var machine in machines)
            for (var left = seconds; machine.Queue.Count > 0 && left > 0;)
            {
                var step = Math.Min(left, machine.Left);
                (machine.Left, left) = (machine.Left - step, left - step);
                if (machine.Left > 0) continue;
                machine.Done.Add(machine.Queue[0]);
                machine.Queue.RemoveAt(0);
                if (machine.Queue.Count > 0) machine.Left = machine.Queue[0].productionTime;
            }
        foreach (var (key, ready) in vitamins)
            if (MedicineRef.FromKey(key) is var vitamin)
                vitamins[key] = Math.Min(BundleManager.GetStartingCollectorMaxCapacity(vitamin),
                    ready + seconds * BundleManager.GetStartingVitaminFillRatio(vitamin) / 3600);
    }

    /// <summary>About every 44th find is a tool; a store's next level takes three of each kind for each level it has.</summary>
    void FindTool(int store)
    {
        if (++found[store] >= (stores[store] == 1 ? 5 : 44)) (found[store], tools[store]) = (0, tools[store] + 1);
        for (var i = 0; i < 2; i++)
            if (tools[i] >= 3 * stores[i])
            {
                tools[i] -= 3 * stores[i]++;
                Gain(5 * stores[i] - 8, 0, "stores");
            }
    }

    bool HasRoom(MedicineDatabaseEntry medicine, int amount = 1)
    {
        var held = 0;
        foreach (var type in data.Medicines.cures)
            foreach (var other in type.medicines)
                if (other.isTankStorageItem == medicine.isTankStorageItem) held += stock[other.reference.Key];
        return held + amount <= stores[medicine.isTankStorageItem ? 1 : 0] * 20 + 10;
    }

    void CollectMedicines()
    {
        foreach (var machine in machines)
            while (machine.Done.Count > 0 && taps > 0 && HasRoom(machine.Done[0]))
            {
                var medicine = machine.Done[0];
                machine.Done.RemoveAt(0);
                taps--;
                stock[medicine.reference.Key]++;
                Gain(medicine.EXP, 0, "machines");
                FindTool(medicine.isTankStorageItem ? 1 : 0);
            }
        Harvest(tables, 1, "tables", 1);
        Harvest(patches, 3, "garden", 0);
    }

    void Harvest(List<Cell> cells, int amount, string source, int store)
    {
        foreach (var cell in cells)
        {
            if (cell.Grows is not { } medicine || cell.ReadyAt > time || taps <= 0 || !HasRoom(medicine, amount)) continue;
            taps -= 0.25;
            stock[medicine.reference.Key] += amount;
            cell.Grows = null;
            Gain(medicine.EXP, 0, source);
            FindTool(store);
        }
    }

    // What is wanted: patients first, then the doctor rooms, then one of each in reserve.
    void Produce()
    {
        Array.Clear(wanted);
        Array.Clear(making);
        foreach (var bed in beds)
            foreach (var (medicine, amount) in bed.Needs ?? []) wanted[medicine.reference.Key] += amount;
        foreach (var machine in machines)
            foreach (var medicine in machine.Queue.Concat(machine.Done)) making[medicine.reference.Key]++;
        foreach (var cell in tables.Concat(patches))
            if (cell.Grows is { } medicine) making[medicine.reference.Key]++;
        CollectVitamins();

        var lack = new int[stock.Length];
        for (var key = 0; key < lack.Length; key++) lack[key] = Math.Max(wanted[key] - stock[key] - making[key], 0);
        foreach (var practice in practices) Serve(practice, lack);
        var seeds = new int[stock.Length];
        foreach (var machine in machines.OrderBy(machine => machine.Queue.Count)) Load(machine, lack, seeds);
        foreach (var type in data.Medicines.cures)
            if (type.type is MedicineType.BaseElixir or MedicineType.BasePlant)
                foreach (var medicine in type.medicines) seeds[medicine.reference.Key] += lack[medicine.reference.Key];
        Sow(tables, MedicineType.BaseElixir, seeds);
        Sow(patches, MedicineType.BasePlant, seeds);
    }

    // Only on demand: they would fill the tank.
    void CollectVitamins()
    {
        foreach (var (vitamin, ready) in vitamins.ToList())
        {
            if (ready < 1 || wanted[vitamin] <= stock[vitamin] || taps <= 0 || !HasRoom(MedicineRef.FromKey(vitamin).Entry, (int)ready)) continue;
            taps--;
            stock[vitamin] += (int)ready;
            vitamins[vitamin] -= (int)ready;
        }
    }

    void Serve(Practice practice, int[] lack)
    {
        var cure = practice.Room.cure.Key;
        for (var spare = stock[cure] - wanted[cure]; practice.Loaded < LoadedElixirs && spare > 0 && taps > 0; spare--)
        {
            if (++practice.Loaded == 1) practice.Left = practice.Room.cureTime;
            stock[cure]--;
            taps--;
        }
        lack[cure] += Math.Max(LoadedElixirs + 1 - stock[cure] - making[cure], 0);
    }

    void Load(Machine machine, int[] lack, int[] seeds)
    {
        if (machine.Queue.Count >= machine.Places || taps <= 0) return;
        var known = machine.Makes.Where(medicine => medicine.minimumLevel <= level).ToList();
        var order = known.Where(medicine => lack[medicine.reference.Key] > 0).OrderByDescending(medicine => lack[medicine.reference.Key])
            .Concat(known.Where(medicine => lack[medicine.reference.Key] <= 0 && stock[medicine.reference.Key] + making[medicine.reference.Key] < 1));
        foreach (var medicine in order.ToList())
        {
            var isComplete = true;
            foreach (var (part, amount) in medicine.Prerequisities)
            {
                var short_ = amount - stock[part.reference.Key];
                if (short_ <= 0) continue;
                isComplete = false;
                seeds[part.reference.Key] += short_ * Math.Clamp(lack[medicine.reference.Key], 1, 2);
                if (part.reference.type == MedicineType.AdvancedElixir) lack[part.reference.Key] += short_;
            }
            if (!isComplete) continue;
            foreach (var (part, amount) in medicine.Prerequisities) stock[part.reference.Key] -= amount;
            machine.Queue.Add(medicine);
            if (machine.Queue.Count == 1) machine.Left = medicine.productionTime;
            lack[medicine.reference.Key]--;
            taps--;
            return;
        }
    }

    void Sow(List<Cell> cells, MedicineType type, int[] seeds)
    {
        var free = cells.FindAll(cell => cell.Grows is null);
        if (free.Count == 0) return;
        var known = data.Medicines.cures[(int)type].medicines.Where(medicine => medicine.minimumLevel <= level).ToList();
        var todo = known.Select(medicine => (Medicine: medicine, Amount: seeds[medicine.reference.Key] - making[medicine.reference.Key]))
            .Where(seed => seed.Amount > 0)
            .OrderByDescending(seed => seed.Amount).SelectMany(seed => Enumerable.Repeat(seed.Medicine, seed.Amount)).ToList();
        // Nothing asked for: a reserve, as long as half of the places are idle.
        if (todo.Count == 0 && free.Count > cells.Count / 2) todo = known.FindAll(medicine => stock[medicine.reference.Key] + making[medicine.reference.Key] < 6);
        foreach (var (cell, medicine) in free.Zip(todo))
        {
            if (taps <= 0) return;
            if (medicine is BaseElixirInfo elixir)
            {
                if (panacea < elixir.PanaceaAmount) { panaceaShort++; return; }
                panacea -= elixir.PanaceaAmount;
            }
            else if (medicine is BasePlantInfo plant && coins >= plant.Price) Pay(plant.Price, "seeds");
            (cell.Grows, cell.ReadyAt) = (medicine, time + medicine.productionTime);
            taps -= 0.25;
        }
    }
}
