using System.Numerics;
using System.Text.RegularExpressions;
using Wendmoor.Platform.Plays;

namespace Wendmoor.DevTools.Workbench;

/// <summary>
/// A panel beside the hospital that runs the commands of automated plays, which developers can type or choose with a button. It shows the
/// answers, and explains how the rewards for patients in bed are calculated.
/// </summary>
sealed partial class WorkbenchPanel : Component
{
    const int MaxLines = 300, MaxOutputLength = 600;

    /// <summary>The commands on the buttons. Each has a description, which is printed after the command like a comment in a play.</summary>
    static (string Command, string Description)[] OfferedCommands =>
    [
        ("speed slower", "the game at half its speed"), ("speed 1", "at its own speed"), ("speed faster", "at twice its speed"),
        ($"experience {Math.Max(DevelopGameParameters.Current.expDevIncrease, 100)}", "for the player"), ("level-up", "the next level, with its gifts"),
        ("goals", "reaches this level's goals"),
        ("stock 5", "five of every medicine"), ("supply", "what everybody in bed needs"),
        ("prize coin;||200#coin3 medicine;||10#Special(1)#dynamic", "a box with such rewards"),
        ("buy coins6", "a pack of coins, with play money"), ("chest", "a treasure chest somewhere on the map"), ("film", "shows a short film"),
        ("ward", "to the maternity ward"), ("home", "back from there, or from a visit"), ("store", "saves the hospital now"),
        ("print people", "who is here, and what they do"), ("print objects", "what stands where"), ("shelf", "saves, and takes another test hospital"),
    ];

    /// <summary>The state of the workbench, which is kept when the player moves between the hospital and the maternity ward.</summary>
    sealed class Session
    {
        public readonly Queue<string> Lines = [];
        public bool IsOpen;
    }

    static readonly PerRun<Session> session = new(static () => new());

    static Queue<string> lines => session.Value.Lines;
    readonly Panel frame;
    readonly ScrollView outputView;
    readonly Label outputLabel, rewardLabel;
    readonly TextField commandField;

    public WorkbenchPanel()
    {
        frame = new Panel("Tools", Engine.Current.Ui.Hud, Theme.Frame) { Active = false };
        // The panel is below the counters and to the right of the status line, which opens it.
        frame.AnchorMin = Anchor.TopRight;
        frame.AnchorMax = Anchor.BottomRight;
        frame.Pivot = Anchor.Right;
        frame.Size = new Vector2(390, -92);
        frame.Offset = new Vector2(-8, 34);
        var sheet = new Panel("Sheet", frame, Theme.Sheet).Fill(8);
        var grid = new Element("Offered", sheet) { Layout = Layout.Grid(columns: 3, gap: 6) }.Pin(Anchor.TopLeft, 354, 234, 10, 10);
        foreach (var (command, description) in OfferedCommands)
        {
            var isLong = command.StartsWith("prize ", StringComparison.Ordinal);
            new Button(command, grid) { Text = isLong ? "prize" : command, TextSize = 13, Clicked = () => RunCommand(command, description) }.Sized(114, 34);
        }
        outputView = new ScrollView("Answers", new Panel("Paper", sheet, Theme.Well).Fill(10, 252, 10, 118)).Fill(12, 8, 4, 8);
        outputView.Content.Layout = Layout.Column(gap: 0, new Insets(0, 0, 12, 0));
        outputLabel = new Label("Text", outputView.Content, Theme.Body(13)) { Wraps = true, Align = Align.Left, IsTextAtTop = true }.FillColumnWidth();
        rewardLabel = new Label("Reward", sheet, Theme.SmallText) { Wraps = true, Align = Align.Left, Text = "The next patient's reward is explained here." }
            .FillWidthAtBottom(50, -62, 14);
        commandField = new TextField("Word", sheet) { Placeholder = "A command of a play, such as: give Syrop(2) 5", MaxLength = 400, EnterPressed = SubmitCommand }.FillWidthAtBottom(46, -10, 10);
        new Button("Close", frame, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = Toggle }.Centre(Anchor.TopRight, 40, 40, -6, 6);
        frame.Add(this);
        if (lines.Count == 0) Print("Each button runs a command of plays, which is explained here. \"help\" lists all commands.");
        else ShowLines();
        frame.Active = session.Value.IsOpen;
    }

    protected override void OnCreated() => HospitalCharacterInfo.RewardExplained += ShowReward;
    protected override void OnDestroyed() => HospitalCharacterInfo.RewardExplained -= ShowReward;

    void ShowReward(string explanation) => rewardLabel.Text = explanation;

    public void Toggle()
    {
        session.Value.IsOpen = frame.Active = !frame.Active;
        frame.MoveAfterSiblings();
    }

    void SubmitCommand()
    {
        var line = commandField.Text;
        commandField.Text = "";
        RunCommand(line);
        Engine.Current.Ui.Focus.SetElement(commandField);
    }

    void RunCommand(string line, string description = "")
    {
        var previousHeight = outputView.ContentHeight;
        Print("> " + line + (description.Length > 0 ? "  # " + description : ""));
        StartRoutine(RunSteps(line), realTime: true);
        // Scrolls to the beginning of the new answer.
        outputView.ScrollPosition = MathF.Min(previousHeight, outputView.ScrollRange);
    }

    IEnumerator<float> RunSteps(string line)
    {
        using var steps = Execute(line).GetEnumerator();
        while (Advance(steps))
            for (var i = steps.Current; i > 0; i--) yield return Routines.NextFrame;
    }

    IEnumerable<int> Execute(string commandText)
    {
        var line = new PlayLine(commandText);
        if (line.NextWord == "help")
        {
            line.ReadWord("help");
            foreach (var words in PlayVocabulary.Current.Words.Chunk(6)) Print(string.Join(", ", words));
            Print("tests/plays/README.md explains them.");
        }
        else if (line.NextWord == "print")
        {
            line.ReadWord("print");
            foreach (var output in PlayVocabulary.Current.GetPrintedLines(line)) Print(output);
        }
        else foreach (var steps in PlayVocabulary.Current.Execute(line)) yield return steps;
        line.ExpectEnd();
    }

    bool Advance(IEnumerator<int> steps)
    {
        try { return steps.MoveNext(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Print(exception.Message);
            if (exception is not (PlayFailure or IOException or UnauthorizedAccessException or UnreadableRecordException))
                Log.Error("A command of the workbench failed", exception);
            return false;
        }
    }

    void Print(string output)
    {
        lines.Enqueue(LongWord().Replace(output.Length > MaxOutputLength ? output[..MaxOutputLength] + " ..." : output, "$0 "));
        while (lines.Count > MaxLines) lines.Dequeue();
        ShowLines();
    }

    void ShowLines() => outputLabel.Text = string.Join('\n', lines);

    /// <summary>Finds places to break long texts, because records have no spaces at which a line could end.</summary>
    [GeneratedRegex(@"\S{40}(?=\S)")]
    private static partial Regex LongWord();
}
