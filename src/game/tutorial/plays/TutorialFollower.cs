using System.Numerics;
using Wendmoor.DevTools.Pacing;
using Wendmoor.Platform.Plays;
using Wendmoor.Storefront;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Simulates a player who only does what the tutorial asks for or has already taught. The play fails if the player doesn't know what to do next,
/// can't see where to click, or is led to spend diamonds or money.
/// </summary>
/// <param name="usesKeys">Whether the player uses the keyboard instead of the mouse.</param>
sealed class TutorialFollower(bool usesKeys = false)
{
    const int SecondsBetweenTaps = 1, MaxTapsPerStep = 40;

    /// <summary>
    /// How many seconds the player waits for guidance before the play fails. The time is shorter in the maternity ward, because the hand helps
    /// there even between lessons.
    /// </summary>
    static int MaxIdleSeconds => Ui.PointsAtIdleTarget ? 60 : 150;

    /// <summary>
    /// How long all targets of the tutorial may be out of reach before the play fails, in seconds. This gives the player enough time to close
    /// popups that open by themselves.
    /// </summary>
    const float MaxHiddenSeconds = 15;

    static Engine Engine => Engine.Current;
    static TutorialUIController Ui => TutorialUIController.Instance ?? throw NoTutorialFailure;
    static StepTag CurrentStep => (TutorialController.Instance ?? throw NoTutorialFailure).CurrentStepTag;

    internal static PlayFailure NoTutorialFailure => new("there is no tutorial; the play needs the line \"tutorial\" at its beginning");

    static readonly PerRun<TutorialScreenshots?[]> screenshots = new(static () => [null]);

    readonly LearnedTasks learnedTasks = new();
    StepTag lastStep;
    double stepStartedAt, idleSince, hiddenSince;
    int tapCount, lastDiamonds;
    bool hasTappedTarget;
    string lastTappedTarget = "";

    public static void AddCommands(PlayVocabulary plays)
    {
        plays.AddCommand("follow", static line =>
            new TutorialFollower().Follow(line.ReadDouble("a number of seconds"), line.HasMoreWords ? ParseStep(line.ReadWord("a step")) : StepTag.None));
        plays.AddCommand("album", static line => { screenshots.Value[0] = new(line.ReadWord("a folder")); });
        plays.AddPrintCommand("marks", static _ => Ui.ClickTargets.Select(GetName).Prepend($"{CurrentStep}:"));
        plays.AddPrintCommand("guide", static _ => TutorialSummary.GetLines());
    }

    static StepTag ParseStep(string word) => Enum.TryParse<StepTag>(word, out var step) ? step : throw new PlayFailure($"the tutorial has no step \"{word}\"");

