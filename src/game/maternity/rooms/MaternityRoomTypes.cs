namespace Wendmoor.Maternity;

/// <summary>
/// The types of rooms in the ward: five pairs of a waiting room and a labour room, and the room for the blood test. They are defined in
/// <c>content/economy/maternity-rooms.json</c>.
/// </summary>
public sealed record MaternityRoomTypes(MaternityWaitingRoomInfo[] waitingRooms, MaternityLabourRoomInfo[] labourRooms, MaternityBloodTestRoomInfo bloodTest)
{
    const string File = "economy/maternity-rooms.json";

    /// <summary>Reads the types of rooms, and links each waiting room with the labour room of the same colour.</summary>
    public static MaternityRoomTypes Read()
    {
        var rooms = Content.Read<MaternityRoomTypes>(File);
        foreach (var room in rooms.waitingRooms)
        {
            var labour = Array.Find(rooms.labourRooms, labour => labour.roomColor == room.roomColor)
                ?? throw new InvalidDataException($"content/{File}: \"{room.Tag}\" has no labour room of its colour.");
            room.depeningRoom = labour;
            labour.WaitingRoom = room.Tag;
        }
        return rooms;
    }
}

/// <summary>A type of waiting room. Each waiting room has one bed for a mother.</summary>
public sealed class MaternityWaitingRoomInfo : ShopRoomInfo
{
    public MaternityWaitingRoomInfo()
    {
        dummyType = BuildDummyType.MaternityWaitingRoom;
        Area = HospitalArea.MaternityWardClinic;
        DrawerArea = HospitalAreaInDrawer.MaternityClinic;
        roomController = RoomController.Of<MaternityWaitingRoom>();
    }
}

/// <summary>A type of labour room. It belongs to the waiting room of the same colour.</summary>
public sealed class MaternityLabourRoomInfo : ShopRoomInfo
{
    public MaternityLabourRoomInfo()
    {
        dummyType = BuildDummyType.MaternityLabourRoom;
        Area = HospitalArea.MaternityWardClinic;
        DrawerArea = HospitalAreaInDrawer.MaternityClinic;
        roomController = RoomController.Of<MaternityLabourRoom>();
    }

    /// <summary>The tag of the waiting room of the same colour.</summary>
    public string WaitingRoom { get; internal set; } = "";

    public override string? MissingBuildingTextKey => BaseGameState.BuildedObjects.GetValueOrDefault(WaitingRoom) > 0 ? null : "MATERNITY_WAITING_ROOM_REQUIRED";
}

/// <summary>The type of the room for the blood test. Every ward has this room, and it can't be bought.</summary>
public sealed class MaternityBloodTestRoomInfo : ShopRoomInfo
{
    public MaternityBloodTestRoomInfo()
    {
        dummyType = BuildDummyType.BloodDiagnosticRoom;
        Area = HospitalArea.MaternityWardClinic;
        roomController = RoomController.Of<MaternityBloodTestRoom>();
    }

    /// <summary>The key of the text that explains the test.</summary>
    public string BloodTestRoomDecription { get; init; } = "";

    public override Action<InfoPopUp> InfoPage => page => BloodTestInfoPage.Fill(page, this);
}
