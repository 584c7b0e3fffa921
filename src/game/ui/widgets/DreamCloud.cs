using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>Hangs over something on the map that has nothing to do, and dreams of what it lacks.</summary>
public sealed class DreamCloud : Element
{
    /// <summary>Its size beside that for which it is drawn.</summary>
    public const float Small = 0.72f;

    /// <param name="x">Of the dream's middle, where there is something beside it.</param>
    public DreamCloud(string name, IconArt dream, Func<Vector3> over, float x = 46) : base(name, Engine.Current.Ui.World)
    {
        (Follows, Pivot, Size, SiblingIndex) = (over, At.Bottom, new Vector2(92, 80), 0);
        Zoom = Small;
        new Drawing("Cloud", this, Paint).Fill();
        new Icon("Dream", this, dream).Centre(At.TopLeft, 42, 42, x, 32);
    }

    /// <summary>A cloud, and two little ones that lead up to it. Each: middle and radius.</summary>
    static readonly Vector3[] puffs = [new(22, 34, 20), new(46, 26, 24), new(70, 33, 20), new(46, 38, 19), new(43, 66, 6), new(46, 76, 3.5f)];

    static void Paint(Painter painter, Vector2 size)
    {
        painter.Shadow(new Rect(4, 14, 84, 42), 21, 7, 4);
        Puffs(2.5f, Theme.Line);
        Puffs(0, Colour.White);

        void Puffs(float rim, Colour colour)
        {
            foreach (var puff in puffs)
                painter.Box(Rect.Around(new Vector2(puff.X, puff.Y), 2 * (puff.Z + rim), 2 * (puff.Z + rim)), new BoxStyle(colour, puff.Z + rim));
        }
    }
}
