namespace Wendmoor.Hospital;

/// <summary>An operation outside the game succeeded.</summary>
public delegate void OnSuccess();

/// <summary>An operation outside the game ended with this.</summary>
public delegate void OnFailure(Exception exception);

/// <summary>An operation on the player's account that takes several requests.</summary>
public abstract class BaseUseCase
{
    protected OnFailure? onFailure;

    /// <summary>Whoever started it has gone away: nobody is told how it ends.</summary>
    public abstract void UnbindCallbacks();
}
