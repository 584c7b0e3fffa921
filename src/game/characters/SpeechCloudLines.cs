namespace Wendmoor.Characters;

/// <summary>The lines that people can say for one message type. They are used in random order, but never the same one twice in a row.</summary>
/// <param name="key">The prefix of the text keys of these lines. In each key, it is followed by the line's two-digit number.</param>
/// <param name="gifts">The numbers of the lines that come with a present.</param>
public sealed record SpeechCloudLines(CloudsManager.MessageType messageType, string key, int messages, int[]? gifts = null)
{
    readonly List<int> freeIDs = [.. Enumerable.Range(1, messages)], usedIDs = [];

    public static SpeechCloudLines[] Read() => Content.Read<SpeechCloudLines[]>("economy/speech-clouds.json");

    public string GetTextKey(int line) => $"{key}{line:00}";
    public bool HasGift(int line) => gifts?.Contains(line) == true;

    public int PickLineNumber(RandomGenerator random)
    {
        var line = freeIDs[random.Below(freeIDs.Count)];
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
