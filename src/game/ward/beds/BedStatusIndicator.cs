using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// The badge over a bed, which shows the bed's status, for example that the patient can be cured. There may also be a germ beside the badge.
/// Tapping either of them is the same as tapping the bed.
/// </summary>
public sealed class BedStatusIndicator(HospitalBed bed)
{
    public enum BedStatus
    {
        None = 0,
        /// <summary>The player hasn't looked at the patient's card yet.</summary>
        New = 1,
        Cure = 2,
        /// <summary>The bed stays empty for a while.</summary>
        Wait = 3,
        /// <summary>The next patient will come soon.</summary>
        Follow = 4,
        DiagnosisRequired = 5,
        /// <summary>At least one medicine is missing. There is no badge over the bed, but lists of beds show the first missing medicine.</summary>
        LastMedicine = 6,
        /// <summary>The patient can be cured, and friends have given medicines for this.</summary>
        CureHelped = 7,
        HelpRequested = 8,
        HelpRequestFulfilled = 9,
    }

    const int FirstLevelWithPatients = 3;
    const float UrgentSize = 48, NormalSize = 38, GermSize = 32;

    Button? badge;
    BedStatus shownStatus;
    MedicineRef? medicine;

    /// <summary>The current status of the bed. The badge may show something else, for example while the player is visiting another hospital.</summary>
    public BedStatus Status { get; private set; }

    public bool ReadyToCure() => Status == BedStatus.Cure;

    /// <param name="medicine">The medicine that is missing. If the patient has to be examined first, this is the medicine for the unknown illness.</param>
    /// <param name="help">The status of the request for help with the patient. During a visit, the badge only shows this.</param>
    public void SetIndicator(BedStatus status, MedicineRef? medicine = null, HelpStatus help = HelpStatus.None)
    {
        Status = status;
        if (VisitingController.Visiting)
        {
            status = FromHelpStatus(help);
            medicine = null;
        }
        // A missing medicine isn't shown over the bed, because the player can't give it to the patient yet.
        if (status == BedStatus.LastMedicine)
        {
            status = BedStatus.None;
            medicine = null;
        }
        var isShown = badge is { IsDestroyed: false } || status == BedStatus.None;
        if (status == shownStatus && this.medicine == medicine && isShown) return;
        var wasUrgent = IsUrgent(shownStatus);
        shownStatus = status;
        this.medicine = medicine;
        if (UIController.Current is null || Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithPatients) return;
        badge?.Destroy();
        badge = null;
        if (status == BedStatus.None) return;
        var size = IsUrgent(status) ? UrgentSize : NormalSize;
        var newBadge = badge = new Button("Bed badge", Engine.Current.Ui.WorldLayer, GetBadgeColours(status))
        {
            IsRound = true, Icon = GetBadgeIcon(status, medicine), Clicked = bed.HandleTap, Pivot = Anchor.Bottom, Size = new Vector2(size),
            IconSize = size * 0.66f,
            FollowedPoint = () => bed.Position + new Vector3(0, 0.75f, 0),
        };
        newBadge.SiblingIndex = 0;
        if (IsUrgent(status) && !wasUrgent) newBadge.Animate(Durations.Appear, t => newBadge.Zoom = t, Ease.OutBack, channel: nameof(newBadge.Zoom));
    }

    Button? plagueIndicator;

    /// <summary>
    /// Shows a germ beside the badge. It pulses if this patient doesn't have the germ yet, but can catch it from the patient in the other bed.
    /// </summary>
    public void SetPlagueIndicator(bool isGettingInfection, MedicineRef germ)
    {
        if (UIController.Current is null || VisitingController.Visiting) return;
        var indicator = plagueIndicator;
        if (indicator is not { IsDestroyed: false })
        {
            indicator = plagueIndicator = new Button("Germ", Engine.Current.Ui.WorldLayer, Theme.White)
            {
                IsRound = true, Clicked = bed.HandleTap, Pivot = Anchor.Bottom, Size = new Vector2(GermSize), IconSize = GermSize * 0.8f,
                VisualOffset = new Vector2((UrgentSize + GermSize) / 2, 4),
                FollowedPoint = () => bed.Position + new Vector3(0, 0.75f, 0),
            };
            indicator.SiblingIndex = 0;
        }
        indicator.Icon = MedicineIcons.Of(germ);
        // There is no need to animate a germ that is out of view.
        if (isGettingInfection && InsideScreenChecker.IsRectTransformsOverlap(indicator, null, fullInsideCheck: false))
            indicator.Animate(0.5f, t => indicator.Zoom = 1 + 0.2f * MathF.Sin(t * MathF.PI), channel: nameof(indicator.Zoom));
    }

    public void HidePlagueIndicator()
    {
        plagueIndicator?.Destroy();
        plagueIndicator = null;
    }

    internal static BedStatus FromHelpStatus(HelpStatus help) => help switch
    {
        HelpStatus.HelpRequested => BedStatus.HelpRequested,
        HelpStatus.HelpRequestFulfilled => BedStatus.HelpRequestFulfilled,
        _ => BedStatus.None,
    };

    /// <summary>Whether the badge for this status is large, so that the player notices it.</summary>
    static bool IsUrgent(BedStatus status) =>
        status is BedStatus.New or BedStatus.Cure or BedStatus.CureHelped or BedStatus.DiagnosisRequired or BedStatus.HelpRequestFulfilled;

    internal static ButtonColours GetBadgeColours(BedStatus status) => status switch
    {
        BedStatus.New => Theme.Orange,
        BedStatus.Cure or BedStatus.CureHelped or BedStatus.HelpRequestFulfilled => Theme.Green,
        BedStatus.DiagnosisRequired => Theme.Violet,
        _ => Theme.White,
    };

    internal static IconArt GetBadgeIcon(BedStatus status, MedicineRef? medicine) => status switch
    {
        BedStatus.New => WardIcons.Exclamation,
        BedStatus.Cure => WardIcons.Heart,
        BedStatus.Wait => Icons.Clock,
        BedStatus.Follow => WardIcons.Ambulance,
        BedStatus.LastMedicine when medicine is not null => MedicineIcons.Of(medicine),
        BedStatus.DiagnosisRequired when medicine?.Entry.Disease is { } disease => DiagnosisIcons.Get(disease.DiseaseType.ToString()),
        BedStatus.CureHelped or BedStatus.HelpRequested or BedStatus.HelpRequestFulfilled => Icons.Friends,
        _ => Symbols.Question,
    };
}
