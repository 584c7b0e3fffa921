using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

public static class PaidButtons
{
    /// <summary>
    /// Sets a button's colour and icon to show whether its action costs coins or diamonds. Buttons that cost diamonds don't get the keyboard
    /// focus automatically, so that nobody pays by accident.
    /// </summary>
    /// <param name="currency">What the player pays with. Null if the player pays nothing.</param>
    public static Button SetCurrency(this Button button, ResourceType? currency)
    {
        (button.Colours, button.Icon, button.HasMisclickProtection) = currency switch
        {
            ResourceType.Diamonds => (Theme.Violet, Icons.Diamond, true),
            ResourceType.Coin => (Theme.Orange, Icons.Coin, false),
            _ => (Theme.Green, (IconArt?)null, false),
        };
        return button;
    }
}
