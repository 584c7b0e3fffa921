namespace Wendmoor.Drawer;

/// <summary>Whether the player can currently build an object of a certain type, and at what price.</summary>
public readonly record struct BuildOffer
{
    public enum ItemBuildState { CanBuild = 0, UnlockedCantBuild = 1, Locked = 2 }

    readonly ShopRoomInfo info;

    public BuildOffer(ShopRoomInfo info, int currentLevel)
    {
        this.info = info;
        numberStored = BaseGameState.StoredObjects.GetValueOrDefault(info.Tag);
        numberBuilt = BaseGameState.BuildedObjects.GetValueOrDefault(info.Tag) + CoverController.CountObjectsUnderDustSheet(info.Tag);
        maxNumberOnThisLevel = info.multiple ? Math.Max(1, info.GetMaxAmountOnLvl(currentLevel)) : 1;
        // Objects in the player's storage can be placed even if their type isn't available yet.
        State = currentLevel < info.unlockLVL || info.MissingBuildingTextKey is not null ? numberStored < 1 ? ItemBuildState.Locked : ItemBuildState.CanBuild
            : HasLimit && numberBuilt >= maxNumberOnThisLevel ? ItemBuildState.UnlockedCantBuild : ItemBuildState.CanBuild;
    }

    public ItemBuildState State { get; }

    /// <summary>The number of objects that the player owns but hasn't placed.</summary>
    public int numberStored { get; }
    public int numberBuilt { get; }
    public int maxNumberOnThisLevel { get; }

    public bool HasLimit => info.dummyType is not (BuildDummyType.Decoration or BuildDummyType.Can);
    public bool costsDiamonds => info.costInDiamonds > 0;

    /// <summary>Returns the price of the next object, in diamonds or coins.</summary>
    public int GetItemCost() => costsDiamonds ? info.costInDiamonds : info.GetPriceInCoins(info.OwnedCount);
}
