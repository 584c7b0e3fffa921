using Wendmoor.Platform.Services;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows alerts, for example about a lost connection or an error. An open alert can only be replaced by a more serious one. After most alerts,
/// the game starts again with the loading scene.
/// </summary>
public sealed partial class AlertPopupController : UIElement
{
    SpokenText speech = null!;
    Button confirmButton = null!, exitButton = null!, helpButton = null!;
    Routine? openingRoutine;

    public override UIElementType uiElementType => UIElementType.loseConnection;
    public override bool BlocksFadeClicks => true;
    protected override bool MayInterruptPlayer => true;
    public override bool ClosesOnExitAll(bool leavesNotices) => !leavesNotices;
    public override bool AwaitsAnswer => true;

    public bool IsOpening => openingRoutine is { IsRunning: true };

    // Celebrations have to wait, because they would close the alert.
    public override bool BlocksCelebration => true;

    /// <summary>Does nothing, because the player must press one of the buttons.</summary>
    public override void OnBackKey() { }

    /// <summary>The type of the alert that was shown last.</summary>
    public AlertType Type { get; private set; }

    /// <summary>Called once when the player declines an optional restart.</summary>
    public Action? Declined { get; set; }

    public ICompensation? Compensation { get; set; }

    protected override void Build()
    {
        var sheet = MakeFrame(560, 340, hasCloseButton: false);
        speech = new SpokenText("Message", sheet).Fill(28, 16, 28, 92);
        var row = new Element("Buttons", sheet) { Layout = Layout.Row(Theme.WideGap, along: Align.Centre) }.FillWidthAtBottom(56, -24, 20);
        helpButton = new Button("Help", row, Theme.White) { Clicked = ButtonHelpAndSupport }.Sized(150, 56);
        exitButton = new Button("Exit", row, Theme.White) { Clicked = () => Exit() }.WithTextKey("NOT_NOW").Sized(150, 56);
        confirmButton = new Button("Confirm", row, Theme.Green).Sized(220, 56);
    }

    /// <summary>
    /// Returns how serious an alert is. A value above 0 means that the hospital couldn't be loaded or saved, or is no longer saved regularly.
    /// </summary>
    static int GetSeverity(AlertType type) => type switch
    {
        AlertType.PLAYED_ELSEWHERE => 3,
        AlertType.NON_ACTIVE => 2,
        AlertType.CRITICAL_LOCAL or AlertType.SAVE_HAS_MORE_RECENT_SAVE_THAN_CLIENT => 1,
        _ => 0,
    };

    public IEnumerator<float> Open(AlertType type, string? customMessage = null, Exception? ex = null, Action? whenDone = null)
    {
        AnalyticsController.instance.ReportLoadingProcess(AnalyticsLoadingStep.ErrorAlert, (int)Engine.Current.Clock.RealTime);
        var hub = UIController.Current;
        hub?.CloseActiveHover();
        // Before closing any popups, check whether this alert can open. It must not replace an open alert that is at least as serious.
        while (GetSeverity(type) > 0 && IsOpening) yield return Routines.NextFrame;
        var isReplacingOpenAlert = IsVisible && GetSeverity(type) > GetSeverity(Type);
        if ((IsVisible || IsOpening) && !isReplacingOpenAlert) yield break;
        hub?.ExitAllPopUps(except: this);
        Type = type;
        if (isReplacingOpenAlert) hub?.AddPopupFade(this);
        else
        {
            openingRoutine = Routines.Run(base.Open(isFadeIn: true, preservesHovers: true), realTime: true);
            while (openingRoutine.IsRunning) yield return Routines.NextFrame;
        }
        yield return Routines.NextFrame;
        // Stop if a more serious alert has opened in the meantime.
        if (Type != type) yield break;
        Fill(customMessage, ex);
        whenDone?.Invoke();
    }

    public void OnConfirmButtonClick()
    {
        if (Type == AlertType.NO_INTERNET_CONNECTION && OutsideServices.Current.AreCloudTablesReachable)
        {
            Exit();
            return;
        }
        // Save the player's progress before the restart, except after an alert that has stopped the game.
        if (Type is not (AlertType.CRITICAL_LOCAL or AlertType.NON_ACTIVE or AlertType.PLAYED_ELSEWHERE)) CacheManager.CacheSave(fromPause: true);
        LoadingGame.Restart();
    }

    public void OnGetRecompensationButtonCLick()
    {
        if (OutsideServices.Current.AreCloudTablesReachable)
        {
            Compensation?.ClaimGifts();
            base.Exit();
            return;
        }
        Exit();
        Routines.Run(Open(AlertType.NO_INTERNET_CONNECTION), realTime: true);
    }

    public void ButtonHelpAndSupport()
    {
        if (Type == AlertType.OPTIONAL_RESTART) Exit();
        else HelpShiftManager.ShowFAQs();
    }

    public void Exit()
    {
        var declined = Declined;
        Declined = null;
        base.Exit();
        declined?.Invoke();
    }

    public void NoSmoothExit() => base.Exit();
}

/// <summary>Presents from customer support, which the player can claim in the alert.</summary>
public interface ICompensation
{
    (string Title, string Message) TextKeys { get; }

    void ClaimGifts();
}
