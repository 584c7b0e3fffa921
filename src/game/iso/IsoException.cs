namespace Wendmoor.IsoEngine;

/// <summary>A part of the map was used in a way that only a mistake in our code explains.</summary>
public sealed class IsoException(string message) : Exception(message);
