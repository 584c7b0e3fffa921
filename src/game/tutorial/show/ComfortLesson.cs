using Wendmoor.Vip;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The lesson about better rooms for famous guests, which runs alongside whatever else the tutorial is teaching. Arrows are shown above the
/// ward's sign and the helipad until the player has followed one of them. Then a hand points at the page that the player hasn't seen yet. The
/// pages that the player has read show how far the lesson has got.
/// </summary>
sealed class ComfortLesson : Component
{
    const float LooksEvery = 0.5f, IsSeenAfter = 6;

    protected override void OnStarted() => Run(Look());
    protected override void OnDisabled() => Show(false);

    IEnumerator<float> Look()
    {
        for (float called = 0; ;)
        {
            yield return Routines.Seconds(LooksEvery);
            var isCalling = IsOn && Popup is null;
            Show(isCalling);
            called = isCalling ? called + LooksEvery : 0;
            // The camera has only just been led to the arrows, and must not leave before the player has seen them.
            if (called is > 0 and < IsSeenAfter) AreaMapController.Map?.engineController.MainCamera?.StayHere();
        }
    }

    static void Show(bool isCalling)
    {
        foreach (var spot in Spots) spot.IsCalling = isCalling;
    }

    static IEnumerable<UpgradeSpot> Spots => HospitalAreasMapController.HospitalMap is { } map
        ? new UpgradeSpot?[] { map.Building<VipSign>(), map.Building<VipHelipad>() }.OfType<UpgradeSpot>() : [];

    static UpgradeVIPPopupUI? Popup => UIController.getHospital?.KnownPopup<UpgradeVIPPopupUI>() is { IsVisible: true } popup ? popup : null;

    static bool IsOn => Guides.ShowTutorials && !VisitingController.Visiting
        && (IsBetween(StepTag.NL_vip_upgrade_2, StepTag.NL_vip_upgrade_3) || IsBetween(StepTag.NL_vip_upgrade_4, StepTag.NL_vip_upgrade_5));

    static bool IsBetween(StepTag read, StepTag next) =>
        TutorialChain.TutorialController.Instance?.Completion is { } pages && pages.IsRead(read) && !pages.IsDone(next);

    /// <summary>What the player should touch.</summary>
    public static IEnumerable<Mark> Marks => !IsOn ? []
        : Popup is null ? Spots.Select(static spot => spot.Arrow).Where(static arrow => arrow.IsAlive())
            .Select(static arrow => new Mark(arrow, Motion: TutorialPointerAnimationType.idle))
        : IsBetween(StepTag.NL_vip_upgrade_4, StepTag.NL_vip_upgrade_5) && Popup.GetFirstInactiveBookmark() is { } page ? [new Mark(page)] : [];
}
