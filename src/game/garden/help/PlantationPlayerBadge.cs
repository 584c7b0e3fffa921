using System.Numerics;

namespace Wendmoor.Garden;

/// <summary>The picture of the friend who has restored a patch. It is shown above the patch, and the player can click it to thank the friend.</summary>
static class PlantationPlayerBadge
{
    const float Size = 62, NameWidth = 92, ThanksSeconds = 2;

    public static void Show(PlantationPatch patch, HelpRequest request)
    {
        if (UIController.Current is null || request.user is not { } helper || request.ByWhom is not { } saveID) return;
        var badge = new Button("Helper", Engine.Current.Ui.WorldLayer, Theme.White)
        {
            IsRound = true, Pivot = Anchor.Bottom, Size = new Vector2(Size), FollowedPoint = () =>
                patch.IsAlive() ? patch.Middle + new Vector3(0, 0.3f, 0) : default,
        };
        new Picture("Face", badge) { Model = PlayerPortraits.GetPictureName(saveID), Radius = Size / 2 - 5 }.Fill(5);
        new LevelStar(badge) { HasWhiteRim = true, Level = helper.Level }.Centre(Anchor.BottomRight, 30, 30, -2, -4);
        var name = HospitalNames.GetDisplayName(helper.Name);
        new Label("Name", badge, Theme.Outlined(Theme.MinTextSize, Theme.Blue.Outline)) { Text = RichText.Escape(name), Wraps = true }
            .Centre(Anchor.Bottom, NameWidth, 34, 0, 22);
        badge.Animate(Durations.Appear, t => badge.Zoom = t, Ease.OutBack, channel: nameof(badge.Zoom));
        badge.Clicked = () =>
        {
            badge.Clicked = null;
            badge.IsInteractive = false;
            badge.Animate(Durations.Appear * 2, t => badge.Zoom = 1 + 0.3f * MathF.Sin(t * MathF.PI), channel: nameof(badge.Zoom));
            badge.DestroyAfter(ThanksSeconds);
            BaseGameState.Display.ShowMessage(Toast.HelpersThanked);
        };
        patch.Badge = badge;
        BaseGameState.Display.QueueNews(Texts.Get("GARDEN/HELPED", name));
    }
}
