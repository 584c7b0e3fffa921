namespace Wendmoor.Saving;

/// <summary>Thrown if a value is invalid and couldn't be loaded again. The save is abandoned, and the player is told.</summary>
public sealed class SaveErrorException : Exception
{
    public SaveErrorException(string message) : base(message)
    {
        Log.Error(message);
        BaseGameState.Display.ShowAlert(AlertType.CRITICAL_LOCAL, message);
    }
}

/// <summary>
/// Thrown if the hospital is in a state that can't be saved at the moment. The save is abandoned without telling the player, and the next one
/// tries again.
/// </summary>
public sealed class SaveImpossibleException : Exception
{
    public SaveImpossibleException(string message) : base(message) => Log.Warning(message);
}

/// <summary>Thrown when a record can't be turned into a playable hospital.</summary>
public sealed class UnreadableRecordException(string reason, Exception? cause = null) : Exception($"The record can't be played: {reason}.", cause);
