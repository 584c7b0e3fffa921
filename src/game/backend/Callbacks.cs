namespace Wendmoor.Hospital;

/// <summary>Called when an operation outside the game has succeeded.</summary>
public delegate void OnSuccess();

/// <summary>Called when an operation outside the game has failed.</summary>
public delegate void OnFailure(Exception exception);

/// <summary>An operation on the player's account that takes several requests.</summary>
public abstract class BaseUseCase
{
    protected OnFailure? onFailure;

    /// <summary>Called when whoever started the operation has gone, so that nobody is told how it ends.</summary>
    public abstract void UnbindCallbacks();
}
