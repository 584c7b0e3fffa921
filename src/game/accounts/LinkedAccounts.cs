using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Services;

namespace Wendmoor.Accounts;

/// <summary>Manages the player's accounts at providers such as Facebook.</summary>
sealed class LinkedAccounts : Feature
{
    const float InvitationDelay = 60;

    static AccountManager Account => AccountManager.Instance;

    public override void EnterScene(SceneObject scene)
    {
        EnableBrowserSignIn();
        Account.HospitalChoiceRequired += AskForChoice;
        Account.AccountLinked += ConnectionReward.OnAccountLinked;
        Account.GetLinkReward = static () => ConnectionReward.IsAvailable ? ConnectionReward.DiamondAmount : 0;
        Account.OnFacebookStateUpdate += PublishFacebookID;
    }

    public override void LeaveScene()
    {
        Account.HospitalChoiceRequired -= AskForChoice;
        Account.AccountLinked -= ConnectionReward.OnAccountLinked;
        Account.OnFacebookStateUpdate -= PublishFacebookID;
    }

    static void PublishFacebookID()
    {
        if (Account.IsFacebookConnected) PublicSaveManager.Instance?.UpdatePublicSave();
    }

    /// <summary>
    /// Lets players sign in with their browser. Without shared tables, this would be of no use, because their other devices couldn't find the
    /// hospital. Automated plays don't use a browser, because they must always run in the same way.
    /// </summary>
    static void EnableBrowserSignIn()
    {
        if (!Engine.Current.IsDeterministic && BackendSettings.Current is { AreTablesShared: true, SignIn: { Address.Length: > 0 } provider }
            && OutsideServices.Current.Social is { Implementation: NoSocial } social)
            social.Implementation = new BrowserSignIn(
                nameof(SocialServiceType.GooglePlayGames), provider, Links.Open, static () => Texts.Get("ACCOUNT/IN_BROWSER"));
    }

    void AskForChoice(AccountManager.UserSaveItem accountHospital)
    {
        questionRoutine?.Stop();
        questionRoutine = RunUntilSceneEnds(OpenChoiceWhenHome(accountHospital), realTime: true);
    }

    Routine? questionRoutine;

    /// <summary>Asks which hospital to continue with. If the player has gone on a visit in the meantime, the question waits until they are home.</summary>
    static IEnumerator<float> OpenChoiceWhenHome(AccountManager.UserSaveItem accountHospital)
    {
        while (VisitingController.Visiting || UIController.getHospital is not { LoadingPopup.IsOpen: false }) yield return Routines.Seconds(0.5f);
        // Remove the message that says the game is connecting.
        MessageController.instance?.lastMessage?.Dismiss();
        UIController.getHospital.Popup<ChooseAccountPopUp>().Open(accountHospital);
    }

    public override void ReadAfterRooms(LoadContext context)
    {
        if (!context.IsFullLoad) return;
        if (Account.UserModel is { } user && !Account.PendingConnection)
        {
            AutoConnect(SocialServiceType.GooglePlayGames, user.GameCenterID);
            AutoConnect(SocialServiceType.Facebook, user.FacebookID);
            if (!string.IsNullOrEmpty(user.GameCenterID) || !string.IsNullOrEmpty(user.FacebookID)) ConnectionReward.MarkAccountLinkedIfNeeded();
        }
        ConnectionReward.PayWhenIdle();
        if (!hasInvited) RunUntilSceneEnds(Invite(), realTime: true);

        static void AutoConnect(SocialServiceType service, string? linkedAccountID)
        {
            if (service.IsAvailable() && !Account.IsConnected(service)) Account.AutoConnect(service, linkedAccountID);
        }
    }

    public override void WritePublicSave(PublicSaveModel publicSave)
    {
        if (string.IsNullOrEmpty(publicSave.FacebookID) && Account.UserModel?.FacebookID is { Length: > 0 } facebook) publicSave.FacebookID = facebook;
    }

    bool hasInvited;

    /// <summary>Gives the player some time to look around, and then may invite them to link an account.</summary>
    IEnumerator<float> Invite()
    {
        yield return Routines.Seconds(InvitationDelay);
        RunUntilSceneEnds(HospitalUIController.OpenWhenIdle(hub =>
        {
            if (hasInvited || !ConnectFBPopupController.ShouldInvite) return;
            hub.Popup<ConnectFBPopupController>().Show();
            hasInvited = true;
        }), realTime: true);
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("choose-account", static hub => hub.Popup<ChooseAccountPopUp>().Open(CreateSampleAccount())),
        ("connect", static hub => hub.Popup<ConnectFBPopupController>().Show()),
        ("played-elsewhere", static hub => hub.Popup<SaveConflictPopup>().Open(
            ReplacedRecords.CreateMessage(Texts.FormatList([Texts.Get("ELSEWHERE/COINS", Texts.FormatNumber(1240)), Texts.Get("ELSEWHERE/DIAMONDS", 12)])))),
    ];

    static AccountManager.UserSaveItem CreateSampleAccount() => new(ProviderID: "ANNA", Level: 32, SaveID: "anna", UserModel.Providers.GAMECENTER)
    {
        Save = new Save { HospitalName = "Larkspur Lodge", Level = 32, CoinAmount = 184_250, saveDateTime = (long)ServerTime.getTime() - 3 * 86400 },
    };

    public override void AddPlayCommands(PlayVocabulary plays) => AccountPlayCommands.AddTo(plays);
}
