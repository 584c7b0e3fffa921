using Wendmoor.Bubbles;

namespace Wendmoor.DevTools.Pacing;

// This part of the simulated player plays the game with the soap bubbles.
public sealed partial class Beginner
{
    /// <summary>Plays the bubble game whenever it costs nothing, and pops one bubble.</summary>
    static void PopBubble()
    {
        var house = AllFeatures.Of<BubbleHouse>();
        if (BubbleHouse.House is { IsOpened: true } && BubbleHouse.EntryFee == 0) house.Play(static () => true, game =>
        {
            game.Buy(null, static () => true, () => game.Pop(0));
            house.Leave(game);
        });
    }
}
