namespace Wendmoor.Events;

public enum GameEventType { Valentine, Easter, LabourDay, CancerDay }
