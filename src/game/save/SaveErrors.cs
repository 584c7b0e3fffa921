namespace Wendmoor.Saving;

/// <summary>A value that a later load could not read: the save is given up and the player reads so.</summary>
public sealed class SaveErrorException : Exception
{
    public SaveErrorException(string message) : base(message)
    {
        Log.Error(message);
        BaseGameState.Display.Alert(AlertType.CRITICAL_LOCAL, message);
    }
}

/// <summary>The hospital can't be saved at this moment, as while something hangs in the player's hand. The next save tries again.</summary>
public sealed class SaveImpossibleException : Exception
{
    public SaveImpossibleException(string message) : base(message) => Log.Warning(message);
}

/// <summary>Nothing playable can be made of a record. It stays as it is, wherever it lies.</summary>
public sealed class UnreadableRecordException(string why, Exception? cause = null) : Exception($"The record can't be played: {why}.", cause);
