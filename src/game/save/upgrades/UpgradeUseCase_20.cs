namespace Wendmoor.Hospital;

/// <summary>Adds a tank for elixirs, which used to be kept in the storage room, and finds a place for it in the laboratory.</summary>
public sealed class UpgradeUseCase_20 : BaseUpgradeUseCase
{
    const int TankLineIndex = 2;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        var laboratory = new ExpandlableAreaAdapter(save);
        var storage = new ElixirStoreAdapter(save);
        var tank = new ElixirTankAdapter(save);
        var position = laboratory.GetFreePositionInLaboratory();
        if (position == default)
        {
            Log.Info("Move all lab decoration to storage");
            MoveToStorage(save, save.LaboratoryObjectsData,
                static line => GameData.Current.ObjectInfos.CheckIsObjectIsDecoration(GetTag(line), HospitalArea.Laboratory));
            position = laboratory.GetFreePositionInLaboratory();
        }
        tank.SetPosition(position == default ? laboratory.ExpandSingleExpandableToBuy() : position);
        RecalcStoragesLevels(save, storage, tank);
        storage.UpdateObjectInSave();
        var lines = save.LaboratoryObjectsData ??= [];
        lines.Insert(Math.Min(TankLineIndex, lines.Count), tank.GetDataToSave());
        return save;
    }

    static void RecalcStoragesLevels(Save save, ElixirStoreAdapter storage, ElixirTankAdapter tank)
    {
        var sum = GetMedicineStock(save).Where(static entry => MedicineRef.FromKey(entry.Key).IsMedicineForTankElixir()).Sum(static entry => entry.Value);
        tank.level = sum <= 25 ? 1 : (int)MathF.Ceiling((sum - 15) / 10f);
        if (storage.level > 0) storage.level += 2;
    }
}
