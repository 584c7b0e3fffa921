using System.Globalization;

namespace Wendmoor.LiveOps;

/// <summary>A picture with words and buttons, with which a decision point may answer. The game paints it, whatever screen shows it.</summary>
/// <param name="Picture">A model's name.</param>
/// <param name="Title">A text's key; empty for a mere picture.</param>
/// <param name="Text">The same.</param>
/// <param name="Actions">What its buttons do, as "vgp" for buying the product of the parameter "iapProduct".</param>
public sealed record ImageMessage(string Picture, string Title, string Text, IReadOnlyList<string> Actions, IReadOnlyDictionary<string, object?> Parameters)
{
    /// <summary>What can be bought from it.</summary>
    public IEnumerable<string> Products => new[] { this["iapProduct"], this["iapProduct2"] }.OfType<string>().Where(static product => product.Length > 0);

    public string? this[string parameter] => Convert.ToString(Parameters.GetValueOrDefault(parameter), CultureInfo.InvariantCulture);

    /// <returns>Null for an answer without a picture.</returns>
    public static ImageMessage? Of(IReadOnlyDictionary<string, object?> answer)
    {
        if (answer.GetValueOrDefault("image") is not IReadOnlyDictionary<string, object?> image
            || image.GetValueOrDefault("url") is not string { Length: > 0 } picture)
            return null;
        var buttons = (Inner(Inner(image, "layout"), "landscape")?.GetValueOrDefault("buttons") as object?[] ?? [])
            .OfType<IReadOnlyDictionary<string, object?>>();
        return new(picture, image.GetValueOrDefault("title") as string ?? "", image.GetValueOrDefault("text") as string ?? "",
            [.. buttons.Select(static button => (Inner(button, "action")?.GetValueOrDefault("value") as string ?? "").Split(',')[0])], answer);
    }

    static IReadOnlyDictionary<string, object?>? Inner(IReadOnlyDictionary<string, object?>? of, string name) =>
        of?.GetValueOrDefault(name) as IReadOnlyDictionary<string, object?>;
}
