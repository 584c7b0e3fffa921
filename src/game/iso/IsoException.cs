namespace Wendmoor.IsoEngine;

/// <summary>Thrown mostly after a mistake in the game's own code, such as loading a level twice.</summary>
public sealed class IsoException(string message) : Exception(message);
