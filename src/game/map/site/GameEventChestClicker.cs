namespace Wendmoor.Map;

/// <summary>A thing on the land that does something once when it is tapped.</summary>
/// <param name="gone">Told when it lies there no more, for whatever reason.</param>
public sealed class GameEventChestClicker(Action onClickEvent, Action gone) : SuperObjectWithVisiting
{
    protected override void OnClick() => onClickEvent();

    protected override void OnDestroyed() => gone();
}
