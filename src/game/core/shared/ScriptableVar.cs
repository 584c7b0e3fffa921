using System.Globalization;

namespace Wendmoor.Core;

/// <summary>A value that things share which don't know one another: one writes it, others watch it.</summary>
public class ScriptableVar<T>
{
    Action<T>? listeners;
    Func<T>? customGetter;
    T stored = default!;

    /// <summary>Telling the same value again tells nobody.</summary>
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

    /// <summary>Reads come from here instead; writes are still stored and told.</summary>
    public void SetGetter(Func<T>? customGetter) => this.customGetter = customGetter;

    /// <summary>Takes the same listener only once.</summary>
    public void AddOnValueChanged(Action<T> listener) => Listeners.Join(ref listeners, listener);

    public void RemoveOnValueChanged(Action<T> listener) => listeners -= listener;
    public void ClearListeners() => listeners = null;

    public void Invoke(T newValue) => Listeners.Tell(listeners, newValue, "a shared value's change");
}

public sealed class BoolVar : ScriptableVar<bool>;
public sealed class CharVar : ScriptableVar<char>;
public sealed class IntVar : ScriptableVar<int>;
public sealed class LongVar : ScriptableVar<long>;
public sealed class StringVar : ScriptableVar<string?>;

public sealed class FloatVar : ScriptableVar<float>
{
    /// <summary>Also takes a decimal comma; what is no number gives 0.</summary>
    public static float Read(string text) =>
        float.TryParse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
