using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

public static class PaidButtons
{
    /// <summary>Lets a button tell by its colour and icon what a press takes; the keys' ring never comes to rest on one that takes diamonds.</summary>
    /// <param name="what">Coins or diamonds; null for nothing.</param>
    public static Button Takes(this Button button, ResourceType? what)
    {
        (button.Look, button.Icon, button.IsDear) = what switch
        {
            ResourceType.Diamonds => (Theme.Violet, Icons.Diamond, true),
            ResourceType.Coin => (Theme.Orange, Icons.Coin, false),
            _ => (Theme.Green, (IconArt?)null, false),
        };
        return button;
    }
}
