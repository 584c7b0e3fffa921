using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The user interface of one engine: its layers, the pointer, the keyboard focus and animations. It works without a window. A program with a
/// window reports the window's size and draws the quads returned by <see cref="PrepareQuads"/>.
/// </summary>
public sealed class Ui
{
    /// <summary>The part of the canvas that every window shows, in canvas units. Wider or taller windows show more.</summary>
    public static readonly Vector2 ReferenceSize = new(1280, 720);

    readonly Engine engine;
    readonly ScreenQuads screen;
    readonly List<(Element Element, Vector2 At)> followers = [];
    Element? sceneCanvas, persistentCanvas;
    bool isLayoutOutdated = true, isDrawingOutdated = true, isLayingOut;
    int shapeGeneration, pictureGeneration;

    public Ui(Engine engine)
    {
        this.engine = engine;
        screen = new ScreenQuads(new Painter(Shapes, Pictures));
        Pointer = new UiPointer(this, engine.Input);
        Focus = new KeyboardNavigation(this, engine.Input);
        engine.StepBegan += Focus.Step;
        engine.StepBegan += Pointer.Step;
        engine.BeforeDraw += seconds => { hasDrawnFrames = true; AdvanceAnimations(seconds); };
        engine.StepEnded += () => { if (!hasDrawnFrames) AdvanceAnimations(Engine.StepSeconds); };
        engine.Input.IsOverInterface = IsOverInterface;
    }

    public ShapeAtlas Shapes { get; } = new();
    public PictureAtlas Pictures { get; } = new();
    public MotionRunner Motions { get; } = new();
    public UiPointer Pointer { get; }
    public KeyboardNavigation Focus { get; }

    // Layers, from bottom to top --------------------------------------------------------------------------------------

    /// <summary>Elements over the map, such as bubbles and floating icons.</summary>
    public Element WorldLayer => GetLayer(index: 0);
    /// <summary>The main screen.</summary>
    public Element Hud => GetLayer(index: 1);
    public Element Popups => GetLayer(index: 2);
    public Element Toasts => GetLayer(index: 3);
    public Element Tooltips => GetLayer(index: 4);

    /// <summary>The layer above all others, and the only one that outlives a change of scene.</summary>
    public Element PersistentLayer => persistentCanvas.IsAlive() ? persistentCanvas : persistentCanvas = CreateLayer("Lasting", engine.Scenes.PersistentRoot);

    Element GetLayer(int index)
    {
        if (!sceneCanvas.IsAlive())
        {
            sceneCanvas = CreateLayer("Interface", engine.Scenes.Root);
            foreach (var name in (string[])["World", "Hud", "Popups", "Toasts", "Tooltips"]) CreateLayer(name, sceneCanvas);
        }
        return (Element)sceneCanvas.Children[index];
    }

    static Element CreateLayer(string name, SceneObject parent) => new(name, parent) { AnchorMax = Vector2.One };

    // Size ------------------------------------------------------------------------------------------------------------

    public int PixelWidth { get; private set; } = 1280;
    public int PixelHeight { get; private set; } = 720;

    /// <summary>The number of pixels per canvas unit.</summary>
    public float Scale { get; private set; } = 1;

    public Vector2 CanvasSize => new Vector2(PixelWidth, PixelHeight) / Scale;

    public void Resize(int pixelWidth, int pixelHeight)
    {
        if ((pixelWidth, pixelHeight) == (PixelWidth, PixelHeight) || pixelWidth <= 0 || pixelHeight <= 0) return;
        PixelWidth = pixelWidth;
        PixelHeight = pixelHeight;
        Scale = MathF.Min(pixelWidth / ReferenceSize.X, pixelHeight / ReferenceSize.Y);
        InvalidateLayout();
        Listeners.Notify(Resized);
    }

    public event Action? Resized;

    public Vector2 ToCanvas(Vector2 pixel) => pixel / Scale;
    public Vector2 ToPixels(Vector2 point) => point * Scale;

