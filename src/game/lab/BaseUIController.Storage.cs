namespace Wendmoor.SimpleUI;

// What the laboratory adds to the main screen.
public abstract partial class BaseUIController
{
    /// <summary>Counts medicines that fly to the stock.</summary>
    public ElixirStorageCounter storageCounter => field.IsAlive() ? field : field = ElixirStorageCounter.Make(Engine.Current.Ui.Toasts);
}
