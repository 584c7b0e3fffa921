namespace Wendmoor.Wards;

/// <summary>A panel that shows how much longer a VIP will wait for a cure. It is hidden for other patients.</summary>
sealed class GuestPatience : Panel
{
    const int LastMinutes = 30 * 60;

    readonly Label vipTimer;

    public GuestPatience(SceneObject parent) : base("Patience", parent, Theme.Well)
    {
        this.Sized(132, 50);
        new Label("Leaves in", this, Theme.Small).Says("CARD_LEAVES_IN").Strip(0, 18, 4, 4);
        vipTimer = new Label("Time", this, Theme.Bold(17)).Strip(1, 24, -4, 4);
    }

    public void Show(HospitalCharacterInfo? who)
    {
        Active = who is { IsVIP: true, VIPTime: > 0 };
        if (!Active) return;
        vipTimer.Text = UIController.GetFormattedShortTime((int)who!.VIPTime);
        vipTimer.Style = Theme.Bold(17, who.VIPTime < LastMinutes ? Theme.TextBad : Theme.Text);
    }
}
