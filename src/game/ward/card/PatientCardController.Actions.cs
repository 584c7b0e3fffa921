using System.Numerics;

namespace Wendmoor.Wards;

// The player's actions on the card.
public sealed partial class PatientCardController
{
    const float SureSeconds = 2, FlightSeconds = 0.55f, FanfareSeconds = 3;

    Routine? dischargeReset;
    Message? dischargeHint;
    bool isDischargeSure;

    // Curing --------------------------------------------------------------------------------------------------------------

    /// <summary>Cures the patient, or offers the missing medicines for sale.</summary>
    public void CurePatient() => CurePatient(afterMissing: false);

    /// <param name="afterMissing">Whether the missing items have just been bought.</param>
    void CurePatient(bool afterMissing)
    {
        if (bed.Info is not { } who) return;
        if (!bed.CanCure)
        {
            OfferMissing(who);
            return;
        }
        // The card doesn't show the medicines for undiagnosed illnesses, so these have no icon that could fly to the bed.
        var medicines = treatments.Where(static treatment => treatment.Medicine?.Art is not null)
            .Select(static treatment => (treatment.Medicine!.Art!, treatment.Medicine.Area.Centre, treatment.Needed)).ToArray();
        if (!bed.Cure()) return;
        if (who.IsVIP) AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.VIP), afterMissing ? 2 : 3, afterMissing ? "VipCuredWithDiamonds" : "VipCured");
        isExitBlocked = false;
        Exit();
        for (var i = 0; i < medicines.Length; i++) Fly(medicines[i].Item1, medicines[i].Centre, medicines[i].Needed, i * HospitalBed.EachMedicine);
        ShowOverBed(Texts.Get("CURED", who.FullName));
    }

    void OfferMissing(HospitalCharacterInfo who)
    {
        var isUnchanged = Watch(who);
        BaseGameState.Display.OfferMissing(MissingFor(who, isUnchanged), onBought: () =>
        {
            if (!isUnchanged()) return;
            (who.RequiresDiagnosis, who.IsBeingDiagnosed) = (false, false);
            CurePatient(afterMissing: true);
        }, onResigned: static () => { });
    }

    static MissingResources MissingFor(HospitalCharacterInfo who, Func<bool> isWanted)
    {
        var hidden = who.IsBeingDiagnosed ? MissingResources.DiagnosisState.Running
            : who.RequiresDiagnosis ? MissingResources.DiagnosisState.Waiting : MissingResources.DiagnosisState.NotNeeded;
        // If an illness hasn't been diagnosed, the whole amount of its medicine counts as missing, even if the player has some of it.
        var missing = who.requiredMedicines.Select(need => (Amount: MissingResources.NeedsDiagnosis(need.Key, hidden) ? need.Value
            : need.Value - Game.Instance.gameState().GetCureCount(need.Key.reference)
                - HospitalCharacterInfo.GetHelpedCureAmount(who.HelpedMedicines, need.Key.reference), need.Key))
            .Where(static need => need.Amount > 0).ToArray();
        var beside = AllFeatures.Of<Ward>().Bedside;
        return new MissingResources(medicines: missing, diagnosis: hidden)
        { AskFriends = beside.AskFriends(who), MayAskFriends = beside.MayAskFriends, IsWanted = isWanted };
    }

    /// <summary>Returns a function that checks whether an offer for this patient is still valid.</summary>
    Func<bool> Watch(HospitalCharacterInfo who)
    {
        var then = StateOf(who);
        return () => bed.Info is { } now && StateOf(now) == then;

        (HospitalBed, long, bool, bool, int) StateOf(HospitalCharacterInfo who) =>
            (bed, who.ID, who.IsBeingDiagnosed, who.RequiresDiagnosis, who.HelpedMedicines?.Values.Sum() ?? 0);
    }

    /// <summary>Shows a medicine that flies from the card to the patient on the map.</summary>
    void Fly(IconArt medicine, Vector2 from, int amount, float delay)
    {
        var (to, ui) = (bed.Point, Engine.Current.Ui);
        var icon = new Icon("Medicine", ui.Toasts, medicine) { Stands = true }.Centre(At.TopLeft, 56, 56, from.X, from.Y);
        new Label("Amount", icon, Theme.Raised(22, Theme.Red.Outline)) { Text = $"-{Texts.Number(amount)}" }.Centre(At.Bottom, 80, 28, 0, 8);
        icon.Animate(FlightSeconds, t =>
        {
            icon.Offset = Vector2.Lerp(from, ui.CanvasAt(to), Ease.InOut(t)) - new Vector2(0, 90 * MathF.Sin(t * MathF.PI));
            icon.Zoom = 1 - 0.35f * t;
        }, delay: delay);
        Routines.After(delay + FlightSeconds, () =>
        {
            icon.Destroy();
            ReferenceHolder.Current?.giftSystem?.SpawnPickUpParticle(to, newCurePatient: false);
        });
    }

    /// <summary>Shows a text over the bed for a moment.</summary>
    void ShowOverBed(string text)
    {
        var cured = bed;
        var label = new Label("Cured", Engine.Current.Ui.World, Theme.Raised(24, Theme.Green.Outline))
        { Text = text, Pivot = At.Bottom, Size = new Vector2(460, 34), Follows = () => cured.Point + new Vector3(0, 1.7f, 0) };
        label.Animate(FanfareSeconds, t => (label.Shift, label.Alpha) = (new Vector2(0, -60 * Ease.Soft(t)), MathF.Min(MathF.Min(1, t * 8), (1 - t) * 4)));
        label.DestroyAfter(FanfareSeconds);
    }

    // Sending home --------------------------------------------------------------------------------------------------------

    /// <summary>Asks for confirmation on the first tap, and sends the patient home if a second one follows soon.</summary>
    public void Discharge()
    {
        if (!isDischargeSure)
        {
            BaseGameState.Display.Say(Toast.TapAgainToSendHome);
            dischargeHint = MessageController.instance?.lastMessage;
            SetDischargeSure(true);
            dischargeReset?.Stop();
            dischargeReset = Routines.After(SureSeconds, () => { if (this.IsAlive()) RearmDischarge(); });
            Engine.Current.Input.Spend();
            return;
        }
        RearmDischarge();
        if (bed.Discharge()) Exit();
    }

    void RearmDischarge()
    {
        dischargeReset?.Stop();
        dischargeHint?.End();
        dischargeHint = null;
        SetDischargeSure(false);
    }

    void SetDischargeSure(bool isSure)
    {
        isDischargeSure = isSure;
        discharge.Look = isSure ? Theme.Red : Theme.White;
        discharge.Says(isSure ? "CARD_DISCHARGE_SURE" : "CARD_DISCHARGE");
    }

    // Information about illnesses and medicines ---------------------------------------------------------------------------

    void LeadToMaker(MedicineRef medicine, int missing)
    {
        if (AreaMapController.Map?.ShowMakerOf(medicine, missing) == true) Exit();
        else BaseGameState.Display.Say(Texts.Get("CARD_MEDICINE_LATER"));
    }

    /// <summary>Called when the player asks what an illness is. Each illness counts once towards the day's tasks.</summary>
    void CountAsked(MedicineDatabaseEntry medicine)
    {
        if (showedMedicineDatabase.Contains(medicine)) return;
        showedMedicineDatabase.Add(medicine);
        DailyTask.Count(DailyTask.DailyTaskType.TapOnAPatient);
    }

    void Explain(MedicineDatabaseEntry medicine)
    {
        CountAsked(medicine);
        if (medicine.Disease is { } disease) TextTooltip.Open(disease, medicine.reference);
    }

    // Illnesses that the player has already asked about can count again towards new daily tasks.
    protected override void OnCreated() => DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate += showedMedicineDatabase.Clear;
    protected override void OnDestroyed() => DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate -= showedMedicineDatabase.Clear;

    /// <summary>Shows or hides the information about the patient.</summary>
    void ToggleInfo()
    {
        if (bed.Info is not { } who) return;
        // Ignore the second half of a double click, which would hide the information again.
        Engine.Current.Input.Spend();
        infoHover.Active = !infoHover.Active;
        if (!infoHover.Active) return;
        SoundsController.Instance.PlayInfoButton();
        if (who.WasPatientInfoSeen) return;
        who.WasPatientInfoSeen = true;
        DailyTask.Count(who.IsVIP ? DailyTask.DailyTaskType.WhoAreTheVips : DailyTask.DailyTaskType.PatientLikesAndDislikes);
    }
}
