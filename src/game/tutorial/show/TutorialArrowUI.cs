using System.Numerics;
using Wendmoor.Drawer;

namespace Wendmoor.TutorialSystem;

/// <summary>Makes the hand point at an element of the interface. If a step lists several elements, this is the first one that the player can use.</summary>
public sealed class TutorialArrowUI : TutorialUIModule, IMarks
{
    const float RoomCheckInterval = 2;

    TutorialHandSettings? currentSettings;
    Routine? waiting;
    Search? lastSearch;

    /// <summary>The result of the last search for free space on which an object could be built.</summary>
    /// <param name="At">The time of the search.</param>
    /// <param name="Offered">The plot of land that was selected at the time.</param>
    /// <param name="Says">The key of the text that explains the mark; null if there is enough space, or if the player can't make any.</param>
    /// <param name="IsOfferGood">Whether it makes sense to buy the selected plot.</param>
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

    /// <summary>Sets what the hand can point at. It always points at the first of these targets that the player can use.</summary>
    public void Init(TutorialHandSettings settings) => (currentSettings, lastSearch) = (settings, null);

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        waiting?.Stop();
        currentSettings = null;
    }

    public IEnumerable<Mark> Marks => Now is { } now ? [now.Mark] : [];

    /// <summary>The current mark, and the key of what the speaker says about it. If the key is "", the step's own text stays.</summary>
    internal (Mark Mark, string Says)? Now
    {
        get
        {
            if (currentSettings is not { } settings || settings.SpecialConditions.Exists(static condition => condition.Value)) return null;
            // Don't lead players to something that they can't afford.
            if (settings.Builds.Length > 0 && !TutorialUIController.IsHandFull && !TutorialChain.NotificationListener.HasAllFor(settings.Builds)) return null;
            for (var i = 0; i < settings.Targets.Length; i++)
            {
                // Skip elements that don't respond, for example because their popup is still opening or closing.
                if (Engine.Current.Ui.Find(settings.Targets[i]) is not { } element || element is Button { IsOff: true }
                    || settings.HideWhenParentIsAnimating && !element.Answers) continue;
                if (TutorialUIController.IsElsewhere && element.IsWithin(UIController.Current!.GetActiveHover()!.Holder)) continue;
                // If the selected land wouldn't make room for the object, players should keep their coins.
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
    /// If there is no free space for an object, searches for a way to make some: buying land or, if that isn't possible yet, moving an object
    /// that is in the way.
    /// </summary>
    Search RoomFor(string tag)
    {
        if (tag.Length == 0 || UIController.Current?.drawer is not RefactoredDrawerController drawer) return default;
        var (now, offered) = (Engine.Current.Clock.Time, AreaMapController.Map?.SelectedLand);
        if (lastSearch is { } last && last.Offered == offered && now - last.At <= RoomCheckInterval) return last;
        var found = FindRoom(new Search(now, offered));
        lastSearch = found;
        return found;

        Search FindRoom(Search nothing)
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

    /// <summary>Returns a plot that the player can afford, if possible one that has enough space for this type of object; null if there is none.</summary>
    internal static IMapArea? ForSale(HospitalArea area, string tag = "")
    {
        if (AreaMapController.Map is not { } map || map.RequiredLevelTooLow() || map.GetArea(area) is not { } land) return null;
        var plots = land.areasToBuy.FindAll(plot => plot.CanBuy() && map.PriceOf(plot) <= Game.Instance.gameState().GetCoinAmount());
        var drawer = UIController.Current?.drawer as RefactoredDrawerController;
        return (tag.Length > 0 ? plots.Find(plot => drawer?.WouldHaveRoomFor(tag, plot) == true) : null) ?? plots.FirstOrDefault();
    }

    /// <summary>Returns a point near a plot's "for sale" sign.</summary>
    internal static Vector3 SignOf(IMapArea plot) => plot.GetRectPos() + new Vector3(-plot.GetRectSize().X / 2, 0, plot.GetRectSize().Z / 2);
}
