namespace Wendmoor.Events;

/// <summary>The seasonal events.</summary>
public enum GameEventType { Valentine, Easter, LabourDay, CancerDay }
