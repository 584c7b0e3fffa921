namespace Wendmoor.Bubbles;

/// <summary>Neighbours play too, and their cards tell what they have won.</summary>
sealed class Luck : Habit
{
    const float GamesPerDay = 1.5f;

    public override Task Live(Meanwhile meanwhile)
    {
        var lasts = BubbleBoyDatabase.Current.bestWonItemLifeTime * 3600L;
        foreach (var who in meanwhile.Neighbours.Where(static who => who.Level >= ExternalRoomInfo.Of(ExternalRoomType.BubbleBoy).UnlockLvl))
            foreach (var game in meanwhile.Moments(who, "pops a bubble", GamesPerDay))
            {
                var prize = Won(game.Dice, who.Level);
                prize.expireTime = (int)Math.Min(game.At + lasts, int.MaxValue);
                var shown = BubbleBoyReward.Read(who.Card.BestWonItem);
                if (shown is null || shown.expireTime < game.At || prize > shown) who.Card.BestWonItem = prize.SaveToString();
            }
        return Task.CompletedTask;
    }

    /// <summary>As likely as on a board. Decorations aren't told of.</summary>
    static BubbleBoyReward Won(Chance dice, int level)
    {
        var known = GameData.Current.Medicines.KnownAt(level)
            .Where(static medicine => medicine.reference.type is not (MedicineType.Special or MedicineType.Fake)).ToArray();
        var tools = GameData.Current.Medicines.KnownAt(level).Where(static medicine => medicine.reference.type == MedicineType.Special).ToArray();
        var place = dice.Below(70);
        return place switch
        {
            0 => new BubbleBoyRewardDiamond(1),
            < 6 when tools.Length > 0 => new BubbleBoyRewardMedicine(dice.Of(tools).reference),
            < 10 when level >= BubbleBoyMinigameController.FirstLevelWithBoosters =>
                new BubbleBoyRewardBooster(dice.Of(
                    [.. GameData.Current.Boosters.boosters.Index().Where(static booster => booster.Item.canBuy).Select(static booster => booster.Index)])),
            < 50 when known.Length > 0 => new BubbleBoyRewardMedicine(dice.Of(known).reference),
            _ => new BubbleBoyRewardCoin(dice.Of(BubbleBoyDatabase.Current.coinsReward)),
        };
    }
}
