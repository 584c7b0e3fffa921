using Wendmoor.Vip;

namespace Wendmoor.TutorialSystem;

/// <summary>Shows the player where the VIP ward and the helipad can be upgraded. This lesson can run at the same time as others.</summary>
sealed class VipUpgradeLesson : Component
{
    const float CheckInterval = 0.5f, CameraHoldSeconds = 6;

    protected override void OnStarted() => StartRoutine(UpdateArrowsRegularly());
    protected override void OnDisabled() => SetArrowsVisible(false);

    IEnumerator<float> UpdateArrowsRegularly()
    {
        for (float shownSeconds = 0; ;)
        {
            yield return Routines.Seconds(CheckInterval);
            var showsArrows = AsksToOpenUpgrades && Popup is null;
            SetArrowsVisible(showsArrows);
            shownSeconds = showsArrows ? shownSeconds + CheckInterval : 0;
            // Keep the camera where it is, so that the player has time to see the arrows.
            if (shownSeconds is > 0 and < CameraHoldSeconds) AreaMapController.Map?.engineController.MainCamera?.ForgetReturnView();
        }
    }

    static void SetArrowsVisible(bool showsArrows)
    {
        foreach (var spot in UpgradeSpots) spot.HasTutorialArrow = showsArrows;
    }

    static IEnumerable<UpgradeSpot> UpgradeSpots => HospitalAreasMapController.HospitalMap is { } map
        ? new UpgradeSpot?[] { map.GetBuilding<VipSign>(), map.GetBuilding<VipHelipad>() }.OfType<UpgradeSpot>() : [];

    static UpgradeVIPPopupUI? Popup => UIController.getHospital?.FindPopup<UpgradeVIPPopupUI>() is { IsVisible: true } popup ? popup : null;

    static bool AsksToOpenUpgrades => IsBetweenPages(StepTag.NL_vip_upgrade_2, StepTag.NL_vip_upgrade_3);

    static bool AsksToTurnPage => IsBetweenPages(StepTag.NL_vip_upgrade_4, StepTag.NL_vip_upgrade_5);

    static bool IsBetweenPages(StepTag previousPage, StepTag nextPage) => TutorialStatus.ShowTutorials && !VisitingController.Visiting
        && TutorialChain.TutorialController.Instance?.Completion is { } pages && pages.IsDone(previousPage) && !pages.IsUnreadOrDone(nextPage);

    public static IEnumerable<ClickTarget> ClickTargets =>
        AsksToOpenUpgrades && Popup is null ? UpgradeSpots.Select(static spot => spot.ArrowButton).Where(static arrow => arrow.IsAlive())
            .Select(static arrow => new ClickTarget(arrow, Motion: TutorialPointerAnimationType.idle))
        : AsksToTurnPage && Popup?.GetFirstInactiveBookmark() is { } page ? [new ClickTarget(page)] : [];
}
