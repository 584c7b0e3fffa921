namespace Wendmoor.SimpleUI;

/// <summary>The sounds that taps on the interface make.</summary>
public static class ClickSound
{
    /// <summary>Plays the sound of a tap on an element, then runs the element's callback.</summary>
    public static void PlayAndRun(Element tapped, Action callback)
    {
        if (IsInactive(tapped)) PlayInactive(); else Play();
        callback();
    }

    public static bool IsInactive(Element tapped) => tapped is Button { IsDisabled: true } or Button { SoundsDisabled: true };

    public static void Play() => SoundsController.Instance.PlayButtonClick();

    /// <summary>Plays the sound of a tap on a button that is disabled.</summary>
    public static void PlayInactive() => SoundsController.Instance.PlayButtonClickInactive();
}
