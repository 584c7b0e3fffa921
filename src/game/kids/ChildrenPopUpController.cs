using Wendmoor.Art;

namespace Wendmoor.Kids;

/// <summary>Explains how children bring positive energy, and shows how much of it the player has.</summary>
public sealed class ChildrenPopUpController : UIElement
{
    const int FirstLevelWithDiagnoses = 14;
    const float Width = 660, Height = 536, LowLevelInfoHeight = 72;

    Label positiveEnergyAmountText = null!;
    Element defaultInfo = null!, lowLevelInfo = null!;

    public override UIElementType uiElementType => UIElementType.children;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, "KIDS_ROOM");
        defaultInfo = new Element("Info", sheet).FillWidthAtTop(356, 16, 18);
        var well = new Panel("Picture well", defaultInfo, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.TopLeft, 344, 216).AddLandscape();
        new Picture("Playground", well, "Site(playground)").Centre(Anchor.Middle, 306, 306);
        new Label("Text", defaultInfo, Theme.BodyText) { Wraps = true }.WithTextKey("CHILDREN/INFO").Pin(Anchor.TopRight, 238, 140, 0, 4);
        var energyCounter = new Panel("Purse", defaultInfo, Theme.Counter) { BlocksPointer = false }.Pin(Anchor.TopRight, 132, 42, -46, 164);
        new Icon("Energy", energyCounter, Icons.Energy).Centre(Anchor.Left, 50, 50, 6);
        positiveEnergyAmountText = new Label("Amount", energyCounter, Theme.Bold(20)).Fill(30, 0, 10, 0);

        var stepRow = new Element("Chain", defaultInfo) { Layout = Layout.Row(gap: 28, along: Align.Centre) }.FillWidthAtTop(124, 230, 0);
        AddStep("Play", new Picture("Picture", parent: null, Portraits.GetName(PersonGroup.Kid, race: 1, gender: 1, head: 1, body: 1, Mood.Happy)), "CHILDREN/PLAY");
        AddStep("Doctor", new Picture("Picture", parent: null, "BlueDoc"), "CHILDREN/DOCTOR");
        AddStep("Energy", new Icon("Picture", parent: null, Icons.Energy), "CHILDREN/ENERGY");

        lowLevelInfo = new Panel("Later", sheet, Theme.HighlightedTile) { BlocksPointer = false }.FillWidthAtBottom(64, -84, 18);
        new Icon("Lock", lowLevelInfo, Icons.Clock).Centre(Anchor.Left, 38, 38, 34);
        new Label("Text", lowLevelInfo, Theme.Body(16)) { Wraps = true, Align = Align.Left }.WithTextKey("CHILDREN/LATER").Fill(64, 4, 12, 6);
        new Button("OK", sheet, Theme.Green) { Clicked = ButtonExit, TextSize = Theme.MainButtonTextSize }.WithTextKey("OK").Pin(Anchor.Bottom, 200, 56, y: -14);

        void AddStep(string name, Element picture, string text)
        {
            var isFirst = stepRow.Children.Count == 0;
            var tile = new PictureTile(name, stepRow, Theme.BlueTile, picture, "", 180, 122);
            tile.Caption.WithTextKey(text);
            if (!isFirst)
                new Button("Arrow", tile, Theme.Green) { IsRound = true, Icon = Symbols.Right, IconSize = 18, BlocksPointer = false }
                    .Centre(Anchor.Left, 34, 34, -14);
        }
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(isFadeIn, preservesHovers, () =>
    {
        SetLayout();
        whenDone?.Invoke();
    });

    /// <summary>Updates the texts. Players who can't diagnose patients yet are told what they will need positive energy for.</summary>
    public void SetLayout()
    {
        var player = Game.Instance.gameState();
        lowLevelInfo.Active = player.GetHospitalLevel() < FirstLevelWithDiagnoses;
        Frame.Size = Frame.Size with { Y = Height + (lowLevelInfo.Active ? LowLevelInfoHeight : 0) };
        positiveEnergyAmountText.Text = Texts.FormatNumber(Game.Instance.gameState().PositiveEnergyAmount);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        NotificationCenter.Instance.KidsUIClosed.Invoke(new KidsUIClosedEventArgs());
        base.Exit(hidePopupWithShowMainUI);
    }

    public void ButtonExit() => Exit();
}
