using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A tool drawn out of a panel that works on whatever it comes over, so that one drag fills many tables or harvests a row of beds.</summary>
public abstract class SweepTool : DraggedPicture
{
    protected const float Size = 76;
    const float TapRange = 14;
    static readonly Vector2 InfoSize = new(200, 66);

    readonly Vector2 taken = Engine.Current.Ui.Pointer.Position;
    Vector2 place;
    bool isKnown;

    // Above the finger, so that it doesn't hide what it works on.
    protected SweepTool(Element frame) => (Frame, Aside) = (frame, new Vector2(0, Size * -0.35f));

    protected Element Frame { get; }

    /// <summary>What there is to know of it, beside it.</summary>
    protected Panel? Info { get; private set; }

    /// <summary>It has left the place where it was taken.</summary>
    internal bool IsDragged { get; private set; }

    /// <summary>The tops of what it works on. The pointer shows at them and not at the ground, which is seen behind.</summary>
    protected abstract float Height { get; }

    /// <summary>Not when a visit began.</summary>
    protected abstract bool CanWork { get; }

    /// <summary>It has come to this place of the map. A quick finger leaves none out.</summary>
    protected abstract void Cross(Vector2 place);

    protected static Element MakeFrame(string name) => new Element(name, Engine.Current.Ui.Toasts).Centre(At.TopLeft, Size, Size);

    protected Panel MakeInfo() => Info = new Panel("Info", Frame, Theme.Tooltip) { BlocksPointer = false }.Centre(At.Middle, InfoSize.X, InfoSize.Y);

    /// <param name="source">The pressed element out of which it comes.</param>
    /// <param name="ended">The player has let go.</param>
    protected static T Take<T>(Element source, T tool, Action ended) where T : SweepTool
    {
        tool.Ended = ended;
        Take(source, tool.Frame, tool);
        UIController.get.ActiveTool = tool.Frame;
        return tool;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (UIController.Current is { } hub && hub.ActiveTool == Frame) hub.ActiveTool = null;
    }

    protected override void Follow()
    {
        base.Follow();
        IsDragged |= Vector2.Distance(Engine.Current.Ui.Pointer.Position, taken) > TapRange;
        if (Info is null) return;
        // Beside the tool: what it is drawn to lies above it.
        var at = Frame.Offset;
        var aside = (Size + InfoSize.X) / 2 + 4;
        Info.Offset = new Vector2(at.X - aside < InfoSize.X / 2 ? aside : -aside, Math.Max(0, InfoSize.Y / 2 - at.Y));
    }

    protected override void Moved()
    {
        if (!CanWork)
        {
            PutAway();
            return;
        }
        var (from, to) = (isKnown ? place : PlaceUnderPointer(), PlaceUnderPointer());
        isKnown = true;
        var steps = Math.Clamp((int)(Vector2.Distance(from, to) * 3) + 1, 1, 200);
        for (var i = 1; i <= steps && this.IsAlive(); i++) Cross(Vector2.Lerp(from, to, (float)i / steps));
        place = to;
    }

    protected Vector2 PlaceUnderPointer()
    {
        var ray = Engine.Current.World.Camera.RayAt(Engine.Current.Input.Pointer);
        var at = ray.From + ray.Way * ((Height - ray.From.Y) / ray.Way.Y);
        return new Vector2(at.X, at.Z);
    }
}
