namespace Wendmoor.Lab;

/// <summary>The laboratory, where elixirs and other medicines are made and stored.</summary>
sealed class Laboratory : Feature
{
    sealed record Machines(MedicineProductionMachineInfo[] productionMachines, VitaminMakerInfo vitaminMaker, ProbeTableInfo probeTable);

    public override IEnumerable<ShopRoomInfo> DrawerItems =>
        Content.Read<Machines>("economy/production-machines.json") is var (machines, vitaminMaker, probeTable) ? [.. machines, vitaminMaker, probeTable] : [];

    public override IEnumerable<BaseRoomInfo> ObjectTypesOutsideDrawer =>
        [GameData.Current.LaboratoryStores.storage, GameData.Current.LaboratoryStores.tank, GameData.Current.LaboratoryStores.panaceaCollector];

    public override IEnumerable<(string Name, Action<BaseUIController> Open)> Screens => VitaminSampleScreens.All;

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            if (AreaMapController.Map is not { } map) yield break;
            var tables = map.AllObjects.OfType<ProbeTable>().Where(static table => table.tableState == TableState.producing).ToArray();
            var machines = map.AllObjects.OfType<MedicineProductionMachine>().Where(static machine => machine.IsProducing()).ToArray();
            (MedicineRef Medicine, double Seconds)[] productions =
                [.. tables.Select(static table => (table.producedElixir!, (double)table.ProductionTimeLeft)),
                    .. machines.Select(static machine => (machine.actualMedicine!, (double)machine.ActualMedicineProductionTime))];
            if (productions.Length > 0)
            {
                var (medicine, seconds) = productions.MinBy(static each => each.Seconds);
                yield return new(ReminderPriority.MedicineReady, new ExternalRoomEndBuildLocalNotification(seconds,
                    ReminderKind.SingleMedicineEnd, Texts.Get(medicine.Entry.Name), medicine.Entry.isTankStorageItem));
                yield return new(ReminderPriority.AllMedicinesReady,
                    new AllProductionsEndLocalNotification(tables.Select(static table => (double)table.ProductionTimeLeft)
                        .Concat(machines.Select(static machine => machine.GetTimeToEndProduction())).Max()));
            }
            if (map.AllObjects.OfType<VitaminMaker>().FirstOrDefault()?.GetSecondsToFullfillCollector() is >= 0 and var secondsUntilFull)
                yield return new(ReminderPriority.VitaminsFull, secondsUntilFull, ReminderKind.FullVitaminesCollector);
        }
    }
}
