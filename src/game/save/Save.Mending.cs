using System.Reflection;

namespace Wendmoor.Hospital;

public sealed partial class Save
{
    static readonly FieldInfo[] Fields = typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public);

    /// <summary>
    /// Puts right what no owner of a field expects and what could not be written again: lists that are missing or have gaps, and numbers
    /// that are none. What a text means is its reader's business.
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
        return this;
    }
}
