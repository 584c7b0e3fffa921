using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A row or column of small cards beside a popup's large card. A tap on a small card shows its item on the large one. Cards in the same group
/// share a frame.
/// </summary>
public sealed class DetailRow<Model> : Panel where Model : class
{
    const float MaxWidth = 1216, MaxHeight = 536, Gap = 10, Inset = 6, FrameMargin = 30;

    readonly Vector2 cardSize;
    readonly Func<Model, Element, Action> fillCard;
    readonly Func<Model, object?>? getGroup;
    readonly bool isVertical;
    readonly CardSelector cards;
    readonly List<Action> refreshers = [];
    readonly List<Panel> groups = [];
    Model[] models = [];
    Model? selectedModel;

    /// <param name="fillCard">Shows an item on its card, and returns a callback that updates the card.</param>
    public DetailRow(SceneObject parent, Vector2 cardSize, Func<Model, Element, Action> fillCard,
        Func<Model, object?>? getGroup, bool isVertical) : base("Beds", parent, Theme.Frame with { Radius = 24 })
    {
        this.cardSize = cardSize;
        this.fillCard = fillCard;
        this.getGroup = getGroup;
        this.isVertical = isVertical;
        cards = new CardSelector("Row", this, Gap, isVertical) { SelectionChanged = HandleSelection }.Fill(8, 8, 8, 8);
        UpdateSize(cardCount: 0);
    }

    /// <summary>The height of a row, or the width of a column.</summary>
    public float Thickness => (isVertical ? cardSize.X : cardSize.Y) + FrameMargin;

    /// <summary>Called when the player has chosen another item.</summary>
    public required Action<Model> ItemSelected { private get; init; }

    public void Select(Model model)
    {
        selectedModel = model;
        cards.Select(Array.IndexOf(models, model));
    }

    public void ScrollToSelected() => cards.ScrollToSelected();

    void HandleSelection(int index)
    {
        if (models[index] != selectedModel) ItemSelected(models[index]);
    }

    public void Refresh(IReadOnlyList<Model> newModels)
    {
        if (!newModels.SequenceEqual(models)) Rebuild([.. newModels]);
        else foreach (var refresh in refreshers) refresh();
    }

    void Rebuild(Model[] newModels)
    {
        models = newModels;
        cards.Clear();
        refreshers.Clear();
        foreach (var group in groups) group.Destroy();
        groups.Clear();
        foreach (var model in models) refreshers.Add(fillCard(model, cards.Add("Bed", cardSize.X, cardSize.Y)));
        for (var first = 0; getGroup is not null && first < models.Length;)
        {
            var count = models.Skip(first).TakeWhile(model => getGroup(model) == getGroup(models[first])).Count();
            if (getGroup(models[first]) is not null) AddGroupFrame(first, count);
            first += count;
        }
        UpdateSize(models.Length);
        if (selectedModel is not null) cards.Select(Array.IndexOf(models, selectedModel));
    }

    void AddGroupFrame(int first, int count)
    {
        var step = cardSize.X + Gap;
        var group = new Panel("Room", cards.Content, Theme.Well with { Radius = 17 }) { IgnoresLayout = true, BlocksPointer = false }
            .Pin(Anchor.TopLeft, count * step - Gap + 2, cardSize.Y + 10, Inset + first * step - 1, 1);
        group.SiblingIndex = 0;
        groups.Add(group);
    }

    void UpdateSize(int cardCount)
    {
        var length = cardCount * ((isVertical ? cardSize.Y : cardSize.X) + Gap) - Gap + 2 * Inset + 16;
        if (isVertical) this.Centre(Anchor.Left, Thickness, MathF.Min(MaxHeight, length), -Thickness / 2 - 14);
        else this.Centre(Anchor.Bottom, MathF.Min(MaxWidth, length), Thickness, 0, Thickness / 2 + 14);
    }
}
