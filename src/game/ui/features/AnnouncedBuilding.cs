namespace Wendmoor.SimpleUI;

/// <summary>A building of the site that can't be entered yet: a tap tells when it opens.</summary>
public sealed class AnnouncedBuilding(LockedFeature feature) : SuperObjectWithVisiting
{
    protected override void OnClick()
    {
        var isComingSoon = Game.Instance.gameState().GetHospitalLevel() >= FeatureNews.Of(feature)!.Level;
        BaseGameState.Display.Show(hub => hub.Popup<LockedFeatureArtPopUpController>().Open(feature, canUnlock: false, isComingSoon));
    }
}
