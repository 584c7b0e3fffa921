using System.Numerics;
using Wendmoor.DevTools.Pacing;
using Wendmoor.Platform.Plays;
using Wendmoor.Storefront;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Simulates a player who only does what the tutorial asks for or has already taught. The play fails if the player doesn't know what to do next,
/// can't see where to click, or is led to spend diamonds or money.
/// </summary>
/// <param name="usesKeys">Whether the player only uses the keyboard: Enter for whatever the hand points at, and Tab to get to everything else.</param>
sealed class TutorialFollower(bool usesKeys = false)
{
    const int SecondsBetweenTaps = 1, MaxTries = 40;

    /// <summary>
    /// How many seconds the player waits for guidance. This is shorter in the maternity ward, where the hand also points between lessons.
    /// </summary>
    static int MaxIdleSeconds => Ui.PointsAtIdleMark ? 60 : 150;

    /// <summary>
    /// The play fails if everything that the tutorial points at stays covered for longer than this, in seconds. Popups that open by themselves
    /// are closed sooner.
    /// </summary>
    const float MaxHiddenSeconds = 15;

    static Engine Engine => Engine.Current;
    static TutorialUIController Ui => TutorialUIController.Instance ?? throw NoTutorialFailure;
    static StepTag Step => (TutorialController.Instance ?? throw NoTutorialFailure).CurrentStepTag;

    internal static PlayFailure NoTutorialFailure => new("there is no tutorial; the play needs the line \"tutorial\" at its beginning");

    static readonly PerRun<TutorialScreenshots?[]> screenshots = new(static () => [null]);

    readonly LearnedTasks learnedTasks = new();
    StepTag lastStep;
    double stepStartedAt, idleSince, hiddenSince;
    int tries, diamonds;
    bool hasTappedMark;
    string lastTappedMark = "";

    public static void AddCommands(PlayVocabulary plays)
    {
        plays.Add("follow", static line =>
            new TutorialFollower().Follow(line.ReadDouble("a number of seconds"), line.HasMore ? ParseStep(line.ReadWord("a step")) : StepTag.None));
        plays.Add("album", static line => { screenshots.Value[0] = new(line.ReadWord("a folder")); });
        plays.AddPrint("marks", static _ => Ui.Marks.Select(GetName).Prepend($"{Step}:"));
        plays.AddPrint("guide", static _ => TutorialSummary.GetLines());
    }

    static StepTag ParseStep(string word) => Enum.TryParse<StepTag>(word, out var step) ? step : throw new PlayFailure($"the tutorial has no step \"{word}\"");

    public IEnumerable<int> Follow(double seconds, StepTag targetStep)
    {
        var end = Engine.Clock.Time + seconds;
        diamonds = BaseGameState.Current!.Diamonds;
        lastStep = Step;
        stepStartedAt = Engine.Clock.Time;
        idleSince = Engine.Clock.Time;
        hiddenSince = Engine.Clock.Time;
        while (Engine.Clock.Time < end && !HasReached(targetStep))
        {
            CheckProgress();
            if (UIController.get.ActivePopUps is [.., LevelUpPopUpController celebration])
            {
                celebration.OnBackKey();
                yield return SecondsBetweenTaps * 30;
                continue;
            }
            // The store hasn't answered yet, perhaps about a purchase that the player started earlier. Nothing can be tapped until it does.
            if (IAPFade.IsVisible)
            {
                hiddenSince = Engine.Clock.Time;
                yield return SecondsBetweenTaps * 30;
                continue;
            }
            if (screenshots.Value[0] is { } tutorialScreenshots)
                foreach (var pause in tutorialScreenshots.SaveOnce(DescribeView())) yield return pause;
            var hasMark = false;
            var wasPurchasePopupOpen = OpenPurchasePopup is not null;
            foreach (var mark in Ui.AllMarks.ToArray())
            {
                if (!CanTap(mark)) continue;
                hasMark = true;
                lastTappedMark = GetName(mark);
                foreach (var pause in mark.Motion == TutorialPointerAnimationType.idle ? Tap(mark) : TapAtHand(mark)) yield return pause;
                break;
            }
            hasTappedMark = hasMark && !wasPurchasePopupOpen;
            if (hasMark || !Ui.AllMarks.Any()) hiddenSince = Engine.Clock.Time;
            else if (Engine.Clock.Time - hiddenSince > MaxHiddenSeconds)
                throw new PlayFailure($"at {Step} the player can't click what is marked: {string.Join(", ", Ui.AllMarks.Select(DescribeCover))}");
            if (hasMark)
            {
                tries = tries + 1;
                idleSince = Engine.Clock.Time;
            }
            // The player closes everything that the tutorial hasn't asked them to open.
            else if (UIController.get.ActivePopUps is [.., AlertPopupController] && Engine.Ui.Find("AlertPopupController/Confirm") is { } answer)
                foreach (var pause in Tap(new Mark(answer)).Append(30).Concat(PlayVocabulary.Current.WaitUntilReady())) yield return pause;
            else if (UIController.get.ActivePopUps is [.., var open]) SimulatedPlayer.ClosePopup(open);
            else if (UIController.get.IsDrawerOpen) UIController.get.CloseDrawers();
            // If the player is moving an object, stop that before doing anything else.
            else if (UIController.get.ActiveHover is RotateHover rotateHover) rotateHover.Close();
            else if (AreaMapController.Map is { Dragged: { } draggedObject }) draggedObject.CancelDrag();
            else if (VisitingController.Visiting && Engine.Ui.Find("BottomLeft/Return") is { } homeButton)
                foreach (var pause in Tap(new Mark(homeButton))) yield return pause;
            else if (Engine.Clock.Time - idleSince > MaxIdleSeconds / 2 && UIController.get.ActiveHover is not null) UIController.get.CloseActiveHover();
            else if (learnedTasks.TryDoNext()) idleSince = Engine.Clock.Time;
            else if (Ui.Marks.FirstOrDefault() is { } firstMark && firstMark != default)
                foreach (var pause in Tap(firstMark)) yield return pause;
            yield return SecondsBetweenTaps * 30;
        }
        if (targetStep != StepTag.None && !HasReached(targetStep)) throw new PlayFailure($"after {seconds:0} seconds the player is at {Step}, and not at {targetStep}");
    }

