namespace Wendmoor.SimpleUI;

// The alerts and a few similar popups.
public abstract partial class BaseUIController
{
    public AlertPopupController alertPopUp => Popup<AlertPopupController>();
    public ExitPopUp ExitPopUp => Popup<ExitPopUp>();
    public WarningInfoPopup WarningNoFBPopup => Popup<WarningInfoPopup>();

    /// <param name="owner">The component that runs the routine that opens the alert. If the component is destroyed, the routine stops.</param>
    public static void ShowInternetConnectionProblemPopup(Component owner) => ShowAlert(owner, AlertType.NO_INTERNET_CONNECTION, message: null);
    public static void ShowServerConnectionProblemPopup(Component owner, string message) => ShowAlert(owner, AlertType.SERVER_CONNECTION_PROBLEM, message);
    public static void ShowMaintenancePopup(Component owner, string message) => ShowAlert(owner, AlertType.MAINTENANCE, message);
    public static void ShowCriticalProblemPopup(Component owner, string message) => ShowAlert(owner, AlertType.CRITICAL_LOCAL, message);
    public static void ShowNewVersionPopup(Component owner, string message) => ShowAlert(owner, AlertType.NEW_VERSION, message);
    public static void ShowNonActivePopup(Component owner, string message) => ShowAlert(owner, AlertType.NON_ACTIVE, message);
    public static void ShowOptionalRestartPopup(Component owner, string message) => ShowAlert(owner, AlertType.OPTIONAL_RESTART, message);

    /// <summary>
    /// Shows an alert if a request has failed because the server couldn't be reached or the computer's clock is wrong. Other errors that the
    /// server returns are ignored.
    /// </summary>
    public void ShowServerOrInternetConnectionProblem(Exception ex)
    {
        if (CloudTables.HasAnswered(ex) && !CloudTables.IsClockWrong(ex)) return;
        ShowAlert(this, AlertType.SERVER_CONNECTION_PROBLEM, $"{ex.GetType().Name} : {ex.InnerException?.GetType().Name ?? "NoInnerException"} : {ex.Message}", ex);
    }

    static void ShowAlert(Component owner, AlertType type, string? message, Exception? exception = null)
    {
        if (UIController.Current is { } hub) owner.StartRoutine(hub.alertPopUp.Open(type, message, exception), realTime: true);
        else Log.Warning($"The alert {type} has no screen to show on: {message}");
    }
}
