using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Models for land that the player hasn't bought yet.</summary>
public static class PlotModels
{
    public static void SaleSign(ShapeBuilder m) => m.PlaceGroup(0, 0, 0, degrees: 45, board =>
    {
        foreach (var side in CommonShapes.PlusMinusOne) board.Box(side * 0.27f, 0, 0.03f, 0.08f, 0.62f, 0.08f, WoodDark, bevel: 0.02f);
        board.Box(0, 0.38f, 0, 0.92f, 0.56f, 0.09f, Wood, bevel: 0.04f);
        board.Box(0, 0.44f, -0.04f, 0.78f, 0.43f, 0.04f, Cream, bevel: 0.02f);
        Furniture.Cross(board, 0, 0.66f, -0.08f, 0.17f, Green);
    });

    /// <summary>Adds a whole plot with its sign and trees, as if it were cut out of the meadow.</summary>
    public static void UnsoldPlot(ShapeBuilder m)
    {
        const int side = 5;
        m.Box(0, -0.55f, 0, side, 0.54f, side, Mix(Soil, Wood, 0.4f), bevel: 0.05f);
        for (var tile = 0; tile < side * side; tile++)
            m.LevelRectangle(tile % side - side / 2f, 0, tile / side - side / 2f, 1, 1, tile % 2 == 0 ? Grass : GrassDark);
        m.PlaceGroup(-1.0f, 0, -1.0f, degrees: 0, SaleSign);
        m.PlaceGroup(1.5f, 0, 1.4f, degrees: 0, tree => OutdoorModels.RoundTree(tree, 1.15f, LeafDark, Leaf, LeafLight));
        m.PlaceGroup(-0.5f, 0, 1.6f, degrees: 0, tree => OutdoorModels.RoundTree(tree, 0.9f, Blossom, Blossom, BlossomLight));
        m.PlaceGroup(1.6f, 0, -0.5f, degrees: 0, tree => OutdoorModels.Pine(tree, 1.1f));
        m.PlaceGroup(0.4f, 0, 0.4f, degrees: 0, bush => OutdoorModels.Bush(bush, Pink));
        m.PlaceGroup(-1.8f, 0, 0.5f, degrees: 0, bush => OutdoorModels.Bush(bush, Sun));
    }
}
