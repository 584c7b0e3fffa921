namespace Wendmoor.SimpleUI;

/// <summary>An action that an object offers to the player.</summary>
public sealed record ActionBarEntry(int cash, string label, Action OnPress, bool clickable = true);

public sealed record ActionBarData(string Name, IReadOnlyList<ActionBarEntry> Entries);

public interface IActionBarOwner
{
    ActionBarData ActionBarData { get; }
}

/// <summary>Lists the actions that a tapped object offers. A second tap closes the list. At the moment, no object has such a list.</summary>
public sealed class ActionBarController : UIElement
{
    const float RowHeight = 56, Gap = 10;

    IActionBarOwner? currentOwner;
    Action? afterAnimation;
    Element rows = null!;

    protected override void Build()
    {
        rows = new Element("Entries", MakeFrame(360, 300, hasCloseButton: false)) { Layout = Layout.Column(Gap, 20) }.Fill();
        OnFinishedAnimating += () =>
        {
            var next = afterAnimation;
            afterAnimation = null;
            next?.Invoke();
        };
    }

    public void Show(IActionBarOwner owner)
    {
        if (!IsVisible)
        {
            if (IsAnimating) afterAnimation = () => Reveal(owner); else Reveal(owner);
            return;
        }
        if (IsAnimating) return;
        if (owner != currentOwner) afterAnimation = () => Reveal(owner);
        SetVisible(false);
        currentOwner = null;
    }

    void Reveal(IActionBarOwner owner)
    {
        SetData(owner);
        SetVisible(true);
    }

    public void SetData(IActionBarOwner owner)
    {
        currentOwner = owner;
        var data = owner.ActionBarData;
        Title = data.Name;
        Frame.Size = Frame.Size with { Y = 74 + 40 + data.Entries.Count * (RowHeight + Gap) - Gap };
        while (rows.Children.Count > 0) rows.Children[^1].Destroy();
        foreach (var entry in data.Entries)
            new Button(entry.label, rows, Theme.Blue)
            {
                Text = entry.cash > 0 ? Texts.Get("PATTERN/PRICED", entry.label, entry.cash) : entry.label,
                IsDisabled = !entry.clickable,
                Clicked = entry.OnPress,
            }.FillColumnWidth(RowHeight);
    }
}
