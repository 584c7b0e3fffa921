namespace Wendmoor.Map;

/// <summary>A fixed object of the map that answers a tap.</summary>
public abstract class SuperObject : Component;
