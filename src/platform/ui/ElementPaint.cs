using System.Numerics;

namespace Wendmoor.Platform.Ui;

// An element creates its quads when its appearance or size has changed, and keeps them until the next change. The whole interface is assembled
// from these quads.
public partial class Element
{
    Quad[] quads = [];
    int quadCount;

    // If the element shows pictures, its quads are made again when the picture atlas has changed.
    int paintedPictureGeneration;
    float baseline;
    bool isPainted;

    /// <summary>Call this when the element's own drawing has changed.</summary>
    protected void Repaint()
    {
        isPainted = false;
        Engine.Current.Ui.InvalidateDrawing();
    }

    /// <summary>Draws the element without its children, in its own units, from (0, 0) to <see cref="Extent"/>.</summary>
    protected virtual void Paint(Painter painter) { }

    /// <summary>Whether the element is drawn over its children.</summary>
    protected virtual bool PaintsOnTop => false;

    internal virtual bool ShowsPictures => false;

    internal void CollectQuads(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        alpha *= Alpha;
        if (alpha <= 0.002f || FollowedPoint is not null && !Engine.Current.Ui.IsInView(this, Engine.Current.Ui.WorldToCanvas(FollowedPoint()))) return;
        if (FadesAsOne && alpha < 1 && !screen.IsOffscreen)
        {
            screen.BeginOffscreen();
            CollectTransformed(screen, alpha: 1, grey, clip);
            screen.EndOffscreen(alpha);
        }
        else CollectTransformed(screen, alpha, grey, clip);
    }

    void CollectTransformed(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        if (PointerScale == 1 && PointerShift == 0)
        {
            CollectWithChildren(screen, alpha, grey, clip);
            return;
        }
        var originalToPixels = screen.ToPixels;
        var middle = Vector2.Transform(Extent / 2, CanvasTransform);
        screen.ToPixels = Matrix3x2.CreateScale(PointerScale, middle) * Matrix3x2.CreateTranslation(PointerShift, 0) * originalToPixels;
        CollectWithChildren(screen, alpha, grey, clip);
        screen.ToPixels = originalToPixels;
    }

    void CollectWithChildren(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        grey |= IsGrey;
        var childClip = clip;
        if (ClipsChildren)
        {
            childClip = screen.Intersect(clip, GetPixelArea(screen));
            if (childClip.X >= childClip.Z || childClip.Y >= childClip.W) return;
        }
        if (!PaintsOnTop) CollectOwnQuads(screen, alpha, grey, clip);
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Element child) continue;
            if (child.Active) child.CollectQuads(screen, alpha, grey, childClip);
            else if (child.FadeOutAlpha > 0) child.CollectQuads(screen, alpha * child.FadeOutAlpha, grey, childClip);
        }
        if (PaintsOnTop) CollectOwnQuads(screen, alpha, grey, clip);
    }

    Rect GetPixelArea(ScreenQuads screen) => new Rect(0, 0, Extent.X, Extent.Y).TransformedBy(CanvasTransform * screen.ToPixels);

    void CollectOwnQuads(ScreenQuads screen, float alpha, bool grey, in Vector4 clip)
    {
        if (!isPainted || (ShowsPictures && paintedPictureGeneration != screen.PictureGeneration))
        {
            screen.Painter.Reset();
            try { Paint(screen.Painter); }
            catch (Exception exception)
            {
                Log.Error($"The {GetType().Name} \"{Name}\" can't be drawn and stays empty", exception);
                screen.Painter.Reset();
            }
            var paintedQuads = screen.Painter.Quads;
            if (quads.Length < paintedQuads.Length) quads = new Quad[paintedQuads.Length];
            paintedQuads.CopyTo(quads);
            quadCount = paintedQuads.Length;
            baseline = screen.Painter.FirstBaseline;
            paintedPictureGeneration = screen.PictureGeneration;
            isPainted = true;
        }
        if (quadCount > 0) screen.Add(quads.AsSpan(0, quadCount), CanvasTransform, baseline, alpha, grey, clip);
    }

    internal void InvalidatePaint()
    {
        isPainted = false;
        foreach (var child in Children) (child as Element)?.InvalidatePaint();
    }
}
