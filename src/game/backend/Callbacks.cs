namespace Wendmoor.Hospital;

public delegate void OnSuccess();

public delegate void OnFailure(Exception exception);

/// <summary>An operation on the player's account.</summary>
public abstract class BaseUseCase
{
    protected OnFailure? onFailure;

    /// <summary>Removes the callbacks, so that none of them is called when the operation ends.</summary>
    public abstract void UnbindCallbacks();
}