    public Vector2 WorldToCanvas(Vector3 point) => ToCanvas(engine.World.Camera.WorldToPixel(point));

    // Time ------------------------------------------------------------------------------------------------------------

    // If frames are drawn, animations advance with each frame. Otherwise, they advance with each step of the game.
    bool hasDrawnFrames;

    /// <summary>Advances whatever moves in the interface, such as animations, scrolling lists and dragged elements.</summary>
    public void AdvanceAnimations(float seconds)
    {
        Motions.Advance(seconds);
        Pointer.FollowPointer(seconds);
        Listeners.Notify(Advancing, seconds, "the motion of the screen");
        Listeners.Notify(PositionsUpdating, "the placement of elements");
    }

    /// <summary>
    /// Raised at the end of <see cref="AdvanceAnimations"/>, to move elements that follow something, such as the pointer or an object on the map.
    /// </summary>
    public event Action? PositionsUpdating;

    /// <summary>Raised by <see cref="AdvanceAnimations"/>, with the time that has passed in seconds.</summary>
    public event Action<float>? Advancing;

    /// <summary>Runs the action of a button or switch when it is tapped. Can be replaced, for example to play a sound.</summary>
    public Action<Element, Action> TapHandler { get; set; } = static (_, action) => action();

    // Drawing ---------------------------------------------------------------------------------------------------------

    /// <summary>An opaque element that fills the window, such as the background of a full-screen popup.</summary>
    public Element? OpaqueBackground { private get; set; }

    /// <summary>Whether <see cref="OpaqueBackground"/> is fully shown.</summary>
    public bool IsWorldHidden
    {
        get
        {
            if (!OpaqueBackground.IsAlive() || !OpaqueBackground.IsActive) return false;
            for (SceneObject? at = OpaqueBackground; at is not null; at = at.Parent)
                if (at is Element { Alpha: < 1 } or Element { Zoom: < 1 }) return false;
            return true;
        }
    }

    /// <summary>Increased by <see cref="PrepareQuads"/> if the interface has changed since the previous call.</summary>
    public int DrawingVersion { get; private set; }

    /// <summary>Returns everything that has to be drawn. This is cheap if the screen hasn't changed.</summary>
    public QuadBatches PrepareQuads()
    {
        LayOut();
        if (pictureGeneration != Pictures.Generation) isDrawingOutdated = true;
        if (!isDrawingOutdated) return screen.Batches;
        isDrawingOutdated = false;
        DrawingVersion++;
        CollectQuads();
        if (shapeGeneration == Shapes.Generation) return screen.Batches;
        shapeGeneration = Shapes.Generation;
        sceneCanvas?.InvalidatePaint();
        persistentCanvas?.InvalidatePaint();
        CollectQuads();
        return screen.Batches;
    }

    void CollectQuads()
    {
        pictureGeneration = Pictures.Generation;
        screen.BeginScreen(Scale, PixelWidth, PixelHeight, pictureGeneration);
        var screenArea = new Vector4(0, 0, PixelWidth, PixelHeight);
        if (sceneCanvas is { IsActive: true }) sceneCanvas.CollectQuads(screen, alpha: 1, grey: false, screenArea);
        if (persistentCanvas is { IsActive: true }) persistentCanvas.CollectQuads(screen, alpha: 1, grey: false, screenArea);
        Focus.Draw(screen, screenArea);
    }

    /// <summary>Updates the positions and sizes of elements if anything has changed. Must be called before a position or size is read.</summary>
    internal void LayOut()
    {
        if (isLayingOut) return;
        isLayingOut = true;
        try
        {
            if (HasFollowerMoved()) isLayoutOutdated = isDrawingOutdated = true;
            if (!isLayoutOutdated) return;
            isLayoutOutdated = false;
            if (sceneCanvas.IsAlive()) sceneCanvas.Arrange(Matrix3x2.Identity, CanvasSize);
            if (persistentCanvas.IsAlive()) persistentCanvas.Arrange(Matrix3x2.Identity, CanvasSize);
        }
        finally { isLayingOut = false; }
    }

