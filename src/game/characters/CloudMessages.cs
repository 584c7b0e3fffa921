namespace Wendmoor.Characters;

/// <summary>
/// What can be said at one kind of moment, from content/economy/speech-clouds.json. Lines are drawn like cards: each once, and the last of
/// a round isn't the first of the next.
/// </summary>
/// <param name="key">Of the texts; their numbers from "01" on follow it.</param>
/// <param name="gifts">The numbers of the lines that come with a present.</param>
public sealed record CloudMessages(CloudsManager.MessageType messageType, string key, int messages, int[]? gifts = null)
{
    readonly List<int> freeIDs = [.. Enumerable.Range(1, messages)], usedIDs = [];

    public static CloudMessages[] Read() => Content.Read<CloudMessages[]>("economy/speech-clouds.json");

    public string KeyOf(int line) => $"{key}{line:00}";
    public bool HasGift(int line) => gifts?.Contains(line) == true;

    public int Draw(Chance chance)
    {
        var line = freeIDs[chance.Below(freeIDs.Count)];
        freeIDs.Remove(line);
        if (freeIDs.Count == 0)
        {
            freeIDs.AddRange(usedIDs);
            usedIDs.Clear();
        }
        usedIDs.Add(line);
        return line;
    }
}
