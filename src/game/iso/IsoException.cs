namespace Wendmoor.IsoEngine;

/// <summary>Thrown when a part of the map is used in a way that only a mistake in our code can explain.</summary>
public sealed class IsoException(string message) : Exception(message);
