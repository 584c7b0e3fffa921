namespace Wendmoor.Hospital;

// Social accounts, which let players take their hospital to other devices.
public sealed partial class AccountManager
{
    /// <summary>Raised after each attempt to connect or disconnect Facebook, even if nothing has changed.</summary>
    public event Action? OnFacebookStateUpdate;

    /// <summary>Raised when the player has linked an account, whichever hospital they continue with.</summary>
    public event Action<SocialServiceType>? AccountLinked;

    /// <summary>Raised when the account that the player wants to link already has another hospital, so that the player must choose one.</summary>
    public event Action<UserSaveItem>? HospitalChoiceRequired;

    /// <summary>Returns the diamonds that the player would get for linking an account now. Set by the feature that pays them.</summary>
    public Func<int> GetLinkReward { get; set; } = static () => 0;

    public bool IsFacebookConnected { get; set; }

    /// <summary>Whether an account with a provider other than Facebook is connected.</summary>
    public bool IsGameCenterConnected { get; set; }

    /// <summary>
    /// Whether the player is linking or unlinking an account at the moment. No second request can be made in the meantime, because it would write
    /// the same rows.
    /// </summary>
    public bool PendingConnection { get; private set; }

    public bool IsConnected(SocialServiceType service) => service is SocialServiceType.Facebook ? IsFacebookConnected : IsGameCenterConnected;

    public void ToggleConnection(SocialServiceType service)
    {
        if (IsConnected(service)) Disconnect(service, SocialEntryPoint.Settings);
        else Connect(service, SocialEntryPoint.Settings);
    }

    public void Connect(SocialServiceType service, SocialEntryPoint entryPoint)
    {
        if (service is SocialServiceType.Facebook)
            DailyTask.ReportProgress(DailyTask.DailyTaskType.ConnectToFacebook);
        if (IsConnected(service)) return;
        if (PendingConnection)
        {
            service.ReopenSignInPage();
            return;
        }
        PendingConnection = true;
        ShowMessage("ACCOUNT/CONNECTING");
        new ConnectProviderUseCase(service).Execute(_ => CompleteLinking(service, entryPoint), item =>
        {
            EndRequest(service, isConnected: false, entryPoint);
            if (HospitalChoiceRequired is not null)
            {
                Listeners.Notify(HospitalChoiceRequired, item);
                return;
            }
            service.SignOut();
            BaseGameState.Display.ShowMessage(Toast.OnlyInHospital);
        }, exception => HandleError(exception, service, isConnected: false, entryPoint));
    }

    public static SocialServiceType GetService(UserSaveItem item) =>
        item.Provider is UserModel.Providers.FACEBOOK ? SocialServiceType.Facebook : SocialServiceType.GooglePlayGames;

    /// <summary>Continues with the hospital that the player has chosen, either the account's or the current one, and links the account to it.</summary>
    /// <param name="item">The account and the chosen hospital.</param>
    public void ForceConnect(UserSaveItem item)
    {
        if (PendingConnection) return;
        var service = GetService(item);
        PendingConnection = true;
        if (UIController.Current is { } hub)
        {
            // Open screens may show parts of a hospital that is about to be replaced, so they are closed.
            AreaMapController.Map?.CancelDrag();
            hub.CloseActiveHover();
            hub.ExitAllPopUps();
            hub.CloseDrawers();
            hub.LoadingPopup.Open(from: 0, to: 100, time: 5);
        }
        new ConnectProviderUseCase(service).Execute(_ =>
        {
            var otherService = service is SocialServiceType.Facebook ? SocialServiceType.GooglePlayGames : SocialServiceType.Facebook;
            var user = UserModel!;
            if (IsConnected(otherService) && (user.FacebookID is null || user.GameCenterID is null))
            {
                otherService.SignOut();
                SetConnected(otherService, isConnected: false, SocialEntryPoint.ChooseHospital);
            }
            CompleteLinking(service, SocialEntryPoint.ChooseHospital);
        }, onChooseAccount: null, exception => HandleError(exception, service, isConnected: false, SocialEntryPoint.ChooseHospital), item);
    }

