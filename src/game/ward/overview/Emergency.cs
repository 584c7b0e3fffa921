using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>The emergency building. Its door leads to all beds at once.</summary>
public sealed class Emergency : SuperObjectWithVisiting
{
    const int FirstLevel = 3;
    const float Size = 50;

    Button? indicator;

    static Ward Ward => AllFeatures.Of<Ward>();

    /// <summary>Calls the player for a look at all beds.</summary>
    public static void SetIndicatorVisible()
    {
        if (!visitingMode) Ward.ShowEmergencyIndicator = true;
    }

    protected override void OnClick()
    {
        if (UIController.Current is not HospitalUIController hub) return;
        if (hub.IsDrawerOpen) hub.drawer!.SetVisible(false);
        else if (Game.Instance.gameState().GetHospitalLevel() < FirstLevel) BaseGameState.Display.Say(Toast.BedPatientsComeLater);
        // Nothing to look at: the player is led to where wards are bought.
        else if (!Ward.Beds.Beds.Any(static bed => bed.room is not null)) hub.drawer?.ShowItem(GameData.Current.Shop.DrawerItems.OfType<HospitalRoomInfo>().First().Tag);
        else
        {
            hub.Popup<MainPatientCardPopUpController>().Open();
            Ward.ShowEmergencyIndicator = false;
        }
    }

    protected override void OnFrame()
    {
        var isShown = indicator is { IsDestroyed: false };
        if (isShown == (Ward.ShowEmergencyIndicator && !visitingMode)) return;
        indicator?.Destroy();
        indicator = null;
        if (isShown || UIController.Current is null) return;
        indicator = new Button("Emergency sign", Engine.Current.Ui.World, Theme.Orange)
        {
            IsRound = true, Icon = WardIcons.Exclamation, IconSize = Size * 0.66f, Size = new Vector2(Size), Pivot = At.Bottom, Clicked = Clicked,
            Follows = () => Object.WorldPosition + new Vector3(0, 2.4f, 0),
        };
        indicator.SiblingIndex = 0;
        indicator.Animate(Pace.Appear, t => indicator.Zoom = t, Ease.Pop, channel: nameof(indicator.Zoom));
    }
}
