using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The text "Click to continue", next to a mouse whose button blinks. If the player uses the keyboard, a key is shown instead, and the text is
/// "Continue".
/// </summary>
sealed class ContinueHint : Element
{
    public ContinueHint(SceneObject parent, bool isSmall = false) : base("Tap to continue", parent)
    {
        Layout = Layout.Row(isSmall ? 6 : 10, along: isSmall ? Align.Right : Align.Centre);
        new Label("Text", this, isSmall ? Theme.Bold(15, Theme.SoftTextColour) : Theme.Outlined(24, Theme.Blue.Outline)) { AutoSize = AutoSize.Width }
            .WithTextKey(TextKey).Sized(0, isSmall ? 22 : 38);
        var rim = isSmall ? Theme.SoftTextColour : Colour.White;
        new PaintedElement("Mouse", this, (painter, size) => { if (UsesKeyboard) PaintKey(painter, size, rim); else PaintMouse(painter, size, rim, isSmall); })
            .Sized(isSmall ? 18 : 30, isSmall ? 22 : 38);
        Add(new Blinking());
    }

    static bool IsPressed => Engine.Current.Clock.RealPhase % 1.2f < 0.45f;
    static bool UsesKeyboard => Engine.Current.Input.UsesKeyboard;
    static string TextKey => UsesKeyboard ? "CONTINUE" : "TUTORIAL/TUTORIAL_CONTINUE";

    static void PaintMouse(Painter painter, Vector2 size, Colour rim, bool isSmall)
    {
        var body = new Rect(size.X / 2 - size.Y * 0.32f, 0, size.Y * 0.64f, size.Y);
        painter.Box(body,
            new BoxStyle(isSmall ? Colour.White : Colour.White.MultiplyOpacity(0.15f), Radius: body.Width / 2, Border: MathF.Max(1.5f, size.Y * 0.07f), rim));
        using (painter.Clip(new Rect(body.X, body.Y, body.Width / 2, body.Height * 0.45f)))
            painter.Box(body.Inset(size.Y * 0.07f), new BoxStyle(IsPressed ? Theme.Orange.Face : rim.MultiplyOpacity(0.25f), Radius: body.Width / 2));
    }

    static void PaintKey(Painter painter, Vector2 size, Colour rim)
    {
        var key = Rect.CentredAt(size / 2, size.X, size.X);
        painter.Box(key,
            new BoxStyle(IsPressed ? Theme.Orange.Face
            : Colour.White.MultiplyOpacity(0.15f), Radius: size.X * 0.24f, Border: MathF.Max(1.5f, size.Y * 0.07f), rim));
        painter.Icon(Symbols.Enter, key.Centre, size.X * 0.66f, recolour: IsPressed ? Colour.White : rim);
    }

    sealed class Blinking : Component
    {
        (bool IsPressed, bool IsByKey) lastState;

        protected override void OnFrame()
        {
            if (lastState == (IsPressed, UsesKeyboard)) return;
            if (lastState.IsByKey != UsesKeyboard) ((Label)Object.Children[0]).WithTextKey(TextKey);
            lastState = (IsPressed, UsesKeyboard);
            ((PaintedElement)Object.Children[1]).Refresh();
        }
    }
}
