using System.Numerics;
using Wendmoor.Clinics;
using Wendmoor.Customising;
using Wendmoor.Drawer;
using Wendmoor.Maternity;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Shows whatever the tutorial needs on the screen, such as the pointing hand, speakers and pages. This class also handles the clicks and keys
/// that let the tutorial continue, and cleans up between two steps.
/// </summary>
public sealed class TutorialUIController : TutorialModule, IBackKeyOverlay, IClickTargetProvider
{
    sealed class Slot { public TutorialUIController? Controller; }
    static readonly PerRun<Slot> slot = new(static () => new());

    const string BuildButton = "BottomLeft/Build", FriendsButton = "BottomRight/Friends";
    const float ButtonPulseZoom = 1.14f;

    PulseEffect blinkTargets = null!;
    Func<ClickTarget?>? getPointedTarget;

    /// <summary>The controller of the current scene; null in a scene without one.</summary>
    public static TutorialUIController? Instance => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    public HospitalTutorialStep? currentStep => TutorialChain.TutorialController.Instance?.currentTutorialStep;

    /// <summary>The object that the player has placed most recently for a step of the tutorial. Nothing reads this yet.</summary>
    public SceneObject? currentlyPointedMachine { get; set; }

    public TutorialInGameCloud InGameCloud { get; private set; } = null!;
    public FullscreenTutorialPopup fullscreenPopUp { get; private set; } = null!;
    public TutorialArrowUI tutorialArrowUI { get; private set; } = null!;
    public TutorialArrowOnMap tutorialArrowOnMap { get; private set; } = null!;
    public TutorialCamera Camera { get; private set; } = null!;
    public TutorialAreaHighlight AreaHighlight { get; private set; } = null!;
    public TutorialMicroscope tutorialMicroscope { get; private set; } = null!;
    public TutorialAnimation tutorialAnimation { get; private set; } = null!;
    public HoverUIController Hovers { get; private set; } = null!;
    internal PointingHand Hand { get; private set; } = null!;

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
        tutorialAnimation = Object.Add(new TutorialAnimation());
        Hovers = Object.Add(new HoverUIController());
        blinkTargets = Object.Add(new PulseEffect());
        Hand = Object.Add(new PointingHand(this));
        Object.Add(new IdleGuidance(this));
        Object.Add(new VipUpgradeLesson());
    }

    // The hand above objects and people -----------------------------------------------------------------------------------

    public bool IsIndicatorVisible { get; private set; }

    public void ShowIndictator(RotatableObject? rObj)
    {
        if (rObj is not null) SetPointedTarget(() => rObj.IsAlive() ? new ClickTarget(Element: null, GetMiddle(rObj)) : null);
    }

    public void ShowIndictator(SceneObject? g, Vector3 offset, bool isPatient, bool isKidsArea, TutorialPointerAnimationType animationType)
    {
        if (g is null) Log.Error("Arrow not attached, Indicator is NULL for GameObject");
        else SetPointedTarget(() => g.IsAlive() ? new ClickTarget(Element: null, g.WorldPosition + offset) : null);
    }

    public void ShowIndictator(Vector3 pos, TutorialPointerAnimationType animationType) => SetPointedTarget(() => new ClickTarget(Element: null, pos));

    public void HideIndicator()
    {
        IsIndicatorVisible = false;
        getPointedTarget = null;
    }

    void SetPointedTarget(Func<ClickTarget?> getTarget)
    {
        IsIndicatorVisible = true;
        getPointedTarget = getTarget;
    }

    internal static Vector3 GetMiddle(RotatableObject placedObject) =>
        new(placedObject.position.x + placedObject.HalfSize.x, 0.4f, placedObject.position.y + placedObject.HalfSize.y);

    // Blinking elements ---------------------------------------------------------------------------------------------------

    public void BlinkImage(Element? target, float maxScale, bool isHighlighted, float delay = 0)
    {
        if (target is null || blinkTargets.IsPulsing(target)) return;
        if (isHighlighted) UIController.Current?.CreateHighlightImage(target);
        blinkTargets.StartPulse(target, maxScale);
    }

    public void StopBlinking()
    {
        if (!blinkTargets.Elements.Any()) return;
        blinkTargets.StopAllPulses();
        UIController.Current?.DestroyAllHighlights();
    }

    public void BlinkDrawerButton(bool isBlinking) => SetBlinking(BuildButton, isBlinking);
    public void BlinkFriendsButton(bool isBlinking) => SetBlinking(FriendsButton, isBlinking);

    void SetBlinking(string name, bool isBlinking)
    {
        if (Engine.Current.Ui.Find(name) is not { } button) return;
        if (isBlinking) blinkTargets.StartPulse(button, ButtonPulseZoom); else blinkTargets.StopPulse(button);
    }

    // Showing a step as its chain describes it ----------------------------------------------------------------------------

    /// <summary>
    /// Shows a step's page or speech bubble, depending on its <see cref="StepInfoType"/>. Does nothing for steps from the script, which the
    /// tutorial's modules show.
    /// </summary>
    public void ShowGuidesInformation(HospitalTutorialStep step)
    {
        var engineStep = new TutorialStep { StepTag = step.StepTag, TargetRotatableTag = step.TargetMachineTag };
        if (step.StepInfoType == StepInfoType.FullScreenPopup)
            fullscreenPopUp.Open(new()
            {
                Step = engineStep, Delay = step.StepInfoDelay, Character = step.TutorialCharacter, ClosePopups = step.ForceClosePopups,
                CloseHovers = step.ForceCloseHovers
            });
        else if (step.StepInfoType == StepInfoType.InGamePopup)
            InGameCloud.Open(new()
            {
                Step = engineStep, Delay = step.StepInfoDelay, TutorialCharacter = step.TutorialCharacter,
                ForceClosePopups = step.ForceClosePopups, ForceCloseHovers = step.ForceCloseHovers,
                InGameTapToContinueShown = step.InGameTapToContinueShown, InGameCloudWidth = step.InGameCloudWidth,
            });
    }

    public void TargetCamera(HospitalTutorialStep step, bool is_delay)
    {
        if (step.CameraTargetingType == CameraTargetingType.None) return;
        Camera.TargetCamera(new()
        {
            Step = new() { StepTag = step.StepTag, TargetRotatableTag = step.CameraTargetRotatableObjectTag }, CameraTargetingType = step.CameraTargetingType,
            CameraTargetPosition = step.CameraTargetVectorPosition, TargetObjectCameraOffset = step.CameraTargetOffset,
            BlockUserInputWhileTargettingCamera = step.CameraLocked,
        });
    }

    public void StopShowCoroutines() => HideTapToContinue();

    /// <summary>
    /// Whether the tutorial has to wait before it shows something. It waits while the mouse button is held down, or while a popup is open that must
    /// not be covered.
    /// </summary>
    public bool ShouldWait() => Engine.Current.Input.IsHeld(MouseButton.Left)
        || UIController.Current is { } hub
            && hub.ActivePopUps.Exists(static popup => popup is HospitalSignPopupController || popup.uiElementType is UIElementType.levelUp
            or UIElementType.settings or UIElementType.notificationsSettings or UIElementType.languageSettings or UIElementType.credits
            or UIElementType.bubbleBoy or UIElementType.caseOpening or UIElementType.boxOpening or UIElementType.updateReward or UIElementType.globalEventCenter
            or UIElementType.exit
            || popup.uiElementType is UIElementType.dailyQuestDaily && TutorialStatus.Runner.IsTutorialStepCompleted(StepTag.daily_quests_popup_2)
            || popup.uiElementType is UIElementType.dailyQuestAndReward
                && TutorialStatus.Runner.CurrentStepTag is not (StepTag.daily_quests_popup_1 or StepTag.daily_quests_popup_2));

    /// <summary>Whether the tutorial is guiding the player, for example with a speaker or the hand, or is about to.</summary>
    public bool IsGuiding => TutorialStatus.ShowTutorials && (IsWaitingForReader || InGameCloud.IsShown || StepTargets.Any());

    /// <summary>Whether the tutorial is only waiting for the player to read something and click, or is about to continue by itself.</summary>
    internal bool IsWaitingForReader => InGameCloud.IsAboutToSpeak || InGameCloud.AsksToContinue || fullscreenPopUp.PopupActive || tutorialMicroscope.IsOpen
        || TutorialChain.TutorialController.Instance is { ContinuesSoon: true };

    // Taps ----------------------------------------------------------------------------------------------------------------

    /// <summary>Whether the step is waiting for a click, which can usually be anywhere on the screen.</summary>
    public bool TapAnywhereMode { get; set; }

    /// <summary>Whether a click closes the tutorial's full-screen page.</summary>
    public bool FullscreenTutorialMode { get; set; }

    public event Action? fullscreenPopupClosed, tappedAnywhere;

    public void SetTapToContinue(bool isOn) => TapAnywhereMode = isOn;

    ContinueHint? tapToContinue;

    /// <summary>Asks the player to click anywhere, unless the speaker is already doing so or is about to speak.</summary>
    public void ShowTapToContinue()
    {
        HideTapToContinue();
        if (!InGameCloud.IsAboutToSpeak && !InGameCloud.AsksToContinue) tapToContinue = new ContinueHint(Engine.Current.Ui.Toasts)
            .Pin(Anchor.Bottom, 420, 40, y: -70);
    }

    public void HideTapToContinue()
    {
        tapToContinue?.Destroy();
        tapToContinue = null;
    }

    /// <summary>If <see cref="FullscreenTutorialMode"/> is true, closes the page and notifies everything that is waiting for this.</summary>
    public void OnPointerClick()
    {
        if (!FullscreenTutorialMode) return;
        StopShowCoroutines();
        SoundsController.Instance.PlayButtonClick();
        var events = NotificationCenter.Instance;
        events.FullscreenTutHidden.Invoke(new FullscreenTutHiddenEventArgs());
        foreach (var notifier in (NotificationCenter.Notifier<BaseNotificationEventArgs>[])
            [events.NewspaperRewardDiamond, events.NewspaperRewardExp, events.VipSpeedup0Closed, events.VipUpgradeTutorial1Closed,
                events.VipUpgradeTutorial3Closed])
            notifier.Invoke(new BaseNotificationEventArgs());
        var player = Game.Instance.gameState();
        const int ExperienceNearLevel10 = 399;
        if (player.GetHospitalLevel() >= 10 || player.GetHospitalLevel() == 9 && player.GetExperienceAmount() > ExperienceNearLevel10)
            (events.Level10NewspaperClosedNotif.IsNull() ? events.Level10WiseClosedNotif : events.Level10NewspaperClosedNotif)
                .Invoke(new BaseNotificationEventArgs());
        events.VitaminesMakerEmma1ClosedNotif.Invoke(new BaseNotificationEventArgs());
        FullscreenTutorialMode = false;
        Listeners.Notify(fullscreenPopupClosed);
    }

    protected override void OnFrame()
    {
        // The player can't have read anything that is behind a loading screen.
        if (LoadingScreen.IsCoveringGame) return;
        var input = Engine.Current.Input;
        // If the player is typing or has selected a button with the keyboard, the key press isn't meant for the tutorial.
        var isKey = (input.WasPressed(Key.Enter) || input.WasPressed(Key.Space)) && !Engine.Current.Ui.Focus.TakesKeys;
        var isClick = input.WasReleased(MouseButton.Left) && !input.WasInterrupted;
        if (FullscreenTutorialMode && isKey) OnPointerClick();
        else if (TapAnywhereMode && (isKey && InGameCloud.AsksToContinue || isClick && DoesClickContinue(input.PointerPosition))) HandleTapAnywhere();
        else if (TapAnywhereMode && isClick) InGameCloud.ShowWhereToClick();
        // While the player is moving an object, the keys are meant for that, unless a popup is open.
        else if (isKey && !InGameCloud.AsksToContinue && (!IsMovingObject || UIController.Current?.isAnyPopupActive() == true)) ClickKeyboardTarget();
    }

    /// <summary>The target that Enter and Space click, so that players can follow the tutorial without a mouse; null if there is none.</summary>
    ClickTarget? KeyboardTarget
    {
        get
        {
            var target = ClickTargets.FirstOrDefault(static target => target.CanBePointedAt);
            return target == default || target.Element is TapOverlay || target.Motion == TutorialPointerAnimationType.idle
                || target.Element is null && UIController.Current?.isAnyPopupActive() == true ? null : target;
        }
    }

    void ClickKeyboardTarget()
    {
        if (KeyboardTarget is not { } target) return;
        var ui = Engine.Current.Ui;
        if (Hand.DirectionButton is { } directionButton) KeyboardNavigation.Press(directionButton);
        else if (target.Element is { } element) KeyboardNavigation.Press(element);
        else if (!ui.IsInView(ui.WorldToCanvas(target.Position))) PointingHand.MoveCameraTo(target);
        // Ignore the key if an element of the main screen covers the target, because a click would reach that element instead.
        else if (ui.FindElementAt(ui.WorldToCanvas(target.Position))?.IsWithin(ui.Hud) == true) return;
        // Lift the object, because a click wouldn't do that.
        else if (target.Motion == TutorialPointerAnimationType.tap_hold)
            AreaMapController.Map?.AllObjects.FirstOrDefault(placedObject => placedObject.Covers(target.Position))?.Controller.Lift();
        else Engine.Current.Input.ClickAt(Engine.Current.World.Camera.WorldToPixel(target.Position));
    }

    /// <summary>
    /// Whether a click lets the tutorial continue. In most lessons about a patient's card, players may click on the card just to look at
    /// something, so only clicks on the speech bubble or towards the lower right of the screen count.
    /// </summary>
    bool DoesClickContinue(Vector2 pixel)
    {
        const float MaxSlope = 0.35f;
        if (!TutorialStatus.Progress.IsBefore(StepTag.bacteria_george_2)
            || UIController.getHospital?.FindPopup<PatientCardController>() is not { IsVisible: true })
            return true;
        var position = Engine.Current.Ui.ToCanvas(pixel);
        return InGameCloud.Area?.Contains(position) == true
            || Vector2.Normalize(position with { Y = Engine.Current.Ui.CanvasSize.Y - position.Y }).Y < MaxSlope;
    }

    void HandleTapAnywhere()
    {
        // Ignore the click if the player can't have read the text yet.
        if (InGameCloud.IsAboutToSpeak) return;
        NotificationCenter.Instance.TapAnywhere.Invoke(new TapAnywhereEventArgs());
        Listeners.Notify(tappedAnywhere);
    }

    bool IBackKeyOverlay.IsActive => FullscreenTutorialMode || fullscreenPopUp.IsOpen || TapAnywhereMode && InGameCloud.AsksToContinue;

    // Just after a step has ended, Enter is reserved for the next target, which is about to appear. Otherwise, the key would select a button of
    // the interface.
    bool IBackKeyOverlay.HandlesEnter => TapAnywhereMode || KeyboardTarget is not null || Engine.Current.Clock.RealTime < nextTargetExpectedUntil;

    const float MaxTargetDelay = 1;

    double nextTargetExpectedUntil;

    public void BackButtonClicked()
    {
        if (FullscreenTutorialMode) OnPointerClick(); else if (!fullscreenPopUp.IsOpen) HandleTapAnywhere();
    }

    // Between two steps ---------------------------------------------------------------------------------------------------

    public void CleanUpAllTutorialUI(TutorialStep step)
    {
        nextTargetExpectedUntil = Engine.Current.Clock.RealTime + MaxTargetDelay;
        TapAnywhereMode = false;
        // If a page is still open, it belongs to another step, and the player must still be able to close it.
        FullscreenTutorialMode = fullscreenPopUp.IsOpen && FullscreenTutorialMode;
        StopBlinking();
        HideIndicator();
        StopShowCoroutines();
        (UIController.Current?.drawer as RefactoredDrawerController)?.SetDrawerTutorialMode(tutorialModeOn: false, targetMachineTag: null);
    }

    /// <summary>Removes everything that the tutorial shows, because the player has switched it off.</summary>
    public void HideAll(TutorialStep step)
    {
        foreach (var module in Modules) module.Hide();
        tutorialMicroscope.FadeAway();
        tutorialAnimation.HideAnimation();
        CleanUpAllTutorialUI(step);
        FullscreenTutorialMode = false;
        AreaMapController.Map?.engineController.MainCamera?.StopFollowing();
    }

    // What the player should click ----------------------------------------------------------------------------------------

    /// <summary>
    /// Called while the current step doesn't ask for a click. Returns what the player could click instead, or null if there is nothing to do.
    /// </summary>
    public Func<ClickTarget?>? GetIdleTarget { get; set; }

    /// <summary>Whether the hand points at the result of <see cref="GetIdleTarget"/>. If not, <see cref="NextStepArrow"/> already does.</summary>
    public bool PointsAtIdleTarget { get; set; }

    public IEnumerable<ClickTarget> ClickTargets => AllTargets.Any() || GetIdleTarget?.Invoke() is not { } idleTarget ? AllTargets : [idleTarget];

    /// <summary>
    /// The targets from which the hand chooses one to point at. They belong to the current step or to the lesson about upgrading the VIP ward.
    /// While the tutorial asks for nothing, the result of <see cref="GetIdleTarget"/> may replace them.
    /// </summary>
    internal IEnumerable<ClickTarget> AllTargets =>
        PointsAtIdleTarget && !IsGuiding && GetIdleTarget?.Invoke() is { } idleTarget ? [idleTarget] : StepTargets.Concat(VipUpgradeLesson.ClickTargets);

    public IEnumerable<ClickTarget> StepTargets
    {
        get
        {
            foreach (var target in fullscreenPopUp.ClickTargets) yield return target;
            // An open page covers everything else.
            if (fullscreenPopUp.IsOpen) yield break;
            if (VisitingController.Visiting)
            {
                if (fullscreenPopUp.PopupActive) yield break;
                if (currentStep is { StepTag: StepTag.wise_pharmacy } && SaveLoadController.SaveState.ID == VisitingController.WiseSaveID)
                {
                    if (getPointedTarget?.Invoke() is { } pharmacy) yield return pharmacy;
                }
                else if (IsVisitLesson && Engine.Current.Ui.Find("BottomLeft/Return") is { } home) yield return new ClickTarget(home);
                yield break;
            }
            if (tapToContinue.IsAlive()) yield return new ClickTarget(tapToContinue);
            foreach (var target in AreaHighlight.ClickTargets.Concat(tutorialMicroscope.ClickTargets)) yield return target;
            var moduleTargets = Modules.OfType<IClickTargetProvider>().Where(module => module != AreaHighlight).SelectMany(static module => module.ClickTargets)
                .ToArray();
            foreach (var target in moduleTargets) yield return target;
            // If the open panel has no target, it usually belongs to the wrong object, such as a table that is already brewing. Point at the
            // right object on the map instead.
            if ((CanPointAtMap || moduleTargets.Length == 0 && !IsMovingObject && UIController.Current?.ActiveDrag is null)
                && getPointedTarget?.Invoke() is { } pointedTarget) yield return pointedTarget;
            if (IsMovingObject) yield break;
            foreach (var blinking in blinkTargets.Elements.Where(static target => target.IsAlive() && target.IsActive).ToArray())
                yield return new ClickTarget(blinking);
        }
    }

    /// <summary>
    /// Whether the current lesson sends the player to a friend and back. On any other visit, the tutorial doesn't ask the player to return.
    /// </summary>
    static bool IsVisitLesson =>
        !TutorialStatus.Progress.IsBefore(StepTag.blink_friends) && !TutorialStatus.Progress.IsTutorialStepCompleted(StepTag.emma_about_wise);

    /// <summary>Whether the open panel belongs to the wrong object, so that the targets of the current step don't apply to it.</summary>
    internal static bool IsWrongPanelOpen =>
        Instance?.currentStep?.TargetMachineTag is { Length: > 0 } targetTag && !IsMovingObject
            && UIController.Current?.GetActiveHover() is { Owner: { } owner } && owner.Tag != targetTag;

    internal static bool IsMovingObject => AreaMapController.Map is { DraggedObject: not null };

    /// <summary>Whether the hand can point at the map. It usually can't while a panel is open.</summary>
    internal static bool CanPointAtMap => UIController.Current?.GetActiveHover() is null or RotateHover || IsWrongPanelOpen;

    /// <summary>The people whose arrival the current step is about. If they come by ambulance, the ambulance is included.</summary>
    IEnumerable<Component> ArrivingPeople => currentStep?.StepTag switch
    {
        StepTag.first_patient_spawn => ClinicPatientAI.Patients.Take(1),
        StepTag.follow_ambulance or StepTag.bed_patient_arrived when ReferenceHolder.GetHospital() is { Ambulance: var ambulance } =>
            [ambulance, .. BasePatientAI.patients.OfType<HospitalPatientAI>()],
        StepTag.maternity_labor_room_completed => Mothers.Current.All,
        _ => [],
    };

    /// <summary>The areas that the speaker should not cover: whatever the player has to click or see, and the pointing hand.</summary>
    public IEnumerable<Rect> GetAreasToKeepClear()
    {
        const float Margin = 16, HandSize = 100, HalfObjectSize = 76;
        var isPopupOpen = UIController.Current?.isAnyPopupActive() == true;
        foreach (var target in ClickTargets)
        {
            // Nothing behind a popup can be clicked.
            if (target.Element is TapOverlay || isPopupOpen && (target.Element is null || target.Element.IsWithin(Engine.Current.Ui.Hud))) continue;
            var area = target.Element is { } element ? element.Area.Inset(-Margin)
                : Rect.CentredAt(Engine.Current.Ui.WorldToCanvas(target.Position), 2 * HalfObjectSize, 2 * HalfObjectSize);
            yield return area;
            yield return new Rect(area.Centre.X - Margin, area.Centre.Y - Margin, HandSize, HandSize + Margin);
        }
        foreach (var person in ArrivingPeople) yield return Rect.CentredAt(Engine.Current.Ui.WorldToCanvas(person.Object.WorldPosition), 2 * HalfObjectSize,
            2 * HalfObjectSize);
        // The speaker shouldn't cover the object that the player is placing, the build drawer, or an open panel and the object that it belongs to.
        if (AreaMapController.Map?.DraggedObject?.Get<RotatableObject>() is { } room) yield return GetScreenArea(room);
        if (UIController.Current?.GetActiveHover() is { } hover)
        {
            yield return hover.Holder.Area;
            if (hover.Owner is { } owner) yield return GetScreenArea(owner);
            else if (hover.Target is { } target) yield return Rect.CentredAt(Engine.Current.Ui.WorldToCanvas(target), 2 * HalfObjectSize, 2 * HalfObjectSize);
        }
        if (tutorialAnimation.Area is { } demonstration) yield return demonstration;
        // This counter would hide what the speaker says.
        if (UIController.Current?.storageCounter.Area is { } counter) yield return counter;
        if (UIController.Current?.drawer is { IsVisible: true } && Engine.Current.Ui.Find("BuildDrawer/Frame") is { } menu) yield return menu.Area;
    }

    static Rect GetScreenArea(RotatableObject placedObject)
    {
        const float ObjectHeight = 1.2f;
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        for (var corner = 0; corner < 8; corner++)
        {
            var point = Engine.Current.Ui.WorldToCanvas(new(placedObject.position.x + corner % 2 * placedObject.actualData.tilesX,
                corner / 4 * ObjectHeight, placedObject.position.y + corner / 2 % 2 * placedObject.actualData.tilesY));
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }
}
