using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

public sealed partial class LoadingGame
{
    IntroPanel? intro;
    Routine? introRoutine;

    public void ShowIntro()
    {
        AnalyticsController.instance.ReportBug("loadinggame.intro");
        intro = new IntroPanel(screen.Canvas);
        introRoutine = StartRoutine(ContinueAfterIntro(intro));
    }

    IEnumerator<float> ContinueAfterIntro(IntroPanel panel)
    {
        while (!panel.IsOver)
        {
            panel.HandleKeys();
            yield return Routines.NextFrame;
        }
        IntroOver();
        GoNextOperation();
    }

    /// <summary>Called when the player has seen or skipped the intro. If the player quits before that, the intro is shown again next time.</summary>
    public void IntroOver()
    {
        Preferences.SetInt(IntroSeenKey, 1);
        intro?.Close();
        intro = null;
    }

    public void StopIntoAnimationCoroutine()
    {
        introRoutine?.Stop();
        introRoutine = null;
    }
}
