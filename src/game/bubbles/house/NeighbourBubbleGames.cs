namespace Wendmoor.Bubbles;

/// <summary>Simulates the games that neighbours play with the bubble boy, and stores the best prize that each of them has recently won.</summary>
sealed class NeighbourBubbleGames : NeighbourActivity
{
    const float GamesPerDay = 1.5f;

    public override Task Simulate(SimulatedPeriod period)
    {
        var lifetime = BubbleBoyDatabase.Current.bestWonItemLifeTime * 3600L;
        foreach (var neighbour in period.Neighbours.Where(static neighbour => neighbour.Level >= ExternalRoomInfo.Of(ExternalRoomType.BubbleBoy).UnlockLvl))
        {
            // The medicines and tools that the neighbour can win. They are looked up only once, because the neighbour may have played many games.
            (MedicineRef[] Tools, MedicineRef[] Medicines)? possiblePrizes = null;
            var bestPrize = BubbleBoyReward.Read(neighbour.PublicSave.BestWonItem);
            if (bestPrize is not null && new StoredTime(bestPrize.expireTime).GetValidEnd(period.Now, lifetime) is var end && end != bestPrize.expireTime)
            {
                bestPrize.expireTime = (int)end;
                neighbour.PublicSave.BestWonItem = bestPrize.SaveToString();
            }
            foreach (var game in period.GetActivityMoments(neighbour, "pops a bubble", GamesPerDay))
            {
                var prize = PickPrize(game.Random, neighbour.Level, possiblePrizes ??= GetPossiblePrizes(neighbour.Level));
                prize.expireTime = (int)Math.Min(game.At + lifetime, int.MaxValue);
                if (bestPrize is not null && bestPrize.expireTime >= game.At && !(prize > bestPrize)) continue;
                bestPrize = prize;
                neighbour.PublicSave.BestWonItem = prize.SaveToString();
            }
        }
        return Task.CompletedTask;
    }

    static (MedicineRef[] Tools, MedicineRef[] Medicines) GetPossiblePrizes(int level)
    {
        var unlocked = GameData.Current.Medicines.GetUnlocked(level).Select(static medicine => medicine.reference)
            .Where(static goods => goods.type is not MedicineType.Fake).ToLookup(static goods => goods.type is MedicineType.Special);
        return ([.. unlocked[true]], [.. unlocked[false]]);
    }

    /// <summary>Chooses a random prize. Decorations are left out, because friends are never told about them.</summary>
    static BubbleBoyReward PickPrize(RandomGenerator random, int level, (MedicineRef[] Tools, MedicineRef[] Medicines) possiblePrizes)
    {
        var roll = random.Below(70);
        return roll switch
        {
            0 => new BubbleBoyRewardDiamond(1),
            < 6 when possiblePrizes.Tools.Length > 0 => new BubbleBoyRewardMedicine(random.Pick(possiblePrizes.Tools)),
            < 10 when level >= BubbleBoyMinigameController.FirstLevelWithBoosters =>
                new BubbleBoyRewardBooster(random.Pick(
                    [.. GameData.Current.Boosters.boosters.Index().Where(static booster => booster.Item.canBuy).Select(static booster => booster.Index)])),
            < 50 when possiblePrizes.Medicines.Length > 0 => new BubbleBoyRewardMedicine(random.Pick(possiblePrizes.Medicines)),
            _ => new BubbleBoyRewardCoin(random.Pick(BubbleBoyDatabase.Current.coinsReward)),
        };
    }
}
