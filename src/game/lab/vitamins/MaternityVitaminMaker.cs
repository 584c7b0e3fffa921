namespace Wendmoor.Lab;

/// <summary>The tree in the maternity ward's garden that represents the hospital's vitamin maker.</summary>
public sealed class MaternityVitaminMaker(WardStock stock) : SuperObject
{
    protected override void OnClick() => stock.ShowGlasses();
}
