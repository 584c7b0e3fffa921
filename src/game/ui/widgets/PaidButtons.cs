using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

public static class PaidButtons
{
    /// <summary>
    /// Sets a button's colour and icon to show what a press costs. If a press costs diamonds, the button is never selected automatically for
    /// keyboard users, who have to move to it themselves.
    /// </summary>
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
