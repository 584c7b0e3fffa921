namespace Wendmoor.Saving;

/// <summary>Explains why the hospital can't be saved, and can stop the game until it has been reloaded.</summary>
public sealed class CorruptedSaveInfoPopupController : UIElement
{
    Label exceptionMsg = null!;

    protected override void Build() =>
        exceptionMsg = new Label("Message", MakeFrame(460, 290, "TITLE_CRITICAL_ERROR_LOCAL")) { Wraps = true }.Fill(30, 20, 30, 20);

    /// <param name="stopGame">Whether the game stops and the player can't close the popup.</param>
    public IEnumerator<float> Open(string txt, bool stopGame)
    {
        var opening = Routines.Run(base.Open(isFadeIn: true, preservesHovers: true), realTime: true);
        while (opening.IsRunning) yield return Routines.NextFrame;
        (exceptionMsg.Text, isBlockedGame) = (txt, stopGame);
        while (IsAnimating) yield return Routines.NextFrame;
        if (isBlockedGame) Engine.Current.Clock.Scale = 0;
    }

    public void Exit() => base.Exit(true);
}
