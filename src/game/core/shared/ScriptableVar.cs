using System.Globalization;

namespace Wendmoor.Core;

/// <summary>A value shared between parts of the game that don't know each other: one sets it, others watch it.</summary>
public class ScriptableVar<T>
{
    Action<T>? listeners;
    Func<T>? customGetter;
    T stored = default!;

    /// <summary>Setting the same value again notifies nobody.</summary>
    public T Value
    {
        get => customGetter is null ? stored : customGetter();
        set
        {
            if (EqualityComparer<T>.Default.Equals(stored, value)) return;
            stored = value;
            Invoke(value);
        }
    }

    /// <summary>Sets a function that replaces the stored value for reading. Values that are set are still stored, and listeners are notified.</summary>
    public void SetGetter(Func<T>? customGetter) => this.customGetter = customGetter;

    /// <summary>Adds a listener. Adding the same one again has no effect.</summary>
    public void AddOnValueChanged(Action<T> listener) => Listeners.Join(ref listeners, listener);

    public void RemoveOnValueChanged(Action<T> listener) => listeners -= listener;
    public void ClearListeners() => listeners = null;

    public void Invoke(T newValue) => Listeners.Tell(listeners, newValue, "a change of a shared value");
}

public sealed class BoolVar : ScriptableVar<bool>;
public sealed class CharVar : ScriptableVar<char>;
public sealed class IntVar : ScriptableVar<int>;
public sealed class LongVar : ScriptableVar<long>;
public sealed class StringVar : ScriptableVar<string?>;

public sealed class FloatVar : ScriptableVar<float>
{
    /// <summary>Reads a number. A decimal comma is also accepted, and anything that isn't a number returns 0.</summary>
    public static float Read(string text) =>
        float.TryParse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
