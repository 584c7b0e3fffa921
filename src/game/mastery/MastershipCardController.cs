using Wendmoor.Art;

namespace Wendmoor.Mastership;

/// <summary>
/// The card of one mastery level. The front shows what the level brings and what it requires. The back repeats the benefit in larger letters. A
/// tap turns the card. On the card of the current level, a button lets the player buy the rest of the level.
/// </summary>
public sealed class MastershipCardController : Button, IDiamondTransactionMaker
{
    public const float Height = 330;

    static readonly PanelStyle CurrentStyle =
        Theme.BlueTile with
        {
            BorderColour = Theme.RimColour,
            Border = 4,
            LowerEdgeColour = Theme.Blue.LowerEdge,
            LowerEdgeHeight = 5,
            ShadowBlur = 12,
            ShadowDrop = 6
        };

    static readonly PanelStyle infoBadgeStyle =
        new(Theme.Blue.Face, Radius: 14) { Border = 2.5f, BorderColour = Colour.White, LowerEdgeHeight = 2, LowerEdgeColour = Theme.Blue.LowerEdge };

    readonly Panel face, medal;
    readonly Element front;
    readonly Label cardHeader, frontInfoText, bonusText, backInfoText, lockedCompletedText;
    readonly Icon gainIcon, lockedCompletedIcon;
    readonly SimpleIconValueController gainValue;
    readonly SimpleProgressBarController progressBar;
    readonly Button getNowButton;
    StarsController? stars;
    MasterableProperties? masterableObject;
    int cardLevel;
    Guid id = IDiamondTransactionMaker.NewID();

    public MastershipCardController(string name, SceneObject parent) : base(name, parent)
    {
        Colours = null;
        Size = new(0, Height);
        Clicked = RotateCard;
        face = new Panel("Face", this) { BlocksPointer = false }.Fill();
        cardHeader = new Label("Header", face, Theme.Heading).FillWidthAtTop(24, 10, 36);
        // This badge shows the player that the card can be turned over.
        var infoBadge = new Panel("Turn", face, infoBadgeStyle) { BlocksPointer = false }.Centre(Anchor.TopRight, 28, 28, -20, 21);
        new Icon("Info", infoBadge, Symbols.Info) { Recolour = Colour.White }.Fill(6);
        front = new Element("Front", face).Fill(0, 66, 0, 60);
        var gain = new Element("Gain", front) { Layout = Layout.Row(10, along: Align.Centre) }.FillWidthAtTop(64, 8, 6);
        medal = new Panel("Medal", gain, Theme.Well) { BlocksPointer = false }.Sized(62, 62);
        gainIcon = new Icon("Reward", medal).Fill(9);
        gainValue = new SimpleIconValueController("Value", gain, Theme.Bold(28), height: 0);
        bonusText = new Label("Meaning", front, Theme.Body(16)) { Wraps = true }.FillWidthAtTop(62, 76, 12);
        frontInfoText = new Label("Task", front, Theme.Body(Theme.MinTextSize, Theme.SoftTextColour)) { Wraps = true }.FillWidthAtTop(36, 140, 10);
        progressBar = new SimpleProgressBarController("Progress", front).FillWidthAtTop(24, 178, 14);
        backInfoText = new Label("Promise", face, Theme.SpeechText) { Wraps = true }.Fill(14, 70, 14, 64);
        lockedCompletedIcon = new Icon("State", face).Pin(Anchor.Bottom, 30, 30, -50, -17);
        lockedCompletedText = new Label("State text", face, Theme.Bold(16)) { Align = Align.Left }.Pin(Anchor.Bottom, 104, 30, 24, -17);
        getNowButton = new Button("Get now", this) { TextSize = 17, Clicked = BuyUpgrade }.SetCurrency(ResourceType.Diamonds)
            .FillWidthAtBottom(46, -10, 10);
    }

    public bool isFront { get; private set; } = true;

