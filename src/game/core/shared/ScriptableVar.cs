using System.Globalization;

namespace Wendmoor.Core;

/// <summary>A variable that notifies its listeners when it is set to a different value.</summary>
public class ScriptableVar<T>
{
    Action<T>? listeners;
    Func<T>? customGetter;
    T storedValue = default!;

    public T Value
    {
        get => customGetter is null ? storedValue : customGetter();
        set
        {
            if (EqualityComparer<T>.Default.Equals(storedValue, value)) return;
            storedValue = value;
            Invoke(value);
        }
    }

    /// <summary>Sets a function that supplies the value each time it is read. If the function is null, the stored value is used again.</summary>
    public void SetGetter(Func<T>? customGetter) => this.customGetter = customGetter;

    /// <summary>Adds a listener. Adding the same one again has no effect.</summary>
    public void AddOnValueChanged(Action<T> listener) => Listeners.AddOnce(ref listeners, listener);

    public void RemoveOnValueChanged(Action<T> listener) => listeners -= listener;
    public void ClearListeners() => listeners = null;

    public void Invoke(T newValue) => Listeners.Notify(listeners, newValue, "a change of a shared value");
}

public sealed class BoolVar : ScriptableVar<bool>;
public sealed class CharVar : ScriptableVar<char>;
public sealed class IntVar : ScriptableVar<int>;
public sealed class LongVar : ScriptableVar<long>;
public sealed class StringVar : ScriptableVar<string?>;

public sealed class FloatVar : ScriptableVar<float>
{
    /// <summary>Reads a number, which may contain a decimal comma. Returns 0 if the text isn't a number.</summary>
    public static float Read(string text) =>
        float.TryParse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
