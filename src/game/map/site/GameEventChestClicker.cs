namespace Wendmoor.Map;

/// <summary>An object on the map that notifies its creator when it is tapped and when it is destroyed.</summary>
public sealed class GameEventChestClicker(Action onClickEvent, Action onDestroyed) : SuperObjectWithVisiting
{
    protected override void OnClick() => onClickEvent();

    protected override void OnDestroyed() => onDestroyed();
}
