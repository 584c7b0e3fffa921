using Wendmoor.Art;

namespace Wendmoor.Social;

/// <summary>A card with another player's face, level and name, and badges for the help that they have asked for.</summary>
public sealed class FriendCardUI : Panel
{
    public const float Width = 132, Height = 156;
    const float FaceSize = 92, BadgeSize = 28;

    static readonly (float X, float Y)[] BadgePositions = [(Width - 18, 18), (Width - 18, 47), (18, 60)];

    public static PanelStyle GetFrameStyle(AvatarFrame kind, float size) => Theme.PictureWell with
    {
        Radius = size / 2,
        Border = 4,
        BorderColour = kind switch { AvatarFrame.InGameFriend => Colour.Hex(0x5CC145), AvatarFrame.Facebook => Colour.Hex(0x2F93F0), _ => Colour.White },
    };

    readonly Picture hospitalPicture;
    readonly Panel frame;
    readonly Label hospitalName;
    readonly LevelStar hospitalLevel;
    readonly Icon[] helpBadges = new Icon[3];

    public FriendCardUI(SceneObject parent, Action onTapped) : base("Card", parent, Theme.Tile)
    {
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(Anchor.Top, FaceSize, FaceSize, 0, 12);
        hospitalPicture = new Picture("Face", frame) { Radius = FaceSize / 2 - 4 }.Fill(4);
        hospitalLevel = new LevelStar(this).Centre(Anchor.TopLeft, 42, 42, 24, 24);
        hospitalName = new Label("Name", this, Theme.Bold(Theme.MinTextSize)) { Wraps = true }.FillWidthAtBottom(42, -6, 6);
        new Button("Visit", this) { Colours = null, Clicked = onTapped, IsDefaultFocus = true }.Fill();
        for (var i = 0; i < helpBadges.Length; i++)
            helpBadges[i] = new Icon($"Help {i + 1}", this) { HasWhiteRim = true, Active = false }.Centre(Anchor.TopLeft, BadgeSize, BadgeSize, BadgePositions[i].X, BadgePositions[i].Y);
    }

    public void SetHospitalPicture(string picture) => hospitalPicture.Model = picture;
    public void SetHospitalNameText(string name) => hospitalName.Text = RichText.Escape(name);
    public void SetHospitalLevelText(int level) => hospitalLevel.Level = level;
    public void SetFrame(AvatarFrame kind) => frame.Style = GetFrameStyle(kind, FaceSize);

    /// <summary>The hospital level from which players can give medicines to each other's patients.</summary>
    public static int TreatmentHelpLevel => BalanceableFactory.CreateHelpInTreatmentLevelToUnlockBalanceable().GetBalancedValue();

    public static bool CanHelpInTreatment => Game.Instance.gameState().GetHospitalLevel() >= TreatmentHelpLevel;

    public bool IsBeingVisited { set => Style = value ? Theme.HighlightedTile : Theme.Tile; }

    /// <summary>
    /// Shows a badge for each kind of help that is requested, except for medicines if the player can't give any yet. The badges fill the
    /// positions around the face in order, without gaps.
    /// </summary>
    public void SetHelpBadges(bool isPlantationHelpRequested, bool isEpidemyHelpRequested, bool isTreatmentHelpRequested)
    {
        var shownCount = 0;
        foreach (var badge in helpBadges) badge.Active = false;
        ShowNextBadge(isPlantationHelpRequested, Icons.Tree, "HELP/ASKS_GARDEN");
        ShowNextBadge(isEpidemyHelpRequested, FriendsIcons.Parcel, "HELP/ASKS_BOX");
        ShowNextBadge(isTreatmentHelpRequested && CanHelpInTreatment, TreatmentIcons.Bed, "HELP/ASKS_WARD");

        void ShowNextBadge(bool isRequested, IconArt art, string textKey)
        {
            if (!isRequested) return;
            helpBadges[shownCount].Art = art;
            helpBadges[shownCount].Active = true;
            helpBadges[shownCount].PointerDown = _ => TextTooltip.Open(Texts.Get(textKey), shifted: false);
            shownCount++;
        }
    }
}
