using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The interface of one run: its layers, its pointer and keyboard focus, its motion. Nothing here needs a window: one that has
/// a window reports its size and draws <see cref="Prepare"/>'s quads.
/// </summary>
public sealed class Ui
{
    /// <summary>At least so many units are visible; wider or taller windows show more canvas.</summary>
    public static readonly Vector2 Reference = new(1280, 720);

    readonly Engine engine;
    readonly ScreenQuads screen;
    readonly List<(Element Element, Vector2 At)> followers = [];
    Element? sceneCanvas, lastingCanvas;
    bool layoutIsOld = true, looksAreOld = true, isLayingOut;
    int shapeGeneration, pictureGeneration;

    public Ui(Engine engine)
    {
        this.engine = engine;
        screen = new ScreenQuads(new Painter(Shapes, Pictures));
        Pointer = new UiPointer(this, engine.Input);
        Focus = new UiFocus(this, engine.Input);
        engine.StepBegins += Focus.Step;
        engine.StepBegins += Pointer.Step;
        engine.PictureBegins += seconds => { hasPictures = true; Advance(seconds); };
        engine.StepEnded += () => { if (!hasPictures) Advance(Engine.StepSeconds); };
        engine.Input.IsOverInterface = IsOverInterface;
    }

    public ShapeAtlas Shapes { get; } = new();
    public PictureSheet Pictures { get; } = new();
    public Motions Motions { get; } = new();
    public UiPointer Pointer { get; }
    public UiFocus Focus { get; }

    // Layers, from the lowest to the topmost --------------------------------------------------------------------------

    /// <summary>What hangs over things on the map: bubbles, floating icons.</summary>
    public Element World => Layer(0);
    /// <summary>The main screen.</summary>
    public Element Hud => Layer(1);
    public Element Popups => Layer(2);
    public Element Toasts => Layer(3);
    public Element Tooltips => Layer(4);

    /// <summary>Above all others, and the only one that outlives a change of scene.</summary>
    public Element Lasting => lastingCanvas.IsAlive() ? lastingCanvas : lastingCanvas = Filling("Lasting", engine.Scenes.Lasting);

    Element Layer(int index)
    {
        if (!sceneCanvas.IsAlive())
        {
            sceneCanvas = Filling("Interface", engine.Scenes.Root);
            foreach (var name in (string[])["World", "Hud", "Popups", "Toasts", "Tooltips"]) Filling(name, sceneCanvas);
        }
        return (Element)sceneCanvas.Children[index];
    }

    static Element Filling(string name, SceneObject parent) => new(name, parent) { AnchorMax = Vector2.One };

    // Size ------------------------------------------------------------------------------------------------------------

    public int PixelWidth { get; private set; } = 1280;
    public int PixelHeight { get; private set; } = 720;

    /// <summary>Pixels for one unit.</summary>
    public float Scale { get; private set; } = 1;

    public Vector2 CanvasSize => new Vector2(PixelWidth, PixelHeight) / Scale;

    public void Resize(int pixelWidth, int pixelHeight)
    {
        if ((pixelWidth, pixelHeight) == (PixelWidth, PixelHeight) || pixelWidth <= 0 || pixelHeight <= 0) return;
        (PixelWidth, PixelHeight) = (pixelWidth, pixelHeight);
        Scale = MathF.Min(pixelWidth / Reference.X, pixelHeight / Reference.Y);
        LayoutChanged();
        Listeners.Tell(Resized);
    }

    public event Action? Resized;

    /// <summary>Where on the canvas a pixel lies.</summary>
    public Vector2 ToCanvas(Vector2 pixel) => pixel / Scale;
    public Vector2 ToPixels(Vector2 point) => point * Scale;

    /// <summary>Where on the canvas a point of the world shows.</summary>
    public Vector2 CanvasAt(Vector3 point) => ToCanvas(engine.World.Camera.PixelOf(point));

    // Time ------------------------------------------------------------------------------------------------------------

    // Motion follows the drawn pictures; where none are drawn it keeps the game's steps.
    bool hasPictures;

    /// <summary>Moves what moves: motions, scrolling, what hangs under the pointer.</summary>
    public void Advance(float seconds)
    {
        Motions.Advance(seconds);
        Pointer.Follow(seconds);
        Listeners.Tell(Advancing, seconds, "moving on the screen");
        Listeners.Tell(Placing, "being placed on the screen");
    }

    /// <summary>Raised before each drawn picture, for what keeps its place over a thing on the map.</summary>
    public event Action? Placing;

    /// <summary>Raised for each drawn frame, with its length in seconds.</summary>
    public event Action<float>? Advancing;

    /// <summary>Runs what a tap on a button or a switch does; whoever sets it can let the tap be heard.</summary>
    public Action<Element, Action> Tap { get; set; } = static (_, answer) => answer();

    // Drawing ---------------------------------------------------------------------------------------------------------

    /// <summary>Fills the window and lets nothing through, as the room of a popup that is as large as the screen: set by whoever opens one.</summary>
    public Element? Curtain { private get; set; }

    /// <summary>The curtain is wholly there, and nobody sees what a picture of the world would show.</summary>
    public bool HidesWorld
    {
        get
        {
            if (!Curtain.IsAlive() || !Curtain.IsActive) return false;
            for (SceneObject? at = Curtain; at is not null; at = at.Parent)
                if (at is Element { Alpha: < 1 } or Element { Zoom: < 1 }) return false;
            return true;
        }
    }

