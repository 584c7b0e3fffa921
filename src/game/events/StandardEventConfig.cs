namespace Wendmoor.Events;

/// <summary>The timed economy event that changes tuned numbers for a while. None ever runs yet, so all defaults hold.</summary>
public static class StandardEventConfig
{
    public static float GetValueFromPartialEvent(StandardEventKeys key, float defaultValue) => defaultValue;

    public static bool IsPartialDataIsActiveInEvent(StandardEventKeys key) => false;
}
