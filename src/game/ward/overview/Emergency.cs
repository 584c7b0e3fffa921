using System.Numerics;

namespace Wendmoor.Wards;

/// <summary>The emergency building. Tapping it usually opens the overview of all beds. Visitors can use it to find patients whom they can help.</summary>
public sealed class Emergency : SuperObject
{
    const int FirstLevelWithPatients = 3;
    const float Size = 50, CheckInterval = 1;

    Button? indicator;
    BedStatusIndicator.BedStatus shownStatus;
    CheckTimer checkTimer = new(CheckInterval);

    static Ward Ward => AllFeatures.Get<Ward>();

    /// <summary>Makes the emergency building show a sign that draws attention to the overview of all beds.</summary>
    public static void SetIndicatorVisible()
    {
        if (!visitingMode) Ward.ShowEmergencyIndicator = true;
    }

    protected override void OnClick() => BaseGameState.Display.Show(hub =>
    {
        if (hub.IsDrawerOpen) hub.CloseDrawers();
        else if (visitingMode) Ward.PatientHooks.BedTappedOnVisit?.Invoke(null);
        else if (Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithPatients) return;
        // If there is no finished ward, open the build drawer at the first ward that is for sale.
        else if (!Ward.Beds.Beds.Any(static bed => bed.room is not null))
            hub.drawer?.ShowItem(GameData.Current.ObjectInfos.DrawerItems.OfType<HospitalRoomInfo>().First().Tag);
        else
        {
            hub.Popup<MainPatientCardPopUpController>().Open();
            Ward.ShowEmergencyIndicator = false;
        }
    });

    protected override void OnFrame()
    {
        if (!checkTimer.IsDue() && visitingMode) return;
        var status = visitingMode ? GetStatusForVisitors() : Ward.ShowEmergencyIndicator ? BedStatusIndicator.BedStatus.New : BedStatusIndicator.BedStatus.None;
        if (status == shownStatus && indicator is { IsDestroyed: false } == (status != BedStatusIndicator.BedStatus.None)) return;
        indicator?.Destroy();
        indicator = null;
        shownStatus = status;
        if (status == BedStatusIndicator.BedStatus.None || UIController.Current is null) return;
        indicator = new Button("Emergency sign", Engine.Current.Ui.WorldLayer, BedStatusIndicator.GetBadgeColours(status))
        {
            IsRound = true, Icon = BedStatusIndicator.GetBadgeIcon(status, medicine: null), IconSize = Size * 0.66f, Size = new Vector2(Size),
            Pivot = Anchor.Bottom, Clicked = Clicked,
            FollowedPoint = () => Object.WorldPosition + new Vector3(0, 2.4f, 0),
        };
        indicator.SiblingIndex = 0;
        indicator.Animate(Durations.Appear, t => indicator.Zoom = t, Ease.OutBack, channel: nameof(indicator.Zoom));
    }

    // Removes the sign when the player leaves the hospital, because the emergency building of the next hospital shows its own.
    protected override void OnDisabled()
    {
        indicator?.Destroy();
        indicator = null;
        shownStatus = BedStatusIndicator.BedStatus.None;
    }

    /// <summary>Returns the status to show to a visitor. Patients who still need help take precedence over those who have already been helped.</summary>
    static BedStatusIndicator.BedStatus GetStatusForVisitors()
    {
        var help = HelpStatus.None;
        foreach (var patient in Ward.PatientHooks.GetPatients())
        {
            var status = Ward.PatientHooks.GetHelpStatus(patient);
            if (status == HelpStatus.HelpRequested || help == HelpStatus.None) help = status;
        }
        return BedStatusIndicator.FromHelpStatus(help);
    }
}
