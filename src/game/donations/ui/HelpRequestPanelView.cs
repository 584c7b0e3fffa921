using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>The part of a patient's card that asks friends for medicines and shows whether they have brought everything.</summary>
sealed class HelpRequestPanelView : Element
{
    const float Width = 160, CheckInterval = 1;

    readonly TreatmentRoomHelpController help;
    readonly Button askForHelpButton;
    readonly Badge available;
    readonly Panel activeHelpRequestPanel;
    readonly Label helpRequestedText;
    readonly Icon sign;

    HospitalCharacterInfo? who;

    public HelpRequestPanelView(Element parent, TreatmentRoomHelpController help, Action<HospitalCharacterInfo> ask) : base("Help", parent)
    {
        this.help = help;
        this.Sized(Width, 40);
        askForHelpButton = new Button("Ask friends", this, Theme.Orange)
        { TextSize = 16, Icon = Icons.Friends, IconSize = 26, Clicked = () => Ask(ask), ClickedWhileOff = () => Ask(ask) }
            .Says("HELP/ASK").Fill();
        available = new Badge("Left", askForHelpButton) { Offset = new(-14, 2) };
        activeHelpRequestPanel = new Panel("Asked", this, Theme.GiftTile) { BlocksPointer = false }.Fill();
        sign = new Icon("Sign", activeHelpRequestPanel).Pin(At.Left, 26, 26, 6, -1);
        helpRequestedText = new Label("Text", activeHelpRequestPanel, Theme.Bold(Theme.Smallest, Theme.TextGift)) { Wraps = true }.Fill(34, 0, 6, 3);
        Add(new Watch(this));
    }

    void Ask(Action<HospitalCharacterInfo> ask)
    {
        if (who is null || !help.RequestHelp(who)) return;
        Refresh();
        activeHelpRequestPanel.Animate(Pace.Appear, t => activeHelpRequestPanel.Zoom = t, Ease.Pop, channel: nameof(Zoom));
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
        var request = help.GetRequestForPatient(who);
        Active = who.HelpRequested || TreatmentRoomHelpController.IsForFriends(who);
        (askForHelpButton.Active, activeHelpRequestPanel.Active) = (!who.HelpRequested, who.HelpRequested);
        var left = help.AvailableRequests;
        (askForHelpButton.IsOff, available.Grey, available.Text) = (left < 1, left < 1, $"{left}/{TreatmentRoomHelpController.MaxRequests}");
        var isComplete = request is { IsComplete: true };
        helpRequestedText.Says(isComplete ? "DONATE_COMPLETED" : "TREATMENT_HELP_REQUESTED");
        (sign.Art, sign.Recolour) = (isComplete ? Signs.Check : Icons.Friends, isComplete ? Theme.TextGood : null);
    }

    /// <summary>Refreshes the panel at regular intervals.</summary>
    sealed class Watch(HelpRequestPanelView panel) : Component
    {
        Glance glance = new(CheckInterval);

        protected override void OnFrame()
        {
            if (!glance.IsDue()) return;
            panel.Refresh();
        }
    }
}
