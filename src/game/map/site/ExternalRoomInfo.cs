namespace Wendmoor.Map;

public enum ExternalRoomType { VIPRoom = 0, PlayRoom = 1, Epidemy = 2, BubbleBoy = 3, NurseRoom = 4, MaternityWard = 5 }

/// <summary>The data about a building outside the hospital's walls, from <c>content/economy/external-rooms.json</c>.</summary>
public sealed record ExternalRoomInfo(
    ExternalRoomType ExternalRoomType, string roomName, int UnlockLvl, int RenovatingTimeSeconds, ResourceType costResource, int RenovationCost,
    int ExpRecived, string buildingTag, string ShopDescription)
{
    sealed record ExternalRoomsFile(ExternalRoomInfo[] externalRooms);

    static readonly PerRun<ExternalRoomInfo[]> all = new(static () => Content.Read<ExternalRoomsFile>("economy/external-rooms.json").externalRooms);

    public static ExternalRoomInfo Of(ExternalRoomType type) => Array.Find(all.Value, info => info.ExternalRoomType == type)
        ?? throw new InvalidDataException($"content/economy/external-rooms.json has no {type}.");
}
