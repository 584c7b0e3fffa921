namespace Wendmoor.Core;

public static class ListExtender
{
    public static T Random<T>(this IReadOnlyList<T> list) => list[BaseGameState.RandomNumber(0, list.Count)];

    /// <param name="seed">Selects the element: 0 is the first one, 0.5 the one in the middle of the list. Must be less than 1.</param>
    public static T RandomOther<T>(this IReadOnlyList<T> list, float seed) => list[(int)(list.Count * seed)];
}

public static class SceneComponentExtensions
{
    /// <summary>Runs an action after this many seconds of game time, unless the component has been destroyed or switched off by then.</summary>
    public static Routine InvokeDelayed(this Component owner, Action action, float delay)
    {
        return owner.StartRoutine(Wait());

        IEnumerator<float> Wait()
        {
            yield return Routines.Seconds(delay);
            action();
        }
    }
}
