namespace Wendmoor.Map;

/// <summary>Something on the site whose feature the game doesn't have yet.</summary>
/// <param name="name">Of its class in the site's data; the texts know what it says.</param>
public sealed class ClosedObject(string name) : SuperObjectWithVisiting
{
    protected override void OnClick() => BaseGameState.Display.Say(Texts.Get($"LATER/{name}"));
}
