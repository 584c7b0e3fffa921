namespace Wendmoor.SimpleUI;

public static class ClickSound
{
    public static void PlayAndRun(Element tapped, Action callback)
    {
        if (IsInactive(tapped)) PlayInactive(); else Play();
        callback();
    }

    public static bool IsInactive(Element tapped) => tapped is Button { IsDisabled: true } or Button { SoundsDisabled: true };

    public static void Play() => SoundsController.Instance.PlayButtonClick();

    public static void PlayInactive() => SoundsController.Instance.PlayButtonClickInactive();
}
