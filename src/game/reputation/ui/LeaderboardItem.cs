namespace Wendmoor.ReputationSystem;

/// <param name="Place">The position in the full ranking, counted from 0, even if only friends are shown.</param>
sealed record RankingEntry(ReputationContestant Who, ReputationCategory Category, int Place);

/// <summary>The colours of the top places in the ranking. All other places have the same colour.</summary>
static class PlaceLooks
{
    static readonly PanelStyle plain = new(Fill.Of(0xF0F6FE, 0xE4EEFB), 12);
    static readonly PanelStyle[] places = [plain with { Face = Fill.Of(0xFFF3B0, 0xFFD968) }, plain with { Face = Fill.Of(0xF3F7FF, 0xC9D6EA) },
        plain with { Face = Fill.Of(0xFBD9BE, 0xE9AC80) }, plain];

    /// <param name="place">The position, counted from 0, or null for players who aren't ranked.</param>
    public static PanelStyle Of(int? place) => places[Math.Clamp(place ?? int.MaxValue, 0, places.Length - 1)];
}

/// <summary>A row of the ranking with the player's name and reputation.</summary>
sealed class LeaderboardItem : Panel
{
    public const float Height = 64;
    const float Face = 54;

    static readonly Colour ownRim = Colour.Hex(0x2F93F0);

    readonly Label place, hospitalName, saying, score;
    readonly LevelStar hospitalLevel;
    readonly Picture avatarImage;
    readonly Panel frame;
    readonly Icon what;
    readonly Button visitButton;

    public LeaderboardItem(Element parent) : base("Entry", parent)
    {
        place = new Label("Place", this, Theme.Bold(20)).Pin(At.Left, 46, 40, 4);
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(At.Left, Face, Face, 50);
        avatarImage = new Picture("Face", frame) { Radius = Face / 2 - 4 }.Fill(4);
        hospitalLevel = new LevelStar(frame) { Stands = true }.Centre(At.BottomRight, 28, 28, -3, -5);
        hospitalName = new Label("Name", this, Theme.Bold(18)) { Align = Align.Left }.Fill(Face + 62, 4, 130, 28);
        saying = new Label("Saying", this, Theme.Small) { Align = Align.Left }.Fill(Face + 62, 32, 130, 6);
        what = new Icon("What", this).Pin(At.Right, 28, 28, -10);
        score = new Label("Score", this, Theme.Bold(19)) { Align = Align.Right }.Pin(At.Right, 84, 40, -42);
        visitButton = new Button("Visit", this) { Look = null }.Fill();
    }

    public void Show(RankingEntry entry)
    {
        var (who, category, rank) = entry;
        Style = who.IsPlayer ? PlaceLooks.Of(rank) with { Border = 3, BorderColour = ownRim } : PlaceLooks.Of(rank);
        (place.Text, score.Text, what.Art) = (Texts.Number(rank + 1), Texts.Number(who.ReputationAmount), category.Icon);
        (avatarImage.Model, frame.Style) = (who.Avatar, FriendCardUI.FrameOf(who.GetFrame(), Face));
        hospitalName.Text = who.IsPlayer ? RichText.Escape(HospitalNames.Shown(GameState.Get().HospitalName)) : RichText.Escape(who.Name);
        hospitalLevel.Level = who.IsPlayer ? Game.Instance.gameState().GetHospitalLevel() : who.Level;
        saying.Text = category.LevelName(category.LevelFromRepAmount(who.ReputationAmount));
        visitButton.Active = !who.IsPlayer;
        visitButton.Clicked = () => VisitingController.Instance.CallFromPopup(who.GetSaveID(), VisitingEntryPoint.Friends);
    }
}
