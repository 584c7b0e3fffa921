using System.Numerics;
using Wendmoor.Drawer;

namespace Wendmoor.TutorialSystem;

/// <summary>A hand that points at the first visible element of several.</summary>
public sealed class TutorialArrowUI : TutorialUIModule, IMarks
{
    const float LooksForRoomEvery = 2;

    TutorialHandSettings? currentSettings;
    Routine? waiting;
    Search? lastSearch;

    /// <summary>The result of the last search for room for an object.</summary>
    /// <param name="At">When the search was made.</param>
    /// <param name="Offered">The land that the player was looking at.</param>
    /// <param name="Says">What the speaker says about the mark; null if there is room, or if nothing would make any.</param>
    /// <param name="IsOfferGood">Whether the player should buy the land that is offered.</param>
    readonly record struct Search(double At, IMapArea? Offered, Mark Mark = default, string? Says = null, bool IsOfferGood = false);

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        waiting?.Stop();
        if (SettingsFor<TutorialHandSettings>(step, stage) is { } settings) waiting = Run(Later(settings));
    }

    IEnumerator<float> Later(TutorialHandSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        Init(settings);
    }

    /// <summary>From now on, points at the first of these targets that can be seen.</summary>
    public void Init(TutorialHandSettings settings) => (currentSettings, lastSearch) = (settings, null);

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        waiting?.Stop();
        currentSettings = null;
    }

    public IEnumerable<Mark> Marks => Now is { } now ? [now.Mark] : [];

    /// <summary>The current mark, and what the speaker says about it if that isn't the step's own text.</summary>
    internal (Mark Mark, string Says)? Now
    {
        get
        {
            if (currentSettings is not { } settings || settings.SpecialConditions.Exists(static condition => condition.Value)) return null;
            // Players aren't sent for something that they can't afford.
            if (settings.Builds.Length > 0 && !TutorialUIController.IsHandFull && !TutorialChain.NotificationListener.HasAllFor(settings.Builds)) return null;
            for (var i = 0; i < settings.Targets.Length; i++)
            {
                // While a popup opens or closes, nothing in it responds.
                if (Engine.Current.Ui.Find(settings.Targets[i]) is not { } element || element is Button { IsOff: true }
                    || settings.HideWhenParentIsAnimating && !element.Answers) continue;
                if (TutorialUIController.IsElsewhere && element.IsWithin(UIController.Current!.GetActiveHover()!.Holder)) continue;
                // Players who are only looking at land should keep their coins for the object.
                if (settings.Targets[i] == TutorialHandSettings.BuysLand && !RoomFor(settings.Builds).IsOfferGood) continue;
                if (element.Name == BuildButton && TutorialUIController.IsHandFull) return null;
                if (element.Name is BuildButton or FromDrawer && RoomFor(settings.Builds) is { Says: { } says, Mark: var first }) return (first, says);
                return (new Mark(element, Motion: i < settings.AnimTypes.Length ? settings.AnimTypes[i] : TutorialPointerAnimationType.tap,
                    Aside: settings.Offsets.ElementAtOrDefault(i)),
                    settings.Says.ElementAtOrDefault(i) ?? "");
            }
            return null;
        }
    }

    const string BuildButton = "Build", FromDrawer = "Hand";

    /// <summary>
    /// If there is no room for an object, searches for a way to make some: buying land or, if the player can't buy any yet, moving what is in the
    /// way.
    /// </summary>
    Search RoomFor(string tag)
    {
        if (tag.Length == 0 || UIController.Current?.drawer is not RefactoredDrawerController drawer) return default;
        var (now, offered) = (Engine.Current.Clock.Time, AreaMapController.Map?.SelectedLand);
        if (lastSearch is { } last && last.Offered == offered && now - last.At <= LooksForRoomEvery) return last;
        var found = Look(new Search(now, offered));
        lastSearch = found;
        return found;

        Search Look(Search nothing)
        {
            if (drawer.HasRoomFor(tag) || GameData.Current.Shop.Find(tag) is not { } type) return nothing;
            if (ForSale(type.Area, tag) is { } land)
                return nothing with
                {
                    Mark = new Mark(null, SignOf(land)),
                    Says = "BUILD_LAND",
                    IsOfferGood = offered is null || offered == land || drawer.WouldHaveRoomFor(tag, offered),
                };
            return drawer.InTheWayOf(tag) is { } thing
                ? nothing with { Mark = new Mark(null, TutorialUIController.MiddleOf(thing), TutorialPointerAnimationType.tap_hold), Says = "BUILD_CROWDED" }
                : nothing;
        }
    }

    /// <summary>Returns a plot that the player can buy, if possible one on which an object of this type fits; null if there is none.</summary>
    internal static IMapArea? ForSale(HospitalArea area, string tag = "")
    {
        if (AreaMapController.Map is not { } map || map.RequiredLevelTooLow() || map.GetArea(area) is not { } land) return null;
        var plots = land.areasToBuy.FindAll(plot => plot.CanBuy() && map.PriceOf(plot) <= Game.Instance.gameState().GetCoinAmount());
        var drawer = UIController.Current?.drawer as RefactoredDrawerController;
        return (tag.Length > 0 ? plots.Find(plot => drawer?.WouldHaveRoomFor(tag, plot) == true) : null) ?? plots.FirstOrDefault();
    }

    /// <summary>Returns the middle of a plot, where its sign stands.</summary>
    internal static Vector3 SignOf(IMapArea plot) => plot.GetRectPos() + new Vector3(-plot.GetRectSize().X / 2, 0, plot.GetRectSize().Z / 2);
}
