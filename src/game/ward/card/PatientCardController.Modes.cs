namespace Wendmoor.Wards;

// What the player can do on the card during a lesson of the tutorial.
public sealed partial class PatientCardController
{
    public enum Mode
    {
        CanDoEverything = 0,
        CantCureOrDischarge = 1,
        CanCureCantDischarge = 2,
        /// <summary>The card stays open until its VIP is cured.</summary>
        VipMode = 3,
        /// <summary>The player can only look at a patient who has germs.</summary>
        BacteriaMode = 4,
        CantCureOrDischargeButCanExit = 5,
        /// <summary>The patient that the lesson is about stays until they are cured.</summary>
        CantDischarge = 6,
    }

    Mode currentMode;
    Func<HospitalBed, bool> isMeant = static _ => true;
    bool isExitBlocked;

    /// <summary>The mode for the patient on the card.</summary>
    Mode ModeHere => ShowTutorials() && isMeant(bed) ? currentMode : Mode.CanDoEverything;

    /// <summary>Whether the player wants to see the tutorial; set by the tutorial. If not, everything is always allowed.</summary>
    public Func<bool> ShowTutorials { get; set; } = static () => false;

    /// <param name="isMeant">Selects the beds that the mode applies to. On all other cards, everything is allowed.</param>
    public void SetMode(Mode mode, Func<HospitalBed, bool>? isMeant = null)
    {
        (currentMode, this.isMeant) = (mode, isMeant ?? (static _ => true));
        if (IsVisible) ApplyModeSettings();
    }

    public void SetCanExitCard(bool canExit) => (isExitBlocked, close.IsOff) = (!canExit, !canExit);

    void ApplyModeSettings()
    {
        var (isVip, hasGerms) = (bed.Info is { IsVIP: true }, bed.Info is { HasBacteria: true } && ShowTutorials());
        var mode = ModeHere;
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
        cure.Active = canCure;
        // VIPs can't be sent home; they leave by themselves.
        discharge.Active = canDischarge && !isVip;
        row.Active = GetModels().Count > 1 && (mode is Mode.CanDoEverything or Mode.CantDischarge || mode == Mode.VipMode && !isVip);
        SetCanExitCard(canExit);
    }
}
