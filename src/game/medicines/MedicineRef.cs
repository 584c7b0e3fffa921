using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Medicines;

public interface IPricedItem
{
    int GetPriceInCoins(float diamondToCoinConversionRate);
}

public interface ILevelUnlockableItem
{
    int GetUnlockLevel();
}

/// <summary>Reads and writes a medicine as text in JSON.</summary>
sealed class MedicineRefJsonConverter : JsonConverter<MedicineRef>
{
    public override MedicineRef Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        MedicineRef.Get(reader.GetString() ?? "");
    public override void Write(Utf8JsonWriter writer, MedicineRef value, JsonSerializerOptions options) => writer.WriteStringValue(value.ToString());
}

/// <summary>
/// Identifies an item in the laboratory's stock, such as a medicine, an elixir, a plant or a tool. In texts it is written as "Syrop(4)", for
/// example. Its key in the stock is the number of the type times 100 plus the id.
/// </summary>
[JsonConverter(typeof(MedicineRefJsonConverter))]
public sealed class MedicineRef(MedicineType type, int id, int hintAmount = 0) : IPricedItem, ILevelUnlockableItem, IEquatable<MedicineRef>
{
    public static readonly MedicineRef invalid = new(MedicineType.BaseElixir, id: -1);

    public readonly MedicineType type = type;

    /// <summary>The index among the medicines of this type.</summary>
    public readonly int id = id;

    /// <summary>An unused number that is stored with each donated medicine. It is ignored when two references are compared.</summary>
    public readonly int hintAmount = hintAmount;

    public int Key => (int)type * 100 + id;

    public static MedicineRef FromKey(int key) => new((MedicineType)(key / 100), key % 100);

    public bool Equals(MedicineRef? other) => other is not null && other.type == type && other.id == id;
    public override bool Equals(object? other) => Equals(other as MedicineRef);
    public override int GetHashCode() => Key;
    public static bool operator ==(MedicineRef? left, MedicineRef? right) => left is null ? right is null : left.Equals(right);
    public static bool operator !=(MedicineRef? left, MedicineRef? right) => !(left == right);
    public override string ToString() => $"{type}({id})";

    /// <summary>
    /// Reads a medicine, for example from a save. If the text is invalid or there is no such medicine, this logs a warning and returns null.
    /// </summary>
    public static MedicineRef? Parse(string? text)
    {
        var medicine = ParseUnchecked(text);
        if (medicine is null)
            Log.Warning($"\"{text}\" isn't a medicine; it is left out.");
        else if (!medicine.Exists)
            Log.Warning($"There is no medicine {medicine}; it is left out.");
        else
            return medicine;
        return null;
    }

    /// <summary>Reads a medicine without checking whether it exists. Throws an exception if the text doesn't have the right format.</summary>
    public static MedicineRef Get(string text) => ParseUnchecked(text) ?? throw new FormatException($"\"{text}\" isn't a medicine.");

    public static bool IsMedicineExist(string? type, string? index) => ParseUnchecked($"{type}({index})") is { Exists: true };

    bool Exists => GameData.Current.Medicines.Find(this) is not null;

    /// <summary>
    /// Reads a medicine without checking whether it exists, so this can be called from any thread. Returns null if the text doesn't have the
    /// right format or contains an unknown type.
    /// </summary>
    // Any character is accepted in place of the closing bracket.
    internal static MedicineRef? ParseUnchecked(string? text) =>
        text is { Length: > 2 } && text[..^1].Split('(') is [var name, var number]
        && name.Length > 0 && char.IsAsciiLetter(name[0]) && Enum.TryParse<MedicineType>(name, out var type) && Enum.IsDefined(type)
        && int.TryParse(number, CultureInfo.InvariantCulture, out var id)
            ? new MedicineRef(type, id) : null;

    public MedicineDatabaseEntry Entry => GameData.Current.Medicines[this];

    /// <summary>Returns whether the medicine is kept in the elixir tank. This is false for medicines that don't exist.</summary>
    public bool IsMedicineForTankElixir() => GameData.Current.Medicines.Find(this)?.isTankStorageItem ?? false;

    public SpecialItemTarget GetSpecialItemTarget() => (type, id) switch
    {
        (MedicineType.Special, >= 0 and <= 2) => SpecialItemTarget.Storage,
        (MedicineType.Special, >= 4 and <= 6) => SpecialItemTarget.Tank,
        _ => SpecialItemTarget.None,
    };

    public int GetPriceInCoins(float diamondToCoinConversionRate) => (int)MathF.Ceiling(Entry.diamondPrice * diamondToCoinConversionRate);

    public int GetUnlockLevel() => Math.Max(Entry.minimumLevel, 1);

    /// <summary>Returns whether the medicine is unlocked. This depends on the hospital's level, even in the maternity ward.</summary>
    public bool IsUnlocked() => Game.Instance.gameState().GetHospitalLevel() >= GetUnlockLevel();
}

public readonly record struct MedicineAmount(MedicineRef medicine, int amount);

/// <summary>An amount of one kind of tool, as part of a pack.</summary>
public readonly record struct MedicineGift(int medicineID, int medicineAmount)
{
    /// <summary>Returns this gift as text, in the format used in the definitions of packs, such as "Medicine!Special(2)!3".</summary>
    public string GetMedicineCode() => $"Medicine!Special({medicineID})!{medicineAmount}";
}
