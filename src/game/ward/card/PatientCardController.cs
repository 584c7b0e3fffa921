namespace Wendmoor.Wards;

/// <summary>The card of a bed. It shows the patient with their illnesses, medicines and reward, or how long the bed stays empty.</summary>
public sealed partial class PatientCardController : MasterDetailElementUI<HospitalBed>
{
    readonly List<MedicineDatabaseEntry> showedMedicineDatabase = [];
    BedSnapshot shownSnapshot;

    public override UIElementType uiElementType => UIElementType.patientCard;

    /// <summary>The patient on the card; null if the card is closed or the bed is empty.</summary>
    public HospitalCharacterInfo? CurrentCharacter => IsVisible ? bed.Info : null;

    static IReadOnlyList<HospitalBed> Beds => AllFeatures.Get<Ward>().Beds.Beds;

    HospitalBed bed => currentModel!;

    public void Open(HospitalBed bed)
    {
        SoundsController.Instance.PlayPatientCardOpen();
        SetCurrent(bed);
        NotificationCenter.Instance.PatientCardIsOpen.Invoke(new PatientCardIsOpenEventArgs(bed.Info?.HasBacteria ?? true));
        Show();
    }

    protected override IReadOnlyList<HospitalBed> GetModels() => Ward.IsBeforeFirstCure ? [bed] : Beds;
    protected override Action GetDetailCard(HospitalBed bed, Element tile) => new OtherPatient(bed, tile).Refresh;
    protected override bool IsSwipeBlocked => IsDarkened;

    protected override void UpdateMasterCard()
    {
        CancelDischargeConfirmation();
        AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(bed.Position with { Y = 0 }, time: 1, BlockUser: false, tweakZoom: false,
            finalZoom: 7);
        Redraw();
    }

    protected override void OnItemChanged() => DailyTask.ReportProgress(DailyTask.DailyTaskType.PatientCardSwoosh);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsVisible) UpdateGreyedOutButtons();
    }

    protected override void ShowState()
    {
        if (!Beds.Contains(bed))
        {
            isExitBlocked = false;
            Exit();
            return;
        }
        if (BedSnapshot.Of(bed) != shownSnapshot) Redraw();
        else UpdateTimers();
        RefreshCollection();
    }

    void Redraw()
    {
        var isNew = shownSnapshot.Patient != bed.Info || shownSnapshot.PatientID != bed.Info?.ID;
        shownSnapshot = BedSnapshot.Of(bed);
        if (bed.Info is { } info) ShowPatient(info, isNew); else ShowEmptyBed();
        ApplyModeSettings();
        if (bed.Info is not { } patient || !isNew) return;
        patient.WasPatientCardSeen = true;
        NotificationCenter.Instance.PatientCardOpened.Invoke(new PatientCardOpenedEventArgs(patient));
        if (patient.HasBacteria) SoundsController.Instance.PlayPatientContaminated();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (isExitBlocked || !IsVisible) return;
        shownSnapshot = default;
        CancelDischargeConfirmation();
        EndLesson();
        base.Exit(hidePopupWithShowMainUI);
        if (AreaMapController.Map is { LevelCount: > 0 } map) map.ResetOnPressAction();
        NotificationCenter.Instance.PatientCardClosed.Invoke(new PatientCardClosedEventArgs());
        NotificationCenter.Instance.PatientCardIsClosed.Invoke(new PatientCardIsClosedEventArgs());
    }
}

public static class PatientCardExtensions
{
    extension(BaseUIController hub)
    {
        public PatientCardController PatientCard => hub.Popup<PatientCardController>();
    }
}
