using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using Amazon.DynamoDBv2.Model;

namespace Wendmoor.Platform.Storage;

using Item = Dictionary<string, AttributeValue>;

/// <summary>
/// Converts items to and from the cloud database's typed JSON, such as <c>{"Level":{"N":"5"}}</c>. The data file stores them in this form.
/// </summary>
static class ItemJson
{
    static readonly JsonWriterOptions WriterOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static byte[] Write(Item item)
    {
        using var buffer = new MemoryStream();
        using (var writer = new Utf8JsonWriter(buffer, WriterOptions)) WriteMap(writer, item);
        return buffer.ToArray();
    }

    /// <param name="item">Null if the bytes aren't a valid item. In that case, the reason says what is wrong.</param>
    public static bool TryRead(byte[] body, out Item? item, out string reason)
    {
        try
        {
            using var document = JsonDocument.Parse(body);
            item = ReadMap(document.RootElement);
            reason = "";
            return true;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            item = null;
            reason = exception.Message;
            return false;
        }
    }

    static void WriteMap(Utf8JsonWriter writer, Item map)
    {
        writer.WriteStartObject();
        foreach (var (name, value) in map)
        {
            writer.WritePropertyName(name);
            WriteValue(writer, value);
        }
        writer.WriteEndObject();
    }

    static void WriteValue(Utf8JsonWriter writer, AttributeValue value)
    {
        writer.WriteStartObject();
        if (value.S is not null) writer.WriteString("S", value.S);
        else if (value.N is not null) writer.WriteString("N", EnsureValidNumber(value.N));
        else if (value.BOOL is not null) writer.WriteBoolean("BOOL", value.BOOL.Value);
        else if (value.NULL == true) writer.WriteBoolean("NULL", true);
        else if (value.M is not null)
        {
            writer.WritePropertyName("M");
            WriteMap(writer, value.M);
        }
        else if (value.L is not null)
        {
            writer.WriteStartArray("L");
            foreach (var part in value.L) WriteValue(writer, part);
            writer.WriteEndArray();
        }
        else throw new NotSupportedException("The embedded tables can't store attributes of this type.");
        writer.WriteEndObject();
    }

    static Item ReadMap(JsonElement element)
    {
        var map = new Item();
        foreach (var part in element.EnumerateObject()) map[part.Name] = ReadValue(part.Value);
        return map;
    }

    static AttributeValue ReadValue(JsonElement element)
    {
        var part = element.EnumerateObject().Single();
        return part.Name switch
        {
            "S" => new AttributeValue { S = part.Value.GetString() },
            "N" => new AttributeValue { N = part.Value.GetString() },
            "BOOL" => new AttributeValue { BOOL = part.Value.GetBoolean() },
            "NULL" => new AttributeValue { NULL = true },
            "M" => new AttributeValue { M = ReadMap(part.Value) },
            "L" => new AttributeValue { L = [.. part.Value.EnumerateArray().Select(ReadValue)] },
            _ => throw new JsonException("Unknown attribute type " + part.Name),
        };
    }

    /// <summary>Returns the number unchanged, or throws if the cloud database would reject it because it is too large or isn't a finite number.</summary>
    static string EnsureValidNumber(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && Math.Abs(number) < 1e126
            ? text
            : throw EmbeddedTables.CreateValidationError("The parameter cannot be converted to a numeric value: " + text);
}
