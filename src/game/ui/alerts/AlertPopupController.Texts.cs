using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

// The text and buttons of each alert.
public sealed partial class AlertPopupController
{
    void Fill(string? customMessage, Exception? ex)
    {
        confirmButton.Clicked = OnConfirmButtonClick;
        helpButton.Active = false;
        exitButton.Active = false;
        helpButton.WithTextKey("HELP_AND_SUPPORT");
        switch (Type)
        {
            case AlertType.NO_INTERNET_CONNECTION:
                SetTexts("TITLE_NO_INTERNET_CONNECTION", "NO_INTERNET_CONNECTION");
                HandleAmazonRuntimeException(ex);
                break;
            case AlertType.SERVER_CONNECTION_PROBLEM:
                SetTexts("TITLE_SERVER_CONNECTION_PROBLEM", "SERVER_CONNECTION_PROBLEM");
                HandleAmazonRuntimeException(ex);
                break;
            case AlertType.MAINTENANCE:
                SetTexts("TITLE_MAINTENANCE", "MAINTENANCE");
                break;
            case AlertType.CRITICAL_LOCAL:
                SetTexts("TITLE_CRITICAL_ERROR_LOCAL", "CRITICAL_ERROR_LOCAL");
                Log.Error("Critical error: " + customMessage);
                if (ex is not null) Log.Error($"Exception: {ex.Message} \n{ex.StackTrace}");
                GlobalDataHolder.instance.IsCriticalErrorOccured = true;
                AlertEvents.RaiseGameStopped();
                helpButton.Active = true;
                break;
            case AlertType.NON_ACTIVE:
                SetTexts("TITLE_NON_ACTIVE", "NON_ACTIVE", "REFRESH");
                AlertEvents.RaiseGameStopped();
                break;
            case AlertType.PLAYED_ELSEWHERE:
                SetTexts("ELSEWHERE/TITLE", "ELSEWHERE/TEXT", "ELSEWHERE/GO_ON");
                if (ReplacedRecords.UnreadMessage is { } unreadMessage) speech.Text.Text = unreadMessage;
                ReplacedRecords.DeleteMessage();
                AlertEvents.RaiseGameStopped();
                break;
            case AlertType.RECOMPENSATION:
                var (titleKey, messageKey) = Compensation?.TextKeys ?? ("", "");
                SetTexts(titleKey, messageKey, "CINEMA_CLAIM");
                confirmButton.Clicked = OnGetRecompensationButtonCLick;
                break;
            // The newer version is only needed for other hospitals, so the player can continue in their own.
            case AlertType.NEW_VERSION:
                SetTexts("TITLE_NEW_VERSION", NewVersion.MessageKey, NewVersion.HasStorePage ? "UPDATE_NOW" : "OK");
                if (!string.IsNullOrEmpty(customMessage)) speech.Text.Text = customMessage;
                confirmButton.Clicked = () => { NewVersion.OpenStorePage(); Exit(); };
                break;
            case AlertType.SAVE_HAS_MORE_RECENT_SAVE_THAN_CLIENT:
                SetTexts("TITLE_NEW_VERSION", "ELSEWHERE/NEWER", NewVersion.HasStorePage ? "UPDATE_NOW" : "EXIT/LEAVE");
                confirmButton.Clicked = () => NewVersion.OpenStorePageOrQuit(OnConfirmButtonClick);
                break;
            case AlertType.OPTIONAL_RESTART:
                SetTexts("SELECTED", "OPTIONAL_RESTART");
                if (!Texts.Has("OPTIONAL_RESTART")) speech.Text.Text = customMessage ?? "";
                exitButton.Active = true;
                break;
        }
    }

    void SetTexts(string titleKey, string messageKey, string buttonKey = "RELOAD")
    {
        Title = Texts.Get(titleKey);
        speech.Expression =
            Type is AlertType.RECOMPENSATION or AlertType.NEW_VERSION or AlertType.SAVE_HAS_MORE_RECENT_SAVE_THAN_CLIENT or AlertType.OPTIONAL_RESTART
            ? SpeakersFace.Smiles : SpeakersFace.Speaks;
        speech.Text.WithTextKey(messageKey);
        confirmButton.WithTextKey(buttonKey);
    }

    /// <summary>If a request has failed because the computer's clock is wrong, replaces the alert's text with a message about the clock.</summary>
    void HandleAmazonRuntimeException(Exception? ex)
    {
        if (ex is null || !CloudTables.IsClockWrong(ex)) return;
        Title = Texts.Get("WRONG_TIME_POPUP_TITLE");
        speech.Text.WithTextKey("WRONG_TIME_POPUP_BODY");
        helpButton.Active = true;
    }
}
