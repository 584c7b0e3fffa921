using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// A tile for a bed in a list of beds. It shows the patient with their reward and what they need. If the bed is empty, it usually shows the time
/// until the next patient comes.
/// </summary>
sealed class OtherPatient
{
    public const float Width = 128, Height = 76;
    const float PortraitSize = 64;

    static readonly PanelStyle VIPStyle = new(Fill.Gradient(0xFFE79A, 0xF7BC45), Radius: 13) { Border = 2, BorderColour = Platform.Colour.Hex(0xE39A1F) };

    readonly HospitalBed bed;
    readonly Panel backgroundVIP;
    readonly Picture avatar;
    readonly GermIcon germ;
    readonly Element rewardArea;
    readonly Label coinRewardAmount, expRewardAmount, timer;
    readonly Icon emptyBadge, statusIcon;
    readonly Panel statusBadge;

    /// <param name="tile">The element to fill. It must be <see cref="Width"/> wide and <see cref="Height"/> high.</param>
    public OtherPatient(HospitalBed bed, Element tile)
    {
        this.bed = bed;
        backgroundVIP = new Panel("VIP", tile, VIPStyle) { BlocksPointer = false }.Pin(Anchor.Left, PortraitSize, PortraitSize, 6, -1);
        avatar = new Picture("Avatar", tile) { Radius = 12 }.Pin(Anchor.Left, PortraitSize, PortraitSize, 6, -1);
        germ = new GermIcon(tile) { HasWhiteRim = true }.Centre(Anchor.BottomLeft, 26, 26, 14, -16);
        rewardArea = new Element("Reward", tile).Pin(Anchor.Right, Width - PortraitSize - 10, PortraitSize, -4, -1);
        coinRewardAmount = AddAmount("Coins", Icons.Coin, -13);
        expRewardAmount = AddAmount("Experience", Icons.Star, 13);
        emptyBadge = new Icon("Badge", tile);
        timer = new Label("Time", tile, Theme.Amount).Fill(54, 4, 4, 6);
        statusBadge = new Panel("Need", tile, new PanelStyle(Platform.Colour.White, Radius: 13) { Border = 2.5f, ShadowBlur = 4, ShadowDrop = 2 })
        {
            BlocksPointer = false,
        }.Centre(Anchor.TopLeft, 28, 28, 12, 10);
        statusIcon = new Icon("Need", statusBadge).Fill(4);
        Refresh();

        Label AddAmount(string name, IconArt icon, float y)
        {
            new Icon(name + " icon", rewardArea, icon).Pin(Anchor.Left, 18, 18, 0, y);
            return new Label(name, rewardArea, Theme.Amount) { Align = Align.Left }.Pin(Anchor.Left, Width - PortraitSize - 30, 22, 20, y);
        }
    }

    public void Refresh()
    {
        var patient = bed.Info;
        var badge = HospitalBedController.GetBadgeStatus(bed);
        avatar.Active = rewardArea.Active = patient is not null;
        emptyBadge.Active = patient is null;
        timer.Active = patient is null && badge == BedStatusIndicator.BedStatus.Wait;
        backgroundVIP.Active = patient is { IsVIP: true };
        germ.Show(patient);
        statusBadge.Active = patient is not null && badge != BedStatusIndicator.BedStatus.None;
        var icon = BedStatusIndicator.GetBadgeIcon(badge, HospitalBedController.GetBadgeMedicine(bed, badge));
        if (patient is null)
        {
            (timer.Active ? emptyBadge.Pin(Anchor.Left, 42, 42, 8, -1) : emptyBadge.Centre(Anchor.Middle, 42, 42, 0, -1)).Art = icon;
            timer.Text = bed.TimeToNextSpawn >= 1 ? UIController.GetFormattedShortTime((int)bed.TimeToNextSpawn) : "-";
            return;
        }
        var reward = bed.Reward;
        avatar.Model = patient.Portrait;
        coinRewardAmount.Text = Texts.FormatNumber(reward.Coins);
        expRewardAmount.Text = Texts.FormatNumber(reward.Experience);
        coinRewardAmount.HighlightIfBoosted(StandardEventKeys.coinsForTreatmentRooms_FACTOR, Theme.Amount);
        expRewardAmount.HighlightIfBoosted(StandardEventKeys.expForTreatmentRooms_FACTOR, Theme.Amount);
        var colours = BedStatusIndicator.GetBadgeColours(badge);
        var hasColouredFace = badge is BedStatusIndicator.BedStatus.New or BedStatusIndicator.BedStatus.DiagnosisRequired;
        statusBadge.Style = statusBadge.Style with
        {
            Face = hasColouredFace ? colours.Face : Fill.White,
            BorderColour = hasColouredFace ? Platform.Colour.White
            : colours.LowerEdge
        };
        statusIcon.Art = icon;
    }
}
