namespace Wendmoor.Shop;

/// <summary>Whoever offers things for diamonds: each opening of it has an id, by which a purchase that is still under way is told from a new one.</summary>
public interface IDiamondTransactionMaker
{
    void InitializeID();
    Guid GetID();
    void EraseID();

#pragma warning disable RS0030 // It tells one opening from the next and is never kept.
    static Guid NewID() => Guid.NewGuid();
#pragma warning restore RS0030
}
