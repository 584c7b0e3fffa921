namespace Wendmoor.Shop;

/// <summary>
/// A screen or card that sells things for diamonds. A screen gets a new id each time that it is opened, so that a tap can't confirm a purchase
/// that was begun before the screen was closed.
/// </summary>
public interface IDiamondTransactionMaker
{
    void InitializeID();
    Guid GetID();
    void EraseID();

#pragma warning disable RS0030 // The id distinguishes one opening of the screen from the next, and is never stored.
    static Guid NewID() => Guid.NewGuid();
#pragma warning restore RS0030
}
