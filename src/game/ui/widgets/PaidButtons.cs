using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

public static class PaidButtons
{
    /// <summary>Shows by a button's colour and icon what a press costs. The keyboard ring never stops by itself on one that costs diamonds.</summary>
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
