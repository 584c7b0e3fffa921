using System.Numerics;
using Wendmoor.Goals;
using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>A small character who talks while the game goes on, and who avoids covering anything that the player has to click.</summary>
public sealed class TutorialInGameCloud : TutorialUIModule, IClickTargetProvider
{
    const float CheckInterval = 0.3f, NewSeconds = 8, HideDelay = 2, MaxSecondsWithoutTarget = 12, MaxSecondsOverPopup = 0.9f;

    SpeakerCloud? cloud;
    TapOverlay? clickBlocker;
    Routine? showRoutine, hideRoutine;
    InGameCloudSettings? currentSettings;
    TutorialCharacter currentCharacter;
    Vector2? position;
    double spokeAt, lastTargetTime;

    // The keys of the step's own text and of the text that is currently shown.
    string? stepTextKey, shownTextKey;

    public bool IsShown => IsCloudActive && hideRoutine is null;

    bool IsCloudActive => cloud is { IsDestroyed: false, Active: true };

    /// <summary>The area of the screen that the speaker and the speech bubble cover; null if they aren't shown.</summary>
    internal Rect? Area => IsCloudActive ? cloud!.Area : null;

    /// <summary>Whether the speaker began to speak only a few seconds ago, or is about to.</summary>
    public bool IsNew => IsAboutToSpeak || IsShown && Engine.Current.Clock.Time - spokeAt < NewSeconds;

    /// <summary>Whether the speech bubble is temporarily hidden, and whether this happened because a popup opened.</summary>
    bool isTemporarilyHidden, isHiddenByPopup;

    /// <summary>
    /// Whether the speaker is about to speak or has only just begun. Clicks don't count yet, because the player can't have read the text.
    /// </summary>
    public bool IsAboutToSpeak { get; private set; }

    public bool AsksToContinue => clickBlocker.IsAlive();

    /// <summary>The text "Click to continue" if the player has clicked where it doesn't count, otherwise null. The hand then points at this text.</summary>
    internal Element? MissedHint { get; private set; }

