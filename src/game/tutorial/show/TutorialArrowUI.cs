using System.Numerics;
using Wendmoor.Drawer;

namespace Wendmoor.TutorialSystem;

/// <summary>A hand on the first of several elements that can be seen.</summary>
public sealed class TutorialArrowUI : TutorialUIModule, IMarks
{
    const float LooksForRoomEvery = 2;

    TutorialHandSettings? currentSettings;
    Routine? waiting;
    (float At, bool Has) room;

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

    /// <summary>Points at the first of these that can be seen, from now on.</summary>
    public void Init(TutorialHandSettings settings) => (currentSettings, room) = (settings, (float.NegativeInfinity, true));

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        waiting?.Stop();
        currentSettings = null;
    }

    public IEnumerable<Mark> Marks => Now is { } now ? [now.Mark] : [];

    /// <summary>What is marked, and the words that go with it when they aren't those of the step.</summary>
    internal (Mark Mark, string Says)? Now
    {
        get
        {
            if (currentSettings is not { } settings || settings.SpecialConditions.Exists(static condition => condition.Value)) return null;
            // Nobody is sent for something that he can't pay.
            if (settings.Builds.Length > 0 && !TutorialUIController.IsHandFull && !TutorialChain.NotificationListener.HasAllFor(settings.Builds)) return null;
            for (var i = 0; i < settings.Targets.Length; i++)
            {
                // While a popup comes or goes, nothing in it answers.
                if (Engine.Current.Ui.Find(settings.Targets[i]) is not { } element || element is Button { IsOff: true }
                    || settings.HideWhenParentIsAnimating && !element.Answers) continue;
                if (TutorialUIController.IsElsewhere && element.IsWithin(UIController.Current!.GetActiveHover()!.Holder)) continue;
                // Whoever only looks at land keeps his coins for the thing.
                if (settings.Targets[i] == TutorialHandSettings.BuysLand && LandFor(settings.Builds) is null) continue;
                if (element.Name == BuildButton && TutorialUIController.IsHandFull) return null;
                if (element.Name == BuildButton && LandFor(settings.Builds) is { } land) return (new Mark(null, land), "BUILD_LAND");
                return (new Mark(element, Motion: i < settings.AnimTypes.Length ? settings.AnimTypes[i] : TutorialPointerAnimationType.tap,
                    Aside: settings.Offsets.ElementAtOrDefault(i)),
                    settings.Says.ElementAtOrDefault(i) ?? "");
            }
            return null;
        }
    }

    const string BuildButton = "Build";

    /// <summary>The land to buy first, when a thing would find no room.</summary>
    Vector3? LandFor(string tag)
    {
        if (tag.Length == 0 || UIController.Current?.drawer is not RefactoredDrawerController drawer) return null;
        if (Engine.Current.Clock.Time - room.At > LooksForRoomEvery) room = (Engine.Current.Clock.Time, drawer.HasRoomFor(tag));
        return room.Has || GameData.Current.Shop.Find(tag) is not { } type ? null : ForSale(type.Area);
    }

    /// <summary>The sign of a plot that the player can buy.</summary>
    internal static Vector3? ForSale(HospitalArea area) => AreaMapController.Map is { } map
        && map.GetArea(area)?.areasToBuy.Find(plot => plot.CanBuy() && map.PriceOf(plot) <= Game.Instance.gameState().GetCoinAmount()) is { } land
        ? land.GetRectPos() + new Vector3(-land.GetRectSize().X / 2, 0, land.GetRectSize().Z / 2) : null;
}
