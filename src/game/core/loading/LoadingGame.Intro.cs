using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

// The story of the first day, which is told once per installation.
public sealed partial class LoadingGame
{
    IntroPanel? intro;
    Routine? watching;

    public void ShowIntro()
    {
        AnalyticsController.instance.ReportBug("loadinggame.intro");
        intro = new IntroPanel(screen.Canvas);
        watching = Run(Watch(intro));
    }

    IEnumerator<float> Watch(IntroPanel shown)
    {
        while (!shown.IsOver) yield return Routines.NextFrame;
        IntroOver();
        GoNextOperation();
    }

    /// <summary>Remembers that the intro was seen to its end. Players who leave before that see it again.</summary>
    public void IntroOver()
    {
        Preferences.SetInt(IntroSeen, 1);
        intro?.Close();
        intro = null;
    }

    public void StopIntoAnimationCoroutine()
    {
        watching?.Stop();
        watching = null;
    }
}
