namespace Wendmoor.IsoEngine;

/// <summary>Something that the game cannot do without is missing.</summary>
public class IsoException(string message) : Exception(message);
