using System.Reflection;
using System.Text;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Damages a good record in the way that disks, interrupted writes and other people's tools do. The same seed always causes the same damage.
/// </summary>
static class RecordDamage
{
    static readonly FieldInfo[] Fields = typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public);

    /// <summary>These fields are damaged more often than the others.</summary>
    static readonly FieldInfo[] Lines = [.. Fields.Where(static field =>
        field.Name is nameof(Save.ClinicObjectsData) or nameof(Save.LaboratoryObjectsData) or nameof(Save.OtherPatients))];

    static readonly long[] Odd = [0, -1, 1, 7, 1_000_000, int.MaxValue, int.MinValue, long.MaxValue, long.MinValue];

    public static string Of(string good, int number)
    {
        var chance = new Random(number);
        if (chance.Next(4) == 0) return FlipBytes(good, chance);
        var record = SaveLoadController.FromJson(good);
        for (var i = chance.Next(1, 6); i > 0; i--)
        {
            var fields = chance.Next(3) == 0 ? Lines : Fields;
            var field = fields[chance.Next(fields.Length)];
            field.SetValue(record, Spoilt(field.GetValue(record), field.FieldType, record, chance));
        }
        return SaveLoadController.ToJson(record);
    }

    static string FlipBytes(string text, Random chance)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        for (var i = chance.Next(1, 5); i > 0; i--) bytes[chance.Next(bytes.Length)] ^= (byte)(1 << chance.Next(8));
        return Encoding.UTF8.GetString(bytes, 0, chance.Next(8) == 0 ? chance.Next(bytes.Length) : bytes.Length);
    }

    static object? Spoilt(object? value, Type type, Save record, Random chance) => value switch
    {
        bool flag => !flag,
        int => unchecked((int)Odd[chance.Next(Odd.Length)]),
        long => Odd[chance.Next(Odd.Length)],
        float => (float)(Odd[chance.Next(Odd.Length)] * Math.Pow(10, chance.Next(19))),
        string text => SpoiltText(text, record, chance),
        List<string> texts => SpoiltList(texts, text => SpoiltText(text, record, chance)!, chance),
        List<int> numbers => SpoiltList(numbers, _ => unchecked((int)Odd[chance.Next(Odd.Length)]), chance),
        List<long> numbers => SpoiltList(numbers, _ => Odd[chance.Next(Odd.Length)], chance),
        _ when type == typeof(string) => AnyText(record, chance),
        _ when type == typeof(List<string>) => new List<string> { AnyText(record, chance) },
        _ => null,
    };

    static List<T>? SpoiltList<T>(List<T> list, Func<T, T> spoil, Random chance)
    {
        List<T> spoilt = [.. list];
        if (chance.Next(10) == 0) return null;
        if (list.Count == 0) return spoilt;
        var at = chance.Next(list.Count);
        switch (chance.Next(4))
        {
            case 0: spoilt.RemoveAt(at); break;
            case 1: spoilt.Add(list[at]); break;
            case 2: spoilt.RemoveRange(at, list.Count - at); break;
            default: spoilt[at] = spoil(list[at]); break;
        }
        return spoilt;
    }

    static string? SpoiltText(string? text, Save record, Random chance)
    {
        if (string.IsNullOrEmpty(text)) return AnyText(record, chance);
        var at = chance.Next(text.Length);
        return chance.Next(7) switch
        {
            0 => null,
            1 => text[..at],
            2 => text[at..],
            3 => text.Remove(at, 1),
            4 => text.Insert(at, Odd[chance.Next(Odd.Length)].ToString(System.Globalization.CultureInfo.InvariantCulture)),
            5 => text.Insert(at, "/;?!$&(),#=%"[chance.Next(12)].ToString()),
            _ => AnyText(record, chance),
        };
    }

    /// <summary>Returns a random text from any field of the record.</summary>
    static string AnyText(Save record, Random chance)
    {
        var texts = Fields.SelectMany(field => field.GetValue(record) switch
        {
            string text => [text],
            List<string> list => list,
            _ => Array.Empty<string>().AsEnumerable(),
        }).ToArray();
        return texts.Length == 0 ? "" : texts[chance.Next(texts.Length)];
    }
}
