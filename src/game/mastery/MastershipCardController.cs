using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Mastership;

/// <summary>
/// The card of one level. Its front shows the gain and how far it is, its back says in words what will be better; a tap turns it. What is
/// left of the present level can be bought.
/// </summary>
public sealed class MastershipCardController : Button, IDiamondTransactionMaker
{
    public const float Width = 190, Height = 330;

    static readonly PanelStyle Now =
        Theme.BlueTile with { BorderColour = Theme.Rim, Border = 4, LipColour = Theme.Blue.Lip, Lip = 5, ShadowBlur = 12, ShadowDrop = 6 };

    readonly Panel face, medal;
    readonly Element front;
    readonly Label cardHeader, frontInfoText, backInfoText, lockedCompletedText;
    readonly Icon reward, lockedCompletedIcon;
    readonly SimpleIconValueController value;
    readonly SimpleProgressBarController progressBar;
    readonly Button getNowButton;
    StarsController? stars;
    MasterableProperties? masterableObject;
    int cardLevel;
    Guid id;

    public MastershipCardController(string name, SceneObject parent) : base(name, parent)
    {
        (Look, Size, Clicked) = (null, new(Width, Height), RotateCard);
        face = new Panel("Face", this) { BlocksPointer = false }.Fill();
        cardHeader = new Label("Header", face, Theme.Heading).Strip(0, 24, 10, 12);
        // What a tap does.
        new Icon("Turn", face, Signs.Info) { Recolour = Theme.Blue.Face }.Pin(At.TopRight, 18, 18, -10, 12);
        front = new Element("Front", face).Fill(0, 66, 0, 60);
        medal = new Panel("Medal", front, Theme.Well) { BlocksPointer = false }.Centre(At.Top, 84, 84, 0, 46);
        reward = new Icon("Reward", medal).Fill(13);
        value = new SimpleIconValueController("Value", front, Theme.Bold(24), 0).Centre(At.Top, 0, 30, 0, 108);
        frontInfoText = new Label("Task", front, Theme.Body(Theme.Smallest, Theme.TextSoft)) { Wraps = true }.Strip(0, 40, 126, 10);
        progressBar = new SimpleProgressBarController("Progress", front).Strip(0, 24, 170, 12);
        backInfoText = new Label("Promise", face, Theme.Sentence) { Wraps = true }.Fill(14, 70, 14, 64);
        lockedCompletedIcon = new Icon("State", face).Pin(At.Bottom, 30, 30, -50, -17);
        lockedCompletedText = new Label("State text", face, Theme.Bold(16)) { Align = Align.Left }.Pin(At.Bottom, 104, 30, 24, -17);
        getNowButton = new Button("Get now", this) { TextSize = 17, Clicked = BuyUpgrade }.Takes(ResourceType.Diamonds)
            .Pin(At.Bottom, Width - 20, 46, 0, -10);
    }

    /// <summary>The front is shown.</summary>
    public bool isFront { get; private set; } = true;

    public void SetCard(int cardLevel, MasterableProperties masterableObject)
    {
        // A refilled card goes on, so that the other half of a double click is still the same purchase.
        if (id == Guid.Empty || masterableObject != this.masterableObject || cardLevel != this.cardLevel) InitializeID();
        if (masterableObject != this.masterableObject) ShowFront();
        (this.masterableObject, this.cardLevel) = (masterableObject, cardLevel);
        var (step, level) = (masterableObject.Step(cardLevel), masterableObject.MasteryLevel);
        var (isNow, isDone) = (cardLevel == level, cardLevel < level);
        cardHeader.Text = Texts.InCapitals(Texts.Get("VIP_UPGRADE/LEVEL", cardLevel + 1));
        face.Style = isDone ? Theme.GiftTile : isNow ? Now : Theme.LockedTile;
        medal.Style = (isDone ? Theme.GiftTile : Theme.Tile) with { Radius = 42 };
        (reward.Art, reward.Grey) = (SimpleIconValueController.GetIconOfType(step.Icon), !isDone && !isNow);
        value.SetIconValueObject(step.Value, step.Format, step.Icon);
        stars?.Destroy();
        stars = new StarsController("Stars", face, cardLevel + 1, 24).Centre(At.Top, (cardLevel + 1) * 24, 24, 0, 48);
        if (isDone) stars.SetStarsVisible(cardLevel + 1);

        frontInfoText.Text = Texts.Get(step.Task, Texts.Number(masterableObject.MasterableConfigData!.MasteryGoals[cardLevel]));
        progressBar.Active = isNow;
        if (isNow) progressBar.SetProgressBar(masterableObject.MasteryProgress, masterableObject.MasteryGoal);
        backInfoText.Text = Texts.Get(step.Promise, step.Bonus);

        getNowButton.Active = isNow;
        (lockedCompletedIcon.Active, lockedCompletedText.Active) = (!isNow, !isNow);
        if (isNow) getNowButton.Text = Texts.Priced("GET_NOW", masterableObject.CalcSpeedUpPrice());
        (lockedCompletedIcon.Art, lockedCompletedIcon.Recolour) = isDone ? (Signs.Check, (Fill?)Theme.Green.Face) : (Icons.Lock, null);
        (lockedCompletedText.Text, lockedCompletedText.Style) = isDone ? (Texts.Get("DAILY_QUESTS/COMPLETED"), Theme.Bold(16, Theme.TextGood))
            : (Texts.Get("LOCKED"), Theme.Bold(16, Theme.TextSoft));
        ShowSide();
    }

    /// <summary>Also when it is just being turned.</summary>
    public void ShowFront()
    {
        (isFront, isTurned) = (true, true);
        ShowSide();
    }

    void ShowSide() => (front.Active, backInfoText.Active) = (isFront, !isFront);

    public void RotateCard()
    {
        SoundsController.Instance.PlayPatientCardOpen();
        this.Animate(Pace.Slide, t =>
        {
            // Edge on in the middle of the turn.
            face.Zoom = 1 - 0.12f * MathF.Sin(t * MathF.PI);
            if (t < 0.5f) return;
            if (!isTurned) (isTurned, isFront) = (true, !isFront);
            ShowSide();
        }, channel: nameof(RotateCard));
        isTurned = false;
    }

    bool isTurned;

    /// <summary>The level has just been reached.</summary>
    public void Celebrate() => this.Animate(Pace.Roll, t => Zoom = 1 + 0.12f * MathF.Sin(t * MathF.PI), channel: nameof(Zoom));

    void BuyUpgrade() => masterableObject?.BuyUpgrade(this);

    public void InitializeID() => id = IDiamondTransactionMaker.NewID();
    public Guid GetID() => id;
    public void EraseID() => id = Guid.Empty;
}
