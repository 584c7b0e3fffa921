using System.Globalization;

namespace Wendmoor.SimpleUI;

/// <summary>A progress bar that also shows numbers, such as "30/100", or the time that is left.</summary>
public sealed class ProgressBarController(string name, SceneObject? parent = null, ButtonColours? colours = null) : ProgressBar(name, parent, colours)
{
    bool showNumbers = true;

    public float actualValue { get; private set; } = 50;
    public float MaxValue { get; private set; } = 100;

    /// <summary>Whether to show the time that is left instead of numbers.</summary>
    public bool convertToTime { get; set { field = value; Refresh(); } }

    public float Progress => Value;

    public void SetValue(float value)
    {
        actualValue = value;
        Refresh();
    }

    public void AddValue(float value) => SetValue(actualValue + value);

    public void SetMaxValue(float newMaxValue)
    {
        MaxValue = newMaxValue;
        Refresh();
    }

    public void SetTextEnabled(bool value)
    {
        showNumbers = value;
        Refresh();
    }

    void Refresh()
    {
        Value = MaxValue > 0 ? actualValue / MaxValue : 1;
        Text = !showNumbers ? "" : convertToTime ? UIController.GetFormattedTime((int)MaxValue - (int)actualValue)
            : string.Create(CultureInfo.InvariantCulture, $"{(int)actualValue}/{MaxValue}");
    }
}

/// <summary>Shows the progress towards a goal, such as "3 / 10".</summary>
public sealed class SimpleProgressBarController(string name, SceneObject? parent = null, ButtonColours? colours = null) : ProgressBar(name, parent, colours)
{
    public void SetProgressBar(int progress, int goal)
    {
        if (goal < 1) { Log.Error("invalid goal"); return; }
        progress = Math.Clamp(progress, 0, goal);
        Value = (float)progress / goal;
        Text = $"{progress} / {goal}";
    }
}
