namespace Wendmoor.Map;

/// <summary>Something on the site whose feature the game doesn't have yet.</summary>
public sealed class ClosedObject : SuperObjectWithVisiting
{
    protected override void OnClick() => BaseGameState.Display.Say(Texts.Get("OPENS_LATER"));
}