    public void SetCard(int cardLevel, MasterableProperties masterableObject)
    {
        if (masterableObject != this.masterableObject) ShowFront();
        this.masterableObject = masterableObject;
        this.cardLevel = cardLevel;
        var content = masterableObject.GetCardContent(cardLevel);
        var level = masterableObject.MasteryLevel;
        var isCurrent = cardLevel == level;
        var isDone = cardLevel < level;
        cardHeader.Text = Texts.ToCapitals(Texts.Get("VIP_UPGRADE/LEVEL", cardLevel + 1));
        face.Style = isDone ? Theme.HighlightedTile : isCurrent ? CurrentStyle : Theme.LockedTile;
        medal.Style = (isDone ? Theme.HighlightedTile : Theme.Tile) with { Radius = 31 };
        bonusText.Text = Texts.Get(content.BonusKey, content.Bonus);
        gainIcon.Art = SimpleIconValueController.GetIconOfType(content.Icon);
        gainIcon.IsGrey = !isDone && !isCurrent;
        gainValue.SetIconValueObject(content.Value, content.Format, content.Icon);
        stars?.Destroy();
        stars = new StarsController("Stars", face, cardLevel + 1, size: 24).Centre(Anchor.Top, (cardLevel + 1) * 24, 24, 0, 48);
        stars.SetStarsVisible(cardLevel + 1);

        frontInfoText.Text = Texts.Get(content.TaskKey, Texts.FormatNumber(masterableObject.MasterableConfigData!.MasteryGoals[cardLevel]));
        progressBar.Active = isCurrent;
        if (isCurrent) progressBar.SetProgressBar(masterableObject.MasteryProgress, masterableObject.MasteryGoal);
        backInfoText.Text = Texts.Get(content.BonusKey, content.Bonus);

        getNowButton.Active = isCurrent;
        lockedCompletedIcon.Active = !isCurrent;
        lockedCompletedText.Active = !isCurrent;
        if (isCurrent) getNowButton.Text = Texts.AppendPrice("GET_NOW", masterableObject.CalcSpeedUpPrice());
        lockedCompletedIcon.Art = isDone ? Symbols.Check : Icons.Lock;
        lockedCompletedIcon.Recolour = isDone ? Theme.Green.Face : null;
        lockedCompletedText.Text = Texts.Get(isDone ? "DAILY_QUESTS/COMPLETED" : "LOCKED");
        lockedCompletedText.Style = Theme.Bold(16, isDone ? Theme.GoodTextColour : Theme.SoftTextColour);
        ShowSide();
    }

    /// <summary>Shows the front, even if the card is being turned at the moment.</summary>
    public void ShowFront()
    {
        isFront = true;
        hasChangedSides = true;
        ShowSide();
    }

    void ShowSide()
    {
        front.Active = isFront;
        backInfoText.Active = !isFront;
    }

    public void RotateCard()
    {
        SoundsController.Instance.PlayPatientCardOpen();
        this.Animate(Durations.Slide, t =>
        {
            face.Zoom = 1 - 0.12f * MathF.Sin(t * MathF.PI);
            if (t < 0.5f) return;
            if (!hasChangedSides)
            {
                hasChangedSides = true;
                isFront = !isFront;
            }
            ShowSide();
        }, channel: nameof(RotateCard));
        hasChangedSides = false;
    }

    bool hasChangedSides;

    /// <summary>Makes the card bounce because its level has just been completed.</summary>
    public void Celebrate() => this.Animate(Durations.ValueChange, t => Zoom = 1 + 0.12f * MathF.Sin(t * MathF.PI), channel: nameof(Zoom));

    void BuyUpgrade() => masterableObject?.BuyUpgrade(this);

    public void InitializeID() => id = IDiamondTransactionMaker.NewID();
    public Guid GetID() => id;
    public void EraseID() => id = Guid.Empty;
}
