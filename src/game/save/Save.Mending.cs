using System.Reflection;
using System.Text.Json;

namespace Wendmoor.Hospital;

public sealed partial class Save
{
    static readonly FieldInfo[] Fields = typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public);

    /// <summary>
    /// Creates a record from all fields that are valid. If the level is missing or invalid, it stays 0, and the hospital can't be loaded.
    /// </summary>
    internal static Save FromJson(JsonElement record, JsonSerializerOptions options)
    {
        var save = new Save { Level = 0 };
        if (record.ValueKind != JsonValueKind.Object) throw new UnreadableRecordException("it isn't an object");
        foreach (var field in Fields)
        {
            if (!record.TryGetProperty(field.Name, out var value)) continue;
            try { field.SetValue(save, value.Deserialize(field.FieldType, options)); }
            catch (JsonException exception) { Log.Warning($"The record's {field.Name} cannot be read and gets its default value: {exception.Message}"); }
        }
        return save;
    }

    /// <summary>Copies all fields of another record. Lists are shared, not copied.</summary>
    internal void CopyFrom(Save other)
    {
        if (other == this) return;
        foreach (var field in Fields) field.SetValue(this, field.GetValue(other));
    }

    /// <summary>
    /// Repairs values that the game can't handle or couldn't save again: missing values, null entries in lists, numbers that are infinite or NaN,
    /// and a missing save time. Texts are checked by the code that reads them.
    /// </summary>
    public Save Repair()
    {
        var defaults = new Save();
        foreach (var field in Fields)
            switch (field.GetValue(this))
            {
                case null when field.GetValue(defaults) is { } defaultValue: field.SetValue(this, defaultValue); break;
                case float number when !float.IsFinite(number): field.SetValue(this, 0f); break;
                case List<string?> texts: texts.RemoveAll(static text => text is null); break;
            }
        // Old records store the time of the save only as text.
        if (saveDateTime < 1) saveDateTime = Core.ServerTime.UnixTime(GetSaveTime(), addOffset: 0);
        return this;
    }
}
