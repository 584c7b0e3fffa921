namespace Wendmoor.Saving;

/// <summary>Explains why the hospital can't be saved, and can stop the game. The game doesn't use this popup at the moment.</summary>
public sealed class CorruptedSaveInfoPopupController : UIElement
{
    Label exceptionMsg = null!;

    protected override void Build() =>
        exceptionMsg = new Label("Message", MakeFrame(460, 290, "TITLE_CRITICAL_ERROR_LOCAL")) { Wraps = true }.Fill(30, 20, 30, 20);

    /// <param name="stopGame">Whether to stop the game and prevent the player from closing the popup.</param>
    public IEnumerator<float> Open(string txt, bool stopGame)
    {
        var opening = Routines.Run(base.Open(isFadeIn: true, preservesHovers: true), realTime: true);
        while (opening.IsRunning) yield return Routines.NextFrame;
        exceptionMsg.Text = txt;
        isBlockedGame = stopGame;
        while (IsAnimating) yield return Routines.NextFrame;
        if (isBlockedGame) Engine.Current.Clock.Scale = 0;
    }

    public void Exit() => base.Exit(true);
}
