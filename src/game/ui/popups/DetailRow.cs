using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A row or column of small cards beside a popup's large card. A tap on a small card shows its item on the large one. Cards in the same group
/// share a frame.
/// </summary>
public sealed class DetailRow<Model> : Panel where Model : class
{
    const float Widest = 1216, Highest = 536, Gap = 10, Inset = 6, Frames = 30;

    readonly Vector2 small;
    readonly Func<Model, Element, Action> fill;
    readonly Func<Model, object?>? groupOf;
    readonly bool isUpright;
    readonly SwipeRow tiles;
    readonly List<Action> refreshers = [];
    readonly List<Panel> groups = [];
    Model[] models = [];
    Model? selected;

    /// <param name="fill">Shows an item on its card, and returns a callback that updates the card.</param>
    public DetailRow(SceneObject parent, Vector2 small, Func<Model, Element, Action> fill,
        Func<Model, object?>? groupOf, bool isUpright) : base("Beds", parent, Theme.Frame with { Radius = 24 })
    {
        (this.small, this.fill, this.groupOf, this.isUpright) = (small, fill, groupOf, isUpright);
        tiles = new SwipeRow("Row", this, Gap, isUpright) { Changed = Choose }.Fill(8, 8, 8, 8);
        Pin(0);
    }

    /// <summary>The height of a row, or the width of a column.</summary>
    public float Thickness => (isUpright ? small.X : small.Y) + Frames;

    /// <summary>Called when the player has chosen another item.</summary>
    public required Action<Model> Chosen { private get; init; }

    public void Select(Model model)
    {
        selected = model;
        tiles.Choose(Array.IndexOf(models, model));
    }

    /// <summary>Scrolls to the small card of the current item.</summary>
    public void ShowSelected() => tiles.ShowChosen();

    void Choose(int index)
    {
        if (models[index] != selected) Chosen(models[index]);
    }

    public void Refresh(IReadOnlyList<Model> now)
    {
        if (!now.SequenceEqual(models)) Rebuild([.. now]);
        else foreach (var refresh in refreshers) refresh();
    }

    void Rebuild(Model[] now)
    {
        models = now;
        tiles.Clear();
        refreshers.Clear();
        foreach (var group in groups) group.Destroy();
        groups.Clear();
        foreach (var model in models) refreshers.Add(fill(model, tiles.Add("Bed", small.X, small.Y)));
        for (var first = 0; groupOf is not null && first < models.Length;)
        {
            var count = models.Skip(first).TakeWhile(model => groupOf(model) == groupOf(models[first])).Count();
            if (groupOf(models[first]) is not null) Frame(first, count);
            first += count;
        }
        Pin(models.Length);
        if (selected is not null) tiles.Choose(Array.IndexOf(models, selected));
    }

    void Frame(int first, int count)
    {
        var step = small.X + Gap;
        var group = new Panel("Room", tiles.Content, Theme.Well with { Radius = 17 }) { IgnoresLayout = true, BlocksPointer = false }
            .Pin(At.TopLeft, count * step - Gap + 2, small.Y + 10, Inset + first * step - 1, 1);
        group.SiblingIndex = 0;
        groups.Add(group);
    }

    void Pin(int count)
    {
        var length = count * ((isUpright ? small.Y : small.X) + Gap) - Gap + 2 * Inset + 16;
        if (isUpright) this.Centre(At.Left, Thickness, MathF.Min(Highest, length), -Thickness / 2 - 14);
        else this.Centre(At.Bottom, MathF.Min(Widest, length), Thickness, 0, Thickness / 2 + 14);
    }
}
