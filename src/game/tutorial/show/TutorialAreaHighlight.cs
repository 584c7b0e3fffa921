using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>Outlines a part of the map, for example the place for a new room, while certain conditions are met.</summary>
public sealed class TutorialAreaHighlight : TutorialUIModule, IClickTargetProvider
{
    const float CheckInterval = 0.1f;

    static readonly Curve animationCurve = new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 0));

    SceneObject? outline;
    Vector3 middle;
    Routine? updateRoutine;

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        Hide();
        if (GetSettingsFor<TutorialAreaHighlightSettings>(step, stage) is { } settings) updateRoutine = StartRoutine(UpdateOutline(settings));
    }

    IEnumerator<float> UpdateOutline(TutorialAreaHighlightSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        while (true)
        {
            if (AreaMapController.Map is { } map && ShouldBeVisible(settings, map)) outline = outline.IsAlive() ? outline : DrawOutline(settings, map);
            else outline?.Destroy();
            yield return Routines.Seconds(CheckInterval);
        }
    }

    static bool ShouldBeVisible(TutorialAreaHighlightSettings settings, AreaMapController map) =>
        TutorialStatus.ShowTutorials && settings.AppearanceCondition?.Value != false
        && (settings.WhileInHand.Length == 0 || map.DraggedObject?.Get<RotatableObject>()?.Tag == settings.WhileInHand)
        && (settings.TargetRotatableTag.Length == 0 || map.FindRotatableObject(settings.TargetRotatableTag) is not null);

    SceneObject DrawOutline(TutorialAreaHighlightSettings settings, AreaMapController map)
    {
        middle = settings.Position + new Vector3(settings.Size.X / 2, 0, settings.Size.Y / 2);
        var highlight = new SceneObject("Area highlight", map.Object) { WorldPosition = settings.Position };
        var borders = highlight.Add(new Borders());
        borders.SetBorderSize((int)settings.Size.X, (int)settings.Size.Y);
        borders.StartPulseAnimation(1, 1 + settings.AnimationScaleIncreasePercentage / 100, settings.SecondsPerAnimationCycle, animationCurve);
        return highlight;
    }

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        updateRoutine?.Stop();
        outline?.Destroy();
    }

    /// <summary>The middle of the outline, while the player is moving an object that can't be placed where it is.</summary>
    public IEnumerable<ClickTarget> ClickTargets =>
        outline.IsAlive() && AreaMapController.Map?.DraggedObject?.Get<RotatableObject>() is { ProperlySet: false } ? [new ClickTarget(Element: null, middle)]
        : [];
}
