namespace Wendmoor.TutorialSystem;

/// <summary>"Click to continue", beside a mouse whose button blinks.</summary>
sealed class ContinueHint : Element
{
    public ContinueHint(SceneObject parent, bool isSmall = false) : base("Tap to continue", parent)
    {
        Layout = Layout.Row(isSmall ? 6 : 10, along: isSmall ? Align.Right : Align.Centre);
        Label(isSmall);
        new Drawing("Mouse", this, (painter, size) =>
        {
            var (rim, body) = (isSmall ? Theme.TextSoft : Colour.White, new Rect(size.X / 2 - size.Y * 0.32f, 0, size.Y * 0.64f, size.Y));
            painter.Box(body, new BoxStyle(isSmall ? Colour.White : Colour.White.Faded(0.15f), body.Width / 2, MathF.Max(1.5f, size.Y * 0.07f), rim));
            using (painter.Clip(new Rect(body.X, body.Y, body.Width / 2, body.Height * 0.45f)))
                painter.Box(body.Inset(size.Y * 0.07f), new BoxStyle(IsPressed ? Theme.Orange.Face : rim.Faded(0.25f), body.Width / 2));
        }).Sized(isSmall ? 18 : 30, isSmall ? 22 : 38);
        Add(new Blinking());
    }

    static bool IsPressed => Engine.Current.Clock.RealTime % 1.2f < 0.45f;

    void Label(bool isSmall) =>
        new Label("Text", this, isSmall ? Theme.Bold(15, Theme.TextSoft) : Theme.Raised(24, Theme.Blue.Outline)) { Fits = Fit.Width }
            .Says("TUTORIAL/TUTORIAL_CONTINUE").Sized(0, isSmall ? 22 : 38);

    sealed class Blinking : Component
    {
        bool was;

        protected override void OnFrame()
        {
            if (was == IsPressed) return;
            was = !was;
            ((Drawing)Object.Children[1]).Refresh();
        }
    }
}
