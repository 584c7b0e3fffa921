namespace Wendmoor.Map;

/// <summary>A thing on the land that does something once when it is tapped.</summary>
public sealed class GameEventChestClicker(Action onClickEvent) : SuperObjectWithVisiting
{
    protected override void OnClick() => onClickEvent();
}
