namespace Wendmoor.Lab;

/// <summary>
/// The tree in the maternity ward's garden that represents the hospital's vitamin maker. Tapping it opens the popup with the vitamin glasses.
/// </summary>
public sealed class MaternityVitaminMaker(WardStock stock) : SuperObject
{
    protected override void OnClick() => stock.ShowGlasses();
}
