using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>
/// The page about this week's event. The event's story is at the top. Below it are the player's goals and the panel for contributing to the
/// event. The ranking and last week's result are at the side.
/// </summary>
sealed class GEPersonalPanelUI : Element
{
    const float LeftWidth = 800, SideWidth = 372;

    readonly GlobalEventAssetBundleModule assets = new();
    readonly EventBanner banner;
    readonly TownHamster? hamster;
    readonly PaintedElement glow;
    readonly GoalTrack goalTrack;
    readonly GEContributionPanelUI contributionPanel;
    readonly GERankingSummary ranking;
    readonly GELastEventSummary lastEvent;
    readonly Label unlockLevelText;
    (string EventID, int Progress)? shownState;

    public GEPersonalPanelUI(SceneObject parent) : base("This week", parent)
    {
        banner = new EventBanner(this, LeftWidth, 270).Pin(Anchor.TopLeft, LeftWidth, 270, 12, 12);
        new PaintedElement("Table", banner, static (painter, size) => GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.Table)?
            .Invoke(painter, size)).Pin(Anchor.BottomRight, 112, 34, -8, -38);
        hamster = assets.GetGameObject(GlobalEventAssetBundleModule.GameObjectName.Hamster, banner) as TownHamster;
        hamster?.Pin(Anchor.BottomRight, 96, 96, -16, -66);
        glow = new PaintedElement("Glow", this, static (painter, size) => GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.GlowPersonal)?
            .Invoke(painter, size))
        { Active = false }.Pin(Anchor.TopLeft, LeftWidth, 270, 12, 12);
        goalTrack = new GoalTrack(this, LeftWidth).Pin(Anchor.TopLeft, LeftWidth, GoalTrack.Height, 12, 292);
        contributionPanel = new GEContributionPanelUI(this, new DropArea(this)).Pin(Anchor.TopLeft, LeftWidth, 124, 12, 460);
        unlockLevelText = new Label("From level", new Panel("Locked", this, Theme.LockedTile).Pin(Anchor.TopLeft, LeftWidth, 124, 12, 460), Theme.Heading)
        { Wraps = true }.Fill(90, 8, 30, 8);
        new Icon("Lock", unlockLevelText.Parent!, Icons.Lock) { HasWhiteRim = true }.Centre(Anchor.Left, 62, 62, 56);
        ranking = new GERankingSummary(this).Pin(Anchor.TopRight, SideWidth, 438, -12, 12);
        lastEvent = new GELastEventSummary(this).Pin(Anchor.TopRight, SideWidth, 124, -12, 460);
    }

    public void Fill(GEPersonalPanelData data)
    {
        banner.Show(data.eventData, EventPictures.GetStory(data.eventData));
        var isLocked = data.unlockLevel > 0;
        goalTrack.IsGrey = isLocked;
        contributionPanel.Active = !isLocked;
        unlockLevelText.Parent!.Active = isLocked;
        var hasProgressed = shownState is { } previous && previous.EventID == data.eventData.Id && data.progress > previous.Progress;
        if (hasProgressed) hamster?.React(isGlad: true);
        shownState = (data.eventData.Id, data.progress);
        goalTrack.Show(data, hasProgressed);
        if (isLocked) unlockLevelText.Text = Texts.Get("EVENTS/FROM_LEVEL", data.unlockLevel);
        else contributionPanel.Show(data.contributionPanelData);
        ranking.Show(data.leaderboard);
        lastEvent.Show(data.lastEvent);
    }

    /// <summary>The area where the player can drop items for the event. It consists of the banner and the goals below it.</summary>
    sealed class DropArea(GEPersonalPanelUI page) : IDropArea
    {
        public bool IsOpen => page.IsActive;

        public bool IsUnderPointer =>
            Engine.Current.Ui.Pointer.Position is var at && (page.banner.Area.Contains(at) || page.goalTrack.Area.Contains(at));

        public void SetDragOver(bool isOver)
        {
            page.glow.Active = isOver;
            page.hamster?.ShowHope();
        }

        public void EndDrag(bool isDropped)
        {
            page.glow.Active = false;
            page.hamster?.React(isDropped);
        }
    }
}
