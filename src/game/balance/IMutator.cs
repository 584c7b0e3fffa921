namespace Wendmoor.Hospital;

/// <summary>One live factor of a tuned number: a remote setting, a timed event, a mastery or a booster.</summary>
public interface IMutator
{
    float GetValue();
}
