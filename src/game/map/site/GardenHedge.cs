using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Shows an orchard behind a hedge in place of the medicinal garden, until the player's level has a use for its patches.</summary>
public sealed class GardenHedge(StillShape orchard) : Component
{
    StillShape? patches;

    static bool IsTime => Game.Instance.gameState().GetHospitalLevel() >= FeatureNews.Of(LockedFeature.Plantation)!.Level;

    protected override void OnEnabled()
    {
        NotificationCenter.Instance.LevelUp.Notification += OnLevelUp;
        Show();
    }

    protected override void OnDisabled() => NotificationCenter.Instance.LevelUp.Notification -= OnLevelUp;

    void OnLevelUp(LevelUpEventArgs _) => Show();

    void Show()
    {
        if (Get<StillModel>() is not { } ground) return;
        patches ??= ground.Shape;
        ground.Shape = IsTime ? patches : orchard;
    }
}
