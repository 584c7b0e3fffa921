using System.Numerics;

namespace Wendmoor.SimpleUI;

public enum Direction { NONE = 0, NEXT = 1, PREV = 2 }

/// <summary>
/// A popup that shows one of several items on a large card. Each item also has a small card, below the large one or to its left. The player can
/// switch to another item, for example by tapping its small card. The first item follows the last.
/// </summary>
public abstract class MasterDetailElementUI<Model> : UIElement where Model : class
{
    const float SlideDistance = 90, ArrowSize = 56;

    Button previousButton = null!, nextButton = null!;

    /// <summary>The contents of the large card.</summary>
    protected Element page { get; private set; } = null!;

    /// <summary>The small cards, which the player can tap to switch to another item.</summary>
    protected DetailRow<Model> row { get; private set; } = null!;

    public Model? currentModel { get; private set; }

    protected abstract IReadOnlyList<Model> GetModels();

    /// <summary>Shows an item on a small card.</summary>
    /// <returns>A callback that updates the card.</returns>
    protected abstract Action GetDetailCard(Model model, Element tile);

    /// <summary>Shows the current item on the large card.</summary>
    protected abstract void UpdateMasterCard();

    protected virtual bool IsSwipeBlocked => false;

    /// <summary>Whether the contents of the large card slide in when the player switches to another item.</summary>
    protected virtual bool HasSlideAnimation => true;

    /// <summary>Whether the small cards are on the left and swipes go up and down.</summary>
    protected virtual bool IsVertical => false;

    /// <summary>Makes the large card and the small ones. Subclasses must call this before they use any of the cards.</summary>
    /// <param name="cardSize">The size of a small card.</param>
    /// <param name="getGroup">Returns the group of an item. Items of the same group share a frame.</param>
    protected Element MakeCards(float width, float height, Vector2 cardSize, Func<Model, object?>? getGroup = null)
    {
        var sheet = MakeFrame(width, height);
        page = new Element("Page", sheet).Fill();
        previousButton = new Button("Previous", Frame, Theme.Blue) { IsRound = true, Icon = Symbols.Left, Clicked = () => SwitchToNeighbour(Direction.PREV) }
            .Centre(Anchor.Left, ArrowSize, ArrowSize, -4);
        nextButton = new Button("Next", Frame, Theme.Blue) { IsRound = true, Icon = Symbols.Right, Clicked = () => SwitchToNeighbour(Direction.NEXT) }
            .Centre(Anchor.Right, ArrowSize, ArrowSize, 4);
        row = new DetailRow<Model>(Frame, cardSize, GetDetailCard, getGroup, IsVertical) { ItemSelected = SwitchTo };
        var shift = (row.Thickness + 12) / 2;
        Frame.Offset = IsVertical ? new(shift, 0) : new(0, -shift);
        Object.Add(new CardSwipe(row, () => IsSwipeBlocked, () => SwitchToNeighbour(Direction.PREV), () => SwitchToNeighbour(Direction.NEXT))
        {
            popup = this,
            IsVertical = IsVertical
        });
        return sheet;
    }

    /// <summary>Shows an item at once, without sliding.</summary>
    public void SetCurrent(Model? model)
    {
        currentModel = model;
        UpdateMasterCard();
        ShowSmallCards(GetModels());
        if (model is not null) row.Select(model);
    }

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        // The row couldn't scroll to the selected card before, because the cards aren't laid out while the popup is hidden.
        if (visible) row.ScrollToSelected();
    }

    void ShowSmallCards(IReadOnlyList<Model> models)
    {
        row.Refresh(models);
        previousButton.Active = nextButton.Active = models.Count > 1 && !IsVertical;
    }

    /// <summary>Updates the small cards. If there is no current item, or if it no longer exists, shows the first item instead.</summary>
    public void RefreshCollection()
    {
        var models = GetModels();
        if (currentModel is null || IndexOf(models, currentModel) < 0) SetCurrent(models.Count > 0 ? models[0] : null);
        else ShowSmallCards(models);
    }

    protected virtual void OnItemChanged() { }

    void SwitchToNeighbour(Direction direction)
    {
        if (GetModels().Count > 1 && (direction == Direction.NEXT ? GetNextModel() : GetPrevModel()) is { } neighbour) SwitchTo(neighbour, direction);
    }

    void SwitchTo(Model newModel) => SwitchTo(newModel, GetDirection(newModel));

    void SwitchTo(Model newModel, Direction direction)
    {
        SetCurrent(newModel);
        SoundsController.Instance.PlayPatientCardOpen();
        var from = (direction == Direction.PREV ? -SlideDistance : SlideDistance) * (IsVertical ? Vector2.UnitY : Vector2.UnitX);
        if (HasSlideAnimation) page.Animate(Durations.Slide, t => (page.VisualOffset, page.Alpha) = ((1 - t) * from, t), Ease.Out,
            channel: nameof(page.VisualOffset));
        OnItemChanged();
    }

    /// <summary>Returns the direction from the current item to another. The step from the last item to the first counts as forwards.</summary>
    public Direction GetDirection(Model newModel)
    {
        if (currentModel is null || currentModel.Equals(newModel)) return Direction.NONE;
        var models = GetModels();
        var newIndex = IndexOf(models, newModel);
        var oldIndex = IndexOf(models, currentModel);
        var lastIndex = models.Count - 1;
        if (newIndex == 0 && oldIndex == lastIndex) return Direction.NEXT;
        if (newIndex == lastIndex && oldIndex == 0) return Direction.PREV;
        return newIndex > oldIndex ? Direction.NEXT : newIndex < oldIndex ? Direction.PREV : Direction.NONE;
    }

    public Model? GetNextModel() => FindNeighbour(step: 1);
    public Model? GetPrevModel() => FindNeighbour(step: -1);

    Model? FindNeighbour(int step)
    {
        var models = GetModels();
        if (models.Count == 0) return null;
        var index = IndexOf(models, currentModel);
        if (index < 0) return currentModel is null || step > 0 ? models[0] : models[^1];
        return models[(index + step + models.Count) % models.Count];
    }

    static int IndexOf(IReadOnlyList<Model> models, Model? model)
    {
        for (var i = 0; i < models.Count; i++)
            if (models[i].Equals(model)) return i;
        return -1;
    }
}
