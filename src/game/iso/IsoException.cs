namespace Wendmoor.IsoEngine;

/// <summary>Thrown if the map is used incorrectly, which can only be caused by a mistake in our code.</summary>
public sealed class IsoException(string message) : Exception(message);
