namespace Wendmoor.Core;

/// <summary>Runs loading steps one after another and shows how far they are.</summary>
public interface IProgressable
{
    /// <summary>From 0 to 1; what is less than before changes nothing.</summary>
    void SetProgressValue(float value);

    void SetProgressTitle(string title);

    /// <summary>The shares of the bar, in hundredths, that the steps fill.</summary>
    int GetMinProgress();

    /// <inheritdoc cref="GetMinProgress"/>
    int GetMaxProgress();

    /// <summary>Called by a step that is done.</summary>
    void GoNextOperation();

    /// <summary>Goes on as soon as there is a connection; without one the player is asked to try again.</summary>
    void ProcessIfInternetConnection(Action callback);

    /// <summary>Tells the player why it can't go on; the alert's button does what is given.</summary>
    void ShowAlert(LoadingAlert alert, Action whenTapped);

    string GetBundleURLDir(bool checkSmallAB);
    void AplyUserLanguage();
    void ShowIntro();
    void StopIntoAnimationCoroutine();

    /// <summary>The steps that have not run yet.</summary>
    Queue<BasePartOperation> GetOperations();

    void SetPlayButtonAction(Action action);
    void SetStartingPanelActive(bool setActive);
}

/// <summary>Why loading stops, by the terms of its texts.</summary>
public sealed record LoadingAlert(string Title, string Message, string Button = "RELOAD")
{
    public static readonly LoadingAlert
        NO_INTERNET_CONNECTION = new("TITLE_NO_INTERNET_CONNECTION", "NO_INTERNET_CONNECTION"),
        SERVER_CONNECTION_PROBLEM = new("TITLE_SERVER_CONNECTION_PROBLEM", "SERVER_CONNECTION_PROBLEM"),
        MAINTENANCE = new("TITLE_MAINTENANCE", "MAINTENANCE"),
        CRITICAL_LOCAL = new("TITLE_CRITICAL_ERROR_LOCAL", "CRITICAL_ERROR_LOCAL"),
        WRONG_TIME = new("WRONG_TIME_POPUP_TITLE", "WRONG_TIME_POPUP_BODY");

    public static LoadingAlert NEW_VERSION => new("TITLE_NEW_VERSION", NewVersion.Message, NewVersion.HasPage ? "UPDATE_NOW" : "EXIT/LEAVE");

    /// <summary>What a request that failed tells.</summary>
    public static LoadingAlert Of(Exception? failure) => failure is not null && CloudTables.IsClockWrong(failure) ? WRONG_TIME : SERVER_CONNECTION_PROBLEM;
}
