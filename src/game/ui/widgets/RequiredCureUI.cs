namespace Wendmoor.SimpleUI;

/// <summary>The contents of a slot for a required medicine.</summary>
/// <param name="strategy">Decides whether the slot shows the medicine's picture or a question mark.</param>
public sealed record RequiredCureData(RequiredCureViewStrategy strategy, IconArt? cureSprite = null, Action? onPointerDown = null);

/// <summary>One slot in a row of required medicines.</summary>
public sealed class RequiredCureUI : Panel
{
    readonly Icon cureImage, questionmark;

    public RequiredCureUI(string name, SceneObject parent) : base(name, parent, Theme.Tile)
    {
        cureImage = new Icon("Medicine", this).Fill(10);
        questionmark = new Icon("Unknown", this, Symbols.Question) { Recolour = Theme.Violet.LowerEdge }.Fill(19);
        Active = cureImage.Active = questionmark.Active = false;
    }

    /// <summary>Fills and shows the slot, unless the data is null.</summary>
    public void Initialize(RequiredCureData? data)
    {
        if (data is null) return;
        data.strategy.SetupPopupAccordingToData(data, this);
        Active = true;
    }

    internal void Show(IconArt? medicine, Action? pressed)
    {
        cureImage.Art = medicine;
        cureImage.Active = medicine is not null;
        questionmark.Active = medicine is null;
        PointerDown = _ => pressed?.Invoke();
    }
}

public abstract class RequiredCureViewStrategy
{
    public abstract void SetupPopupAccordingToData(RequiredCureData data, RequiredCureUI uiElement);
}

public sealed class KnownRequiredCureViewStrategy : RequiredCureViewStrategy
{
    public override void SetupPopupAccordingToData(RequiredCureData data, RequiredCureUI uiElement) => uiElement.Show(data.cureSprite, data.onPointerDown);
}

public sealed class UnknownRequiredCureViewStrategy : RequiredCureViewStrategy
{
    public override void SetupPopupAccordingToData(RequiredCureData data, RequiredCureUI uiElement) => uiElement.Show(medicine: null, data.onPointerDown);
}
