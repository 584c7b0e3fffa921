using Wendmoor.Lab;
using Wendmoor.Maternity;

namespace Wendmoor.TutorialSystem;

/// <summary>Finds what the player should click next to help the first mothers in the maternity ward. This is never a button that costs diamonds.</summary>
public static class FirstMothers
{
    /// <summary>Whether the player can do nothing for the first mothers at the moment except wait.</summary>
    public static bool AreResting => IsActive && Mothers.Here is { Asking: null, AreBedsKept: true } && Mothers.BloodTest?.Collectables.Count == 0
        && GlassToEmpty is null && !Mothers.Here.All.Any(static mother => mother.Tag == MaternityPatientStateTag.GTWR);

    /// <summary>The glass with the vitamins that a mother is waiting for; null if there is none.</summary>
    static VitaminCollectorModel? GlassToEmpty => Mothers.Here.All.Where(static mother => mother.Tag == MaternityPatientStateTag.WFC)
        .Select(static mother => AllFeatures.Of<WardStock>().GlassToEmptyFor(mother.Info.RequiredCures)).FirstOrDefault(static glass => glass is not null);

    // Until the first mother is in bed, steps of the tutorial guide the player.
    static bool IsActive => Guides.Chain.IsTutorialStepCompleted(StepTag.maternity_mother_in_bed) && Mothers.IsPlayerLearning;

    public static Mark? Next()
    {
        if (!IsActive || UIController.Current is not { IsDrawerOpen: false } hub || TutorialUIController.IsHandFull) return null;
        if (hub.ActivePopUps is [.., var open])
            return open switch
            {
                MaternityPatientCardController card =>
                    card.currentModel is { } place && (place.Asks || Mothers.IsFirstLoop) ? On("MaternityPatientCardController/Do it") : null,
                MaternityVitaminCollectorPopup => GlassToEmpty is { } glass ? On($"MaternityVitaminCollectorPopup/{glass.med}/Collect") : null,
                { OnlyWay: { } way } => new Mark(way, Motion: TutorialPointerAnimationType.idle),
                _ => null,
            };
        if (hub.ActiveHover is BloodTestHover && Mothers.IsFirstLoop && On("BloodTestHover/Speed up") is { } free) return free;
        if (Mothers.BloodTest is { Collectables.Count: > 0 } heart) return new Mark(null, TutorialUIController.MiddleOf(heart));
        return Mothers.Here.Asking is not { } room ? GlassToEmpty is null ? null : On("BottomLeft/Vitamins")
            : new Mark(null, room is MaternityRoom { Bed: { } bed } && bed.IsAlive() ? bed.Object.WorldPosition : TutorialUIController.MiddleOf(room));
    }

    static Mark? On(string name) =>
        Engine.Current.Ui.Find(name) is Button { IsActive: true, IsOff: false, IsDear: false } button ? new Mark(button) : null;
}
