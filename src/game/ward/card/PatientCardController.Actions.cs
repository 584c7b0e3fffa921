using System.Numerics;

namespace Wendmoor.Wards;

public sealed partial class PatientCardController
{
    const float ConfirmationTimeout = 2, FlightSeconds = 0.55f, CuredTextSeconds = 3;

    Routine? dischargeTimeout;
    Message? dischargeHint;
    bool isConfirmingDischarge;

    // Curing --------------------------------------------------------------------------------------------------------------

    /// <summary>Cures the patient or, if this isn't possible yet, offers to sell what is missing.</summary>
    public void CurePatient() => CurePatient(afterPurchase: false);

    /// <param name="afterPurchase">Whether the missing items have just been bought.</param>
    void CurePatient(bool afterPurchase)
    {
        if (bed.Info is not { } patient) return;
        if (!bed.CanCure)
        {
            OfferMissingMedicines(patient);
            return;
        }
        // If the player has just bought the medicine for an undiagnosed illness, the card may not show it yet, so there is no icon that could fly
        // to the bed.
        var medicines = treatments.Where(static treatment => treatment.MedicineIcon?.Art is not null)
            .Select(static treatment => (Icon: treatment.MedicineIcon!.Art!, Position: treatment.MedicineIcon.Area.Centre, Amount: treatment.NeededAmount))
            .ToArray();
        if (!bed.Cure()) return;
        if (patient.IsVIP) AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.VIP), stepNumber: afterPurchase ? 2 : 3, afterPurchase ? "VipCuredWithDiamonds" : "VipCured");
        isExitBlocked = false;
        Exit();
        for (var i = 0; i < medicines.Length; i++)
            FlyMedicineToBed(medicines[i].Icon, medicines[i].Position, medicines[i].Amount, i * HospitalBed.SecondsPerMedicine);
        ShowTextOverBed(Texts.Get("CURED", patient.FullName));
    }

    void OfferMissingMedicines(HospitalCharacterInfo patient)
    {
        var isUnchanged = CreateOfferCheck(patient);
        BaseGameState.Display.OfferMissingResources(GetMissingResources(patient, isUnchanged), onBought: () =>
        {
            if (!isUnchanged()) return;
            patient.RequiresDiagnosis = false;
            patient.IsBeingDiagnosed = false;
            CurePatient(afterPurchase: true);
        }, onResigned: static () => { });
    }

    MissingResources GetMissingResources(HospitalCharacterInfo patient, Func<bool> isStillNeeded)
    {
        var diagnosisState = GetDiagnosisState(patient);
        // If an illness hasn't been diagnosed, the whole amount of its medicine counts as missing, even if the player has some of it.
        var missing = patient.requiredMedicines.Select(need => (Amount: MissingResources.NeedsDiagnosis(need.Key, diagnosisState) ? need.Value
            : need.Value - Game.Instance.gameState().GetCureCount(need.Key.reference)
                - HospitalCharacterInfo.GetHelpedCureAmount(patient.HelpedMedicines, need.Key.reference), need.Key))
            .Where(static need => need.Amount > 0).ToArray();
        var hooks = AllFeatures.Get<Ward>().PatientHooks;
        return new MissingResources(medicines: missing, diagnosis: diagnosisState)
        { AskFriends = hooks.GetAskFriendsAction(patient), CanAskFriends = hooks.CanAskFriendsNow, IsStillNeeded = isStillNeeded };
    }

    // The player pays for the examination when the patient is put into the queue, where the patient stays until there is a result.
    MissingResources.DiagnosisState GetDiagnosisState(HospitalCharacterInfo patient) => bed.Patient is { queueID: >= 0 }
        ? MissingResources.DiagnosisState.Paid : patient.RequiresDiagnosis ? MissingResources.DiagnosisState.Unpaid : MissingResources.DiagnosisState.NotNeeded;

    Func<bool> CreateOfferCheck(HospitalCharacterInfo patient)
    {
        var offeredState = GetOfferState(patient);
        return () => bed.Info is { } currentPatient && GetOfferState(currentPatient) == offeredState;

        (HospitalBed, long, MissingResources.DiagnosisState, int) GetOfferState(HospitalCharacterInfo patient) =>
            (bed, patient.ID, GetDiagnosisState(patient), patient.HelpedMedicines?.Values.Sum() ?? 0);
    }

    void FlyMedicineToBed(IconArt medicine, Vector2 from, int amount, float delay)
    {
        var bedPosition = bed.Position;
        var ui = Engine.Current.Ui;
        var icon = new Icon("Medicine", ui.Toasts, medicine) { HasWhiteRim = true }.Centre(Anchor.TopLeft, 56, 56, from.X, from.Y);
        new Label("Amount", icon, Theme.Outlined(22, Theme.Red.Outline)) { Text = $"-{Texts.FormatNumber(amount)}" }.Centre(Anchor.Bottom, 80, 28, 0, 8);
        icon.Animate(FlightSeconds, t =>
        {
            icon.Offset = Vector2.Lerp(from, ui.WorldToCanvas(bedPosition), Ease.InOut(t)) - new Vector2(0, 90 * MathF.Sin(t * MathF.PI));
            icon.Zoom = 1 - 0.35f * t;
        }, delay: delay);
        Routines.RunAfter(delay + FlightSeconds, () =>
        {
            icon.Destroy();
            ReferenceHolder.Current?.giftSystem?.SpawnPickUpParticle(bedPosition, newCurePatient: false);
        });
    }

    void ShowTextOverBed(string text)
    {
        var curedBed = bed;
        var label = new Label("Cured", Engine.Current.Ui.WorldLayer, Theme.Outlined(24, Theme.Green.Outline))
        { Text = text, Pivot = Anchor.Bottom, Size = new Vector2(460, 34), FollowedPoint = () => curedBed.Position + new Vector3(0, 1.7f, 0) };
        label.Animate(CuredTextSeconds, t =>
        {
            label.VisualOffset = new Vector2(0, -60 * Ease.Out(t));
            label.Alpha = MathF.Min(MathF.Min(1, t * 8), (1 - t) * 4);
        });
        label.DestroyAfter(CuredTextSeconds);
    }

    // Sending home --------------------------------------------------------------------------------------------------------

    /// <summary>Asks for confirmation on the first tap, and sends the patient home if a second one follows soon.</summary>
    public void Discharge()
    {
        if (!isConfirmingDischarge)
        {
            BaseGameState.Display.ShowMessage(Toast.TapAgainToSendHome);
            dischargeHint = MessageController.instance?.lastMessage;
            SetConfirmingDischarge(true);
            dischargeTimeout?.Stop();
            dischargeTimeout = Routines.RunAfter(ConfirmationTimeout, () => { if (this.IsAlive()) CancelDischargeConfirmation(); });
            Engine.Current.Input.IgnoreNextDoubleClick();
            return;
        }
        CancelDischargeConfirmation();
        if (bed.Discharge()) Exit();
    }

    void CancelDischargeConfirmation()
    {
        dischargeTimeout?.Stop();
        dischargeHint?.Dismiss();
        dischargeHint = null;
        SetConfirmingDischarge(false);
    }

    void SetConfirmingDischarge(bool isConfirming)
    {
        isConfirmingDischarge = isConfirming;
        dischargeButton.Colours = isConfirming ? Theme.Red : Theme.White;
        dischargeButton.WithTextKey(isConfirming ? "CARD_DISCHARGE_SURE" : "CARD_DISCHARGE");
    }

    // Information about illnesses and medicines ---------------------------------------------------------------------------

    void ShowMaker(MedicineRef medicine, int missing)
    {
        if (AreaMapController.Map?.ShowMakerOf(medicine, missing) == true) Exit();
        else BaseGameState.Display.ShowMessage(Texts.Get("CARD_MEDICINE_LATER"));
    }

    void CountIllnessForDailyTask(MedicineDatabaseEntry medicine)
    {
        if (showedMedicineDatabase.Contains(medicine)) return;
        showedMedicineDatabase.Add(medicine);
        DailyTask.ReportProgress(DailyTask.DailyTaskType.TapOnAPatient);
    }

    void ShowIllnessTooltip(MedicineDatabaseEntry medicine)
    {
        CountIllnessForDailyTask(medicine);
        if (medicine.Disease is { } disease) TextTooltip.Open(disease, medicine.reference);
    }

    // When there are new daily tasks, illnesses that counted towards the old ones can count again.
    protected override void OnCreated() => DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate += showedMedicineDatabase.Clear;
    protected override void OnDestroyed() => DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate -= showedMedicineDatabase.Clear;

    void TogglePatientInfo()
    {
        if (bed.Info is not { } patient) return;
        // Ignore the second half of a double click, which would hide the information again.
        Engine.Current.Input.IgnoreNextDoubleClick();
        infoHover.Active = !infoHover.Active;
        if (!infoHover.Active) return;
        SoundsController.Instance.PlayInfoButton();
        if (patient.WasPatientInfoSeen) return;
        patient.WasPatientInfoSeen = true;
        DailyTask.ReportProgress(patient.IsVIP ? DailyTask.DailyTaskType.WhoAreTheVips : DailyTask.DailyTaskType.PatientLikesAndDislikes);
    }
}
