namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows a question or message with a few plain buttons:
/// <code>UIController.get.Popup&lt;MessageBoxController&gt;().Ask(question, Answer.Yes | Answer.No, answer =&gt; ...);</code>
/// </summary>
public sealed class MessageBoxController : UIElement
{
    [Flags]
    public enum Answer { Cancel = 1, OK = 2, No = 4, Yes = 8 }

    readonly Dictionary<Answer, Button> allButtons = [];
    Label text = null!;
    Action<Answer>? click;

    /// <summary>The player's answer to the last question; 0 if there is none yet.</summary>
    public Answer Result { get; private set; }

    public Answer Buttons
    {
        get;
        set
        {
            field = value;
            foreach (var (answer, button) in allButtons) button.Active = value.HasFlag(answer);
        }
    }

    protected override void Build()
    {
        var sheet = MakeFrame(500, 250, hasCloseButton: false, titleHeight: 12);
        text = new SpokenText("Text", sheet).Fill(28, 16, 28, 92).Text;
        var row = new Element("Buttons", sheet) { Layout = Layout.Row(12, along: Align.Centre) }.FillWidthAtBottom(60, -22, 20);
        foreach (var answer in Enum.GetValues<Answer>())
            allButtons[answer] = new Button($"{answer} button", row, answer is Answer.OK or Answer.Yes ? Theme.Green : Theme.White)
            {
                Clicked = () => ButtonClicked(answer),
            }
                .WithTextKey(answer.ToString().ToUpperInvariant()).Sized(190, 56);
    }

    public void Ask(string question, Answer buttons, Action<Answer>? click = null)
    {
        Result = 0;
        Show();
        text.Text = question;
        Buttons = buttons;
        this.click = click;
    }

    void ButtonClicked(Answer button)
    {
        Result = button;
        Exit();
        click?.Invoke(button);
    }

    /// <summary>Chooses the answer that changes the least, such as Cancel.</summary>
    public override void OnBackKey()
    {
        foreach (var answer in (Answer[])[Answer.Cancel, Answer.No, Answer.OK])
            if (Buttons.HasFlag(answer)) { ButtonClicked(answer); return; }
    }
}