    /// <summary>Grows whenever the screen looks different from before.</summary>
    public int Version { get; private set; }

    /// <summary>What is to be drawn now. An unchanged screen costs nothing.</summary>
    public QuadBatches Prepare()
    {
        LayOut();
        if (pictureGeneration != Pictures.Generation) looksAreOld = true;
        if (!looksAreOld) return screen.Batches;
        looksAreOld = false;
        Version++;
        Collect();
        if (shapeGeneration == Shapes.Generation) return screen.Batches;
        shapeGeneration = Shapes.Generation;
        sceneCanvas?.ForgetPaint();
        lastingCanvas?.ForgetPaint();
        Collect();
        return screen.Batches;
    }

    void Collect()
    {
        pictureGeneration = Pictures.Generation;
        screen.Begin(Scale, PixelWidth, PixelHeight, pictureGeneration);
        var all = new Vector4(0, 0, PixelWidth, PixelHeight);
        if (sceneCanvas is { IsActive: true }) sceneCanvas.Collect(screen, 1, false, all);
        if (lastingCanvas is { IsActive: true }) lastingCanvas.Collect(screen, 1, false, all);
        Focus.Draw(screen, all);
    }

    /// <summary>Brings all places up to date; needed only by whoever asks for one.</summary>
    internal void LayOut()
    {
        if (isLayingOut) return;
        isLayingOut = true;
        try
        {
            if (HasFollowerMoved()) layoutIsOld = looksAreOld = true;
            if (!layoutIsOld) return;
            layoutIsOld = false;
            if (sceneCanvas.IsAlive()) sceneCanvas.Arrange(Matrix3x2.Identity, CanvasSize);
            if (lastingCanvas.IsAlive()) lastingCanvas.Arrange(Matrix3x2.Identity, CanvasSize);
        }
        finally { isLayingOut = false; }
    }

    /// <summary>What hangs over things on the map moves with them and with the view; while both rest, so does the screen.</summary>
    bool HasFollowerMoved()
    {
        var any = false;
        for (var i = followers.Count - 1; i >= 0; i--)
        {
            var (element, before) = followers[i];
            if (!element.IsAlive()) { followers.RemoveAt(i); continue; }
            if (!element.IsActive || CanvasAt(element.Follows!()) is var at && at == before) continue;
            // Whoever walks about out of view changes nothing on the screen.
            if (!IsInView(element, at) && !IsInView(element, before)) continue;
            followers[i] = (element, at);
            any = true;
        }
        return any;
    }

    /// <summary>Whether a place of the canvas can be seen.</summary>
    public bool IsInView(Vector2 place) => place == Vector2.Clamp(place, Vector2.Zero, CanvasSize);

    /// <param name="at">Where on the canvas that is over which the element hangs.</param>
    internal bool IsInView(Element element, Vector2 at)
    {
        // Badges and the like stick out of what they belong to.
        const float Beyond = 40;
        var reach = element.Extent + Vector2.Abs(element.Offset) + Vector2.Abs(element.Shift) + new Vector2(Beyond);
        return at == Vector2.Clamp(at, -reach, CanvasSize + reach);
    }

    internal void LayoutChanged() { if (!isLayingOut) layoutIsOld = looksAreOld = true; }
    internal void LooksChanged() => looksAreOld = true;

    internal void Follow(Element element, bool follows)
    {
        followers.RemoveAll(known => known.Element == element);
        if (follows) followers.Add((element, default));
    }

    // Finding ---------------------------------------------------------------------------------------------------------

    /// <summary>Whether the interface, not the map, gets what happens at this pixel.</summary>
    public bool IsOverInterface(Vector2 pixel) => At(ToCanvas(pixel)) is not null;

    /// <summary>The topmost element that takes or blocks the pointer at a point of the canvas.</summary>
    public Element? At(Vector2 point)
    {
        LayOut();
        return (lastingCanvas.IsAlive() ? lastingCanvas.Hit(point) : null) ?? (sceneCanvas.IsAlive() ? sceneCanvas.Hit(point) : null);
    }

    /// <summary>All visible elements that a path such as "Settings/Close" names: each name lies somewhere within the one before.</summary>
    public List<Element> FindAll(string path)
    {
        var found = new List<Element>();
        var names = path.Split('/');
        if (sceneCanvas.IsAlive()) Search(sceneCanvas, 0);
        if (lastingCanvas.IsAlive()) Search(lastingCanvas, 0);
        return found;

        void Search(SceneObject at, int known)
        {
            if (!at.IsActive || at is Element { Alpha: <= 0.002f }) return;
            // Some are named after the key of their text, as "HELP/ASK".
            var parts = at.Name.Count('/') + 1;
            if (known + parts <= names.Length && at.Name == string.Join('/', names, known, parts))
            {
                if (known + parts < names.Length) known += parts;
                else if (at is Element element) found.Add(element);
            }
            foreach (var child in at.Children) Search(child, known);
        }
    }

    /// <summary>The one visible element of this path; null when there is none.</summary>
    public Element? Find(string path) => FindAll(path).FirstOrDefault();

    /// <summary>What lies over the middle of an element and would get a tap meant for it; null when the way is free.</summary>
    public Element? CoverOf(Element element)
    {
        var top = At(element.Area.Centre);
        return top is null || top.IsWithin(element) ? null : top;
    }
}
