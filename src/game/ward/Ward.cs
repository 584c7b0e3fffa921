namespace Wendmoor.Hospital;

/// <summary>Rooms with beds, and those where nurses find out what somebody has.</summary>
sealed class Ward : Feature
{
    sealed record DiagnosticRooms(DiagnosticRoomInfo[] diagnosticRooms);

    sealed record WardRooms(HospitalRoomInfo[] wardRooms);

    public override IEnumerable<ShopRoomInfo> ForSale =>
    [
        .. Content.Read<DiagnosticRooms>("economy/diagnostic-rooms.json").diagnosticRooms,
        .. Content.Read<WardRooms>("economy/ward-rooms.json").wardRooms,
    ];
}
