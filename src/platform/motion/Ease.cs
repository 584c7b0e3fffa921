namespace Wendmoor.Platform;

/// <summary>The easing curves of the interface. Each begins at 0 and ends at 1.</summary>
public static class Ease
{
    public static float Linear(float t) => t;
    public static float In(float t) => t * t * t;

    /// <summary>Starts fast and slows down gently towards the end.</summary>
    public static float Out(float t) => 1 - MathF.Pow(1 - t, 3);

    public static float InOut(float t) => t * t * (3 - 2 * t);

    /// <summary>Overshoots by about a tenth, then settles.</summary>
    public static float OutBack(float t)
    {
        const float spring = 1.70158f;
        var back = t - 1;
        return 1 + (spring + 1) * back * back * back + spring * back * back;
    }
}
