namespace Wendmoor.SimpleUI;

/// <summary>The sounds that taps on the interface make.</summary>
public static class ClickSound
{
    /// <summary>Plays the sound of a tap on an element, then runs the element's callback.</summary>
    public static void Answer(Element tapped, Action tap)
    {
        if (SoundsOff(tapped)) PlayInactive(); else Play();
        tap();
    }

    public static bool SoundsOff(Element tapped) => tapped is Button { IsOff: true } or Button { SoundsOff: true };

    public static void Play() => SoundsController.Instance.PlayButtonClick();

    /// <summary>Plays the sound of a tap on a button that is disabled.</summary>
    public static void PlayInactive() => SoundsController.Instance.PlayButtonClickInactive();
}
