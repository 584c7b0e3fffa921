using Wendmoor.Platform.Plays;

namespace Wendmoor.Donations;

/// <summary>Lets players bring each other medicines for patients in bed.</summary>
public sealed class TreatmentHelpFeature : Feature
{
    readonly TreatmentRoomHelpSynchronizer record = new();
    readonly TreatmentHelpAPI api;
    BedPatientHooks hooks = new();

    /// <summary>
    /// Patients who have left, but whose list of helpers hasn't been shown to the player yet. <c>lastSummaryPatient</c> is the one whose list was
    /// shown last.
    /// </summary>
    readonly HashSet<HospitalCharacterInfo> pendingSummaries = [];
    HospitalCharacterInfo? lastSummaryPatient;

    public TreatmentHelpFeature() => api = new(this);

    /// <summary>The controller that asks for help with the player's own patients.</summary>
    public TreatmentRoomHelpController Requester => field ??= new(this, hooks, api, record);

    /// <summary>The controller that helps with other players' patients.</summary>
    public TreatmentRoomHelpProviderController Provider => field ??= new(hooks, api);

    public override void EnterScene(SceneObject scene)
    {
        hooks = scene.Get<HospitalReferenceHolder>()!.BedPatientHooks;
        hooks.CardExtensions.Add(parent => new HelpRequestPanelView(parent, Requester, ChooseFriendsToNotify).Show);
        hooks.GetAskFriendsAction = patient => TreatmentRoomHelpController.CanRequestHelpFor(patient) && !Requester.IsHelpRequested(patient) ? () =>
            RequestHelp(patient) : null;
        hooks.CanAskFriendsNow = () => Requester.AvailableRequests > 0;
        hooks.GetHelpStatus = patient => VisitingController.Visiting ? Provider.GetHelpStatus(patient)
            : !Requester.IsHelpRequested(patient)
                ? HelpStatus.None
                : Requester.GetRequestForPatient(patient) is { IsComplete: true } ? HelpStatus.HelpRequestFulfilled : HelpStatus.HelpRequested;
        pendingSummaries.Clear();
        hooks.AreThanksPending = patient =>
            pendingSummaries.Contains(patient) || patient == lastSummaryPatient
            && UIController.Current?.FindPopup<TreatmentHelpSummaryUI>() is { IsVisible: true };
        hooks.BedTappedOnVisit = patient => BaseGameState.Display.Show(hub => OpenDonatePopup(hub, patient));
        NotificationCenter.Instance.PatientCuredInPatientCard.Notification += HandlePatientLeft;
    }

    public override void LeaveScene() => NotificationCenter.Instance.PatientCuredInPatientCard.Notification -= HandlePatientLeft;

    void RequestHelp(HospitalCharacterInfo patient)
    {
        if (Requester.RequestHelp(patient)) ChooseFriendsToNotify(patient);
    }

    /// <summary>Lets the player choose which friends are notified of the request. The others have to notice it themselves.</summary>
    void ChooseFriendsToNotify(HospitalCharacterInfo patient)
    {
        if (Requester.GetFriendsForPushPopup() is { Count: > 0 } friends)
            BaseGameState.Display.Show(hub => hub.Popup<TreatmentSendPushesUI>().Open(friends, chosenIDs => Requester.NotifyFriends(patient, chosenIDs)));
    }

    void OpenDonatePopup(BaseUIController hub, HospitalCharacterInfo? patient)
    {
        if (patient is null ? Provider.GetPatientsWithRequiredHelp().Count > 0 : Provider.GetHelpStatus(patient) != HelpStatus.None)
            hub.Popup<TreatmentDonateUI>().Open(patient);
    }

    void HandlePatientLeft(PatientCuredInPatientCardEventArgs args)
    {
        if (VisitingController.Visiting || args.patient is not BedPatientAI patient
            || Requester.HandlePatientLeft(patient.Info) is not { Count: > 0 } helpers) return;
        if (BundleManager.IsTreatmentHelpSummaryPopupEnabled()) QueueSummary(patient.Info, helpers);
    }

    void QueueSummary(HospitalCharacterInfo patient, IReadOnlyList<TreatmentProviderInfo> helpers)
    {
        pendingSummaries.Add(patient);
        _ = LoadHelperPublicSaves(helpers);
        RunUntilSceneEnds(HospitalUIController.OpenWhenIdle(hub =>
            hub.Popup<TreatmentHelpSummaryUI>().Open(helpers, () => pendingSummaries.Remove(lastSummaryPatient = patient))), realTime: true);
    }

    static async Task LoadHelperPublicSaves(IReadOnlyList<TreatmentProviderInfo> helpers)
    {
        try
        {
            FriendsController.BindSavesToFollowers(helpers, await PublicSaveConnector.BatchGetAsync([.. helpers.Select(static helper => helper.GetSaveID()!)]));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The helpers' names can't be fetched now: {exception.GetBaseException().Message}");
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
        if (context.IsVisit) Requester.StopChecks(); else Requester.Initialize(context.IsReturnFromVisit);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.TreatmentHelp, WriteDataChangedByVisits)];

    public override void WriteDataChangedByVisits(Save save)
    {
        save.TreatmentHelp = record.SaveToString();
        api.Save(save);
    }
}
