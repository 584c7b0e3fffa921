namespace Wendmoor.Map;

/// <summary>A room, machine or decoration that stands on the map and can be turned.</summary>
public abstract class RotatableObject : Component;
