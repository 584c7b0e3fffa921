using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>Provides the graphics of the event centre by name: pictures, and an animated hamster.</summary>
sealed class GlobalEventAssetBundleModule
{
    public enum GameObjectName { MarieSpine = 0, MoleculesSpine = 1, Hamster = 2, HamsterGlobal = 3 }

    public enum SpriteName
    {
        GE_bg_city = 0, GE_bar_top_slice = 1, GE_bar_top = 2, Glow_edited = 3, GE_board = 4, Table = 5, PersonalCityBackground = 6, PersonalBarOutline = 7,
        GlowPersonal = 8, GlowPersonal2 = 9, PersonalHorizontalSlice = 10, PersonalIndicator = 11, PersonalBarFill = 12,
    }

    readonly Dictionary<GameObjectName, Element> gameObjects = [];

    /// <returns>The element with this name, which is created if necessary; null for a name that has no element.</returns>
    public Element? GetGameObject(GameObjectName name, SceneObject parent)
    {
        if (gameObjects.TryGetValue(name, out var existing) && existing.IsAlive()) return existing;
        return name == GameObjectName.Hamster ? gameObjects[name] = new TownHamster(parent) : null;
    }

    /// <returns>A function that paints the picture, or null if there is no such picture.</returns>
    public static Action<Painter, Vector2>? GetSprite(SpriteName name) => TownPageArt.Find(name.ToString());
}
