using System.Numerics;

namespace Wendmoor.SimpleUI;

public enum Direction { NONE = 0, NEXT = 1, PREV = 2 }

/// <summary>
/// A popup with a large card for one of several things, and below it or at its left a small one for each. Arrows, strokes and taps on the small ones
/// turn it to another; after the last comes the first.
/// </summary>
public abstract class MasterDetailElementUI<Model> : UIElement where Model : class
{
    const float Way = 90, ArrowSize = 56;

    Button previous = null!, next = null!;

    /// <summary>What the large card shows; it slides when another thing comes.</summary>
    protected Element page { get; private set; } = null!;

    /// <summary>The small cards.</summary>
    protected DetailRow<Model> row { get; private set; } = null!;

    public Model? currentModel { get; private set; }

    protected abstract IReadOnlyList<Model> GetModels();

    /// <summary>Puts a thing into a small card.</summary>
    /// <returns>Shows there what has changed.</returns>
    protected abstract Action GetDetailCard(Model model, Element tile);

    /// <summary>Shows the current thing on the large card, or that there is none.</summary>
    protected abstract void UpdateMasterCard();

    /// <summary>Nothing turns the card now.</summary>
    protected virtual bool IsHeld => false;

    /// <summary>The large card slides when it is turned.</summary>
    protected virtual bool Slides => true;

    /// <summary>The small cards stand at the left, and strokes go up and down.</summary>
    protected virtual bool IsUpright => false;

    /// <summary>Makes both cards; call it first.</summary>
    /// <param name="small">The size of a small card.</param>
    /// <param name="groupOf">Things of one group lie in a common frame.</param>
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

    /// <summary>Shows a thing at once.</summary>
    public void SetCurrent(Model? model)
    {
        currentModel = model;
        UpdateMasterCard();
        ShowOthers(GetModels());
        if (model is not null) row.Select(model);
    }

    void ShowOthers(IReadOnlyList<Model> models)
    {
        row.Refresh(models);
        previous.Active = next.Active = models.Count > 1 && !IsUpright;
    }

    /// <summary>Goes on with the same thing, or with the first when it is there no more.</summary>
    public void RefreshCollection()
    {
        var models = GetModels();
        if (currentModel is null || PlaceOf(models, currentModel) < 0) SetCurrent(models.Count > 0 ? models[0] : null);
        else ShowOthers(models);
    }

    /// <summary>The player has turned to another one, in whatever way.</summary>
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

    /// <summary>The way from the current thing to another; around the end it goes on.</summary>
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
