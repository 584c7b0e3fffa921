namespace Wendmoor.Map;

public enum DecorationInteractionType { Default, Siting, Drinking }

/// <summary>A type of decoration. If it costs coins, each copy that the player owns makes the next one more expensive.</summary>
public class DecorationInfo : ShopRoomInfo
{
    public enum Category { Plants, Statues, Misc }

    public DecorationInfo()
    {
        dummyType = BuildDummyType.Decoration;
        DrawerArea = HospitalAreaInDrawer.Patio;
        roomController = RoomController.Of<Decoration>();
        footprintClass = "decorationSmall";
    }

    public bool isDecoration { get; init; } = true;

    /// <summary>Whether the decoration has seats for patients.</summary>
    public bool isSpot { get; init; }
    public bool isAvailableFromAnyDirection { get; init; } = true;
    public bool isRandomizeColor { get; init; }
    public DecorationInteractionType interactionType { get; init; }

    /// <summary>The sub-tab of the drawer that lists the decoration.</summary>
    public Category category
    {
        get;
        init
        {
            field = value;
            SubTabNumber = (int)value;
        }
    }

    public bool IsWonInCases { get; set; }

    /// <summary>The number of copies that the player owns, including those in storage.</summary>
    public override int OwnedCount => BaseGameState.StoredObjects.GetValueOrDefault(Tag) + (AreaMapController.Map?.CountDecorations(Tag) ?? 0);
    public override int GetPriceInCoins(int owned) => cost + goldIncreasePerOwnedItem * owned;

    public int goldIncreasePerOwnedItem => costInDiamonds != 0 ? 0
        : IsWonInCases ? Math.Clamp((int)MathF.Ceiling(cost * 0.1f), 5, 100)
        : Math.Clamp((int)MathF.Ceiling(cost * 0.1f), 10, 150);
}
