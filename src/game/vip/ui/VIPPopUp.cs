using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>
/// The popup of the VIP ward while its bed has no patient. It shows either the VIP who is coming or leaving, or the time until the next VIP comes
/// and the medicines that they will need.
/// </summary>
public sealed class VIPPopUp : UIElement
{
    const int MedicineSlots = 6;
    const float Width = 760, Height = 540, PictureWidth = Width - 48, NearPictureHeight = 336, FarPictureHeight = 212;

    readonly RequiredCureUI[] requiredCures = new RequiredCureUI[MedicineSlots];
    Element onTheWayView = null!, speedUpView = null!;
    HelicopterPicture helicopterPicture = null!;
    AnimatedPortrait vipPortrait = null!;
    Label vipNameInfoWauOut = null!, wayText = null!, vipWaitTimeInfo = null!;
    Button speedupButton = null!;
    VIPSystemManager system = null!;
    (VIPPersonController?, bool, bool, bool) shownState;

    public override UIElementType uiElementType => UIElementType.vip;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, "VIP_POPUP/TITLE");
        helicopterPicture = new HelicopterPicture(sheet, PictureWidth);
        onTheWayView = new Element("On the way", sheet).Fill();
        vipPortrait = new AnimatedPortrait("Guest", onTheWayView).Pin(Anchor.TopLeft, 290, 290, 34, NearPictureHeight - 272);
        vipNameInfoWauOut = new Ribbon(onTheWayView, textSize: 26) { Colours = Theme.Violet }.Pin(Anchor.Top, PictureWidth - 110, 50, 0, NearPictureHeight - 20)
            .Title;
        wayText = new Label("Text", onTheWayView, Theme.SpeechText) { Wraps = true }.Fill(40, NearPictureHeight + 42, 40, 12);

        speedUpView = new Element("Countdown", sheet).Fill();
        new Label("Title", speedUpView, Theme.Outlined(22, Theme.Blue.Outline)).WithTextKey("VIP_POPUP/NEXT").FillWidthAtTop(32, 32, 40);
        vipWaitTimeInfo = new Label("Time", speedUpView, Theme.Outlined(50, Theme.Blue.Outline)).FillWidthAtTop(66, 64, 40);
        new Label("Needs", speedUpView, Theme.Heading).WithTextKey("VIP_POPUP/NEEDS").FillWidthAtTop(26, FarPictureHeight + 24, 20);
        var row = new Panel("Medicines", speedUpView, Theme.Well) { Layout = Layout.Row(10, padding: 10, along: Align.Centre) }.FillWidthAtTop(104, FarPictureHeight + 56, 24);
        for (var i = 0; i < MedicineSlots; i++) requiredCures[i] = new RequiredCureUI($"Medicine {i + 1}", row).Sized(80, 84);
        speedupButton = new Button("Speed up", speedUpView) { TextSize = Theme.MainButtonTextSize, Clicked = SpeedButton }.SetCurrency(ResourceType.Diamonds)
            .Pin(Anchor.Bottom, 240, 60, y: -18);
    }

    public void Open(VIPSystemManager system)
    {
        this.system = system;
        UpdateContents(isNew: true);
        Show(preservesHovers: true);
    }

    (VIPPersonController?, bool, bool, bool) CurrentState => (system.currentVip, system.VIPinside, system.VIPInHeli, system.Bed?.Patient is not null);

    void UpdateContents(bool isNew = false)
    {
        shownState = CurrentState;
        var isWaiting = system.currentVip is null && !system.VIPInHeli;
        onTheWayView.Active = !isWaiting;
        speedUpView.Active = isWaiting;
        helicopterPicture.Pin(Anchor.Top, PictureWidth, isWaiting ? FarPictureHeight : NearPictureHeight, 0, 12);
        helicopterPicture.Show(isNear: !isWaiting, isLeaving: system.currentVip is not null && !system.VIPinside, isNew);
        if (isWaiting)
        {
            NotificationCenter.Instance.VipSpeedupPopupOpened.Invoke(new BaseNotificationEventArgs());
            FillMedicines();
            UpdateCountdown();
            return;
        }
        // The name is already known while the VIP is still in the helicopter.
        var (name, looks) = system.currentVip?.Info is { } info ? (info.FullName, info.Looks) : VIPDatabase.Read().GetNameAndLooks(system.VIPDefinition);
        var textKey = system.currentVip is null || system.VIPinside ? "VIP_ON_THE_WAY_IN" : "VIP_ON_THE_WAY_OUT";
        vipNameInfoWauOut.Text = Texts.Get(textKey, Texts.ToCapitals(name));
        wayText.Text = Texts.Get(textKey + "_INFO");
        vipPortrait.Model = Portraits.WithoutOutline(
            Portraits.GetName(PersonGroup.Vip, looks.Race, looks.Gender, looks.Head, looks.Body, system.VIPinside ? Mood.Ill : Mood.Well));
    }

    void FillMedicines()
    {
        var medicines = system.GetRequiredMedicines();
        for (var i = 0; i < MedicineSlots; i++)
        {
            requiredCures[i].Active = false;
            if (i >= medicines.Length) continue;
            var medicine = medicines[i].Key.reference;
            requiredCures[i].Initialize(i < system.KnownMedicineCount
                ? new(new KnownRequiredCureViewStrategy(), MedicineIcons.Of(medicine),
                    () => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant))
                : new(new UnknownRequiredCureViewStrategy(),
                    onPointerDown: static () => TextTooltip.Open(Texts.Get("VIP_POPUP/TITLE"), Texts.Get("VIP_POPUP/UNKNOWN"))));
        }
    }

    void UpdateCountdown()
    {
        vipWaitTimeInfo.Text = UIController.GetFormattedShortTime(system.secondsLeft);
        speedupButton.Text = system.IsSpeedUpLesson ? Texts.Get("FREE") : Texts.Get("CARD_SPEED_UP", system.CurrentSpeedUpFee);
        speedupButton.SetCurrency(system.IsSpeedUpLesson ? null : ResourceType.Diamonds);
    }

    void SpeedButton() => system.CreateSpeedUpOffer(Exit).Buy(this);

    void Exit() => Exit(hidePopupWithShowMainUI: true);

    protected override void ShowState()
    {
        if (!system.IsAlive()) Exit();
        else if (CurrentState == shownState) { if (speedUpView.Active) UpdateCountdown(); }
        else if (system.Bed?.Patient is not null)
        {
            // The VIP whose arrival was shown here is now in bed.
            Exit();
            system.Bed.ShowCard();
        }
        else if (speedUpView.Active) Exit();
        else UpdateContents();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        // During the lesson about this popup, closing it only notifies the tutorial if the countdown is over.
        if (IsVisible && speedUpView.Active && !system.IsSpeedUpLesson)
            NotificationCenter.Instance.VipSpeedupPopupClosed.Invoke(new BaseNotificationEventArgs());
        base.Exit(hidePopupWithShowMainUI);
    }
}
