namespace Wendmoor.Drawer;

/// <summary>Whether the player can build one more of a type now, and for how much.</summary>
public readonly record struct BuildOffer
{
    public enum ItemBuildState { CanBuild = 0, UnlockedCantBuild = 1, Locked = 2 }

    readonly ShopRoomInfo info;

    public BuildOffer(ShopRoomInfo info, int currentLevel)
    {
        this.info = info;
        numberStored = BaseGameState.StoredObjects.GetValueOrDefault(info.Tag);
        numberBuilt = BaseGameState.BuildedObjects.GetValueOrDefault(info.Tag) + CoverController.Hidden(info.Tag);
        maxNumberOnThisLevel = info.multiple ? Math.Max(1, info.GetMaxAmountOnLvl(currentLevel)) : 1;
        // What was given to the player can be placed before its level.
        State = currentLevel < info.unlockLVL || info.Requires is not null ? numberStored < 1 ? ItemBuildState.Locked : ItemBuildState.CanBuild
            : HasLimit && numberBuilt >= maxNumberOnThisLevel ? ItemBuildState.UnlockedCantBuild : ItemBuildState.CanBuild;
    }

    public ItemBuildState State { get; }

    /// <summary>Bought and not placed.</summary>
    public int numberStored { get; }
    public int numberBuilt { get; }
    public int maxNumberOnThisLevel { get; }

    public bool HasLimit => info.dummyType is not (BuildDummyType.Decoration or BuildDummyType.Can);
    public bool costsDiamonds => info.costInDiamonds > 0;

    /// <summary>What the next one costs, in diamonds or in coins.</summary>
    public int GetItemCost() => costsDiamonds ? info.costInDiamonds : info.PriceInCoins(info.Owned);
}
