namespace Wendmoor.ReputationSystem;

/// <param name="Rank">The position in the ranking, counted from 0. It doesn't change if only friends are shown.</param>
sealed record RankingEntry(ReputationContestant Contestant, ReputationCategory Category, int Rank);

/// <summary>The colours of the places in the ranking. Each of the top places has its own, and all others share one.</summary>
static class RankStyles
{
    static readonly PanelStyle defaultStyle = new(Fill.Gradient(0xF0F6FE, 0xE4EEFB), 12);
    static readonly PanelStyle[] styles =
        [defaultStyle with { Face = Fill.Gradient(0xFFF3B0, 0xFFD968) }, defaultStyle with { Face = Fill.Gradient(0xF3F7FF, 0xC9D6EA) },
        defaultStyle with { Face = Fill.Gradient(0xFBD9BE, 0xE9AC80) }, defaultStyle];

    /// <param name="rank">The position, counted from 0; null if it isn't known.</param>
    public static PanelStyle Get(int? rank) => styles[Math.Clamp(rank ?? int.MaxValue, 0, styles.Length - 1)];
}

sealed class LeaderboardItem : Panel
{
    public const float Height = 64;
    const float AvatarSize = 54;

    static readonly Colour ownBorderColour = Colour.Hex(0x2F93F0);

    readonly Label rankText, hospitalName, levelName, score;
    readonly LevelStar hospitalLevel;
    readonly Picture avatarImage;
    readonly Panel frame;
    readonly Icon categoryIcon;
    readonly Button visitButton;

    public LeaderboardItem(Element parent) : base("Entry", parent)
    {
        rankText = new Label("Place", this, Theme.Bold(20)).Pin(Anchor.Left, 46, 40, 4);
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(Anchor.Left, AvatarSize, AvatarSize, 50);
        avatarImage = new Picture("Face", frame) { Radius = AvatarSize / 2 - 4 }.Fill(4);
        hospitalLevel = new LevelStar(frame) { HasWhiteRim = true }.Centre(Anchor.BottomRight, 28, 28, -3, -5);
        hospitalName = new Label("Name", this, Theme.Bold(18)) { Align = Align.Left }.Fill(AvatarSize + 62, 4, 130, 28);
        levelName = new Label("Saying", this, Theme.SmallText) { Align = Align.Left }.Fill(AvatarSize + 62, 32, 130, 6);
        categoryIcon = new Icon("What", this).Pin(Anchor.Right, 28, 28, -10);
        score = new Label("Score", this, Theme.Bold(19)) { Align = Align.Right }.Pin(Anchor.Right, 84, 40, -42);
        visitButton = new Button("Visit", this) { Colours = null }.Fill();
    }

    public void Show(RankingEntry entry)
    {
        var (contestant, category, rank) = entry;
        Style = contestant.IsPlayer ? RankStyles.Get(rank) with { Border = 3, BorderColour = ownBorderColour } : RankStyles.Get(rank);
        rankText.Text = Texts.FormatNumber(rank + 1);
        score.Text = Texts.FormatNumber(contestant.ReputationAmount);
        categoryIcon.Art = category.Icon;
        avatarImage.Model = contestant.Avatar;
        frame.Style = FriendCardUI.GetFrameStyle(contestant.GetFrame(), AvatarSize);
        hospitalName.Text = contestant.IsPlayer ? RichText.Escape(HospitalNames.GetDisplayName(GameState.Get().HospitalName))
            : RichText.Escape(contestant.Name);
        hospitalLevel.Level = contestant.IsPlayer ? Game.Instance.gameState().GetHospitalLevel() : contestant.Level;
        levelName.Text = category.GetLevelName(category.LevelFromRepAmount(contestant.ReputationAmount));
        visitButton.Active = !contestant.IsPlayer;
        visitButton.Clicked = () => VisitingController.Instance.TryVisit(contestant.GetSaveID(), VisitingEntryPoint.Friends);
    }
}
