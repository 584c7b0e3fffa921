namespace Wendmoor.Lab;

/// <summary>The tree in the maternity ward's garden that represents the hospital's vitamin maker.</summary>
public sealed class MaternityVitaminMaker(MaternityStock stock) : SuperObject
{
    protected override void OnClick() => stock.ShowGlasses();
}
