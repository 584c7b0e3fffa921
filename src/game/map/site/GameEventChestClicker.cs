namespace Wendmoor.Map;

/// <summary>An object on the land that does something once when it is tapped.</summary>
/// <param name="gone">Called when the object is no longer there, for whatever reason.</param>
public sealed class GameEventChestClicker(Action onClickEvent, Action gone) : SuperObjectWithVisiting
{
    protected override void OnClick() => onClickEvent();

    protected override void OnDestroyed() => gone();
}
