using System.Globalization;

namespace Wendmoor.LiveOps;

/// <summary>A picture with words and buttons, with which a decision point may answer. The game paints it, whatever screen shows it.</summary>
/// <param name="Picture">A model's name.</param>
/// <param name="Title">A text's key; empty for a mere picture.</param>
/// <param name="Text">The same.</param>
/// <param name="Actions">What its buttons do: "vgp" buys the product of the parameter "iapProduct" and "vgp2" that of "iapProduct2", whatever
/// stands beside them; "reward" takes what the message gives; any other word only closes it.</param>
public sealed record ImageMessage(string Picture, string Title, string Text, IReadOnlyList<string> Actions, IReadOnlyDictionary<string, object?> Parameters)
{
    internal const string Reward = "reward";

    /// <summary>What can be bought from it.</summary>
    public IEnumerable<string> Products => new[] { this["iapProduct"], this["iapProduct2"] }.OfType<string>().Where(static product => product.Length > 0);

    /// <summary>By this the player's record knows it again.</summary>
    public string Name => (this["rewardCampaign"], Inner(Parameters, "eventParams")?.GetValueOrDefault("responseEngagementID") as string) switch
    {
        ({ Length: > 0 } campaign, _) => campaign,
        (_, { Length: > 0 } sent) => sent,
        _ => $"{Picture} {Title} {Text}",
    };

    /// <summary>It has something for the player, who only need take it.</summary>
    public bool IsPresent => Actions.Contains(Reward);

    public string? this[string parameter] => Convert.ToString(Parameters.GetValueOrDefault(parameter), CultureInfo.InvariantCulture);

    /// <returns>Null for a button that sells nothing.</returns>
    public string? ProductOf(string action) => Array.Find(action.Split(','), static word => word.Contains("vgp", StringComparison.Ordinal)) switch
    {
        "vgp" => this["iapProduct"],
        "vgp2" => this["iapProduct2"],
        _ => null,
    };

    /// <returns>Null for an answer without a picture.</returns>
    public static ImageMessage? Of(IReadOnlyDictionary<string, object?> answer)
    {
        if (answer.GetValueOrDefault("image") is not IReadOnlyDictionary<string, object?> image
            || image.GetValueOrDefault("url") is not string { Length: > 0 } picture)
            return null;
        var layout = Inner(image, "layout");
        var buttons = ((Inner(layout, "landscape") ?? Inner(layout, "portrait"))?.GetValueOrDefault("buttons") as object?[] ?? [])
            .OfType<IReadOnlyDictionary<string, object?>>();
        return new(picture, image.GetValueOrDefault("title") as string ?? "", image.GetValueOrDefault("text") as string ?? "",
            [.. buttons.Select(static button => Inner(button, "action")?.GetValueOrDefault("value") as string ?? "")], answer);
    }

    static IReadOnlyDictionary<string, object?>? Inner(IReadOnlyDictionary<string, object?>? of, string name) =>
        of?.GetValueOrDefault(name) as IReadOnlyDictionary<string, object?>;
}
