using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Shows a level as a row of stars.</summary>
public sealed class StarsController : Element
{
    readonly Icon[] stars;

    public StarsController(string name, SceneObject? parent, int count, float size = 27) : base(name, parent)
    {
        Layout = Platform.Ui.Layout.Row(0);
        Size = new(count * size, size);
        stars = [.. Enumerable.Range(1, count).Select(number => new Icon($"Star {number}", this, Icons.GoldStar).Sized(size, size))];
        SetStarsVisible(0);
    }

    /// <summary>Shows this many stars, which appear one after another.</summary>
    public void SetStarsVisible(int number)
    {
        for (var i = 0; i < stars.Length; i++)
        {
            var star = stars[i];
            star.Active = i < number;
            if (i < number) star.Animate(Durations.Appear, t => star.Zoom = t, Ease.OutBack, i * 0.08f, nameof(Zoom));
        }
    }
}
