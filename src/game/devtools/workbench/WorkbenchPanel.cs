using Wendmoor.Platform.Plays;

namespace Wendmoor.DevTools.Workbench;

/// <summary>Does what plays can say, typed or by a tap, and shows what it answers and how the last patient's reward came about.</summary>
sealed class WorkbenchPopup : UIElement
{
    const int LinesShown = 14;

    static readonly string[] offered =
    [
        "speed slower", "speed 1", "speed faster", "level-up", "goals", "stock 5", "supply", "chest", "film",
        "prize coin;||200#coin3 medicine;||10#Special(1)#dynamic", "buy coins6", "ward", "home",
        "print day", "print people", "print objects", "print reminders",
    ];

    readonly Queue<string> answers = [];
    Label output = null!, reward = null!;
    Field field = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(980, 620);
        Title = "Workbench";
        var grid = new Element("Words", sheet) { Layout = Layout.Grid(2, 8) }.Pin(At.TopLeft, 320, 460, 16, 16);
        var experience = $"experience {Math.Max(DevelopGameParameters.Current.expDevIncrease, 100)}";
        foreach (var word in offered.Prepend(experience))
            new Button(word, grid, Theme.Blue) { Text = word.Split(' ') is ["prize", ..] ? "prize" : word, TextSize = 15, Clicked = () => Do(word) }.Sized(154,
                42);
        var paper = new Panel("Answers", sheet, Theme.Well).Fill(352, 16, 16, 150);
        output = new Label("Text", paper, Theme.Body(14)) { Wraps = true, Align = Align.Left, AtTop = true }.Fill(14, 10, 14, 10);
        reward = new Label("Reward", sheet, Theme.Small) { Wraps = true, Align = Align.Left, Text = "The next patient's reward is explained here." }
            .Pin(At.BottomLeft, 580, 60, 356, -78);
        field =
            new Field("Word", sheet) { Hint = "A word of a play, as: give Syrop(2) 5", MaxLength = 400, Entered = () => Do(field.Text) }.Strip(1, 52, -14, 16);
        HospitalCharacterInfo.RewardTold += Explain;
    }

    protected override void OnDestroyed() => HospitalCharacterInfo.RewardTold -= Explain;

    void Explain(string text) => reward.Text = text;

    void Do(string text)
    {
        Say("> " + text);
        Run(Steps(new PlayLine(text)), realTime: true);
        field.Text = "";
    }

    IEnumerator<float> Steps(PlayLine line)
    {
        using var steps = Begin(line).GetEnumerator();
        while (Goes(steps))
            for (var i = steps.Current; i > 0; i--) yield return Routines.NextFrame;
    }

    IEnumerable<int> Begin(PlayLine line)
    {
        if (line.Peek == "print")
        {
            line.Word("print");
            foreach (var answer in PlayVocabulary.Current.Print(line)) Say(answer);
        }
        else foreach (var steps in PlayVocabulary.Current.Do(line)) yield return steps;
        line.End();
    }

    bool Goes(IEnumerator<int> steps)
    {
        try { return steps.MoveNext(); }
        catch (PlayFailure problem)
        {
            Say(problem.Message);
            return false;
        }
    }

    void Say(string answer)
    {
        answers.Enqueue(answer.Length > 160 ? answer[..160] + "..." : answer);
        while (answers.Count > LinesShown) answers.Dequeue();
        output.Text = string.Join('\n', answers);
    }
}
