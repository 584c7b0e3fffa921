using System.Reflection;
using System.Text;

namespace Wendmoor.DevTools.Saves;

/// <summary>Damages a good record as a faulty disk, an interrupted write or another program might. The same seed always causes the same damage.</summary>
static class RecordDamage
{
    static readonly FieldInfo[] Fields = typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public);

    static readonly FieldInfo[] PreferredFields = [.. Fields.Where(static field =>
        field.Name is nameof(Save.ClinicObjectsData) or nameof(Save.LaboratoryObjectsData) or nameof(Save.OtherPatients))];

    static readonly long[] ExtremeNumbers = [0, -1, 1, 7, 1_000_000, int.MaxValue, int.MinValue, long.MaxValue, long.MinValue];

    public static string DamageRecord(string undamagedRecord, int seed)
    {
        var random = new Random(seed);
        if (random.Next(4) == 0) return FlipBytes(undamagedRecord, random);
        var record = SaveLoadController.FromJson(undamagedRecord);
        for (var i = random.Next(1, 6); i > 0; i--)
        {
            var fields = random.Next(3) == 0 ? PreferredFields : Fields;
            var field = fields[random.Next(fields.Length)];
            field.SetValue(record, Corrupt(field.GetValue(record), field.FieldType, record, random));
        }
        return SaveLoadController.ToJson(record);
    }

    static string FlipBytes(string text, Random random)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        for (var i = random.Next(1, 5); i > 0; i--) bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(8));
        return Encoding.UTF8.GetString(bytes, 0, random.Next(8) == 0 ? random.Next(bytes.Length) : bytes.Length);
    }

    static object? Corrupt(object? value, Type type, Save record, Random random) => value switch
    {
        bool flag => !flag,
        int => unchecked((int)ExtremeNumbers[random.Next(ExtremeNumbers.Length)]),
        long => ExtremeNumbers[random.Next(ExtremeNumbers.Length)],
        float => (float)(ExtremeNumbers[random.Next(ExtremeNumbers.Length)] * Math.Pow(10, random.Next(19))),
        string text => CorruptText(text, record, random),
        List<string> texts => CorruptList(texts, text => CorruptText(text, record, random)!, random),
        List<int> numbers => CorruptList(numbers, _ => unchecked((int)ExtremeNumbers[random.Next(ExtremeNumbers.Length)]), random),
        List<long> numbers => CorruptList(numbers, _ => ExtremeNumbers[random.Next(ExtremeNumbers.Length)], random),
        _ when type == typeof(string) => PickText(record, random),
        _ when type == typeof(List<string>) => new List<string> { PickText(record, random) },
        _ => null,
    };

    static List<T>? CorruptList<T>(List<T> list, Func<T, T> corruptItem, Random random)
    {
        List<T> corrupted = [.. list];
        if (random.Next(10) == 0) return null;
        if (list.Count == 0) return corrupted;
        var at = random.Next(list.Count);
        switch (random.Next(4))
        {
            case 0: corrupted.RemoveAt(at); break;
            case 1: corrupted.Add(list[at]); break;
            case 2: corrupted.RemoveRange(at, list.Count - at); break;
            default: corrupted[at] = corruptItem(list[at]); break;
        }
        return corrupted;
    }

    static string? CorruptText(string? text, Save record, Random random)
    {
        if (string.IsNullOrEmpty(text)) return PickText(record, random);
        var at = random.Next(text.Length);
        return random.Next(7) switch
        {
            0 => null,
            1 => text[..at],
            2 => text[at..],
            3 => text.Remove(at, 1),
            4 => text.Insert(at, ExtremeNumbers[random.Next(ExtremeNumbers.Length)].ToString(System.Globalization.CultureInfo.InvariantCulture)),
            5 => text.Insert(at, "/;?!$&(),#=%"[random.Next(12)].ToString()),
            _ => PickText(record, random),
        };
    }

    static string PickText(Save record, Random random)
    {
        var texts = Fields.SelectMany(field => field.GetValue(record) switch
        {
            string text => [text],
            List<string> list => list,
            _ => Array.Empty<string>().AsEnumerable(),
        }).ToArray();
        return texts.Length == 0 ? "" : texts[random.Next(texts.Length)];
    }
}