    public IEnumerable<int> Follow(double seconds, StepTag targetStep)
    {
        var end = Engine.Clock.Time + seconds;
        lastDiamonds = BaseGameState.Current!.Diamonds;
        lastStep = CurrentStep;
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
            // While the game waits for the store, nothing can be clicked.
            if (IAPFade.IsVisible)
            {
                hiddenSince = Engine.Clock.Time;
                yield return SecondsBetweenTaps * 30;
                continue;
            }
            if (screenshots.Value[0] is { } tutorialScreenshots)
                foreach (var pause in tutorialScreenshots.SaveViewOnce(DescribeView())) yield return pause;
            var hasTarget = false;
            var wasPurchasePopupOpen = OpenPurchasePopup is not null;
            foreach (var target in Ui.AllTargets.ToArray())
            {
                if (!CanTap(target)) continue;
                hasTarget = true;
                lastTappedTarget = GetName(target);
                foreach (var pause in target.Motion == TutorialPointerAnimationType.idle ? Tap(target) : TapAtHand(target)) yield return pause;
                break;
            }
            hasTappedTarget = hasTarget && !wasPurchasePopupOpen;
            if (hasTarget || !Ui.AllTargets.Any()) hiddenSince = Engine.Clock.Time;
            else if (Engine.Clock.Time - hiddenSince > MaxHiddenSeconds)
                throw new PlayFailure($"at {CurrentStep} the player can't click what is marked: {string.Join(", ", Ui.AllTargets.Select(DescribeCover))}");
            if (hasTarget)
            {
                tapCount = tapCount + 1;
                idleSince = Engine.Clock.Time;
            }
            // Without a target that can be clicked, the player first closes any open popup or drawer.
            else if (UIController.get.ActivePopUps is [.., AlertPopupController] && Engine.Ui.Find("AlertPopupController/Confirm") is { } confirmButton)
                foreach (var pause in Tap(new ClickTarget(confirmButton)).Append(30).Concat(PlayVocabulary.Current.WaitUntilReady())) yield return pause;
            else if (UIController.get.ActivePopUps is [.., var open]) SimulatedPlayer.ClosePopup(open);
            else if (UIController.get.IsDrawerOpen) UIController.get.CloseDrawers();
            // Next, finish or cancel the movement of an object.
            else if (UIController.get.ActiveHover is RotateHover rotateHover) rotateHover.Close();
            else if (AreaMapController.Map is { DraggedObject: { } draggedObject }) draggedObject.CancelDrag();
            else if (VisitingController.Visiting && Engine.Ui.Find("BottomLeft/Return") is { } homeButton)
                foreach (var pause in Tap(new ClickTarget(homeButton))) yield return pause;
            else if (Engine.Clock.Time - idleSince > MaxIdleSeconds / 2 && UIController.get.ActiveHover is not null) UIController.get.CloseActiveHover();
            else if (learnedTasks.TryDoNextTask()) idleSince = Engine.Clock.Time;
            else if (Ui.ClickTargets.FirstOrDefault() is { } firstTarget && firstTarget != default)
                foreach (var pause in Tap(firstTarget)) yield return pause;
            yield return SecondsBetweenTaps * 30;
        }
        if (targetStep != StepTag.None && !HasReached(targetStep)) throw new PlayFailure($"after {seconds:0} seconds the player is at {CurrentStep}, and not at {targetStep}");
    }

    static UIElement? OpenPurchasePopup => UIController.get.ActivePopUps.Find(static popup => popup is BuyResourcesPopUp or IAPShopUI or TillPopUp);

    static bool HasReached(StepTag tag) => tag != StepTag.None && (CurrentStep == tag || TutorialController.Instance!.IsTutorialStepCompleted(tag));

    void CheckProgress()
    {
        if (CurrentStep != lastStep)
        {
            Log.Info(
                $"{Engine.Clock.Time - stepStartedAt:0} s at {lastStep}; level {Game.Instance.gameState().GetHospitalLevel()}, "
                + $"{Game.Instance.gameState().GetExperienceAmount()} points; now {CurrentStep}");
            lastStep = CurrentStep;
            stepStartedAt = Engine.Clock.Time;
            tapCount = 0;
        }
        if (hasTappedTarget && OpenPurchasePopup is { } offer) throw new PlayFailure($"at {CurrentStep} the player is led to {offer.Object.Name}: {lastTappedTarget}");
        if (BaseGameState.Current!.Diamonds < lastDiamonds) throw new PlayFailure($"at {CurrentStep} the player is led to spend diamonds: {lastTappedTarget}");
        lastDiamonds = BaseGameState.Current.Diamonds;
        if (tapCount > MaxTapsPerStep) throw new PlayFailure($"at {CurrentStep} the player has done what is marked {tapCount} times without any effect: {lastTappedTarget}");
        if (Engine.Clock.Time - idleSince > MaxIdleSeconds) throw new PlayFailure($"at {CurrentStep} nobody has told the player what to do for {MaxIdleSeconds} seconds");
    }

    static string DescribeView()
    {
        if (Ui.fullscreenPopUp is { ShownStep: { } page }) return $"{page}";
        var target = Ui.ClickTargets.FirstOrDefault();
        return $"{CurrentStep}-{(target == default ? "nothing" : target.Element is null ? "map" : GetName(target).Replace('/', '-').Replace(' ', '-'))}"
            + (Ui.InGameCloud.IsShown ? "" : "-silent");
    }

    internal static string GetName(ClickTarget target) => target.Element is { } element ? $"{element.Parent?.Name}/{element.Name}" : $"{target.Position}";

    static bool CanTap(ClickTarget target) =>
        target.Element is { } element ? CanTap(element) : !UIController.get.isAnyPopupActive() && !UIController.get.IsDrawerOpen;
    // A TapOverlay accepts taps anywhere, so it can be used even if a speaker covers its centre. All other elements must be in view and uncovered.
    static bool CanTap(Element element) => element.IsAlive() && element.IsActive
        && (element is TapOverlay || Engine.Ui.IsInView(element.Area.Centre) && Engine.Ui.FindCoveringElement(element) is null);

    static string DescribeCover(ClickTarget target) =>
        $"{(target.Element is { } element ? Engine.Ui.FindCoveringElement(element)?.Name : UIController.get.ActivePopUps.LastOrDefault()?.Object.Name) ?? "nothing"} "
        + $"covers {GetName(target)}";

    /// <summary>Whether the speaker covers so much of the target that the player can't see what to click.</summary>
    static bool IsCoveredBySpeaker(ClickTarget target, Vector2 tip)
    {
        const float MaxCoveredFraction = 0.25f;
        if (Ui.InGameCloud.Area is not { } cloud) return false;
        if (target.Element?.Area is not { } area) return cloud.Contains(tip);
        var width = MathF.Min(cloud.Right, area.Right) - MathF.Max(cloud.X, area.X);
        var height = MathF.Min(cloud.Bottom, area.Bottom) - MathF.Max(cloud.Y, area.Y);
        return MathF.Max(0, width) * MathF.Max(0, height) > MaxCoveredFraction * area.Width * area.Height;
    }

    /// <summary>
    /// Waits for the hand and taps where it points. This can take a while, because a panel may still be opening, the camera may be moving, or the
    /// speaker may be in the way.
    /// </summary>
    IEnumerable<int> TapAtHand(ClickTarget target)
    {
        const int MaxWaitFrames = 8 * 30, CheckInterval = 5;
        var step = CurrentStep;
        // Stop waiting if the tutorial points at something else in the meantime, for example because a character has begun to speak.
        for (var waitedFrames = 0; CurrentStep == step && Ui.AllTargets.Any(CanTap)
            && Ui.AllTargets.First(CanTap).Element == target.Element; waitedFrames += CheckInterval)
        {
            // The player has to read the text and click to continue first.
            if (Ui.InGameCloud.AsksToContinue) yield break;
            if (Ui.Hand.Tip is { } tip && !IsCoveredBySpeaker(target, tip)
                && (target.Element is null ? FindUncoveredPixel(Engine.Ui.ToPixels(tip)) : Engine.Ui.ToPixels(tip)) is { } pixel)
            {
                foreach (var pause in Activate(pixel, target)) yield return pause;
                yield break;
            }
            if (waitedFrames > MaxWaitFrames)
                throw new PlayFailure(
                    $"at {step} the player can't see {GetName(target)}: "
                    + (Ui.Hand.Tip is not { } handTip ? "no hand points at it" : IsCoveredBySpeaker(target, handTip) ? "the speaker covers it"
                        : $"{Engine.Ui.FindElementAt(handTip)?.Name} covers it"));
            if (Ui.Hand.DirectionButton is { } directionButton)
                foreach (var pause in Activate(Engine.Ui.ToPixels(directionButton.Area.Centre), target)) yield return pause;
            yield return CheckInterval;
        }
    }

    /// <summary>Returns this position, or a nearby one where a tap reaches the map instead of an element. Returns null if there is none.</summary>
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

    IEnumerable<int> Tap(ClickTarget target)
    {
        if (target.Element is null)
        {
            UIController.Current?.CloseActiveHover();
            PlayVocabulary.Current.CentreViewOn(target.Position);
            for (var steps = 0; steps < 30; steps++) yield return 1;
        }
        var pixel = target.Element is { } element
            ? Engine.Ui.ToPixels(element.Area.Centre + (element is TapOverlay ? target.Offset : default)) : Engine.World.Camera.WorldToPixel(target.Position);
        foreach (var pause in Activate(target.Element is null ? FindUncoveredPixel(pixel) ?? pixel : pixel, target)) yield return pause;
    }

    IEnumerable<int> Activate(Vector2 pixel, ClickTarget target) => usesKeys ? ActivateWithKeys(target) : SimulatedInput.Tap(pixel);

    /// <summary>
    /// Activates whatever the hand points at, using only the keyboard. If necessary, the player first selects the right element or object with
    /// the keys.
    /// </summary>
    static IEnumerable<int> ActivateWithKeys(ClickTarget target)
    {
        // An object that is being moved reacts to the keys. So first put it down if the tutorial asks for this, or else cancel the move.
        if (TutorialUIController.IsMovingObject && !UIController.get.isAnyPopupActive())
            return SimulatedInput.PressKey(target.Element?.Name == "Confirm" ? Key.Enter : Key.Escape);
        var focus = Engine.Ui.Focus;
        var isSelected = focus.TakesKeys ? target.Element is { } element && focus.Element?.IsWithin(element) == true
            : target.Element is TapOverlay || Ui.Hand.Tip is not null || Ui.Hand.DirectionButton is not null;
        var command = target.Element is null ? $"reach tile {target.Position.X:0} {target.Position.Z:0}" : $"reach ui \"{GetName(target)}\"";
        return (isSelected ? [] : RandomActions.TryRun(() => PlayVocabulary.Current.Execute(new PlayLine(command)), StopUnlessCovered))
            .Concat(SimulatedInput.PressKey(Key.Enter));

        // The play doesn't fail if the target can't be clicked any more, for example because a talking character covers it.
        void StopUnlessCovered(string problem)
        {
            if (CanTap(target)) throw new PlayFailure(problem);
        }
    }
}
