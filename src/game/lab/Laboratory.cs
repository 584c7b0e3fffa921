namespace Wendmoor.Lab;

/// <summary>Where elixirs are drawn, mixed and stored.</summary>
sealed class Laboratory : Feature
{
    ElixirStorageCounter? counter;

    sealed record Machines(MedicineProductionMachineInfo[] productionMachines, VitaminMakerInfo vitaminMaker, ProbeTableInfo probeTable);

    public override IEnumerable<ShopRoomInfo> ForSale =>
        Content.Read<Machines>("economy/production-machines.json") is var (machines, vitaminMaker, probeTable) ? [.. machines, vitaminMaker, probeTable] : [];

    public override IEnumerable<BaseRoomInfo> Types => [GameData.Current.LaboratoryStores.storage, GameData.Current.LaboratoryStores.tank, GameData.Current.LaboratoryStores.panaceaCollector];

    public override IEnumerable<(string Name, Action<HospitalUIController> Open)> Screens => SampleGlasses.All;

    public override void Show(HospitalUIController hub) => hub.Object.Add<LaboratorySigns>();

    public ElixirStorageCounter Counter => counter.IsAlive() ? counter : counter = ElixirStorageCounter.Make(Engine.Current.Ui.Toasts);
}

/// <summary>What the laboratory adds to the main screen.</summary>
public static class LaboratoryExtensions
{
    extension(BaseUIController hub)
    {
        /// <summary>Counts medicines that fly to the stock.</summary>
        public ElixirStorageCounter storageCounter => AllFeatures.Of<Laboratory>().Counter;
    }
}
