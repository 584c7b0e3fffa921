namespace Wendmoor.Hospital;

/// <summary>Called when a request to a service outside the game has succeeded.</summary>
public delegate void OnSuccess();

/// <summary>Called when a request to a service outside the game has failed.</summary>
public delegate void OnFailure(Exception exception);

/// <summary>An operation on the player's account.</summary>
public abstract class BaseUseCase
{
    protected OnFailure? onFailure;

    /// <summary>Removes the callbacks, so that none of them is called when the operation ends.</summary>
    public abstract void UnbindCallbacks();
}
