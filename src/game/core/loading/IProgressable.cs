namespace Wendmoor.Core;

/// <summary>Runs the loading steps one after another and shows their progress.</summary>
public interface IProgressable
{
    /// <summary>Sets the progress, from 0 to 1. A value lower than the current one has no effect.</summary>
    void SetProgressValue(float value);

    void SetProgressTitle(string title);

    /// <summary>Returns the percentage at which the first loading step begins.</summary>
    int GetMinProgress();

    /// <summary>Returns the percentage at which the last loading step ends.</summary>
    int GetMaxProgress();

    /// <summary>Starts the next step. A step calls this when it is done.</summary>
    void GoNextOperation();

    /// <summary>Runs the callback if there is an internet connection. If there is none, the player is asked to try again.</summary>
    void ProcessIfInternetConnection(Action callback);

    /// <summary>Tells the player why loading can't continue. The alert's button runs the given action.</summary>
    void ShowAlert(LoadingAlert alert, Action whenTapped);

    string GetBundleURLDir(bool checkSmallAB);
    void AplyUserLanguage();
    void ShowIntro();
    void StopIntoAnimationCoroutine();

    /// <summary>Returns the loading steps that haven't started yet.</summary>
    Queue<BasePartOperation> GetOperations();

    void SetPlayButtonAction(Action action);
    void SetStartingPanelActive(bool setActive);
}

/// <summary>An alert that tells the player why loading has stopped. The parameters are the keys of its texts.</summary>
public sealed record LoadingAlert(string Title, string Message, string Button = "RELOAD")
{
    public static readonly LoadingAlert
        NO_INTERNET_CONNECTION = new("TITLE_NO_INTERNET_CONNECTION", "NO_INTERNET_CONNECTION"),
        SERVER_CONNECTION_PROBLEM = new("TITLE_SERVER_CONNECTION_PROBLEM", "SERVER_CONNECTION_PROBLEM"),
        MAINTENANCE = new("TITLE_MAINTENANCE", "MAINTENANCE"),
        CRITICAL_LOCAL = new("TITLE_CRITICAL_ERROR_LOCAL", "CRITICAL_ERROR_LOCAL"),
        WRONG_TIME = new("WRONG_TIME_POPUP_TITLE", "WRONG_TIME_POPUP_BODY");

    public static LoadingAlert NEW_VERSION => new("TITLE_NEW_VERSION", NewVersion.MessageKey, NewVersion.HasStorePage ? "UPDATE_NOW" : "EXIT/LEAVE");

    public static LoadingAlert CreateForException(Exception? exception) =>
        exception is not null && CloudTables.IsClockWrong(exception) ? WRONG_TIME : SERVER_CONNECTION_PROBLEM;
}
