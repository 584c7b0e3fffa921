using System.Numerics;
using Wendmoor.Drawer;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Makes the hand point at the first usable element that a step lists. If there is no space for an object that the player should build, the hand
/// may point at land to buy or at an object to move instead.
/// </summary>
public sealed class TutorialArrowUI : TutorialUIModule, IClickTargetProvider
{
    const float SpaceCheckInterval = 2;

    TutorialHandSettings? currentSettings;
    Routine? delayRoutine;
    SpaceSearch? lastSearch;

    /// <summary>The result of the last search for free space on which an object could be built.</summary>
    /// <param name="SelectedLand">The plot of land that was selected at the time.</param>
    /// <param name="TextKey">The key of the text that explains what to click; null if there is enough space, or if the player can't make any.</param>
    /// <param name="ShouldBuySelectedLand">Whether it makes sense to buy the selected plot.</param>
    readonly record struct SpaceSearch(double Time, IMapArea? SelectedLand, ClickTarget Target = default, string? TextKey = null,
        bool ShouldBuySelectedLand = false);

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        delayRoutine?.Stop();
        if (GetSettingsFor<TutorialHandSettings>(step, stage) is { } settings) delayRoutine = StartRoutine(InitAfterDelay(settings));
    }

    IEnumerator<float> InitAfterDelay(TutorialHandSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        Init(settings);
    }

    /// <summary>Replaces the targets that the hand can point at.</summary>
    public void Init(TutorialHandSettings settings)
    {
        currentSettings = settings;
        lastSearch = null;
    }

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        delayRoutine?.Stop();
        currentSettings = null;
    }

    public IEnumerable<ClickTarget> ClickTargets => CurrentTarget is { } current ? [current.Target] : [];

    /// <summary>What the hand points at, and the key of what the speaker says about it. If the key is "", the speaker says the step's own text.</summary>
    internal (ClickTarget Target, string TextKey)? CurrentTarget
    {
        get
        {
            if (currentSettings is not { } settings || settings.SpecialConditions.Exists(static condition => condition.Value)) return null;
            // Don't lead players to something that they can't build yet.
            if (settings.BuildTag.Length > 0 && !TutorialUIController.IsMovingObject
                && !TutorialChain.NotificationListener.CanBuild(settings.BuildTag)) return null;
            for (var i = 0; i < settings.Targets.Length; i++)
            {
                // Skip elements that don't respond, for example because their popup is still opening or closing.
                if (Engine.Current.Ui.Find(settings.Targets[i]) is not { } element || element is Button { IsDisabled: true }
                    || settings.HideWhenParentIsAnimating && !element.CanInteract) continue;
                if (TutorialUIController.IsWrongPanelOpen && element.IsWithin(UIController.Current!.GetActiveHover()!.Holder)) continue;
                // Don't point at the button if it makes no sense to buy the selected land, for example because there is already enough space.
                if (settings.Targets[i] == TutorialHandSettings.LandPurchaseButton && !GetSpaceSearch(settings.BuildTag).ShouldBuySelectedLand) continue;
                if (element.Name == BuildButton && TutorialUIController.IsMovingObject) return null;
                if (element.Name is BuildButton or DrawerItem
                    && GetSpaceSearch(settings.BuildTag) is { TextKey: { } textKey, Target: var target }) return (target, textKey);
                return (new ClickTarget(element, Motion: i < settings.AnimTypes.Length ? settings.AnimTypes[i] : TutorialPointerAnimationType.tap,
                    Offset: settings.Offsets.ElementAtOrDefault(i)),
                    settings.Says.ElementAtOrDefault(i) ?? "");
            }
            return null;
        }
    }

    const string BuildButton = "Build", DrawerItem = "Hand";

    /// <summary>
    /// If there is no free space for an object, searches for a way to make some: buying land or, if that isn't possible yet, moving an object
    /// that is in the way.
    /// </summary>
    SpaceSearch GetSpaceSearch(string tag)
    {
        if (tag.Length == 0 || UIController.Current?.drawer is not RefactoredDrawerController drawer) return default;
        var now = Engine.Current.Clock.Time;
        var selectedLand = AreaMapController.Map?.SelectedLand;
        if (lastSearch is { } last && last.SelectedLand == selectedLand && now - last.Time <= SpaceCheckInterval) return last;
        var search = SearchSpace(new SpaceSearch(now, selectedLand));
        lastSearch = search;
        return search;

        SpaceSearch SearchSpace(SpaceSearch emptySearch)
        {
            if (drawer.HasSpaceFor(tag) || GameData.Current.ObjectInfos.Find(tag) is not { } type) return emptySearch;
            if (FindAffordableLand(type.Area, tag) is { } land)
                return emptySearch with
                {
                    Target = new ClickTarget(Element: null, GetSignPosition(land)),
                    TextKey = "BUILD_LAND",
                    ShouldBuySelectedLand = selectedLand is null || selectedLand == land || drawer.WouldHaveSpaceFor(tag, selectedLand),
                };
            return drawer.FindObstacleFor(tag) is { } obstacle
                ? emptySearch with { Target = new ClickTarget(Element: null, TutorialUIController.GetMiddle(obstacle), TutorialPointerAnimationType.tap_hold), TextKey = "BUILD_CROWDED" }
                : emptySearch;
        }
    }

    /// <summary>Returns a plot that the player can buy now, if possible one that has enough space for this type of object; null if there is none.</summary>
    internal static IMapArea? FindAffordableLand(HospitalArea area, string tag = "")
    {
        if (AreaMapController.Map is not { } map || map.RequiredLevelTooLow() || map.GetArea(area) is not { } land) return null;
        var plots = land.areasToBuy.FindAll(plot => plot.CanBuy() && map.GetLandPrice(plot) <= Game.Instance.gameState().GetCoinAmount());
        var drawer = UIController.Current?.drawer as RefactoredDrawerController;
        return (tag.Length > 0 ? plots.Find(plot => drawer?.WouldHaveSpaceFor(tag, plot) == true) : null) ?? plots.FirstOrDefault();
    }

    /// <summary>Returns a point near a plot's "for sale" sign.</summary>
    internal static Vector3 GetSignPosition(IMapArea plot) => plot.GetRectPos() + new Vector3(-plot.GetRectSize().X / 2, 0, plot.GetRectSize().Z / 2);
}
