using System.Globalization;

namespace Wendmoor.Lab;

/// <summary>
/// The storage or the tank in a scene without its building. The maternity ward uses the same stock as the hospital, so it reads and rewrites
/// the line that the hospital has saved:
/// <code>EliStore$(12,40)/North/working/null;3/41</code>
/// </summary>
public sealed class ElixirContainerModel : IElixirStorage
{
    readonly string tag;
    readonly string place;

    ElixirContainerModel(string tag, string place, int level, int amount) =>
        (this.tag, this.place, actualLvl, actualAmount) = (tag, place, level, amount);

    public int actualAmount { get; private set; }
    public int actualLvl { get; }
    public int maximumAmount => ElixirContainer.CapacityOn(actualLvl);

    public void SetActualAmount(int amount) => actualAmount = Math.Max(amount, 0);

    /// <summary>Returns the container with this tag from a hospital's record; null if the record has none.</summary>
    public static ElixirContainerModel? InitFromSave(string tag, Save save)
    {
        if (save.LaboratoryObjectsData?.Find(line => IsOf(tag, line)) is not { } found) return null;
        var parts = found[(tag.Length + 1)..].Split(';');
        var (level, amount) = (1, 0);
        if (parts.Length > 1 && !ProductionRotatable.TryReadLevel(parts[1], out level, out amount))
            Log.Warning($"{tag}: cannot read \"{parts[1]}\"; it starts at level 1.");
        // The position has no meaning in this scene, so it is written back as it was read. Only the time is removed.
        var place = parts[0].Split('/') is [var position, var rotation, var state, ..] ? $"{position}/{rotation}/{state}/null" : parts[0];
        return new ElixirContainerModel(tag, place, Math.Clamp(level, 1, ElixirContainer.MaxLevel), Math.Max(amount, 0));
    }

    /// <summary>Writes the level and the amount back into the hospital's record. A record without this container stays as it is.</summary>
    public void Save(Save save)
    {
        if (save.LaboratoryObjectsData is { } lines && lines.FindIndex(line => IsOf(tag, line)) is >= 0 and var index)
            lines[index] = $"{tag}${SaveToString()}";
    }

    public string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"{place};{actualLvl}/{actualAmount}");

    static bool IsOf(string tag, string line) => line.StartsWith(tag + AreaMapController.PARSING_SPLIT, StringComparison.Ordinal);
}
