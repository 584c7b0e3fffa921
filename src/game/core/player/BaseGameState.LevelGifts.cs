namespace Wendmoor.Core;

// A level's gifts are booked with the level itself, so that neither a second level nor a lost window costs the player any.
// When the celebration closes they only fly to where they are counted.
public abstract partial class BaseGameState
{
    readonly List<(Gift Gift, int Before)> giftsToShow = [];

    /// <summary>Books the gifts of a level that has just been gained.</summary>
    protected void BookLevelGifts(IEnumerable<Gift> gifts)
    {
        foreach (var gift in gifts)
        {
            giftsToShow.Add((gift, GetResourceAmount(gift.Type)));
            if (gift.Medicine is { } medicine) AddResource(medicine, gift.Amount, canExceedLimit: true, EconomySource.LevelUpGift);
            else AddResource(gift.Type, gift.Amount, EconomySource.LevelUpGift, updateCounter: false);
        }
    }

    /// <summary>Shows the gifts of all levels gained since the last time.</summary>
    public void GiveLevelUpGifts()
    {
        for (var i = 0; i < giftsToShow.Count; i++)
        {
            var (gift, before) = giftsToShow[i];
            Display.Fly(gift with { Delay = 0.5f + 0.5f * i }, () => UpdateCounter(gift.Type, gift.Amount, before));
        }
        giftsToShow.Clear();
    }
}
