using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

public static class PaidButtons
{
    /// <summary>Lets a button tell by its colour and icon what a press takes.</summary>
    /// <param name="what">Coins or diamonds; null for nothing.</param>
    public static void Takes(this Button button, ResourceType? what) => (button.Look, button.Icon) = what switch
    {
        ResourceType.Diamonds => (Theme.Violet, Icons.Diamond),
        ResourceType.Coin => (Theme.Orange, Icons.Coin),
        _ => (Theme.Green, (IconArt?)null),
    };
}
