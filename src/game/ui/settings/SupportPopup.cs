using Wendmoor.Platform.Services;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows frequently asked questions and, when the player taps one, its answer. The player can copy the support code and other details for a message
/// to the support team. The keys of the questions are in <c>content/questions.json</c>.
/// </summary>
public sealed class SupportPopup : UIElement
{
    const float FooterHeight = 92;

    sealed record Section(string title, string[] questions);

    Label code = null!;
    Button backButton = null!, writeButton = null!;
    ScrollView list = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(760, 620, "SUPPORT/TITLE");
        backButton = SettingsBackButton.Add(Frame, this);
        list = new ScrollView("Questions", sheet).Fill(16, 12, 10, FooterHeight + 4);
        list.Content.Layout = Layout.Column(8, new Insets(6, 6, 16, 14));
        foreach (var section in Content.Read<Section[]>("questions.json"))
        {
            new Label(section.title, list.Content, Theme.Bold(18, Theme.Blue.LowerEdge)) { Align = Align.Left }.WithTextKey(section.title).FillColumnWidth(34);
            foreach (var question in section.questions) AddQuestion(question);
        }

        var footer = new Element("Facts", sheet).FillWidthAtBottom(FooterHeight, -4, 22);
        new Panel("Line", footer, new PanelStyle(Theme.LineColour, Radius: 1.5f)) { BlocksPointer = false }.FillWidthAtTop(3);
        new Label("Code title", footer, Theme.SmallText) { Align = Align.Left }.WithTextKey("SUPPORT/CODE").Pin(Anchor.Left, 250, 22, 4, -16);
        code = new Label("Code", footer, Theme.Heading) { Align = Align.Left }.Pin(Anchor.Left, 250, 30, 4, 10);
        var buttons = new Element("Buttons", footer) { Layout = Layout.Row(12, along: Align.Right) }.Fill(250, 16, 0, 18);
        writeButton = new Button("Write", buttons, Theme.White) { Clicked = static () => HelpShiftManager.ShowConversation() }.WithTextKey("SUPPORT/WRITE").Sized(180, 54);
        new Button("Copy", buttons, Theme.Green) { Clicked = CopySupportDetails }.WithTextKey("SUPPORT/COPY").Sized(240, 54);
    }

    void AddQuestion(string question)
    {
        var tile = new Panel(question.Split('/')[^1], list.Content, Theme.Well) { BlocksPointer = false, Layout = Layout.Column(0) }.FillColumnWidth();
        var header = new Button("Question", tile) { Colours = null }.FillColumnWidth(46);
        new Label("Text", header, Theme.Bold(17)) { Align = Align.Left }.WithTextKey(question).Fill(18, 0, 52, 0);
        var arrow = new Icon("Sign", header, Symbols.Right) { Recolour = Theme.Blue.Face }.Centre(Anchor.Right, 20, 20, -28);
        var answer = new Element("Answer", tile) { Active = false, Layout = Layout.Column(0, new Insets(18, 0, 22, 14)) }.FillColumnWidth();
        new Label("Text", answer, Theme.Body(16)) { Wraps = true, Align = Align.Left }.WithTextKey(question + "_ANSWER").FillColumnWidth();
        header.Clicked = () =>
        {
            answer.Active = !answer.Active;
            arrow.Angle = answer.Active ? 90 : 0;
            if (answer.Active) list.ScrollIntoView(tile);
        };
    }

    static void CopySupportDetails()
    {
        Clipboard.Current.Copy(HelpShiftManager.GetSupportDetails());
        MessageController.instance?.ShowMessage(Texts.Get("SUPPORT/COPIED"));
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(isFadeIn, preservesHovers, () =>
    {
        code.Text = AnalyticsGeneralParameters.supportCode ?? "";
        writeButton.Active = HelpShiftManager.HasSupportAddress;
        // If the player came from an alert, hide the button that leads to the settings, because the player must return to the alert.
        backButton.Active = UIController.Current?.FindPopup<AlertPopupController>() is not { IsVisible: true };
        whenDone?.Invoke();
    });
}
