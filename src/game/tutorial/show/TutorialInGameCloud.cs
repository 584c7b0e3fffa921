using System.Numerics;
using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>A small speaker who talks while the game goes on, and who avoids covering anything that the player has to click.</summary>
public sealed class TutorialInGameCloud : TutorialUIModule, IMarks
{
    const float CheckInterval = 0.3f, Listens = 8, Acts = 20, Stays = 2, WaitsForMark = 12, WaitsOverPopup = 0.9f;

    SpeechCloud? cloud;
    TapSheet? clickBlocker;
    Routine? showing, leaving;
    InGameCloudSettings? currentSettings;
    TutorialCharacter currentCharacter;
    Vector2? place;
    double spoke, marked;

    // The keys of the step's own text and of the text that is currently shown.
    string? steps, said;

    public bool IsShown => IsThere && leaving is null;

    bool IsThere => cloud is { IsDestroyed: false, Active: true };

    /// <summary>The area of the screen that the speech bubble covers; null if it isn't shown.</summary>
    internal Rect? Area => IsThere ? cloud!.Area : null;

    /// <summary>Whether the speaker has only just begun to speak, or is about to.</summary>
    public bool IsNew => IsComing || IsShown && Engine.Current.Clock.Time - spoke < Listens;

    /// <summary>Whether the speaker has asked for something so recently that the player is probably about to do it.</summary>
    public bool HasJustAsked => IsShown && Engine.Current.Clock.Time - spoke < Acts;

    /// <summary>Whether the speech bubble is temporarily hidden, and whether this happened because a popup opened.</summary>
    bool isWaiting, isInterrupted;

    /// <summary>Whether the speaker is about to say something. Clicks don't count yet, because the player can't have read the text.</summary>
    public bool IsComing { get; private set; }

    public bool AsksToContinue => clickBlocker.IsAlive();

