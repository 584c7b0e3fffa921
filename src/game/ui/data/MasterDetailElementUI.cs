using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>A small card of a <see cref="MasterDetailElementUI{Card, Model}"/>.</summary>
public interface ICard
{
    void Discard();
}

public enum Direction { NONE = 0, NEXT = 1, PREV = 2 }

/// <summary>From where the large card's new content comes.</summary>
public enum Anim { TOP = 0, LEFT = 1, RIGHT = 2, BOTTOM = 3, NONE = 4 }

/// <summary>A popup with a large card for the current one of several things, and a small card for each.</summary>
public abstract class MasterDetailElementUI<Card, Model> : UIElement where Card : ICard where Model : class
{
    protected List<Card> cards { get; } = [];
    public Model? currentModel { get; private set; }

    protected abstract void PreOpen();
    protected abstract void PostOpen();
    protected abstract void OnClearContent();
    protected abstract IReadOnlyList<Model> GetModels();
    protected abstract Card GetDetailCard(Model model, bool IsSelected);
    protected abstract void UpdateMasterCard(Model model, bool instant, Anim anim);
    protected abstract void SetMasterCardEmpty();

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null)
    {
        PreOpen();
        return base.Open(isFadeIn, preservesHovers, () =>
        {
            RefreshCollection();
            PostOpen();
            whenDone?.Invoke();
        });
    }

    /// <summary>Opens at one of the things.</summary>
    public void Open(Model model, bool isFadeIn, bool preservesHovers)
    {
        SetCurrent(model);
        Show(isFadeIn, preservesHovers);
    }

    public void SetCurrent(Model? model) => currentModel = model;

    public void RefreshCollection()
    {
        ClearContent();
        var models = GetModels();
        if (models.Count == 0)
        {
            currentModel = null;
            SetMasterCardEmpty();
            return;
        }
        currentModel = models[Math.Max(0, PlaceOf(models, currentModel))];
        UpdateMasterCard(currentModel, instant: true, Anim.NONE);
        foreach (var model in models) cards.Add(GetDetailCard(model, model.Equals(currentModel)));
    }

    public void ClearContent()
    {
        foreach (var card in cards) card.Discard();
        cards.Clear();
        OnClearContent();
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

    protected override void OnDestroyed() => currentModel = null;
}