    /// <summary>An open popup in which the player could spend diamonds or money; null if there is none.</summary>
    static UIElement? OpenPurchasePopup => UIController.get.ActivePopUps.Find(static popup => popup is BuyResourcesPopUp or IAPShopUI or TillPopUp);

    static bool HasReached(StepTag tag) => tag != StepTag.None && (Step == tag || TutorialController.Instance!.IsTutorialStepCompleted(tag));

    void CheckProgress()
    {
        if (Step != lastStep)
        {
            Log.Info(
                $"{Engine.Clock.Time - stepStartedAt:0} s at {lastStep}; level {Game.Instance.gameState().GetHospitalLevel()}, "
                + $"{Game.Instance.gameState().GetExperienceAmount()} points; now {Step}");
            lastStep = Step;
            stepStartedAt = Engine.Clock.Time;
            tries = 0;
        }
        if (hasTappedMark && OpenPurchasePopup is { } offer) throw new PlayFailure($"at {Step} the player is led to {offer.Object.Name}: {lastTappedMark}");
        if (BaseGameState.Current!.Diamonds < diamonds) throw new PlayFailure($"at {Step} the player is led to spend diamonds: {lastTappedMark}");
        diamonds = BaseGameState.Current.Diamonds;
        if (tries > MaxTries) throw new PlayFailure($"at {Step} the player has done what is marked {tries} times without any effect: {lastTappedMark}");
        if (Engine.Clock.Time - idleSince > MaxIdleSeconds) throw new PlayFailure($"at {Step} nobody has told the player what to do for {MaxIdleSeconds} seconds");
    }

    static string DescribeView()
    {
        if (Ui.fullscreenPopUp is { ShownStep: { } page }) return $"{page}";
        var mark = Ui.Marks.FirstOrDefault();
        return $"{Step}-{(mark == default ? "nothing" : mark.Element is null ? "map" : GetName(mark).Replace('/', '-').Replace(' ', '-'))}"
            + (Ui.InGameCloud.IsShown ? "" : "-silent");
    }

    internal static string GetName(Mark mark) => mark.Element is { } element ? $"{element.Parent?.Name}/{element.Name}" : $"{mark.Position}";

    static bool CanTap(Mark mark) => mark.Element is { } element ? CanTap(element) : !UIController.get.isAnyPopupActive() && !UIController.get.IsDrawerOpen;
    // A TapOverlay accepts taps anywhere, so it can be used even if a speaker covers its centre. All other elements must be in view and uncovered.
    static bool CanTap(Element element) => element.IsAlive() && element.IsActive
        && (element is TapOverlay || Engine.Ui.IsInView(element.Area.Centre) && Engine.Ui.FindCover(element) is null);

    static string DescribeCover(Mark mark) =>
        $"{(mark.Element is { } element ? Engine.Ui.FindCover(element)?.Name : UIController.get.ActivePopUps.LastOrDefault()?.Object.Name) ?? "nothing"} "
        + $"covers {GetName(mark)}";

    /// <summary>Whether the speaker covers so much of what the hand points at that the player can't see what to click.</summary>
    static bool IsCoveredBySpeaker(Mark mark, Vector2 tip)
    {
        const float MaxCoveredShare = 0.25f;
        if (Ui.InGameCloud.Area is not { } cloud) return false;
        if (mark.Element?.Area is not { } area) return cloud.Contains(tip);
        var width = MathF.Min(cloud.Right, area.Right) - MathF.Max(cloud.X, area.X);
        var height = MathF.Min(cloud.Bottom, area.Bottom) - MathF.Max(cloud.Y, area.Y);
        return MathF.Max(0, width) * MathF.Max(0, height) > MaxCoveredShare * area.Width * area.Height;
    }

