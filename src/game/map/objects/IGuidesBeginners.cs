namespace Wendmoor.Map;

/// <summary>A room that can tell beginners how to make progress with it.</summary>
public interface IGuidesBeginners
{
    /// <summary>The object to tap next, either the room itself or another one; null if there is none.</summary>
    RotatableObject? NextStep { get; }

    /// <summary>A type of object that would help and that the player can buy now; null if there is none.</summary>
    ShopRoomInfo? SuggestedType { get; }
}
