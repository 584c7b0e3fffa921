using System.Reflection;
using System.Text.Json;

namespace Wendmoor.Hospital;

public sealed partial class Save
{
    static readonly FieldInfo[] Fields = typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public);

    /// <summary>Takes over each field that can be read. Without its level a hospital can't be played.</summary>
    internal static Save Read(JsonElement record, JsonSerializerOptions options)
    {
        var save = new Save { Level = 0 };
        if (record.ValueKind != JsonValueKind.Object) throw new UnreadableRecordException("it is no object");
        foreach (var field in Fields)
        {
            if (!record.TryGetProperty(field.Name, out var value)) continue;
            try { field.SetValue(save, value.Deserialize(field.FieldType, options)); }
            catch (JsonException problem) { Log.Warning($"The record's {field.Name} cannot be read and is new: {problem.Message}"); }
        }
        return save;
    }

    /// <summary>Becomes equal to another record, whose lists it then shares.</summary>
    internal void TakeOver(Save other)
    {
        if (other == this) return;
        foreach (var field in Fields) field.SetValue(this, field.GetValue(other));
    }

    /// <summary>
    /// Puts right what no owner of a field expects and what could not be written again: lists that are missing or have gaps, and numbers
    /// that are none, and when it was saved. What a text means is its reader's business.
    /// </summary>
    public Save Mend()
    {
        var fresh = new Save();
        foreach (var field in Fields)
            switch (field.GetValue(this))
            {
                case null when field.GetValue(fresh) is { } first: field.SetValue(this, first); break;
                case float number when !float.IsFinite(number): field.SetValue(this, 0f); break;
                case List<string?> texts: texts.RemoveAll(static text => text is null); break;
            }
        // Old records tell it only as a text.
        if (saveDateTime < 1) saveDateTime = Core.ServerTime.UnixTime(GetSaveTime(), 0);
        return this;
    }
}
