namespace Wendmoor.Wards;

// With these modes, the tutorial limits what the player can do on the card.
public sealed partial class PatientCardController
{
    public enum Mode
    {
        CanDoEverything = 0,
        CantCureOrDischarge = 1,
        CanCureCantDischarge = 2,
        /// <summary>The player can't close the card of a VIP.</summary>
        VipMode = 3,
        /// <summary>While the card shows a patient with a germ, the player can't cure the patient, send the patient home or close the card.</summary>
        BacteriaMode = 4,
        CantCureOrDischargeButCanExit = 5,
        /// <summary>The player can cure the patient or close the card, but can't send the patient home.</summary>
        CantDischarge = 6,
    }

    Mode currentMode;
    Func<HospitalBed, bool> modeAppliesTo = static _ => true;
    bool isExitBlocked;

    Mode ActiveMode => AreTutorialsShown() && modeAppliesTo(bed) ? currentMode : Mode.CanDoEverything;

    /// <summary>Returns whether the tutorial is switched on. If it isn't, the card's <see cref="Mode"/> has no effect.</summary>
    public Func<bool> AreTutorialsShown { get; set; } = static () => false;

    /// <summary>
    /// Returns whether the tutorial is waiting for the player to tap to continue. The card's buttons don't work until then, so they are grey.
    /// </summary>
    public Func<bool> IsBeingExplained { get; set; } = static () => false;

    void UpdateGreyedOutButtons()
    {
        var isGrey = IsBeingExplained();
        foreach (var button in treatments.SelectMany(static treatment => treatment.Children).Concat([closeButton, cureButton, dischargeButton])
            .OfType<Button>())
            button.IsGrey = isGrey;
    }

    /// <param name="appliesTo">Selects the beds to which the mode applies. If null, it applies to all beds.</param>
    public void SetMode(Mode mode, Func<HospitalBed, bool>? appliesTo = null)
    {
        currentMode = mode;
        this.modeAppliesTo = appliesTo ?? (static _ => true);
        if (IsVisible) ApplyModeSettings();
    }

    public void SetCanExitCard(bool canExit)
    {
        isExitBlocked = !canExit;
        closeButton.IsDisabled = !canExit;
    }

    void ApplyModeSettings()
    {
        var isVip = bed.Info is { IsVIP: true };
        var hasGerms = bed.Info is { HasBacteria: true } && AreTutorialsShown();
        var mode = ActiveMode;
        var (canCure, canDischarge, canExit) = mode switch
        {
            Mode.CantCureOrDischarge => (false, false, false),
            Mode.CanCureCantDischarge => (true, false, false),
            Mode.VipMode => (true, true, !isVip),
            Mode.BacteriaMode => (!hasGerms, !hasGerms, !hasGerms),
            Mode.CantCureOrDischargeButCanExit => (false, false, true),
            Mode.CantDischarge => (true, false, true),
            _ => (true, true, true),
        };
        cureButton.Active = canCure;
        // VIPs can't be sent home; they leave by themselves.
        dischargeButton.Active = canDischarge && !isVip;
        row.Active = GetModels().Count > 1 && (mode is Mode.CanDoEverything or Mode.CantDischarge || mode == Mode.VipMode && !isVip);
        SetCanExitCard(canExit);
    }
}
