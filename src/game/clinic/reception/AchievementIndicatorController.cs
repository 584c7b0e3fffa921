using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>
/// The trophy over the reception, which opens the list of achievements. It appears when a stage of an achievement has been completed, and again
/// after the player has collected a reward if there are more.
/// </summary>
sealed class AchievementIndicatorController : Component
{
    const float Size = 56;

    Button? badge;

    protected override void OnEnabled()
    {
        AchievementBridge.Instance.Changed += Refresh;
        BaseGameState.OnLevelUp += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        AchievementBridge.Instance.Changed -= Refresh;
        BaseGameState.OnLevelUp -= Refresh;
        Hide();
    }

    void Refresh()
    {
        if (!AchievementBridge.Instance.HasUnseenStage || UIController.Current is null || VisitingController.Visiting
            || Game.Instance.gameState().GetHospitalLevel() < Reception.FirstLevelWithAchievements) Hide();
        else if (!badge.IsAlive()) Show();
    }

    void Show()
    {
        var newBadge = badge = new Button("Achievement badge", Engine.Current.Ui.WorldLayer, Theme.Orange)
        {
            IsRound = true, Icon = Icons.Trophy, Clicked = static () =>
                AchievementBridge.Instance.OpenList?.Invoke(), Pivot = Anchor.Bottom, Size = new Vector2(Size),
            FollowedPoint = () => Object.WorldPosition + new Vector3(0, 2.1f, 0),
        };
        newBadge.SiblingIndex = 0;
        newBadge.Animate(Durations.Appear, t => newBadge.Zoom = t, Ease.OutBack, channel: nameof(newBadge.Zoom));
    }

    void Hide()
    {
        badge?.Destroy();
        badge = null;
    }
}
