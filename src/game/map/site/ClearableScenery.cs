namespace Wendmoor.Map;

/// <summary>A type of scenery that the player can tidy away.</summary>
public sealed class RemovableDecorationInfo : ShopRoomInfo
{
    public RemovableDecorationInfo()
    {
        Area = HospitalArea.Patio;
        roomController = RoomController.Of<RemovableDecoration>();
    }

    /// <summary>The tag of the object that appears when this one is removed; null if there is none.</summary>
    public string? spawneObjectWhenRemoved { get; init; }
}

/// <summary>The types of scenery that the player can tidy away, from <c>content/economy/site-objects.json</c>.</summary>
public sealed class ClearableScenery
{
    public required RemovableDecorationInfo[] removableScenery { get; init; }

    public static ClearableScenery Read() => Content.Read<ClearableScenery>("economy/site-objects.json");

    public RemovableDecorationInfo? FindByTag(string tag) => Array.Find(removableScenery, scenery => scenery.Tag == tag);
}
