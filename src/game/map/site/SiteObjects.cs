namespace Wendmoor.Map;

/// <summary>A piece of scenery that the player tidies up.</summary>
public sealed class RemovableDecorationInfo : ShopRoomInfo
{
    public RemovableDecorationInfo() => (Area, roomController) = (HospitalArea.Patio, RoomController.Of<RemovableDecoration>());

    /// <summary>The tag of what stands there afterwards.</summary>
    public string? spawneObjectWhenRemoved { get; init; }
}

/// <summary>What the game puts on the site and the player clears away: <c>content/economy/site-objects.json</c>.</summary>
public sealed class SiteObjects
{
    public required RemovableDecorationInfo[] removableScenery { get; init; }

    public static SiteObjects Read() => Content.Read<SiteObjects>("economy/site-objects.json");

    public RemovableDecorationInfo? Of(string tag) => Array.Find(removableScenery, scenery => scenery.Tag == tag);
}
