namespace Wendmoor.Hospital;

/// <summary>
/// One of the factors that determine a number for the game's balance, such as a remote setting, a timed event, a mastery or a booster. It can
/// change at any time.
/// </summary>
public interface IMutator
{
    float GetValue();
}
