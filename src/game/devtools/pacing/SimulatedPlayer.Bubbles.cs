using Wendmoor.Bubbles;

namespace Wendmoor.DevTools.Pacing;

public sealed partial class SimulatedPlayer
{
    /// <summary>Plays the bubble game if it is free, and pops one bubble.</summary>
    static void PopBubble()
    {
        var bubbleBoy = AllFeatures.Get<BubbleBoyFeature>();
        if (BubbleBoyFeature.House is { IsOpened: true } && BubbleBoyFeature.EntryFee == 0) bubbleBoy.StartGame(static () => true, game =>
        {
            game.BuyBubble(screen: null, static () => true, () => game.PopBubble(bubbleIndex: 0));
            bubbleBoy.EndGame(game);
        });
    }
}
