using System.Globalization;

namespace Wendmoor.LiveOps;

/// <summary>A message from the decision service, with a picture, text and buttons.</summary>
/// <param name="Picture">The name of a model.</param>
/// <param name="Title">The key of a text, or empty.</param>
/// <param name="Text">The key of a text, or empty.</param>
/// <param name="Actions">What each button does. "vgp" buys the product named by the parameter "iapProduct", and "vgp2" the one named by
/// "iapProduct2". Either may be part of a comma-separated list. "reward" takes the message's reward. Anything else only closes the message.</param>
public sealed record ImageMessage(string Picture, string Title, string Text, IReadOnlyList<string> Actions, IReadOnlyDictionary<string, object?> Parameters)
{
    internal const string RewardAction = "reward";

    public IEnumerable<string> Products => new[] { this["iapProduct"], this["iapProduct2"] }.OfType<string>().Where(static product => product.Length > 0);

    /// <summary>The name that is saved to remember that the player has seen the message or taken its present.</summary>
    public string Name => (this["rewardCampaign"], GetObject(Parameters, "eventParams")?.GetValueOrDefault("responseEngagementID") as string) switch
    {
        ({ Length: > 0 } campaign, _) => campaign,
        (_, { Length: > 0 } engagementID) => engagementID,
        _ => $"{Picture} {Title} {Text}",
    };

    public bool HasPresent => Actions.Contains(RewardAction);

    public string? this[string parameter] => Convert.ToString(Parameters.GetValueOrDefault(parameter), CultureInfo.InvariantCulture);

    /// <returns>The product that the button sells, or null if it doesn't sell anything.</returns>
    public string? GetProduct(string action) => Array.Find(action.Split(','), static word => word.Contains("vgp", StringComparison.Ordinal)) switch
    {
        "vgp" => this["iapProduct"],
        "vgp2" => this["iapProduct2"],
        _ => null,
    };

    /// <returns>The message; null if the answer contains no picture.</returns>
    public static ImageMessage? Parse(IReadOnlyDictionary<string, object?> response)
    {
        if (response.GetValueOrDefault("image") is not IReadOnlyDictionary<string, object?> image
            || image.GetValueOrDefault("url") is not string { Length: > 0 } picture)
            return null;
        var layout = GetObject(image, "layout");
        var buttons = ((GetObject(layout, "landscape") ?? GetObject(layout, "portrait"))?.GetValueOrDefault("buttons") as object?[] ?? [])
            .OfType<IReadOnlyDictionary<string, object?>>();
        return new(picture, image.GetValueOrDefault("title") as string ?? "", image.GetValueOrDefault("text") as string ?? "",
            [.. buttons.Select(static button => GetObject(button, "action")?.GetValueOrDefault("value") as string ?? "")], response);
    }

    static IReadOnlyDictionary<string, object?>? GetObject(IReadOnlyDictionary<string, object?>? parent, string name) =>
        parent?.GetValueOrDefault(name) as IReadOnlyDictionary<string, object?>;
}
