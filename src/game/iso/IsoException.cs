namespace Wendmoor.IsoEngine;

/// <summary>Usually thrown because of a mistake in the game's own code, such as loading a level twice.</summary>
public sealed class IsoException(string message) : Exception(message);