    protected override void OnStarted() => StartRoutine(UpdateRegularly());

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        Hide(forceHide: false);
        if (GetSettingsFor<InGameCloudSettings>(step, stage) is { } settings) Open(settings);
    }

    internal void Open(InGameCloudSettings settings)
    {
        Hide(forceHide: false);
        IsAboutToSpeak = true;
        showRoutine = StartRoutine(ShowAfterDelay(settings));
    }

    IEnumerator<float> ShowAfterDelay(InGameCloudSettings settings)
    {
        if (!TutorialStatus.ShowTutorials)
        {
            IsAboutToSpeak = false;
            yield break;
        }
        yield return Routines.Seconds(settings.Delay);
        while (TutorialUIController.Instance is { } guide && guide.ShouldWait()) yield return Routines.Seconds(0.5f);
        if (settings.ForceClosePopups) UIController.get.ExitAllPopUps(ignoreUpdateRewardPopup: true);
        if (settings.ForceCloseHovers) UIController.get.CloseActiveHover();
        UIController.get.ObjectivesPanel?.Collapse();
        yield return Routines.Seconds(1 / 6f);
        currentSettings = settings;
        SoundsController.Instance.PlayPopUp();
        SetCharacter(settings.TutorialCharacter);
        SetCloudWidth(settings.InGameCloudWidth);
        SetCloudTextTerm(stepTextKey = shownTextKey = "TUTORIAL/" + GetTextKey(settings).ToUpperInvariant());
        Show(settings.InGameTapToContinueShown);
        spokeAt = lastTargetTime = Engine.Current.Clock.Time;
        // Wait a moment, so that a click that was meant for something else doesn't skip a text that nobody has read.
        yield return Routines.Seconds(0.35f);
        IsAboutToSpeak = false;
    }

    static string GetTextKey(InGameCloudSettings settings) => settings switch
    {
        { OverridenLocKeyString.Length: > 0 } => settings.OverridenLocKeyString,
        { OverridenLocKey: OverridenLocKey.None } => settings.Step.StepTag.ToString(),
        { OverridenLocKey: OverridenLocKey.OBJECTIVE_TEXT } =>
            AllFeatures.Get<LevelGoals>().Goals.GoalList.ObjectivesCompleted ? "objectives_Completed" : "objectives_Not_Completed",
        _ => settings.OverridenLocKey.ToString(),
    };

    // The speech bubble ---------------------------------------------------------------------------------------------------

    SpeakerCloud Cloud => cloud.IsAlive() ? cloud : cloud = new SpeakerCloud { Active = false };

    public void SetCharacter(TutorialCharacter character) => currentCharacter = character;
    public void SetCloudWidth(float width) => Cloud.Width = width;

    public void SetCloudTextTerm(string term, params object?[] args) => Cloud.Say(SpeakerPage.GetSpeaker(currentCharacter).Speaker, term, args);

    public void Show(bool showTapToContinue)
    {
        hideRoutine?.Stop();
        hideRoutine = null;
        var wasHidden = !Cloud.Active;
        Cloud.Active = true;
        Cloud.IsExpanded = true;
        SetTapToContinue(showTapToContinue);
        if (wasHidden) position = null;
        MoveToFreeSpace();
    }

    public void SetTapToContinue(bool show)
    {
        if (cloud.IsAlive()) cloud.AsksToContinue = show;
        if (show == AsksToContinue) return;
        MissedHint = null;
        clickBlocker?.Destroy();
        // This overlay only stops the click from reaching the game. TutorialUIController handles the click itself.
        clickBlocker = show ? new TapOverlay("Tap anywhere", Engine.Current.Ui.Toasts, static () => { }) { SiblingIndex = 0 } : null;
    }

    /// <summary>
    /// Called when the player was asked to click, but clicked where it doesn't count. Makes the speech bubble bounce to show where to click.
    /// </summary>
    internal void ShowWhereToClick()
    {
        if (!AsksToContinue) return;
        cloud!.Bounce();
        // The second half of a double click on the patient comes before the player can have read anything.
        if (!IsAboutToSpeak) MissedHint = cloud.Hint;
    }

    /// <summary>
    /// Hides the speech bubble. If <paramref name="forceHide"/> is false, the bubble usually stays for a moment, so that it doesn't disappear and
    /// return between two steps.
    /// </summary>
    public void Hide(bool forceHide)
    {
        showRoutine?.Stop();
        IsAboutToSpeak = false;
        stepTextKey = null;
        isTemporarilyHidden = false;
        isHiddenByPopup = false;
        SetTapToContinue(show: false);
        if (!IsCloudActive) return;
        if (forceHide || currentSettings is null) HideNow();
        else hideRoutine ??= StartRoutine(HideAfterDelay());

        IEnumerator<float> HideAfterDelay()
        {
            yield return Routines.Seconds(HideDelay);
            hideRoutine = null;
            HideNow();
        }
    }

    void HideNow()
    {
        hideRoutine?.Stop();
        hideRoutine = null;
        if (cloud.IsAlive()) cloud.Active = false;
    }

    public override void HideTutorialUI(TutorialStep step) => Hide(forceHide: false);
    public override void Hide() => Hide(forceHide: true);
    protected override void OnDestroyed() => cloud?.Destroy();

    // Regular updates -----------------------------------------------------------------------------------------------------

    IEnumerator<float> UpdateRegularly()
    {
        while (true)
        {
            yield return Routines.Seconds(CheckInterval);
            UpdateVisibility();
            // If the player has done what was asked and a popup has opened as a result, the speech bubble must not cover that popup.
            if (hideRoutine is not null && !IsAboutToSpeak && UIController.Current?.isAnyPopupActive() == true) HideNow();
            if (!IsCloudActive) continue;
            UpdateText();
            MoveToFreeSpace();
        }
    }

    /// <summary>
    /// Hides the speech bubble if there has been nothing to click for a while, and shows it again later. If a popup opens that the step isn't
    /// about, the bubble is hidden much sooner.
    /// </summary>
    void UpdateVisibility()
    {
        if (stepTextKey is null || AsksToContinue || IsAboutToSpeak || currentSettings is not { Step: { } step }
            || TutorialUIController.Instance is not { } guide) return;
        var now = Engine.Current.Clock.Time;
        var isPopupOpen = UIController.Current?.isAnyPopupActive() == true;
        if (isPopupOpen ? guide.StepTargets.Any(static target => target is { Element: not null, CanBePointedAt: true })
            : isHiddenByPopup || guide.StepTargets.Any() || !guide.tutorialArrowUI.HasSettingsFor(step) && !guide.tutorialArrowOnMap.HasSettingsFor(step))
        {
            lastTargetTime = now;
            // Don't show the bubble if a popup is about to open by itself, because the bubble would have to be hidden again immediately.
            if (!isTemporarilyHidden || UIController.getHospital is { IsAboutToOpenPopup: true }) return;
            Show(showTapToContinue: false);
            isTemporarilyHidden = isHiddenByPopup = false;
        }
        else if (IsShown && now - lastTargetTime > (isPopupOpen ? MaxSecondsOverPopup : MaxSecondsWithoutTarget))
        {
            isTemporarilyHidden = true;
            isHiddenByPopup = isPopupOpen;
            HideNow();
        }
    }

    /// <summary>
    /// Updates the text when the player has to click something else, because a step with several clicks can have a different text for each of
    /// them.
    /// </summary>
    void UpdateText()
    {
        if (stepTextKey is null || TutorialUIController.Instance is not { } guide || currentSettings is not { Step: { } step }) return;
        // If this is null, the text stays the same, unless the player can't afford the object that the step is about.
        var requestedText = guide.tutorialArrowUI.CurrentTarget is { } currentTarget
            ? currentTarget.TextKey
            : TutorialUIController.IsMovingObject && guide.tutorialArrowUI.HasSettingsFor(step) ? "BUILD_DROP"
            : guide.StepTargets.FirstOrDefault() is { Element: null } target && target != default ? "" : null;
        if (requestedText is null)
        {
            ShowPriceIfUnaffordable();
            return;
        }
        var textKey = requestedText.Length > 0 ? "TUTORIAL/" + requestedText : stepTextKey;
        if (shownTextKey == textKey) return;
        shownTextKey = textKey;
        // These texts may be the first ones of a lesson, so they begin with the name of the object.
        if (requestedText is "BUILD_LAND" or "BUILD_CROWDED" && ObjectNameKey is { } name) SetCloudTextTerm("PATTERN/COLON", Texts.Get(name), Texts.Get(textKey));
        else SetCloudTextTerm(textKey);
    }

    static string ObjectTag => TutorialChain.TutorialController.Instance?.GetCurrentStepData().TargetMachineTag ?? "";

    /// <summary>The key of the name of the object that the step is about; null if there is none.</summary>
    static string? ObjectNameKey =>
        GameData.Current.ObjectInfos.Find(ObjectTag)?.ShopTitle ?? NotificationListener.FindExternalRoom(ObjectTag)?.roomInfo.roomName;

    /// <summary>If players can't afford what they are asked to build, tells them the price and how to earn it.</summary>
    void ShowPriceIfUnaffordable()
    {
        const string UnaffordableKey = "TUTORIAL/BUILD_TOO_DEAR";
        if (shownTextKey == UnaffordableKey || ObjectNameKey is not { } name || NotificationListener.CanAfford(ObjectTag)) return;
        SetCloudTextTerm(shownTextKey = UnaffordableKey, Texts.Get(name), Texts.FormatNumber(NotificationListener.GetPriceInCoins(ObjectTag)));
    }

    void MoveToFreeSpace()
    {
        var speakerCloud = Cloud;
        var size = Cloud.Size;
        var to = currentSettings?.InGameCloudPos ?? OverlayPlacement.FindPosition(size, position, TutorialUIController.Instance?.GetAreasToKeepClear() ?? []);
        if (position == to) return;
        var from = position is null ? to + new Vector2(0, 40) : speakerCloud.Offset;
        position = to;
        speakerCloud.AnchorMin = Vector2.Zero;
        speakerCloud.AnchorMax = Vector2.Zero;
        speakerCloud.Pivot = Vector2.Zero;
        speakerCloud.Animate(Durations.Slide, t => speakerCloud.Offset = Vector2.Lerp(from, to, t), Ease.Out, channel: nameof(speakerCloud.Offset));
    }

    /// <summary>
    /// Contains the speech bubble while the player can click anywhere to continue, because a click on it always counts. Empty at other times.
    /// </summary>
    public IEnumerable<ClickTarget> ClickTargets => AsksToContinue && !IsAboutToSpeak
        ? [new ClickTarget(clickBlocker, Motion: TutorialPointerAnimationType.idle, Offset: (Area?.Centre ?? default) - clickBlocker!.Area.Centre)] : [];
}
