namespace Wendmoor.Wards;

// What a lesson of the tutorial leaves of the card.
public sealed partial class PatientCardController
{
    public enum Mode
    {
        CanDoEverything = 0,
        CantCureOrDischarge = 1,
        CanCureCantDischarge = 2,
        /// <summary>Stays open until the VIP on it is cured.</summary>
        VipMode = 3,
        /// <summary>Only looks at somebody with germs.</summary>
        BacteriaMode = 4,
        CantCureOrDischargeButCanExit = 5,
        /// <summary>Whoever is spoken of stays until they are cured.</summary>
        CantDischarge = 6,
    }

    Mode currentMode;
    Func<HospitalBed, bool> isMeant = static _ => true;
    bool isExitBlocked;

    /// <summary>For whoever lies there now.</summary>
    Mode ModeHere => ShowTutorials() && isMeant(bed) ? currentMode : Mode.CanDoEverything;

    /// <summary>Whether the player wants to be taught; entered by the tutorial. Whoever doesn't can always do everything.</summary>
    public Func<bool> ShowTutorials { get; set; } = static () => false;

    /// <param name="isMeant">On all other cards the player can do everything.</param>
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
        // Nobody sends a VIP home; they go by themselves.
        discharge.Active = canDischarge && !isVip;
        row.Active = GetModels().Count > 1 && (mode is Mode.CanDoEverything or Mode.CantDischarge || mode == Mode.VipMode && !isVip);
        SetCanExitCard(canExit);
    }
}
