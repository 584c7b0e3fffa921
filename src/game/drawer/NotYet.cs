namespace Wendmoor.Drawer;

/// <summary>Types that can be built and have nothing to do yet.</summary>
public static class NotYet
{
    public static string? WaitsFor(BaseRoomInfo info) => info.WaitsFor;
}
