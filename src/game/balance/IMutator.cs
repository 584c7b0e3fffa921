namespace Wendmoor.Hospital;

/// <summary>A factor of a tuned number that can change at any time: a remote setting, a timed event, a mastery or a booster.</summary>
public interface IMutator
{
    float GetValue();
}
