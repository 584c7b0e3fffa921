using Wendmoor.Vip;

namespace Wendmoor.TutorialSystem;

/// <summary>Shows the player how to upgrade the VIP ward and the helipad. This lesson can run at the same time as others.</summary>
sealed class ComfortLesson : Component
{
    const float CheckInterval = 0.5f, IsSeenAfter = 6;

    protected override void OnStarted() => Run(KeepChecking());
    protected override void OnDisabled() => Show(false);

    IEnumerator<float> KeepChecking()
    {
        for (float called = 0; ;)
        {
            yield return Routines.Seconds(CheckInterval);
            var isCalling = IsOn && Popup is null;
            Show(isCalling);
            called = isCalling ? called + CheckInterval : 0;
            // Keep the camera where it is, so that the player has time to see the arrows.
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

    /// <summary>The elements that the lesson marks for the player.</summary>
    public static IEnumerable<Mark> Marks => !IsOn ? []
        : Popup is null ? Spots.Select(static spot => spot.Arrow).Where(static arrow => arrow.IsAlive())
            .Select(static arrow => new Mark(arrow, Motion: TutorialPointerAnimationType.idle))
        : IsBetween(StepTag.NL_vip_upgrade_4, StepTag.NL_vip_upgrade_5) && Popup.GetFirstInactiveBookmark() is { } page ? [new Mark(page)] : [];
}
