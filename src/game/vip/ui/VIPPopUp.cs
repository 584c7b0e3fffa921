using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>
/// The popup of the VIP ward while nobody is in bed. It shows either the VIP who is coming or leaving, or the time until the next VIP comes and
/// the medicines that they will need.
/// </summary>
public sealed class VIPPopUp : UIElement
{
    const int Slots = 6;
    const float CheckInterval = 0.25f, Width = 760, Height = 540, Stage = Width - 48, NearStage = 336, FarStage = 212;

    readonly RequiredCureUI[] requiredCures = new RequiredCureUI[Slots];
    Element onTheWayView = null!, speedUpView = null!;
    GuestFlight flight = null!;
    LivingPortrait guest = null!;
    Label vipNameInfoWauOut = null!, wayText = null!, vipWaitTimeInfo = null!;
    Button speedupButton = null!;
    VIPSystemManager system = null!;
    Glance glance = new(CheckInterval);
    (VIPPersonController?, bool, bool, bool) shown;

    public override UIElementType uiElementType => UIElementType.vip;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, "VIP_POPUP/TITLE");
        flight = new GuestFlight(sheet, Stage);
        onTheWayView = new Element("On the way", sheet).Fill();
        guest = new LivingPortrait("Guest", onTheWayView).Pin(At.TopLeft, 290, 290, 34, NearStage - 272);
        vipNameInfoWauOut = new Ribbon(onTheWayView, 26) { Cloth = Theme.Violet }.Pin(At.Top, Stage - 110, 50, 0, NearStage - 20).Title;
        wayText = new Label("Text", onTheWayView, Theme.Spoken) { Wraps = true }.Fill(40, NearStage + 42, 40, 12);

        speedUpView = new Element("Countdown", sheet).Fill();
        new Label("Title", speedUpView, Theme.Raised(22, Theme.Blue.Outline)).Says("VIP_POPUP/NEXT").Strip(0, 32, 32, 40);
        vipWaitTimeInfo = new Label("Time", speedUpView, Theme.Raised(50, Theme.Blue.Outline)).Strip(0, 66, 64, 40);
        new Label("Needs", speedUpView, Theme.Heading).Says("VIP_POPUP/NEEDS").Strip(0, 26, FarStage + 24, 20);
        var row = new Panel("Medicines", speedUpView, Theme.Well) { Layout = Layout.Row(10, 10, along: Align.Centre) }.Strip(0, 104, FarStage + 56, 24);
        for (var i = 0; i < Slots; i++) requiredCures[i] = new RequiredCureUI($"Medicine {i + 1}", row).Sized(80, 84);
        speedupButton = new Button("Speed up", speedUpView) { TextSize = Theme.MainButtonText, Clicked = SpeedButton }.Takes(ResourceType.Diamonds)
            .Pin(At.Bottom, 240, 60, y: -18);
    }

    public void Open(VIPSystemManager system)
    {
        this.system = system;
        Fill(isNew: true);
        Show(preservesHovers: true);
    }

    (VIPPersonController?, bool, bool, bool) Now => (system.currentVip, system.VIPinside, system.VIPInHeli, system.Bed?.Patient is not null);

    void Fill(bool isNew = false)
    {
        shown = Now;
        var isWaiting = system.currentVip is null && !system.VIPInHeli;
        (onTheWayView.Active, speedUpView.Active) = (!isWaiting, isWaiting);
        flight.Pin(At.Top, Stage, isWaiting ? FarStage : NearStage, 0, 12);
        flight.Show(!isWaiting, isLeaving: system.currentVip is not null && !system.VIPinside, isNew);
        if (isWaiting)
        {
            NotificationCenter.Instance.VipSpeedupPopupOpened.Invoke(new BaseNotificationEventArgs());
            FillMedicines();
            ShowTime();
            return;
        }
        // The name is already known while the VIP is still in the helicopter.
        var (name, looks) = system.currentVip?.Info is { } who ? (who.FullName, who.Looks) : VIPDatabase.Read().Announced(system.VIPDefinition);
        var way = system.currentVip is null || system.VIPinside ? "VIP_ON_THE_WAY_IN" : "VIP_ON_THE_WAY_OUT";
        (vipNameInfoWauOut.Text, wayText.Text) = (Texts.Get(way, Texts.InCapitals(name)), Texts.Get(way + "_INFO"));
        guest.Model = Portraits.Bare(
            Portraits.Name(PersonGroup.Vip, looks.Race, looks.Gender, looks.Head, looks.Body, system.VIPinside ? Mood.Ill : Mood.Well));
    }

    void FillMedicines()
    {
        var medicines = system.GetRequiredMedicines();
        for (var i = 0; i < Slots; i++)
        {
            requiredCures[i].Active = false;
            if (i >= medicines.Length) continue;
            var medicine = medicines[i].Key.reference;
            requiredCures[i].Initialize(i < system.KnownMedicines
                ? new(new KnownRequiredCureViewStrategy(), MedicineIcons.Of(medicine),
                    () => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant))
                : new(new UnknownRequiredCureViewStrategy(),
                    onPointerDown: static () => TextTooltip.Open(Texts.Get("VIP_POPUP/TITLE"), Texts.Get("VIP_POPUP/UNKNOWN"))));
        }
    }

    void ShowTime()
    {
        vipWaitTimeInfo.Text = UIController.GetFormattedShortTime(system.secondsLeft);
        speedupButton.Text = system.IsLesson ? Texts.Get("FREE") : Texts.Get("CARD_SPEED_UP", system.CurrentSpeedUpFee);
        speedupButton.Takes(system.IsLesson ? null : ResourceType.Diamonds);
    }

    void SpeedButton() => system.SpeedUp(Exit).Take(this);

    void Exit() => Exit(true);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!glance.IsDue(IsVisible)) return;
        if (!system.IsAlive()) Exit();
        else if (Now == shown) { if (speedUpView.Active) ShowTime(); }
        else if (system.Bed?.Patient is not null)
        {
            // The VIP whose arrival was shown here is now in bed.
            Exit();
            system.Bed.ShowCard();
        }
        else if (speedUpView.Active) Exit();
        else Fill();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        // During the tutorial's lesson about this popup, the tutorial isn't told that the popup has been closed.
        if (IsVisible && speedUpView.Active && !system.IsLesson) NotificationCenter.Instance.VipSpeedupPopupClosed.Invoke(new BaseNotificationEventArgs());
        base.Exit(hidePopupWithShowMainUI);
    }
}
