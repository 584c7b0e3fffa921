namespace Wendmoor.SimpleUI;

/// <summary>The title of a section, between two thin lines.</summary>
public sealed class SectionHeading : Element
{
    const float LineWidth = 110, Gap = 18;

    public SectionHeading(string name, SceneObject parent, string textKey) : base(name, parent)
    {
        Layout = Platform.Ui.Layout.Row(Gap, along: Align.Centre);
        Size = new(560, 28);
        AddLine();
        new Label("Text", this, Theme.Heading) { AutoSize = AutoSize.Width }.WithTextKey(textKey).Sized(0, 28);
        AddLine();

        void AddLine() => new Panel("Line", this, new PanelStyle(Theme.LineColour, Radius: 1.5f)) { BlocksPointer = false }.Sized(LineWidth, 3);
    }
}
