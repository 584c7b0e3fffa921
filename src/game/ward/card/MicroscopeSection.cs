using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>The microscope on a patient's card. It shows which germ the patient has or may catch, and how long it will take to spread.</summary>
sealed class MicroscopeSection : Panel
{
    const int FirstLevelWithGerms = 18;

    /// <summary>The height of the area below the microscope in which the tutorial explains germs. The tutorial doesn't darken this area.</summary>
    public const float TutorialInfoHeight = 156;

    static readonly PanelStyle panelStyle = new(new Platform.Colour(255, 255, 255, 46), Radius: 14);

    readonly Icon statusIcon, energyIcon;
    readonly Label bacteriaName, bacteriaTimer, positiveReward;
    HospitalCharacterInfo? selectedInfo, spreaderInfo;
    Action<MedicineDatabaseEntry> onGermPressed = static _ => { };
    int timeRemaining;
    double nextPulseAt;

    public MicroscopeSection(SceneObject parent) : base("Microscope", parent, panelStyle)
    {
        PointerDown = _ => ShowTooltip();
        statusIcon = new Icon("Germ", this).Pin(Anchor.Left, 38, 38, 5);
        bacteriaName = new Label("Name", this, Theme.Outlined(Theme.MinTextSize, Theme.Blue.Outline)) { Align = Align.Left, Wraps = true };
        bacteriaTimer = new Label("Time", this, Theme.Outlined(Theme.MinTextSize, Theme.Blue.Outline)) { Align = Align.Left }.Fill(48, 23, 50, 3);
        energyIcon = new Icon("Bonus", this, Icons.Energy).Pin(Anchor.Right, 22, 22, -26);
        positiveReward = new Label("Reward", this, Theme.Outlined(16, Theme.Blue.Outline)).Pin(Anchor.Right, 26, 24, -3);
    }

    /// <param name="onGermPressed">Called when the player presses the microscope while the patient has a germ.</param>
    public void SetupBacteriaInfo(HospitalCharacterInfo info, Action<MedicineDatabaseEntry> onGermPressed)
    {
        selectedInfo = info;
        timeRemaining = -1;
        this.onGermPressed = onGermPressed;
        Active = info.HasBacteria || info.CanGetInfection() || Game.Instance.gameState().GetHospitalLevel() >= FirstLevelWithGerms;
        UpdateBacteriaCounter();
    }

    public void UpdateBacteriaCounter()
    {
        if (!Active || selectedInfo is not { } patient) return;
        var previousSeconds = timeRemaining;
        var secondsLeft = Math.Max(patient.GetTimeTillInfection(out spreaderInfo), 0);
        if (spreaderInfo is not null && Engine.Current.Clock.RealTime >= nextPulseAt)
        {
            nextPulseAt = Engine.Current.Clock.RealTime + 1;
            statusIcon.Animate(0.5f, t => statusIcon.Zoom = 1 + 0.16f * MathF.Sin(t * MathF.PI), channel: nameof(statusIcon.Zoom));
        }
        if (secondsLeft == previousSeconds) return;
        timeRemaining = secondsLeft;
        var germ = patient.GetBacteria() ?? spreaderInfo?.GetBacteria();
        statusIcon.Art = germ is null ? Symbols.Check : MedicineIcons.Of(germ);
        statusIcon.Alpha = germ is null ? 0.8f : 1;
        bacteriaName.Text = Texts.Get(germ?.Entry.Disease?.Name ?? "GERMS/NONE");
        bacteriaTimer.Text = secondsLeft < 1 ? "" : Texts.Get("GERMS/MOVES_IN", UIController.GetFormattedShortTime(secondsLeft));
        if (secondsLeft < 1) bacteriaName.Fill(48, 0, 6, 0); else bacteriaName.Fill(48, 3, patient.HasBacteria ? 50 : 6, 23);
        energyIcon.Active = positiveReward.Active = patient.HasBacteria && secondsLeft > 0;
        positiveReward.Text = $"+{patient.PositiveEnergyForCure}";
    }

    /// <summary>The explanation of the germ; null if there is no germ.</summary>
    (string Name, string Text)? GermExplanation =>
        selectedInfo is not { } patient || (patient.GetBacteria() ?? spreaderInfo?.GetBacteria())?.Entry is not { Disease: { } germ } entry ? null
        : (Texts.Get(germ.Name), timeRemaining < 1 ? Texts.Get("TOOLTIP_CURED_WITH", Texts.Get(entry.Name))
            : spreaderInfo is null ? Texts.Get("GERMS/CURE_IN_TIME", UIController.GetFormattedShortTime(timeRemaining).TrimEnd(), patient.PositiveEnergyForCure)
            : Texts.Get("GERMS/CAUGHT_FROM", spreaderInfo.FullName));

    void ShowTooltip()
    {
        if (GermExplanation is not var (name, text))
        {
            BaseGameState.Display.ShowMessage(Toast.NoGerms);
            return;
        }
        SoundsController.Instance.PlayBacteria();
        TextTooltip.Open(name, text);
        if (selectedInfo?.GetBacteria() is { } germ) onGermPressed(germ.Entry);
    }

    Panel? tutorialPanel;

    /// <summary>Shows the explanation of the germ below the microscope until <see cref="HideBacteriaTutorialInfo"/> is called.</summary>
    public void ShowBacterialTutorialInfo()
    {
        HideBacteriaTutorialInfo();
        if (GermExplanation is not var (name, text)) return;
        tutorialPanel = new Panel("Germ info", this, Theme.Tooltip) { Layout = Layout.Column(4, padding: 14), AutoSize = AutoSize.Height }.Pin(Anchor.BottomLeft, 250, 0, 0, 0);
        tutorialPanel.Pivot = Anchor.TopLeft;
        new Label("Name", tutorialPanel, Theme.TooltipTitle) { Text = name, Wraps = true, Align = Align.Left }.FillColumnWidth();
        new Label("Text", tutorialPanel, Theme.TooltipText) { Text = text, Wraps = true, Align = Align.Left }.FillColumnWidth();
        NotificationCenter.Instance.TapAnywhere.Invoke(new TapAnywhereEventArgs());
    }

    public void HideBacteriaTutorialInfo()
    {
        tutorialPanel?.Destroy();
        tutorialPanel = null;
    }
}