    /// <summary>
    /// Waits for the hand and taps where it points. The hand appears when a panel has opened or the camera has arrived, and the speaker moves
    /// aside for it.
    /// </summary>
    IEnumerable<int> TapAtHand(Mark mark)
    {
        const int MaxWaitFrames = 8 * 30, CheckInterval = 5;
        var step = Step;
        // Stop waiting if the tutorial points at something else in the meantime, for example because a character has begun to speak.
        for (var waited = 0; Step == step && Ui.AllMarks.Any(CanTap) && Ui.AllMarks.First(CanTap).Element == mark.Element; waited += CheckInterval)
        {
            // The speaker is waiting for the player to read the text and continue.
            if (Ui.InGameCloud.AsksToContinue) yield break;
            if (Ui.Hand.Tip is { } tip && !IsCoveredBySpeaker(mark, tip)
                && (mark.Element is null ? FindUncoveredPixel(Engine.Ui.ToPixels(tip)) : Engine.Ui.ToPixels(tip)) is { } pixel)
            {
                foreach (var pause in Touch(pixel, mark)) yield return pause;
                yield break;
            }
            if (waited > MaxWaitFrames)
                throw new PlayFailure(
                    $"at {step} the player can't see {GetName(mark)}: "
                    + (Ui.Hand.Tip is not { } handTip ? "no hand points at it" : IsCoveredBySpeaker(mark, handTip) ? "the speaker covers it"
                        : $"{Engine.Ui.FindElementAt(handTip)?.Name} covers it"));
            if (Ui.Hand.DirectionButton is { } directionButton)
                foreach (var pause in Touch(Engine.Ui.ToPixels(directionButton.Area.Centre), mark)) yield return pause;
            yield return CheckInterval;
        }
    }

    /// <summary>Returns this position, or a nearby one that isn't covered by any element, such as a speech bubble. Returns null if there is none.</summary>
    static Vector2? FindUncoveredPixel(Vector2 pixel)
    {
        for (var distance = 0; distance <= 40; distance += 10)
            for (var turn = 0; turn < 8; turn++)
            {
                var (y, x) = MathF.SinCos(turn * MathF.PI / 4);
                var nearbyPixel = pixel + new Vector2(x, y) * distance;
                if (Engine.Ui.FindElementAt(Engine.Ui.ToCanvas(nearbyPixel)) is null) return nearbyPixel;
            }
        return null;
    }

    IEnumerable<int> Tap(Mark mark)
    {
        if (mark.Element is null)
        {
            UIController.Current?.CloseActiveHover();
            PlayVocabulary.Current.CentreViewOn(mark.Position);
            for (var steps = 0; steps < 30; steps++) yield return 1;
        }
        var pixel = mark.Element is { } element
            ? Engine.Ui.ToPixels(element.Area.Centre + (element is TapOverlay ? mark.Offset : default)) : Engine.World.Camera.WorldToPixel(mark.Position);
        foreach (var pause in Touch(mark.Element is null ? FindUncoveredPixel(pixel) ?? pixel : pixel, mark)) yield return pause;
    }

    IEnumerable<int> Touch(Vector2 pixel, Mark mark) => usesKeys ? Press(mark) : SimulatedInput.Tap(pixel);

    /// <summary>
    /// Activates whatever the hand points at, using only the keyboard. If necessary, the player first selects the right element or object with
    /// the keys.
    /// </summary>
    static IEnumerable<int> Press(Mark mark)
    {
        // An object that is being moved reacts to the keys. So first put it down if the tutorial asks for this, or else put it back.
        if (TutorialUIController.IsMovingObject && !UIController.get.isAnyPopupActive())
            return SimulatedInput.PressKey(mark.Element?.Name == "Confirm" ? Key.Enter : Key.Escape);
        var focus = Engine.Ui.Focus;
        var isSelected = focus.TakesKeys ? mark.Element is { } element && focus.Element?.IsWithin(element) == true
            : mark.Element is TapOverlay || Ui.Hand.Tip is not null || Ui.Hand.DirectionButton is not null;
        var command = mark.Element is null ? $"reach tile {mark.Position.X:0} {mark.Position.Z:0}" : $"reach ui \"{GetName(mark)}\"";
        return (isSelected ? [] : RandomActions.TryRun(() => PlayVocabulary.Current.Execute(new PlayLine(command)), StopUnlessCovered))
            .Concat(SimulatedInput.PressKey(Key.Enter));

        // This isn't a failure if something has covered the target in the meantime, such as a speaker.
        void StopUnlessCovered(string problem)
        {
            if (CanTap(mark)) throw new PlayFailure(problem);
        }
    }
}
