namespace Wendmoor.Shop;

/// <summary>Whoever offers things for diamonds: each opening of it has an id, by which a purchase that is still under way is told from a new one.</summary>
public interface IDiamondTransactionMaker
{
    void InitializeID();
    Guid GetID();
    void EraseID();
}
