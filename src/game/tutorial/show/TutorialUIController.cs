using System.Numerics;
using Wendmoor.Drawer;
using Wendmoor.Hospital;
using Wendmoor.Platform.Ui;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The layer of guidance that both guides of the tutorial share: the hand over things and people, what blinks, pages and their tap, and the
/// clean-up between two steps.
/// </summary>
public sealed class TutorialUIController : TutorialModule, IBackKeyOverlay, IMarks
{
    sealed class Slot { public TutorialUIController? Controller; }
    static readonly PerRun<Slot> slot = new(static () => new());

    readonly List<Element> blinkTargets = [];
    Func<Mark?>? pointed;
    bool drawerButtonBlinks, friendsButtonBlinks;

    /// <summary>The scene's own; null while a scene without one is shown.</summary>
    public static TutorialUIController? Instance => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    /// <summary>Entered by the chain, whatever it comes to.</summary>
    public HospitalTutorialStep? currentStep { get; set; }

    /// <summary>The thing that the step is about, for whoever wants to know.</summary>
    public SceneObject? currentlyPointedMachine { get; set; }

    public TutorialInGameCloud InGameCloud { get; private set; } = null!;
    public FullscreenTutorialPopup fullscreenPopUp { get; private set; } = null!;
    public TutorialArrowUI tutorialArrowUI { get; private set; } = null!;
    public TutorialArrowOnMap tutorialArrowOnMap { get; private set; } = null!;
    public TutorialCamera Camera { get; private set; } = null!;
    public TutorialAreaHighlight AreaHighlight { get; private set; } = null!;
    public TutorialMicroscope tutorialMicroscope { get; private set; } = null!;
    public HoverUIController Hovers { get; private set; } = null!;

    /// <summary>All that show something for a stage of the script.</summary>
    public IEnumerable<TutorialUIModule> Modules => [InGameCloud, fullscreenPopUp, tutorialArrowUI, tutorialArrowOnMap, Camera, AreaHighlight];

    protected override void OnCreated()
    {
        slot.Value.Controller = this;
        InGameCloud = Object.Add(new TutorialInGameCloud());
        fullscreenPopUp = Object.Add(new FullscreenTutorialPopup());
        tutorialArrowUI = Object.Add(new TutorialArrowUI());
        tutorialArrowOnMap = Object.Add(new TutorialArrowOnMap());
        Camera = Object.Add(new TutorialCamera());
        AreaHighlight = Object.Add(new TutorialAreaHighlight());
        tutorialMicroscope = Object.Add(new TutorialMicroscope());
        Hovers = Object.Add(new HoverUIController());
    }

    // The hand over things and people -------------------------------------------------------------------------------------

    public bool IsIndicatorVisible { get; private set; }

    public void ShowIndictator(RotatableObject? rObj)
    {
        if (rObj is not null) Point(() => rObj.IsAlive() ? new Mark(null, MiddleOf(rObj)) : null);
    }

    public void ShowIndictator(SceneObject? g, Vector3 offset, bool isPatient, bool isKidsArea, TutorialPointerAnimationType animationType)
    {
        if (g is null) Log.Error("Arrow not attached, Indicator is NULL for GameObject");
        else Point(() => g.IsAlive() ? new Mark(null, g.WorldPosition + offset) : null);
    }

    public void ShowIndictator(Vector3 pos, TutorialPointerAnimationType animationType) => Point(() => new Mark(null, pos));

    public void HideIndicator() => (IsIndicatorVisible, pointed) = (false, null);

    void Point(Func<Mark?> at) => (IsIndicatorVisible, pointed) = (true, at);

    internal static Vector3 MiddleOf(RotatableObject thing) => new(thing.position.x + thing.HalfSize.x, 0.4f, thing.position.y + thing.HalfSize.y);

    // What blinks ---------------------------------------------------------------------------------------------------------

    public void BlinkImage(Element? target, float maxScale, bool isHighlighted, float delay = 0)
    {
        if (target is not null && !blinkTargets.Contains(target)) blinkTargets.Add(target);
    }

    public void StopBlinking() => blinkTargets.Clear();
    public void BlinkDrawerButton(bool isBlinking) => drawerButtonBlinks = isBlinking;
    public void BlinkFriendsButton(bool isBlinking) => friendsButtonBlinks = isBlinking;
    public void SetUIDrawingOrder(bool isBehindUI) { }

    public void ShowTutorialArrowUI(Element? rect, Vector2 position, float angle, TutorialPointerAnimationType animationType) =>
        Log.Info($"ShowTutorialArrowUI: {rect?.Name}");

    // Showing a step of a chain by itself ---------------------------------------------------------------------------------

