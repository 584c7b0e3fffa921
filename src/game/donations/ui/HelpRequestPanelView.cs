using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>The part of a patient's card that asks friends for medicines and shows whether they have brought everything.</summary>
sealed class HelpRequestPanelView : Element
{
    const float Width = 160, CheckInterval = 1;

    readonly TreatmentRoomHelpController controller;
    readonly Button askForHelpButton;
    readonly Badge remainingBadge;
    readonly Panel activeHelpRequestPanel;
    readonly Label helpRequestedText;
    readonly Icon sign;

    HospitalCharacterInfo? who;

    public HelpRequestPanelView(Element parent, TreatmentRoomHelpController controller, Action<HospitalCharacterInfo> ask) : base("Help", parent)
    {
        this.controller = controller;
        this.Sized(Width, 40);
        askForHelpButton = new Button("Ask friends", this, Theme.Orange)
        { TextSize = 16, Icon = Icons.Friends, IconSize = 26, Clicked = () => Ask(ask), ClickedWhileDisabled = () => Ask(ask) }
            .WithTextKey("HELP/ASK").Fill();
        remainingBadge = new Badge("Left", askForHelpButton) { Offset = new(-14, 2) };
        activeHelpRequestPanel = new Panel("Asked", this, Theme.GiftTile) { BlocksPointer = false }.Fill();
        sign = new Icon("Sign", activeHelpRequestPanel).Pin(Anchor.Left, 26, 26, 6, -1);
        helpRequestedText = new Label("Text", activeHelpRequestPanel, Theme.Bold(Theme.SmallestText, Theme.TextGift)) { Wraps = true }.Fill(34, 0, 6, 3);
        Add(new Refresher(this));
    }

    void Ask(Action<HospitalCharacterInfo> ask)
    {
        if (who is null || !controller.RequestHelp(who)) return;
        Refresh();
        activeHelpRequestPanel.Animate(Durations.Appear, t => activeHelpRequestPanel.Zoom = t, Ease.OutBack, channel: nameof(Zoom));
        ask(who);
    }

    public void Show(HospitalCharacterInfo who)
    {
        this.who = who;
        Refresh();
    }

    void Refresh()
    {
        if (who is null) return;
        var request = controller.GetRequestForPatient(who);
        Active = who.HelpRequested || TreatmentRoomHelpController.CanRequestHelpFor(who);
        askForHelpButton.Active = !who.HelpRequested;
        activeHelpRequestPanel.Active = who.HelpRequested;
        var left = controller.AvailableRequests;
        askForHelpButton.IsDisabled = left < 1;
        remainingBadge.IsGrey = left < 1;
        remainingBadge.Text = $"{left}/{TreatmentRoomHelpController.MaxRequests}";
        var isComplete = request is { IsComplete: true };
        helpRequestedText.WithTextKey(isComplete ? "DONATE_COMPLETED" : "TREATMENT_HELP_REQUESTED");
        sign.Art = isComplete ? Symbols.Check : Icons.Friends;
        sign.Recolour = isComplete ? Theme.TextGood : null;
    }

    sealed class Refresher(HelpRequestPanelView panel) : Component
    {
        CheckTimer checkTimer = new(CheckInterval);

        protected override void OnFrame()
        {
            if (!checkTimer.IsDue()) return;
            panel.Refresh();
        }
    }
}
