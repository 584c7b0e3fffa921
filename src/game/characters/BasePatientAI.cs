namespace Wendmoor.Characters;

/// <summary>A patient who walks about, whatever brought them here.</summary>
public abstract class BasePatientAI : Component;
