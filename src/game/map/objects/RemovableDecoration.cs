using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Scenery on the patio that the player can remove with a tap. This gives a little experience, and another object may appear in its place.
/// </summary>
public sealed class RemovableDecoration : RotatableWithoutBuilding
{
    const int RequiredLevel = 4;

    static readonly ParticleStyle Dust = new()
    {
        Burst = 26, SpawnRadius = 0.9f, Lifetime = new(0.4f, 0.9f), Speed = new(0.8f, 2), Spread = 0.6f, Gravity = 0.4f, Size = new(0.2f, 0.42f),
        EndSizeFactor = 1.5f,
        Colours = [Palette.White, Palette.LeafLight, Palette.Cream], IsInFront = true,
    };

    public override void AddToMap()
    {
        base.AddToMap();
        Controller.draggingEnabled = false;
    }

    public override void OnClickWorking()
    {
        if (map.VisitingMode) return;
        var player = Game.Instance.gameState();
        if (player.GetHospitalLevel() < RequiredLevel)
        {
            BaseGameState.Display.ShowMessage(Toast.TidyingComesLater);
            return;
        }
        if (TutorialStatus.Progress.IsBefore(StepTag.patio_tidy_5)) return;
        GiveExperience(player);
        var middle = new Vector3(position.x + actualData.tilesX / 2, 0.3f, position.y + actualData.tilesY / 2);
        new SceneObject("dust", map.Object) { Position = middle }.Add(new Particles(Dust) { DestroysObject = true });
        var oldPosition = position;
        var replacementTag = (info.infos as RemovableDecorationInfo)?.spawneObjectWhenRemoved;
        IsoDestroy();
        if (replacementTag is not null) CreateRotatableObject(replacementTag, oldPosition, Rotation.North, State.working)?.SetAnchored(true);
        NotificationCenter.Instance.PatioElementCleared.Invoke(new BaseNotificationEventArgs());
        SoundsController.Instance.PlayPoof();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingMoved);
    }

    // At the first level where scenery can be removed, the reward depends on how much experience the player still needs for the next level.
    // Later, it is always the same.
    void GiveExperience(IGameState player)
    {
        var reward = player.GetHospitalLevel() == RequiredLevel
            ? Math.Clamp((player.GetExpForLevel(RequiredLevel) - player.GetExperienceAmount() + 5) / 6, 1, 5) : 1;
        player.Give(new Gift(ResourceType.Exp, reward) { MapPosition = Object.WorldPosition }, EconomySource.Tutorial);
    }
}
