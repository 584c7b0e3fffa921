using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>The sounds that taps on the interface make.</summary>
public static class ClickSound
{
    const int Ordinary = 2, Inactive = 45;

    internal static void Of(Element tapped)
    {
        if (tapped is Button { IsOff: true }) PlayInactive(); else Play();
    }

    public static void Play() => SoundsController.Instance.PlaySound(Ordinary);

    /// <summary>For what is off just now.</summary>
    public static void PlayInactive() => SoundsController.Instance.PlaySound(Inactive);
}
