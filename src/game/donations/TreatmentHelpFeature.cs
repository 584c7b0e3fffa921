using Wendmoor.Platform.Plays;

namespace Wendmoor.Donations;

/// <summary>Lets friends bring medicines that patients in bed need.</summary>
public sealed class TreatmentHelpFeature : Feature
{
    readonly TreatmentRoomHelpSynchronizer record = new();
    readonly TreatmentHelpAPI api;
    BedPatientHooks hooks = new();

    /// <summary>The patients whose list of helpers still has to be shown to the player. <c>lastSummaryPatient</c> is the patient whose list was
    /// shown last.</summary>
    readonly HashSet<HospitalCharacterInfo> pendingSummaries = [];
    HospitalCharacterInfo? lastSummaryPatient;

    public TreatmentHelpFeature() => api = new(this);

    /// <summary>The controller that asks for help with the player's own patients.</summary>
    public TreatmentRoomHelpController Requester => field ??= new(this, hooks, api, record);

    /// <summary>The controller that helps with other players' patients.</summary>
    public TreatmentRoomHelpProviderController Provider => field ??= new(hooks, api);

    public override void EnterScene(SceneObject scene)
    {
        hooks = scene.Get<HospitalReferenceHolder>()!.Bedside;
        hooks.CardElements.Add(place => new HelpRequestPanelView(place, Requester, ChooseFriendsToNotify).Show);
        hooks.GetAskFriendsAction = who => TreatmentRoomHelpController.CanRequestHelpFor(who) && !who.HelpRequested ? () => RequestHelp(who) : null;
        hooks.CanAskFriendsNow = () => Requester.AvailableRequests > 0;
        hooks.GetHelpStatus = who => VisitingController.Visiting ? Provider.GetHelpStatus(who)
            : !who.HelpRequested
                ? HelpStatus.None
                : Requester.GetRequestForPatient(who) is { IsComplete: true } ? HelpStatus.HelpRequestFulfilled : HelpStatus.HelpRequested;
        pendingSummaries.Clear();
        hooks.ThanksArePending = who =>
            pendingSummaries.Contains(who) || who == lastSummaryPatient && UIController.Current?.FindPopup<TreatmentHelpSummaryUI>() is { IsVisible: true };
        hooks.BedTappedOnVisit = who => BaseGameState.Display.Show(hub => OpenDonatePopup(hub, who));
        NotificationCenter.Instance.PatientCuredInPatientCard.Notification += HandlePatientLeft;
    }

    public override void LeaveScene() => NotificationCenter.Instance.PatientCuredInPatientCard.Notification -= HandlePatientLeft;

    void RequestHelp(HospitalCharacterInfo who)
    {
        if (Requester.RequestHelp(who)) ChooseFriendsToNotify(who);
    }

    /// <summary>Lets the player choose friends who are notified immediately. All others have to notice the request themselves.</summary>
    void ChooseFriendsToNotify(HospitalCharacterInfo who)
    {
        if (Requester.GetFriendsForPushPopup() is { Count: > 0 } friends)
            BaseGameState.Display.Show(hub => hub.Popup<TreatmentSendPushesUI>().Open(friends, chosen => Requester.NotifyFriends(who, chosen)));
    }

    void OpenDonatePopup(BaseUIController hub, HospitalCharacterInfo? who)
    {
        if (who is null ? Provider.GetPatientsWithRequiredHelp().Count > 0 : Provider.GetHelpStatus(who) != HelpStatus.None)
            hub.Popup<TreatmentDonateUI>().Open(who);
    }

    void HandlePatientLeft(PatientCuredInPatientCardEventArgs left)
    {
        if (VisitingController.Visiting || left.patient is not BedPatientAI patient
            || Requester.HandlePatientLeft(patient.Info) is not { Count: > 0 } helpers) return;
        if (BundleManager.IsTreatmentHelpSummaryPopupEnabled()) QueueSummary(patient.Info, helpers);
    }

    void QueueSummary(HospitalCharacterInfo who, IReadOnlyList<TreatmentProviderInfo> helpers)
    {
        pendingSummaries.Add(who);
        _ = LoadHelperCards(helpers);
        Run(HospitalUIController.OpenWhenIdle(hub =>
            hub.Popup<TreatmentHelpSummaryUI>().Open(helpers, () => pendingSummaries.Remove(lastSummaryPatient = who))), realTime: true);
    }

    static async Task LoadHelperCards(IReadOnlyList<TreatmentProviderInfo> helpers)
    {
        try
        {
            FriendsController.BindSavesToFollowers(helpers, await PublicSaveConnector.BatchGetAsync([.. helpers.Select(static helper => helper.GetSaveID()!)]));
        }
        catch (Exception failure) when (!Content.IsFatal(failure))
        {
            Log.Warning($"The helpers' cards can't be fetched now: {failure.GetBaseException().Message}");
        }
    }

    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourTreatmentHelp(hooks)];

    public override IEnumerable<Reminder> Reminders =>
        TreatmentRoomHelpController.HasTreatmentRoomHelpFeatureMinLevel && Requester is { AvailableRequests: 0, NextRequestTime: > 0 and var seconds }
        ? [new(ReminderPriority.TreatmentHelp, seconds, ReminderKind.PatientHelpRequest)] : [];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleHelp.All;

    public override void AddPlayCommands(PlayVocabulary plays) => HelpPlayCommands.AddTo(plays, this);

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>Always true, because visitors see which patients are waiting for help.</summary>
    public override bool IsSeenByVisitors => true;

    public override void Read(LoadContext context)
    {
        if (!context.IsFullLoad) return;
        record.LoadFromString(context.Save.TreatmentHelp);
        api.Load(context.Save);
    }

    public override void ReadAfterRooms(LoadContext context)
    {
        Provider.Initialize(context.IsVisit ? context.Save.ID : null);
        if (context.IsVisit) Requester.StopChecking(); else Requester.Initialize(context.IsReturnFromVisit);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.TreatmentHelp, WriteOnVisit)];

    public override void WriteOnVisit(Save save)
    {
        save.TreatmentHelp = record.SaveToString();
        api.Save(save);
    }
}
