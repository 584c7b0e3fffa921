namespace Wendmoor.Lab;

/// <summary>The tree that stands in the maternity ward's garden for the hospital's vitamin maker. A tap shows its glasses.</summary>
public sealed class MaternityVitaminMaker(WardStock stock) : SuperObject
{
    protected override void OnClick() => stock.ShowGlasses();
}
