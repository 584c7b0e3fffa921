using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>Shows a trophy over the reception while there is something new among the achievements.</summary>
sealed class AchievementIndicatorController : Component
{
    const float Size = 56;

    Button? badge;

    protected override void OnEnabled()
    {
        AchievementBoard.Instance.Changed += Refresh;
        BaseGameState.OnLevelUp += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        AchievementBoard.Instance.Changed -= Refresh;
        BaseGameState.OnLevelUp -= Refresh;
        Hide();
    }

    void Refresh()
    {
        if (!AchievementBoard.Instance.HasNews || UIController.Current is null || VisitingController.Visiting
            || Game.Instance.gameState().GetHospitalLevel() < Reception.AchievementsLevel) Hide();
        else if (!badge.IsAlive()) Show();
    }

    void Show()
    {
        var made = badge = new Button("Achievement badge", Engine.Current.Ui.World, Theme.Orange)
        {
            IsRound = true, Icon = Icons.Trophy, Clicked = static () => AchievementBoard.Instance.Open?.Invoke(), Pivot = At.Bottom, Size = new Vector2(Size),
            Follows = () => Object.WorldPosition + new Vector3(0, 2.1f, 0),
        };
        made.SiblingIndex = 0;
        made.Animate(Pace.Appear, t => made.Zoom = t, Ease.Pop, channel: nameof(made.Zoom));
    }

    void Hide()
    {
        badge?.Destroy();
        badge = null;
    }
}