    public void Disconnect(SocialServiceType service, SocialEntryPoint entryPoint)
    {
        if (!IsConnected(service) || PendingConnection) return;
        PendingConnection = true;
        new DisconnectProviderUseCase(service).Execute(() =>
        {
            service.SignOut();
            EndRequest(service, isConnected: false, entryPoint);
            ShowMessage("ACCOUNT/UNLINKED");
        }, exception => HandleError(exception, service, isConnected: true, entryPoint));
    }

    /// <summary>
    /// Finds out whether the linked account is still signed in, and signs out any other account, unless the player has begun to link one. Changes
    /// nothing in the tables.
    /// </summary>
    public async void AutoConnect(SocialServiceType service, string? linkedAccountID)
    {
        if (string.IsNullOrEmpty(linkedAccountID))
        {
            // The player may be signed in although no account is linked, for example if the program ended after the sign-in, but before the
            // account was linked.
            if (!PendingConnection && service.IsSignedIn()) service.SignOut();
            return;
        }
        var isConnected = false;
        try
        {
            isConnected = (await service.SignIn(isInteractive: false)).Id == linkedAccountID;
            if (!isConnected && !PendingConnection)
            {
                Log.Info("Different user on AWS and another locally");
                service.SignOut();
            }
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Info($"Failed to authenticate {service.GetName()}: {exception.Message}"); }
        // The player may have started to link an account in the meantime. That request then reports its own result.
        if (!PendingConnection) SetConnected(service, isConnected, SocialEntryPoint.Auto);
    }

    // Results of a request ------------------------------------------------------------------------------------------------

    void CompleteLinking(SocialServiceType service, SocialEntryPoint entryPoint)
    {
        EndRequest(service, isConnected: true, entryPoint);
        ShowMessage("ACCOUNT/LINKED");
        Listeners.Notify(AccountLinked, service, "a linked account");
    }

    void HandleError(Exception exception, SocialServiceType service, bool isConnected, SocialEntryPoint entryPoint)
    {
        Log.Warning($"{service}: {exception.Message}");
        // Sign out of the service, because the player may want to choose another account next time.
        if (!isConnected) service.SignOut();
        EndRequest(service, isConnected, entryPoint);
        var textKey = exception is HospitalSwitchException switchException ? switchException.TextKey : "ACCOUNT/FAILED";
        // A toast would be gone before the player has read what to do.
        if (textKey is HospitalSwitchException.NewerVersionKey) BaseGameState.Display.ShowAlert(AlertType.NEW_VERSION, Texts.Get(textKey));
        // If the player has cancelled, no message is needed. A timeout, however, isn't the player's decision.
        else if (exception is not OperationCanceledException || exception.InnerException is TimeoutException) ShowMessage(textKey);
    }

    static void ShowMessage(string textKey) => BaseGameState.Display.ShowMessage(Texts.Get(textKey));

    void EndRequest(SocialServiceType service, bool isConnected, SocialEntryPoint entryPoint)
    {
        PendingConnection = false;
        if (entryPoint is SocialEntryPoint.ChooseHospital) UIController.Current?.LoadingPopup.Exit();
        SetConnected(service, isConnected, entryPoint);
    }

    void SetConnected(SocialServiceType service, bool isConnected, SocialEntryPoint entryPoint)
    {
        if (service is SocialServiceType.Facebook) IsFacebookConnected = isConnected; else IsGameCenterConnected = isConnected;
        if (service is SocialServiceType.Facebook) Listeners.Notify(OnFacebookStateUpdate);
        AnalyticsController.instance.ReportSocialConnect(isConnected ? SocialServiceAction.Connect : SocialServiceAction.Disconnect, entryPoint, service);
    }
}
