using System.Numerics;

namespace Wendmoor.Platform.Ui;

// An element creates its quads when its appearance or size has changed, and keeps them until the next change. The whole screen is assembled from
// these quads.
public partial class Element
{
    Quad[] quads = [];
    int quadCount;

    // The version of the shared picture texture for which the quads were made. If the element shows pictures, its quads are made again for a newer version.
    int paintedWith;
    float baseLine;
    bool isPainted;

    /// <summary>Call this when the element's own drawing has changed.</summary>
    protected void Repaint()
    {
        isPainted = false;
        Engine.Current.Ui.LooksChanged();
    }

    /// <summary>Draws the element without its children, in its own units, from (0, 0) to <see cref="Extent"/>.</summary>
    protected virtual void Paint(Painter painter) { }

    /// <summary>Whether the element is drawn over its children.</summary>
    protected virtual bool PaintsOnTop => false;

    internal virtual bool ShowsPictures => false;

    internal void Collect(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        alpha *= Alpha;
        if (alpha <= 0.002f || Follows is not null && !Engine.Current.Ui.IsInView(this, Engine.Current.Ui.CanvasAt(Follows()))) return;
        if (FadesWhole && alpha < 1 && !screen.IsApart)
        {
            screen.DrawApart();
            CollectMoved(screen, 1, grey, clip);
            screen.BringIn(alpha);
        }
        else CollectMoved(screen, alpha, grey, clip);
    }

    void CollectMoved(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        if (PointerScale == 1 && PointerShift == 0)
        {
            CollectAll(screen, alpha, grey, clip);
            return;
        }
        var asLaidOut = screen.ToPixels;
        var middle = Vector2.Transform(Extent / 2, Place);
        screen.ToPixels = Matrix3x2.CreateScale(PointerScale, middle) * Matrix3x2.CreateTranslation(PointerShift, 0) * asLaidOut;
        CollectAll(screen, alpha, grey, clip);
        screen.ToPixels = asLaidOut;
    }

    void CollectAll(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        grey |= Grey;
        var inner = clip;
        if (Clips)
        {
            inner = screen.Intersect(clip, PixelArea(screen));
            if (inner.X >= inner.Z || inner.Y >= inner.W) return;
        }
        if (!PaintsOnTop) CollectOwn(screen, alpha, grey, clip);
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Element child) continue;
            if (child.Active) child.Collect(screen, alpha, grey, inner);
            else if (child.Lingers > 0) child.Collect(screen, alpha * child.Lingers, grey, inner);
        }
        if (PaintsOnTop) CollectOwn(screen, alpha, grey, clip);
    }

    Rect PixelArea(ScreenQuads screen) => new Rect(0, 0, Extent.X, Extent.Y).Under(Place * screen.ToPixels);

    void CollectOwn(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        if (!isPainted || (ShowsPictures && paintedWith != screen.Pictures))
        {
            screen.Painter.Begin();
            try { Paint(screen.Painter); }
            catch (Exception exception)
            {
                Log.Error($"The {GetType().Name} \"{Name}\" can't be drawn and stays empty", exception);
                screen.Painter.Begin();
            }
            var made = screen.Painter.Quads;
            if (quads.Length < made.Length) quads = new Quad[made.Length];
            made.CopyTo(quads);
            (quadCount, baseLine, paintedWith) = (made.Length, screen.Painter.BaseLine, screen.Pictures);
            isPainted = true;
        }
        if (quadCount > 0) screen.Add(quads.AsSpan(0, quadCount), Place, baseLine, alpha, grey, clip);
    }

    internal void ForgetPaint()
    {
        isPainted = false;
        foreach (var child in Children) (child as Element)?.ForgetPaint();
    }
}
