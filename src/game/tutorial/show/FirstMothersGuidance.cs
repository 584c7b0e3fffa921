using Wendmoor.Lab;
using Wendmoor.Maternity;

namespace Wendmoor.TutorialSystem;

/// <summary>Finds what the player should click next to help the first mothers in the maternity ward. This is never a button that costs diamonds.</summary>
public static class FirstMothersGuidance
{
    /// <summary>
    /// Whether this class is guiding the player, but there is nothing to click for the mothers. Each bed must have a mother or be waiting for the
    /// next one, and no mother may still be on the way to her bed.
    /// </summary>
    public static bool IsOnlyWaiting =>
        IsActive && Mothers.Current is { RoomNeedingAttention: null, AreAllBedsOperational: true } && Mothers.CurrentBloodTestRoom?.Collectables.Count == 0
        && GlassToEmpty is null && !Mothers.Current.All.Any(static mother => mother.Tag == MaternityPatientStateTag.GTWR);

    /// <summary>
    /// A glass with vitamins that a waiting mother still needs; null unless the player can collect everything that one of the mothers is missing.
    /// </summary>
    static VitaminCollectorModel? GlassToEmpty => Mothers.Current.All.Where(static mother => mother.Tag == MaternityPatientStateTag.WFC)
        .Select(static mother => AllFeatures.Get<MaternityStock>().FindGlassToCollect(mother.Info.RequiredCures))
        .FirstOrDefault(static glass => glass is not null);

    // Until the player has opened the first mother's card, the steps of the tutorial guide the player instead of this class.
    static bool IsActive => TutorialStatus.Progress.IsTutorialStepCompleted(StepTag.maternity_mother_in_bed) && Mothers.IsPlayerLearning;

    public static ClickTarget? GetNextTarget()
    {
        if (!IsActive || UIController.Current is not { IsDrawerOpen: false } hub || TutorialUIController.IsMovingObject) return null;
        if (hub.ActivePopUps is [.., var open])
            return open switch
            {
                MaternityPatientCardController card =>
                    card.currentModel is { } occupiedBed && (occupiedBed.NeedsAttention || Mothers.IsBeforeFirstDeparture) ? FindButtonTarget("MaternityPatientCardController/Do it") : null,
                MaternityVitaminCollectorPopup => GlassToEmpty is { } glass ? FindButtonTarget($"MaternityVitaminCollectorPopup/{glass.med}/Collect") : null,
                { MainButton: { } mainButton } => new ClickTarget(mainButton, Motion: TutorialPointerAnimationType.idle),
                _ => null,
            };
        if (hub.ActiveHover is BloodTestHover && Mothers.IsBeforeFirstDeparture && FindButtonTarget("BloodTestHover/Speed up") is { } speedUpTarget) return speedUpTarget;
        if (Mothers.CurrentBloodTestRoom is { Collectables.Count: > 0 } bloodTestRoom) return new ClickTarget(Element: null,
            TutorialUIController.GetMiddle(bloodTestRoom));
        return Mothers.Current.RoomNeedingAttention is not { } room ? GlassToEmpty is null ? null : FindButtonTarget("BottomLeft/Vitamins")
            : new ClickTarget(Element: null, room is MaternityRoom { Bed: { } bed } && bed.IsAlive() ? bed.Object.WorldPosition
            : TutorialUIController.GetMiddle(room));
    }

    static ClickTarget? FindButtonTarget(string name) =>
        Engine.Current.Ui.Find(name) is Button { IsActive: true, IsDisabled: false, HasMisclickProtection: false } button ? new ClickTarget(button) : null;
}