    public void ShowGuidesInformation(HospitalTutorialStep step) { }
    public void TargetCamera(HospitalTutorialStep step, bool is_delay) { }
    public void StopShowCoroutines() => HideTapToContinue();

    /// <summary>Somebody touches the screen, or reads something that must not be covered.</summary>
    public bool ShouldWait() => Engine.Current.Input.IsHeld(MouseButton.Left)
        || UIController.getHospital is { } hub && (hub.ActivePopUps.Exists(static popup => popup is LevelUpPopUpController or SettingsPopup or HospitalSignPopupController));

    // Taps ----------------------------------------------------------------------------------------------------------------

    /// <summary>A tap anywhere is what the step waits for.</summary>
    public bool TapAnywhereMode { get; set; }

    /// <summary>A page waits to be tapped away.</summary>
    public bool FullscreenTutorialMode { get; set; }

    public event Action? fullscreenPopupClosed, tappedAnywhere;

    public void SetTapToContinue(bool isOn) => TapAnywhereMode = isOn;

    Label? tapToContinue;

    public void ShowTapToContinue()
    {
        HideTapToContinue();
        tapToContinue = new Label("Tap to continue", Engine.Current.Ui.Toasts, Theme.Bold(20)).Says("TUTORIAL/TUTORIAL_CONTINUE").Pin(At.Bottom, 320, 40, y: -150);
    }

    public void HideTapToContinue()
    {
        tapToContinue?.Destroy();
        tapToContinue = null;
    }

    /// <summary>A tap on the layer of guidance closes the page, and says so to everybody who waits for that.</summary>
    public void OnPointerClick()
    {
        if (!FullscreenTutorialMode) return;
        StopShowCoroutines();
        SoundsController.Instance.PlayButtonClick();
        var events = NotificationCenter.Instance;
        events.FullscreenTutHidden.Invoke(new FullscreenTutHiddenEventArgs());
        foreach (var told in (NotificationCenter.Notifier<BaseNotificationEventArgs>[])
            [events.NewspaperRewardDiamond, events.NewspaperRewardExp, events.VipSpeedup0Closed, events.VipUpgradeTutorial1Closed, events.VipUpgradeTutorial3Closed])
            told.Invoke(new BaseNotificationEventArgs());
        fullscreenPopupClosed?.Invoke();
        FullscreenTutorialMode = false;
    }

    protected override void OnFrame()
    {
        if (!TapAnywhereMode || !Engine.Current.Input.WasReleased(MouseButton.Left)) return;
        NotificationCenter.Instance.TapAnywhere.Invoke(new TapAnywhereEventArgs());
        tappedAnywhere?.Invoke();
    }

    bool IBackKeyOverlay.IsActive => FullscreenTutorialMode;
    public void BackButtonClicked() => OnPointerClick();

    // Between two steps ---------------------------------------------------------------------------------------------------

    /// <summary>Nothing of a step stays on the screen.</summary>
    public void CleanUpAllTutorialUI(TutorialStep step)
    {
        (TapAnywhereMode, FullscreenTutorialMode) = (false, false);
        BlinkDrawerButton(false);
        StopBlinking();
        HideIndicator();
        StopShowCoroutines();
        (UIController.Current?.drawer as RefactoredDrawerController)?.SetDrawerTutorialMode(false, null);
    }

    public void ShowPushReminderButtons() { }

    // For whoever only follows --------------------------------------------------------------------------------------------

    /// <summary>What is marked while no step marks anything.</summary>
    public Func<Mark?>? Between { get; set; }

    public IEnumerable<Mark> Marks => StepMarks.Any() || Between?.Invoke() is not { } between ? StepMarks : [between];

    /// <summary>What the present step marks.</summary>
    public IEnumerable<Mark> StepMarks
    {
        get
        {
            if (VisitingController.Visiting)
            {
                foreach (var mark in fullscreenPopUp.Marks) yield return mark;
                if (!fullscreenPopUp.PopupActive && Engine.Current.Ui.Find("BottomLeft/Return") is { } home) yield return new Mark(home);
                yield break;
            }
            if (tapToContinue.IsAlive()) yield return new Mark(tapToContinue);
            foreach (var module in Modules.OfType<IMarks>())
                foreach (var mark in module.Marks) yield return mark;
            if (UIController.Current?.GetActiveHover() is null && pointed?.Invoke() is { } hand) yield return hand;
            foreach (var blinking in blinkTargets.Where(static target => target.IsAlive() && target.IsActive)) yield return new Mark(blinking);
            if (drawerButtonBlinks && Engine.Current.Ui.Find("BottomLeft/Build") is { } build) yield return new Mark(build);
        }
    }
}
