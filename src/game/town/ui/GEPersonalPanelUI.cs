using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>
/// The page about this week's event. The event's story is at the top. Below it are the player's goals and what the player can contribute now. The
/// ranking and last week's result are at the side.
/// </summary>
sealed class GEPersonalPanelUI : Element
{
    const float Left = 800, Side = 372;

    readonly GlobalEventAssetBundleModule art = new();
    readonly CauseBanner banner;
    readonly TownHamster? hamster;
    readonly Drawing glow;
    readonly RoadOfGoals road;
    readonly GEContributionPanelUI contributionPanel;
    readonly GERankingGlance ranking;
    readonly GELastEventGlance last;
    readonly Label unlockLevelText;
    (string Cause, int Progress)? shown;

    public GEPersonalPanelUI(SceneObject parent) : base("This week", parent)
    {
        banner = new CauseBanner(this, Left, 270).Pin(At.TopLeft, Left, 270, 12, 12);
        new Drawing("Table", banner, static (painter, size) => GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.Table)?
            .Invoke(painter, size)).Pin(At.BottomRight, 112, 34, -8, -38);
        hamster = art.GetGameObject(GlobalEventAssetBundleModule.GameObjectName.Hamster, banner) as TownHamster;
        hamster?.Pin(At.BottomRight, 96, 96, -16, -66);
        glow = new Drawing("Glow", this, static (painter, size) => GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.GlowPersonal)?
            .Invoke(painter, size))
        { Active = false }.Pin(At.TopLeft, Left, 270, 12, 12);
        road = new RoadOfGoals(this, Left).Pin(At.TopLeft, Left, RoadOfGoals.Height, 12, 292);
        contributionPanel = new GEContributionPanelUI(this, new GiftStage(this)).Pin(At.TopLeft, Left, 124, 12, 460);
        unlockLevelText = new Label("From level", new Panel("Locked", this, Theme.LockedTile).Pin(At.TopLeft, Left, 124, 12, 460), Theme.Heading)
        { Wraps = true }.Fill(90, 8, 30, 8);
        new Icon("Lock", unlockLevelText.Parent!, Icons.Lock) { Stands = true }.Centre(At.Left, 62, 62, 56);
        ranking = new GERankingGlance(this).Pin(At.TopRight, Side, 438, -12, 12);
        last = new GELastEventGlance(this).Pin(At.TopRight, Side, 124, -12, 460);
    }

    public void Fill(GEPersonalPanelData data)
    {
        banner.Show(data.cause, CausePictures.Story(data.cause));
        var isLocked = data.unlockLevel > 0;
        (road.Grey, contributionPanel.Active, unlockLevelText.Parent!.Active) = (isLocked, !isLocked, isLocked);
        var isMore = shown is { } before && before.Cause == data.cause.Id && data.progress > before.Progress;
        if (isMore) hamster?.Feel(isGlad: true);
        shown = (data.cause.Id, data.progress);
        road.Show(data, isMore);
        if (isLocked) unlockLevelText.Text = Texts.Get("EVENTS/FROM_LEVEL", data.unlockLevel);
        else contributionPanel.Show(data.contributionPanelData);
        ranking.Show(data.leaderboard);
        last.Show(data.lastEvent);
    }

    /// <summary>The area where the player can drop items for the event. It consists of the banner and the goals below it.</summary>
    sealed class GiftStage(GEPersonalPanelUI page) : IGiftStage
    {
        public bool IsOpen => page.IsActive;

        public bool IsUnderPointer =>
            Engine.Current.Ui.Pointer.Position is var at && (page.banner.Area.Contains(at) || page.road.Area.Contains(at));

        public void Await(bool isNear)
        {
            page.glow.Active = isNear;
            page.hamster?.Hope();
        }

        public void Leave(bool isBrought)
        {
            page.glow.Active = false;
            page.hamster?.Feel(isBrought);
        }
    }
}
