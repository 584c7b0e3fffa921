using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>The part of a patient's card that asks friends for medicines and shows whether they have brought everything.</summary>
sealed class HelpRequestPanelView : Element
{
    const float Width = 160;

    readonly TreatmentRoomHelpController controller;
    readonly Button askForHelpButton;
    readonly Badge remainingBadge;
    readonly Panel activeHelpRequestPanel;
    readonly Label helpRequestedText;
    readonly Icon statusIcon;

    HospitalCharacterInfo? patient;

    public HelpRequestPanelView(Element parent, TreatmentRoomHelpController controller, Action<HospitalCharacterInfo> onRequested) : base("Help", parent)
    {
        this.controller = controller;
        this.Sized(Width, 40);
        askForHelpButton = new Button("Ask friends", this, Theme.Orange)
        { TextSize = 16, Icon = Icons.Friends, IconSize = 26, Clicked = () => RequestHelp(onRequested), ClickedWhileDisabled = () => RequestHelp(onRequested) }
            .WithTextKey("HELP/ASK").Fill();
        remainingBadge = new Badge("Left", askForHelpButton) { Offset = new(-14, 2) };
        activeHelpRequestPanel = new Panel("Asked", this, Theme.HighlightedTile) { BlocksPointer = false }.Fill();
        statusIcon = new Icon("Sign", activeHelpRequestPanel).Pin(Anchor.Left, 26, 26, 6, -1);
        helpRequestedText = new Label("Text", activeHelpRequestPanel, Theme.Bold(Theme.MinTextSize, Theme.HighlightedTextColour)) { Wraps = true }.Fill(34, 0, 6, 3);
        Add(new Refresher(Refresh));
    }

    void RequestHelp(Action<HospitalCharacterInfo> onRequested)
    {
        if (patient is null || !controller.RequestHelp(patient)) return;
        Refresh();
        activeHelpRequestPanel.Animate(Durations.Appear, t => activeHelpRequestPanel.Zoom = t, Ease.OutBack, channel: nameof(Zoom));
        onRequested(patient);
    }

    public void Show(HospitalCharacterInfo patient)
    {
        this.patient = patient;
        Refresh();
    }

    void Refresh()
    {
        if (patient is null) return;
        var request = controller.GetRequestForPatient(patient);
        var isRequested = controller.IsHelpRequested(patient);
        Active = isRequested || TreatmentRoomHelpController.CanRequestHelpFor(patient);
        askForHelpButton.Active = !isRequested;
        activeHelpRequestPanel.Active = isRequested;
        var remaining = controller.AvailableRequests;
        askForHelpButton.IsDisabled = remaining < 1;
        remainingBadge.IsGrey = remaining < 1;
        remainingBadge.Text = $"{remaining}/{TreatmentRoomHelpController.MaxRequests}";
        var isComplete = request is { IsComplete: true };
        helpRequestedText.Text = Texts.Get(isComplete ? "DONATE_COMPLETED" : "TREATMENT_HELP_REQUESTED");
        statusIcon.Art = isComplete ? Symbols.Check : Icons.Friends;
        statusIcon.Recolour = isComplete ? Theme.GoodTextColour : null;
    }
}
