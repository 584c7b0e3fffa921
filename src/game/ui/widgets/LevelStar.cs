using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

public sealed class LevelStar : Icon
{
    readonly Label levelLabel;

    public LevelStar(SceneObject parent) : base("Star", parent, Icons.Star) =>
        levelLabel = new Label("Level", this, Theme.Outlined(Theme.MinTextSize, Theme.Violet.Outline)).Fill(0, 3, 0, 0);

    public int Level { set => levelLabel.Text = Texts.FormatNumber(value); }
}
