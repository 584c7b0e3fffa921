namespace Wendmoor.Hospital;

/// <summary>
/// A factor by which one of the game's balance numbers is multiplied. It comes from a remote setting, a timed event, a mastery level or a
/// booster, and can change at any time.
/// </summary>
public interface IMutator
{
    float GetValue();
}