    bool HasFollowerMoved()
    {
        var hasMoved = false;
        for (var i = followers.Count - 1; i >= 0; i--)
        {
            var (element, previousPosition) = followers[i];
            if (!element.IsAlive()) { followers.RemoveAt(i); continue; }
            if (!element.IsActive || WorldToCanvas(element.FollowedPoint!()) is var at && at == previousPosition) continue;
            // People who walk about outside the view don't change anything on the screen.
            if (!IsInView(element, at) && !IsInView(element, previousPosition)) continue;
            followers[i] = (element, at);
            hasMoved = true;
        }
        return hasMoved;
    }

    /// <summary>Whether a point of the canvas is within the window.</summary>
    public bool IsInView(Vector2 point) => point == Vector2.Clamp(point, Vector2.Zero, CanvasSize);

    /// <param name="at">The point of the canvas to which the element is attached.</param>
    internal bool IsInView(Element element, Vector2 at)
    {
        // Badges and similar parts may extend this far beyond the element's rectangle.
        const float MaxOverhang = 40;
        var margin = element.Extent + Vector2.Abs(element.Offset) + Vector2.Abs(element.VisualOffset) + new Vector2(MaxOverhang);
        return at == Vector2.Clamp(at, -margin, CanvasSize + margin);
    }

    internal void InvalidateLayout() { if (!isLayingOut) isLayoutOutdated = isDrawingOutdated = true; }
    internal void InvalidateDrawing() => isDrawingOutdated = true;

    internal void UpdateFollower(Element element, bool follows)
    {
        followers.RemoveAll(follower => follower.Element == element);
        if (follows) followers.Add((element, default));
    }

    // Finding ---------------------------------------------------------------------------------------------------------

    /// <summary>Whether input at this pixel goes to the interface instead of the map.</summary>
    public bool IsOverInterface(Vector2 pixel) => FindElementAt(ToCanvas(pixel)) is not null;

    /// <summary>Returns the topmost element that takes or blocks the pointer at a point of the canvas.</summary>
    public Element? FindElementAt(Vector2 point)
    {
        LayOut();
        return (persistentCanvas.IsAlive() ? persistentCanvas.HitTest(point) : null) ?? (sceneCanvas.IsAlive() ? sceneCanvas.HitTest(point) : null);
    }

    /// <summary>
    /// Returns all elements that match a path such as "Settings/Close", in which each element is somewhere within the previous one. Inactive and
    /// fully transparent elements are left out.
    /// </summary>
    public List<Element> FindAll(string path)
    {
        var found = new List<Element>();
        var names = path.Split('/');
        if (sceneCanvas.IsAlive()) Search(sceneCanvas, matchedParts: 0);
        if (persistentCanvas.IsAlive()) Search(persistentCanvas, matchedParts: 0);
        return found;

        void Search(SceneObject at, int matchedParts)
        {
            if (!at.IsActive || at is Element { Alpha: <= 0.002f }) return;
            // Some names contain a slash themselves, such as "HELP/ASKS_WARD".
            var parts = at.Name.Count('/') + 1;
            if (matchedParts + parts <= names.Length && at.Name == string.Join('/', names, matchedParts, parts))
            {
                if (matchedParts + parts < names.Length) matchedParts += parts;
                else if (at is Element element) found.Add(element);
            }
            foreach (var child in at.Children) Search(child, matchedParts);
        }
    }

    public Element? Find(string path) => FindAll(path).FirstOrDefault();

    /// <summary>Returns whatever covers the centre of an element and would receive a tap meant for it; null if nothing does.</summary>
    public Element? FindCoveringElement(Element element)
    {
        var top = FindElementAt(element.Area.Centre);
        return top is null || top.IsWithin(element) ? null : top;
    }
}
