namespace Wendmoor.Wards;

// The tutorial's lesson about germs. It darkens everything except the microscope, to which an arrow points, and explains what the microscope shows.
public sealed partial class PatientCardController
{
    const float Darkness = 0.8f, DarkenSeconds = 2, FadeOutSeconds = 0.5f, ArrowSize = 64;

    Element? bacteriaTutorialMask;
    Icon? arrow;

    public bool IsDarkened => bacteriaTutorialMask is { IsDestroyed: false };

    public void ShowBacteriaTutorialMask()
    {
        if (AreTutorialsShown()) StartRoutine(RunWhenOpen(DarkenCard));
    }

    /// <summary>Waits until the card is open, because its elements have no final position before that.</summary>
    IEnumerator<float> RunWhenOpen(Action action)
    {
        while (!isStopVisibleAnim()) yield return Routines.NextFrame;
        action();
    }

    void DarkenCard()
    {
        if (IsDarkened) return;
        var screenArea = Screen.Area;
        var visibleArea = microscope.Area;
        visibleArea = new Rect(visibleArea.X, visibleArea.Y, visibleArea.Width, visibleArea.Height + MicroscopeSection.TutorialInfoHeight);
        var mask = bacteriaTutorialMask = new Element("Lesson", Screen) { Alpha = 0 }.Fill();
        AddShade(0, 0, screenArea.Width, visibleArea.Y);
        AddShade(0, visibleArea.Bottom, screenArea.Width, screenArea.Height - visibleArea.Bottom);
        AddShade(0, visibleArea.Y, visibleArea.X, visibleArea.Height);
        AddShade(visibleArea.Right, visibleArea.Y, screenArea.Width - visibleArea.Right, visibleArea.Height);
        mask.Animate(DarkenSeconds, t => mask.Alpha = Darkness * t, channel: nameof(mask.Alpha));

        void AddShade(float x, float y, float width, float height) =>
            new Panel("Shade", mask, new PanelStyle(new Platform.Colour(16, 26, 56), Radius: 0)) { BlocksPointer = true }.Pin(Anchor.TopLeft, width, height, x, y);
    }

    public void HideBacteriaTutorialMask()
    {
        microscope.HideBacteriaTutorialInfo();
        if (bacteriaTutorialMask is not { IsDestroyed: false } mask) return;
        bacteriaTutorialMask = null;
        foreach (var shade in mask.Children.OfType<Panel>()) shade.BlocksPointer = false;
        var initialAlpha = mask.Alpha;
        mask.Animate(FadeOutSeconds, t => mask.Alpha = initialAlpha * (1 - t), channel: nameof(mask.Alpha));
        mask.DestroyAfter(FadeOutSeconds);
    }

    public void ShowBacteriaTutorialArrow()
    {
        if (AreTutorialsShown()) StartRoutine(RunWhenOpen(ShowArrow));
    }

    void ShowArrow()
    {
        if (arrow is { IsDestroyed: false }) return;
        arrow = new Icon("Lesson arrow", Screen, Symbols.Left) { Recolour = Theme.Orange.Face }
            .Centre(Anchor.TopLeft, ArrowSize, ArrowSize, microscope.Area.Right + ArrowSize * 0.7f, microscope.Area.Centre.Y);
        AnimateArrow();
    }

    // Moves the arrow back and forth until it is removed.
    void AnimateArrow()
    {
        if (arrow is not { IsDestroyed: false } currentArrow) return;
        currentArrow.Animate(0.8f, t => currentArrow.VisualOffset = new System.Numerics.Vector2(12 * MathF.Sin(t * MathF.PI), 0),
            channel: nameof(currentArrow.VisualOffset));
        Routines.RunAfter(0.8f, AnimateArrow);
    }

    public void HideBacteriaTutorialArrow()
    {
        arrow?.Destroy();
        arrow = null;
    }

    public void ShowBacteriaTutorialInfo()
    {
        if (AreTutorialsShown()) microscope.ShowBacterialTutorialInfo();
    }

    public void HideBacteriaTutorialInfo() => microscope.HideBacteriaTutorialInfo();

    void EndLesson()
    {
        HideBacteriaTutorialMask();
        HideBacteriaTutorialArrow();
    }
}
