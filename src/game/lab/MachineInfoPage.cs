using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>The info popup's page about a machine, with the medicines that the machine makes.</summary>
static class MachineInfoPage
{
    public static void Fill(InfoPopUp page, MedicineProductionMachineInfo info)
    {
        // For elixir mixers, the page shows the total that all of them have produced.
        var countedMachines = info.Tag == "ElixirLab" ? page.Objects.Where(machine => machine.Tag == info.Tag) : page.Current is { } currentMachine ? [currentMachine] : [];
        var subjects = countedMachines.OfType<IInfoSubject>().ToList();
        page.SetTexts(info.MachineDescription, "INFO/MAKES", "INFO/PRODUCED", subjects.Count > 0 ? subjects.Sum(static machine => machine.CompletedWorkCount) : null);
        page.Facts.Layout = Layout.Grid(columns: 6, gap: 8);
        var level = Game.Instance.gameState().GetHospitalLevel();
        var isFirstLocked = true;
        foreach (var medicine in GameData.Current.Medicines.GetUnlocked(level: int.MaxValue)
            .Where(medicine => medicine.reference.type == info.productedMedicine)
            .OrderBy(static medicine => medicine.minimumLevel))
        {
            var isUnlocked = level >= medicine.minimumLevel;
            var tile = new Panel(medicine.reference.ToString(), page.Facts, isUnlocked ? Theme.Tile : Theme.LockedTile).Sized(66, 66);
            var icon = new Icon("Icon", tile, MedicineIcons.Of(medicine.reference)).Fill(8);
            if (isUnlocked) tile.PointerDown = _ => TextTooltip.Open(medicine.reference, cures: true, producedIn: false, showProductionTime: true);
            else if (isFirstLocked)
            {
                // The next medicine to be unlocked is already visible, and its tooltip shows the required level.
                icon.Alpha = 0.5f;
                isFirstLocked = false;
                tile.PointerDown = _ => MedicineLockedTooltip.Open(medicine.reference);
            }
            else
            {
                icon.Art = Icons.Lock;
                icon.Alpha = 0.6f;
            }
        }
    }
}
