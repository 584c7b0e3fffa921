namespace Wendmoor.Hospital;

/// <summary>
/// A colour for floors. A coin colour has a <see cref="ShopRoomInfo.cost"/> above 0, but what it costs follows from how many
/// are owned (<see cref="AlgorithmHolder"/>).
/// </summary>
public class CanInfo : ShopRoomInfo
{
    public CanInfo() => (dummyType, Area, DrawerArea, SubTabNumber) = (BuildDummyType.Can, HospitalArea.Clinic, HospitalAreaInDrawer.Laboratory, 1);

    public override string? WaitsFor => "WAITS_FOR/PAINTERS";

    /// <summary>How the floor's hue, saturation, brightness and opacity change.</summary>
    public float[] canColor { get; init; } = [0, 0, 0, 0];

    /// <summary>Every hospital has it.</summary>
    public bool freeFromStart { get; init; }
}
