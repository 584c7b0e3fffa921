using System.Numerics;

namespace Wendmoor.SimpleUI;

public enum Direction { NONE = 0, NEXT = 1, PREV = 2 }

/// <summary>
/// A popup that shows one of several items on a large card. Each item also has a small card, below the large one or to its left. The player
/// switches between the items by swiping or by tapping a small card. The first item follows the last.
/// </summary>
public abstract class MasterDetailElementUI<Model> : UIElement where Model : class
{
    const float Way = 90, ArrowSize = 56;

    Button previous = null!, next = null!;

    /// <summary>The contents of the large card.</summary>
    protected Element page { get; private set; } = null!;

    /// <summary>The small cards.</summary>
    protected DetailRow<Model> row { get; private set; } = null!;

    public Model? currentModel { get; private set; }

    protected abstract IReadOnlyList<Model> GetModels();

    /// <summary>Shows an item on a small card.</summary>
    /// <returns>A callback that updates the card.</returns>
    protected abstract Action GetDetailCard(Model model, Element tile);

    /// <summary>Shows the current item on the large card.</summary>
    protected abstract void UpdateMasterCard();

    /// <summary>Whether swipes are ignored at the moment.</summary>
    protected virtual bool IsHeld => false;

    /// <summary>Whether the contents of the large card slide in when the player switches to another item.</summary>
    protected virtual bool Slides => true;

    /// <summary>Whether the small cards are on the left and swipes go up and down.</summary>
    protected virtual bool IsUpright => false;

    /// <summary>Makes the large card and the small ones. Subclasses must call this before they use any of the cards.</summary>
    /// <param name="small">The size of a small card.</param>
    /// <param name="groupOf">Returns the group of an item. Items of the same group share a frame.</param>
    protected Element MakeCards(float width, float height, Vector2 small, Func<Model, object?>? groupOf = null)
    {
        var sheet = MakeFrame(width, height);
        page = new Element("Page", sheet).Fill();
        previous = new Button("Previous", Frame, Theme.Blue) { IsRound = true, Icon = Signs.Left, Clicked = () => Turn(Direction.PREV) }
            .Centre(At.Left, ArrowSize, ArrowSize, -4);
        next = new Button("Next", Frame, Theme.Blue) { IsRound = true, Icon = Signs.Right, Clicked = () => Turn(Direction.NEXT) }
            .Centre(At.Right, ArrowSize, ArrowSize, 4);
        row = new DetailRow<Model>(Frame, small, GetDetailCard, groupOf, IsUpright) { Chosen = TurnTo };
        var room = (row.Thickness + 12) / 2;
        Frame.Offset = IsUpright ? new(room, 0) : new(0, -room);
        Object.Add(new CardSwipe(() => IsHeld, () => Turn(Direction.PREV), () => Turn(Direction.NEXT)) { popup = this, IsUpright = IsUpright });
        return sheet;
    }

    /// <summary>Shows an item at once, without sliding.</summary>
    public void SetCurrent(Model? model)
    {
        currentModel = model;
        UpdateMasterCard();
        ShowOthers(GetModels());
        if (model is not null) row.Select(model);
    }

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        // The row couldn't scroll to the current card before, because the cards have no size while the popup is hidden.
        if (visible) row.ShowSelected();
    }

    void ShowOthers(IReadOnlyList<Model> models)
    {
        row.Refresh(models);
        previous.Active = next.Active = models.Count > 1 && !IsUpright;
    }

    /// <summary>Updates the small cards. If the current item no longer exists, the first one is shown.</summary>
    public void RefreshCollection()
    {
        var models = GetModels();
        if (currentModel is null || PlaceOf(models, currentModel) < 0) SetCurrent(models.Count > 0 ? models[0] : null);
        else ShowOthers(models);
    }

    /// <summary>Called when the player has switched to another item.</summary>
    protected virtual void Turned() { }

    void Turn(Direction way)
    {
        if (GetModels().Count > 1 && (way == Direction.NEXT ? GetNextModel() : GetPrevModel()) is { } next) TurnTo(next, way);
    }

    void TurnTo(Model next) => TurnTo(next, GetDirection(next));

    void TurnTo(Model next, Direction way)
    {
        SetCurrent(next);
        SoundsController.Instance.PlayPatientCardOpen();
        var from = (way == Direction.PREV ? -Way : Way) * (IsUpright ? Vector2.UnitY : Vector2.UnitX);
        if (Slides) page.Animate(Pace.Slide, t => (page.Shift, page.Alpha) = ((1 - t) * from, t), Ease.Soft, channel: nameof(page.Shift));
        Turned();
    }

    /// <summary>Returns the direction from the current item to another. The step from the last item to the first counts as forwards.</summary>
    public Direction GetDirection(Model newModel)
    {
        if (currentModel is null || currentModel.Equals(newModel)) return Direction.NONE;
        var models = GetModels();
        var (to, from, last) = (PlaceOf(models, newModel), PlaceOf(models, currentModel), models.Count - 1);
        if (to == 0 && from == last) return Direction.NEXT;
        if (to == last && from == 0) return Direction.PREV;
        return to > from ? Direction.NEXT : to < from ? Direction.PREV : Direction.NONE;
    }

    public Model? GetNextModel() => Neighbour(1);
    public Model? GetPrevModel() => Neighbour(-1);

    Model? Neighbour(int step)
    {
        var models = GetModels();
        if (models.Count == 0) return null;
        var at = PlaceOf(models, currentModel);
        if (at < 0) return currentModel is null || step > 0 ? models[0] : models[^1];
        return models[(at + step + models.Count) % models.Count];
    }

    static int PlaceOf(IReadOnlyList<Model> models, Model? model)
    {
        for (var i = 0; i < models.Count; i++)
            if (models[i].Equals(model)) return i;
        return -1;
    }
}
