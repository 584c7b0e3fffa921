using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Shows the player's level in a star, and the progress towards the next level.</summary>
public sealed class LevelBar : Element, IGiftable
{
    readonly ProgressBar bar;
    readonly Label levelLabel;
    readonly Icon star;
    float shownProgress;

    public LevelBar(SceneObject parent) : base("XPBar", parent)
    {
        Size = new(264, 76);
        new Panel("Pill", this, Theme.Counter with { Radius = 16, Border = 0 }).Pin(Anchor.Left, 224, 32, 40, 0);
        bar = new ProgressBar("Experience", this, Theme.Violet) { CoveredWidth = 42 }.Pin(Anchor.Left, 220, 28, 42, 0);
        star = new Icon("Star", this, Icons.Star) { HasWhiteRim = true }.Centre(Anchor.Left, 82, 82, 44, 4);
        levelLabel = new Label("Level", star, Theme.Outlined(27, Theme.Violet.Outline)).Centre(Anchor.Middle, 56, 40, 0, 3);
        new Button("Next level", this) { Colours = null, Clicked = () => Clicked?.Invoke() }.Fill();
    }

    public Action? Clicked { get; set; }

    public void ShowExperience(int points, int neededForLevel)
    {
        var progress = neededForLevel > 0 ? (float)points / neededForLevel : 1;
        // After a level-up, the bar starts again from empty instead of moving backwards.
        if (progress < shownProgress) bar.Value = 0;
        bar.AnimateTo(shownProgress = progress);
        bar.Text = string.Create(CultureInfo.InvariantCulture, $"{points}/{neededForLevel}");
    }

    public void ShowLevel(int number)
    {
        var text = number.ToString(CultureInfo.InvariantCulture);
        if (levelLabel.Text == text) return;
        levelLabel.Text = text;
        PulseStar(Durations.Appear * 2);
    }

    public System.Numerics.Vector2 GetPosition() => star.Area.Centre;

    public void RunItemAddedAnimation()
    {
        PulseStar(Durations.Appear);
        Sparks.FlyFrom(star);
    }

    void PulseStar(float seconds) => star.Animate(seconds, t => star.Zoom = 1 + 0.3f * MathF.Sin(t * MathF.PI), channel: nameof(star.Zoom));
}
