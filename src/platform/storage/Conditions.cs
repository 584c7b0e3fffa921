using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Amazon.DynamoDBv2.Model;

namespace Wendmoor.Platform.Storage;

using Condition = Amazon.DynamoDBv2.Model.Condition;
using Item = Dictionary<string, AttributeValue>;

/// <summary>
/// Parses and applies the cloud database's expressions, as far as the embedded tables support them. A condition compares an attribute with a
/// value, or tests whether it is missing. Conditions can be joined by AND, and two of them by OR in brackets. Updates have the form
/// "SET a = :x, ... REMOVE b, ...".
/// </summary>
static partial class Conditions
{
    [GeneratedRegex(@"^\s*(\S+)\s*(=|<>|<=|>=|<|>)\s*(:\w+)\s*$")] private static partial Regex ComparisonPattern();
    [GeneratedRegex(@"^\s*attribute_not_exists\s*\(\s*(\S+?)\s*\)\s*$")] private static partial Regex MissingPattern();
    [GeneratedRegex(@"^\s*\((.+) OR (.+)\)\s*$")] private static partial Regex EitherPattern();
    [GeneratedRegex(@"^\s*(?:SET\s+(?<set>.+?))?\s*(?:REMOVE\s+(?<remove>.+?))?\s*$")] private static partial Regex UpdatePattern();

    /// <param name="Expected">The value to compare with; null if the attribute must be missing.</param>
    /// <param name="Alternative">Another condition. It is enough if one of the two is met.</param>
    public sealed record AttributeCondition(string AttributeName, string Operator, AttributeValue? Expected, AttributeCondition? Alternative = null)
    {
        public bool IsMet(Item item)
        {
            if (Alternative?.IsMet(item) == true) return true;
            if (Expected is null) return !item.ContainsKey(AttributeName);
            if (!item.TryGetValue(AttributeName, out var present) || Compare(present, Expected) is not { } order) return Operator == "<>";
            return Operator switch
            {
                "=" => order == 0,
                "<>" => order != 0,
                "<" => order < 0,
                "<=" => order <= 0,
                ">" => order > 0,
                _ => order >= 0,
            };
        }
    }

    public static AttributeCondition[] Parse(string? text, Dictionary<string, string>? names, Item? values) =>
        string.IsNullOrWhiteSpace(text) ? [] : [.. text.Split(" AND ").Select(part => ParseCondition(part, names, values))];

    static AttributeCondition ParseCondition(string part, Dictionary<string, string>? names, Item? values)
    {
        if (EitherPattern().Match(part) is { Success: true } either)
            return ParseCondition(either.Groups[1].Value, names, values) with { Alternative = ParseCondition(either.Groups[2].Value, names, values) };
        if (MissingPattern().Match(part) is { Success: true } missing) return new AttributeCondition(ResolveName(missing.Groups[1].Value, names), Operator: "", Expected: null);
        var match = ComparisonPattern().Match(part);
        if (!match.Success) throw new NotSupportedException("The embedded tables don't support this condition: " + part);
        return new AttributeCondition(ResolveName(match.Groups[1].Value, names), match.Groups[2].Value, values![match.Groups[3].Value]);
    }

    /// <summary>Parses conditions in the cloud database's older form, which its client library still uses for some queries.</summary>
    public static AttributeCondition[] Parse(Dictionary<string, Condition> keys) => [.. keys.Select(key =>
        key.Value.ComparisonOperator.Value == "EQ"
            ? new AttributeCondition(key.Key, "=", key.Value.AttributeValueList[0])
            : throw new NotSupportedException("The embedded tables don't support this condition: " + key.Value.ComparisonOperator))];

    public static void ApplyUpdate(UpdateItemRequest request, Item item)
    {
        if (request.AttributeUpdates is { Count: > 0 }) throw new NotSupportedException("The embedded tables don't support the older form of updates.");
        if (request.UpdateExpression is null) return;
        var match = UpdatePattern().Match(request.UpdateExpression);
        if (!match.Success) throw new NotSupportedException("The embedded tables don't support this update: " + request.UpdateExpression);
        foreach (var part in SplitParts(match.Groups["set"]))
        {
            var sides = part.Split('=', 2, StringSplitOptions.TrimEntries);
            item[ResolveName(sides[0], request.ExpressionAttributeNames)] = request.ExpressionAttributeValues[sides[1]];
        }
        foreach (var part in SplitParts(match.Groups["remove"])) item.Remove(ResolveName(part, request.ExpressionAttributeNames));

        static string[] SplitParts(Group group) => group.Success ? group.Value.Split(',', StringSplitOptions.TrimEntries) : [];
    }

    static string ResolveName(string text, Dictionary<string, string>? names) => text[0] == '#' ? names![text] : text;

    /// <summary>Compares two strings, two numbers or two booleans. Returns null for anything else.</summary>
    public static int? Compare(AttributeValue a, AttributeValue b)
    {
        // Text is ordered by its bytes, as in the cloud database.
        if (a.S is not null && b.S is not null) return Encoding.UTF8.GetBytes(a.S).AsSpan().SequenceCompareTo(Encoding.UTF8.GetBytes(b.S));
        if (a.N is not null && b.N is not null) return ParseNumber(a).CompareTo(ParseNumber(b));
        if (a.BOOL is not null && b.BOOL is not null) return a.BOOL.Value.CompareTo(b.BOOL.Value);
        return null;

        static double ParseNumber(AttributeValue value) => double.Parse(value.N, NumberStyles.Float, CultureInfo.InvariantCulture);
    }
}
