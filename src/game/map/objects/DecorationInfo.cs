namespace Wendmoor.Map;

/// <summary>What a patient does at a decoration.</summary>
public enum DecorationInteractionType { Default, Siting, Drinking }

/// <summary>A kind of decoration. Each one owned makes the next dearer.</summary>
public class DecorationInfo : ShopRoomInfo
{
    public enum Category { Plants, Statues, Misc }

    public DecorationInfo() => (dummyType, DrawerArea, roomController, footprintClass) =
        (BuildDummyType.Decoration, HospitalAreaInDrawer.Patio, RoomController.Of<Decoration>(), "decorationSmall");

    public bool isDecoration { get; init; } = true;

    /// <summary>Patients can sit at it.</summary>
    public bool isSpot { get; init; }
    public bool isAvailableFromAnyDirection { get; init; } = true;
    public bool isRandomizeColor { get; init; }
    public DecorationInteractionType interactionType { get; init; }

    /// <summary>Its shelf in the drawer.</summary>
    public Category category { get; init => (field, SubTabNumber) = (value, (int)value); }

    /// <summary>Cases and random rewards may hold it, so it grows dearer more slowly.</summary>
    public bool IsWonInCases { get; set; }

    /// <summary>Also those that lie in storage.</summary>
    public override int Owned => BaseGameState.StoredObjects.GetValueOrDefault(Tag) + (AreaMapController.Map?.CountOfDecoration(Tag) ?? 0);
    public override int PriceInCoins(int owned) => cost + goldIncreasePerOwnedItem * owned;

    /// <summary>Coins that each owned copy adds to the price.</summary>
    public int goldIncreasePerOwnedItem => costInDiamonds != 0 ? 0
        : IsWonInCases ? Math.Clamp((int)MathF.Ceiling(cost * 0.1f), 5, 100)
        : Math.Clamp((int)MathF.Ceiling(cost * 0.1f), 10, 150);
}
