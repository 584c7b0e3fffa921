using Wendmoor.Clinics;
using Wendmoor.Lab;
using Wendmoor.Wards;

namespace Wendmoor.DevTools.Pacing;

// What the coins go into.
public sealed partial class PacedPlayer
{
    // The rooms and machines that the first ground carries (eight probe tables count as one); each further one needs a plot.
    const int FirstRooms = 5, FirstMachines = 7;

    static readonly string[] builtAtOnce = ["BlueDoc", "SyrupLab", "GreenDoc", "ElixirLab", "YellowDoc"];

    readonly Dictionary<string, int> built = [];
    readonly List<(double ReadyAt, ShopRoomInfo Type)> sites = [];
    int clinicPlots, laboratoryPlots;

    static bool IsClinic(ShopRoomInfo type) => type is DoctorRoomInfo or DiagnosticRoomInfo or HospitalRoomInfo;
    static bool IsMachine(ShopRoomInfo type) => type is MedicineProductionMachineInfo;

    void OpenBuildings()
    {
        for (var i = sites.Count - 1; i >= 0; i--)
        {
            if (sites[i].ReadyAt > time) continue;
            var type = sites[i].Type;
            sites.RemoveAt(i);
            taps--;
            switch (type)
            {
                case DoctorRoomInfo room: practices.Add(new Practice(room)); break;
                case HospitalRoomInfo: AddWard(); break;
                case MedicineProductionMachineInfo { productedMedicine: MedicineType.Vitamins }:
                    foreach (var vitamin in data.Medicines.cures[(int)MedicineType.Vitamins].medicines)
                        vitamins[vitamin.reference.Key] = BundleManager.GetStartingCollectorMaxCapacity(vitamin.reference);
                    break;
                case MedicineProductionMachineInfo machine:
                    machines.Add(new Machine(machine.Tag, data.Medicines.cures[(int)machine.productedMedicine].medicines,
                        machine.Tag == "ElixirLab" ? 3 : 2));
                    break;
            }
            Gain(type.buildXPReward, 0, "building");
        }
    }

    int PriceOf(ShopRoomInfo type) => type switch
    {
        HospitalRoomInfo => AlgorithmHolder.GetCostInGoldForHospitalRoom(false, built[type.Tag]),
        _ => type.PriceInCoins(built.GetValueOrDefault(type.Tag)),
    };

    /// <summary>True when something useful could be bought or is being saved for.</summary>
    bool Shop()
    {
        var hasBought = false;
        var goods = data.Shop.DrawerItems
            .Where(type => (IsClinic(type) || IsMachine(type)) && type.unlockLVL <= level
                && built.GetValueOrDefault(type.Tag) < type.GetMaxAmountOnLvl(level))
            .Select(type => (Price: PriceOf(type), Type: type)).OrderBy(good => good.Price).ToList();
        foreach (var (price, type) in goods)
        {
            var plot = PlotFor(type);
            if (coins < price + plot) break;
            if (plot > 0)
            {
                Pay(plot, "plots");
                Gain(Math.Max(2, plot / 100), 0, "plots");
                if (IsClinic(type)) clinicPlots++; else laboratoryPlots++;
            }
            Pay(price, "buildings");
            Count(built, type.Tag);
            Lateness.TryAdd(type.Tag, level - type.unlockLVL);
            sites.Add((time + (builtAtOnce.Contains(type.Tag) ? 0 : type.buildTimeSeconds), type));
            hasBought = true;
        }
        var saving = goods.Find(good => !built.ContainsKey(good.Type.Tag) || good.Type.multiple).Price;

        var table = data.Shop.Find("ProbTab")!;
        for (; level > 1 && tables.Count < table.GetMaxAmountOnLvl(level) && coins > table.cost * 2; hasBought = true)
        {
            Pay(table.cost, "buildings");
            built[table.Tag]++;
            tables.Add(new Cell());
        }
        if (panaceaShort > 3 && panaceaLevel < PanaceaLevels.Length - 1 && coins > PanaceaRow.UpgradeCost * 1.5)
        {
            Pay(PanaceaRow.UpgradeCost, "panacea");
            Gain(PanaceaRow.UpgradeExp, 0, "building");
            (panaceaLevel, panaceaShort, hasBought) = (panaceaLevel + 1, 0, true);
            panacea = PanaceaRow.Amount;
        }
        if (machines.Find(machine => machine.Places < 6 && diamonds >= DiamondCostCalculator.GetQueueSlotCost(machine.Places) + 10) is { } small)
            diamonds -= DiamondCostCalculator.GetQueueSlotCost(small.Places++);
        var nicest = data.Shop.DrawerItems.OfType<DecorationInfo>()
            .Where(type => type.cost > 0 && type.unlockLVL <= level && type.cost <= (coins - saving) * 0.4).MaxBy(type => type.cost);
        if (nicest is null) return hasBought || goods.Count > 0;
        Pay(nicest.cost, "decorations");
        Gain(nicest.buildXPReward, 0, "decorations");
        return true;
    }

    int PlotFor(ShopRoomInfo type)
    {
        var clinic = built.Where(entry => IsClinic(data.Shop.Find(entry.Key)!)).Sum(entry => entry.Value) - FirstRooms;
        var laboratory = built.Where(entry => IsMachine(data.Shop.Find(entry.Key)!)).Sum(entry => entry.Value) + tables.Count / 8f - FirstMachines;
        return IsClinic(type)
            ? clinic >= clinicPlots ? (int)MathF.Round(DiamondCostCalculator.ExpansionValue(clinicPlots)) : 0
            : laboratory >= laboratoryPlots ? (int)MathF.Round(DiamondCostCalculator.ExpansionValue(2 * laboratoryPlots + 2)) : 0;
    }
}
