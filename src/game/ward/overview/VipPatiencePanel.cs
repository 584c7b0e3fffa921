namespace Wendmoor.Wards;

/// <summary>A panel that shows how much longer a VIP will wait for a cure. It is hidden for other patients.</summary>
sealed class VipPatiencePanel : Panel
{
    const int WarningSeconds = 30 * 60;

    readonly Label vipTimer;

    public VipPatiencePanel(SceneObject parent) : base("Patience", parent, Theme.Well)
    {
        this.Sized(132, 50);
        new Label("Leaves in", this, Theme.SmallText).WithTextKey("CARD_LEAVES_IN").FillWidthAtTop(18, 4, 4);
        vipTimer = new Label("Time", this, Theme.Bold(17)).FillWidthAtBottom(24, -4, 4);
    }

    public void Show(HospitalCharacterInfo? patient)
    {
        Active = patient is { IsVIP: true, VIPTime: > 0 };
        if (!Active) return;
        vipTimer.Text = UIController.GetFormattedShortTime((int)patient!.VIPTime);
        vipTimer.Style = Theme.Bold(17, patient.VIPTime < WarningSeconds ? Theme.BadTextColour : Theme.TextColour);
    }
}
