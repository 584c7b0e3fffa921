using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>One step in converting an old record to the current format. Also contains adapters for parts of the record.</summary>
public abstract partial class BaseUpgradeUseCase : IUpgradeUseCase
{
    public abstract Save Upgrade(Save save, bool visitingPurpose);

    public abstract class BaseAdapter(Save save)
    {
        protected readonly Save save = save;
    }

    /// <summary>
    /// The saved line that describes a building for elixirs or medicines, such as "EliTank$(54,50)/South/working/null;2/10". In a new hospital,
    /// it ends with "working".
    /// </summary>
    public abstract class StoreAdapter(Save save, string tag) : BaseAdapter(save)
    {
        public string Tag => tag;
        public string state = "working", rotation = "South";
        public int positionX, positionY, level, capacity;

        public string GetDataToSave() =>
            string.Create(CultureInfo.InvariantCulture, $"{Tag}$({positionX},{positionY})/{rotation}/{state}/null;{level}/{capacity}");
    }

    /// <summary>Reads and rewrites the storage room's saved line. If the line is missing or comes from a new hospital, the record isn't changed.</summary>
    public sealed class ElixirStoreAdapter : StoreAdapter
    {
        public ElixirStoreAdapter(Save save) : base(save, "EliStore")
        {
            if (LineIndex < 0 || save.LaboratoryObjectsData![LineIndex].Split('/') is not { Length: >= 5 } parts) return;
            (positionX, positionY) = Vector2i.Parse(parts[0].Split('$')[1]);
            rotation = parts[1];
            state = parts[2];
            level = int.Parse(parts[3].Split(';')[1], CultureInfo.InvariantCulture);
            capacity = int.Parse(parts[4], CultureInfo.InvariantCulture);
        }

        int LineIndex => save.LaboratoryObjectsData?.FindIndex(one => one.Contains(Tag, StringComparison.Ordinal)) ?? -1;

        public void UpdateObjectInSave()
        {
            if (level > 0 && LineIndex is >= 0 and var line) save.LaboratoryObjectsData![line] = GetDataToSave();
        }
    }

    /// <summary>Creates the saved line of a new elixir tank.</summary>
    public sealed class ElixirTankAdapter : StoreAdapter
    {
        public ElixirTankAdapter(Save save) : base(save, "EliTank") => (level, capacity) = (1, 10);

        public void SetPosition(System.Numerics.Vector2 point) => (positionX, positionY) = ((int)point.X, (int)point.Y);
    }
}