    protected override void OnStarted() => Run(KeepClear());

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        Hide(false);
        if (SettingsFor<InGameCloudSettings>(step, stage) is { } settings) Open(settings);
    }

    internal void Open(InGameCloudSettings settings)
    {
        Hide(false);
        IsComing = true;
        showing = Run(Speak(settings));
    }

    IEnumerator<float> Speak(InGameCloudSettings settings)
    {
        if (!Guides.ShowTutorials)
        {
            IsComing = false;
            yield break;
        }
        yield return Routines.Seconds(settings.Delay);
        while (TutorialUIController.Instance is { } guide && guide.ShouldWait()) yield return Routines.Seconds(0.5f);
        if (settings.ForceClosePopups) UIController.get.ExitAllPopUps(true);
        if (settings.ForceCloseHovers) UIController.get.CloseActiveHover();
        UIController.get.ObjectivesPanel?.GoBack();
        yield return Routines.Seconds(1 / 6f);
        currentSettings = settings;
        SoundsController.Instance.PlayPopUp();
        SetCharacter(settings.TutorialCharacter);
        SetCloudWidth(settings.InGameCloudWidth);
        SetCloudTextTerm(steps = said = "TUTORIAL/" + KeyOf(settings).ToUpperInvariant());
        Show(settings.InGameTapToContinueShown);
        spoke = marked = Engine.Current.Clock.Time;
        // Wait a moment, so that a click that was meant for something else doesn't skip a text that nobody has read.
        yield return Routines.Seconds(0.35f);
        IsComing = false;
    }

    static string KeyOf(InGameCloudSettings settings) => settings switch
    {
        { OverridenLocKeyString.Length: > 0 } => settings.OverridenLocKeyString,
        { OverridenLocKey: OverridenLocKey.None } => settings.Step.StepTag.ToString(),
        _ => settings.OverridenLocKey.ToString(),
    };

    // Speaking without a step ---------------------------------------------------------------------------------------------

    SpeechCloud Cloud => cloud.IsAlive() ? cloud : cloud = new SpeechCloud { Active = false };

    public void SetCharacter(TutorialCharacter character) => currentCharacter = character;
    public void SetCloudWidth(float width) => Cloud.Width = width;

    public void SetCloudTextTerm(string term, params object?[] args) => Cloud.Say(SpeakersPage.SpeakerOf(currentCharacter).Item1, term, args);

    public void Show(bool showTapToContinue)
    {
        leaving?.Stop();
        leaving = null;
        var isNew = !Cloud.Active;
        (Cloud.Active, Cloud.IsExpanded) = (true, true);
        SetTapToContinue(showTapToContinue);
        if (isNew) place = null;
        GoWhereItIsClear();
    }

    public void SetTapToContinue(bool show)
    {
        if (cloud.IsAlive()) cloud.AsksToContinue = show;
        if (show == AsksToContinue) return;
        clickBlocker?.Destroy();
        // This overlay only stops the click from reaching the game. TutorialUIController handles the click itself.
        clickBlocker = show ? new TapSheet("Tap anywhere", Engine.Current.Ui.Toasts, static () => { }) { SiblingIndex = 0 } : null;
    }

    /// <summary>
    /// Called when the player was asked to click, but clicked where it doesn't count. Makes the speech bubble hop to show where to click.
    /// </summary>
    internal void ShowWhereToClick()
    {
        if (AsksToContinue) cloud!.Hop();
    }

    /// <summary>
    /// Hides the speech bubble. If <paramref name="forceHide"/> is false, the bubble stays for a moment, so that it doesn't disappear and return
    /// between two steps.
    /// </summary>
    public void Hide(bool forceHide)
    {
        showing?.Stop();
        (IsComing, steps, isWaiting, isInterrupted) = (false, null, false, false);
        SetTapToContinue(false);
        if (!IsThere) return;
        if (forceHide || currentSettings is null) Vanish();
        else leaving ??= Run(Leave());

        IEnumerator<float> Leave()
        {
            yield return Routines.Seconds(Stays);
            leaving = null;
            Vanish();
        }
    }

    void Vanish()
    {
        leaving?.Stop();
        leaving = null;
        if (cloud.IsAlive()) cloud.Active = false;
    }

    public override void HideTutorialUI(TutorialStep step) => Hide(false);
    public override void Hide() => Hide(true);
    protected override void OnDestroyed() => cloud?.Destroy();

    // Position ------------------------------------------------------------------------------------------------------------

    IEnumerator<float> KeepClear()
    {
        while (true)
        {
            yield return Routines.Seconds(CheckInterval);
            ComeWithMark();
            // If the player has done what was asked and a popup has opened as a result, the speech bubble must not cover that popup.
            if (leaving is not null && !IsComing && UIController.Current?.isAnyPopupActive() == true) Vanish();
            if (!IsThere) continue;
            GoAlong();
            GoWhereItIsClear();
        }
    }

    /// <summary>
    /// Hides the speech bubble if there has been nothing to click for a while, and shows it again later. If a popup opens that the step isn't
    /// about, the bubble is hidden much sooner.
    /// </summary>
    void ComeWithMark()
    {
        if (steps is null || AsksToContinue || IsComing || currentSettings is not { Step: { } step } || TutorialUIController.Instance is not { } guide) return;
        var now = Engine.Current.Clock.Time;
        var isPopup = UIController.Current?.isAnyPopupActive() == true;
        if (isPopup ? guide.StepMarks.Any(static mark => mark is { Element: not null, CanBeSeen: true })
            : isInterrupted || guide.StepMarks.Any() || !guide.tutorialArrowUI.HasSettingsFor(step) && !guide.tutorialArrowOnMap.HasSettingsFor(step))
        {
            marked = now;
            // Don't show the bubble if a popup is about to open by itself, because the bubble would have to be hidden again immediately.
            if (!isWaiting || UIController.getHospital is { IsAboutToSurprise: true }) return;
            Show(false);
            isWaiting = isInterrupted = false;
        }
        else if (IsShown && now - marked > (isPopup ? WaitsOverPopup : WaitsForMark))
        {
            (isWaiting, isInterrupted) = (true, isPopup);
            Vanish();
        }
    }

    /// <summary>Updates the text when another mark is shown, because a step with several clicks can have a different text for each of them.</summary>
    void GoAlong()
    {
        if (steps is null || TutorialUIController.Instance is not { } guide || currentSettings is not { Step: { } step }) return;
        // Null if nothing is marked at the moment, for example because a panel is opening.
        var words = guide.tutorialArrowUI.Now is { } marked
            ? marked.Says
            : TutorialUIController.IsHandFull && guide.tutorialArrowUI.HasSettingsFor(step) ? "BUILD_DROP"
            : guide.StepMarks.FirstOrDefault() is { Element: null } there && there != default ? "" : null;
        if (words is null)
        {
            SayWhatIsMissing();
            return;
        }
        var now = words.Length > 0 ? "TUTORIAL/" + words : steps;
        if (said == now) return;
        said = now;
        // These texts may be the first ones of a lesson, so they begin with the name of the object.
        if (words is "BUILD_LAND" or "BUILD_CROWDED" && NameOfObject is { } name) SetCloudTextTerm("PATTERN/COLON", Texts.Get(name), Texts.Get(now));
        else SetCloudTextTerm(now);
    }

    static string ObjectTag => TutorialChain.TutorialController.Instance?.GetCurrentStepData().TargetMachineTag ?? "";

    /// <summary>The key of the name of the object that the player is asked to build; null if there is none.</summary>
    static string? NameOfObject => GameData.Current.Shop.Find(ObjectTag)?.ShopTitle ?? NotificationListener.House(ObjectTag)?.roomInfo.roomName;

    /// <summary>If players can't afford what they are asked to build, tells them the price and how to earn it.</summary>
    void SayWhatIsMissing()
    {
        const string TooDear = "TUTORIAL/BUILD_TOO_DEAR";
        if (said == TooDear || NameOfObject is not { } name || NotificationListener.CanAfford(ObjectTag)) return;
        SetCloudTextTerm(said = TooDear, Texts.Get(name), Texts.Number(NotificationListener.PriceOf(ObjectTag)));
    }

    void GoWhereItIsClear()
    {
        var (shown, size) = (Cloud, Cloud.Size);
        var to = currentSettings?.InGameCloudPos ?? ClearPlace.For(size, place, TutorialUIController.Instance?.TouchedPlaces() ?? []);
        if (place == to) return;
        var from = place is null ? to + new Vector2(0, 40) : shown.Offset;
        place = to;
        (shown.AnchorMin, shown.AnchorMax, shown.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        shown.Animate(Pace.Slide, t => shown.Offset = Vector2.Lerp(from, to, t), Ease.Soft, channel: nameof(shown.Offset));
    }

    /// <summary>While the player is asked to click anywhere, this marks the speech bubble, because a click on it always counts.</summary>
    public IEnumerable<Mark> Marks => AsksToContinue && !IsComing
        ? [new Mark(clickBlocker, Motion: TutorialPointerAnimationType.idle, Aside: (Area?.Centre ?? default) - clickBlocker!.Area.Centre)] : [];
}
