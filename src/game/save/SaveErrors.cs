namespace Wendmoor.Saving;

/// <summary>Thrown for a value that a later load could not read. The save is abandoned and the player is told.</summary>
public sealed class SaveErrorException : Exception
{
    public SaveErrorException(string message) : base(message)
    {
        Log.Error(message);
        BaseGameState.Display.Alert(AlertType.CRITICAL_LOCAL, message);
    }
}

/// <summary>Thrown when the hospital can't be saved at the moment, for example while the player is carrying something. The next save tries again.</summary>
public sealed class SaveImpossibleException : Exception
{
    public SaveImpossibleException(string message) : base(message) => Log.Warning(message);
}

/// <summary>Thrown when a record can't be turned into a playable hospital. The record is left where it is, unchanged.</summary>
public sealed class UnreadableRecordException(string why, Exception? cause = null) : Exception($"The record can't be played: {why}.", cause);
