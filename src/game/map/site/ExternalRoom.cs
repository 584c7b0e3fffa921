namespace Wendmoor.Map;

/// <summary>A building outside the walls that the player has renovated.</summary>
public abstract class ExternalRoom : Component;
