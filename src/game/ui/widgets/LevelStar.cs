using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A star with somebody's level in it, for a corner of their face.</summary>
public sealed class LevelStar : Icon
{
    readonly Label level;

    public LevelStar(SceneObject parent) : base("Star", parent, Icons.Star) =>
        level = new Label("Level", this, Theme.Raised(Theme.Smallest, Theme.Violet.Outline)).Fill(0, 3, 0, 0);

    public int Level { set => level.Text = Texts.Number(value); }
}
