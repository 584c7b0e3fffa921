namespace Wendmoor.Core;

public static class ListExtender
{
    public static T Random<T>(this IReadOnlyList<T> list) => list[BaseGameState.RandomNumber(0, list.Count)];

    /// <param name="seed">The position in the list, from 0 for the first element to just under 1 for the last.</param>
    public static T RandomOther<T>(this IReadOnlyList<T> list, float seed) => list[(int)(list.Count * seed)];
}

public static class SceneComponentExtensions
{
    /// <summary>Runs an action after this many seconds of game time, unless the component is disabled or destroyed first.</summary>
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
