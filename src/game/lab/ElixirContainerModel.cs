using System.Globalization;

namespace Wendmoor.Lab;

/// <summary>
/// Gives the maternity ward access to the hospital's storage or tank, whose building isn't loaded there. Reads and updates the building's line in
/// the hospital's save:
/// <code>EliStore$(12,40)/North/working/null;3/41</code>
/// </summary>
public sealed class ElixirContainerModel : IElixirStorage
{
    readonly string tag;
    readonly string buildingText;

    ElixirContainerModel(string tag, string buildingText, int level, int amount)
    {
        this.tag = tag;
        this.buildingText = buildingText;
        actualLvl = level;
        actualAmount = amount;
    }

    public int actualAmount { get; private set; }
    public int actualLvl { get; }
    public int maximumAmount => ElixirContainer.GetCapacity(actualLvl);

    public void SetActualAmount(int amount) => actualAmount = Math.Max(amount, 0);

    /// <summary>Returns the container with this tag from a hospital's record; null if the record has none.</summary>
    public static ElixirContainerModel? InitFromSave(string tag, Save save)
    {
        if (save.LaboratoryObjectsData?.Find(line => IsLineOf(tag, line)) is not { } buildingLine) return null;
        var parts = buildingLine[(tag.Length + 1)..].Split(';');
        var level = 1;
        var amount = 0;
        if (parts.Length > 1 && !ProductionRotatable.TryReadLevel(parts[1], out level, out amount))
            Log.Warning($"{tag}: cannot read \"{parts[1]}\"; it starts at level 1.");
        // Keep the building's position, rotation and state, so that they can be written back unchanged.
        var buildingText = parts[0].Split('/') is [var position, var rotation, var state, ..] ? $"{position}/{rotation}/{state}/null" : parts[0];
        return new ElixirContainerModel(tag, buildingText, Math.Clamp(level, 1, ElixirContainer.MaxLevel), Math.Max(amount, 0));
    }

    /// <summary>Writes the level and the amount back into the hospital's record. A record without this container stays as it is.</summary>
    public void Save(Save save)
    {
        if (save.LaboratoryObjectsData is { } lines && lines.FindIndex(line => IsLineOf(tag, line)) is >= 0 and var index)
            lines[index] = $"{tag}${SaveToString()}";
    }

    public string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"{buildingText};{actualLvl}/{actualAmount}");

    static bool IsLineOf(string tag, string line) => line.StartsWith(tag + AreaMapController.PARSING_SPLIT, StringComparison.Ordinal);
}
