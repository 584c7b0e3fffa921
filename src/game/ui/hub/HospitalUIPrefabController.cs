namespace Wendmoor.SimpleUI;

/// <summary>Slides the main screen out of view and back. It is hidden at first, and appears when the map has been loaded.</summary>
public class HospitalUIPrefabController : Component
{
    sealed class Slot { public HospitalUIPrefabController? Controller; }
    static readonly PerRun<Slot> slot = new(() => new());

    readonly MainScreen screen;
    bool isHidden = true, withCounters = true, reopenObjectives;

    internal HospitalUIPrefabController(MainScreen screen)
    {
        this.screen = screen;
        foreach (var (part, hiddenShift) in screen.SlidingParts) part.VisualOffset = hiddenShift;
        screen.Counters.VisualOffset = new(0, -110);
        SetInteractive(false);
    }

    public static HospitalUIPrefabController? Instance => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    protected override void OnCreated() => slot.Value.Controller = this;

    /// <summary>Returns whether the main screen is hidden.</summary>
    public bool GetState() => isHidden;

    /// <param name="withCounters">Whether to hide the counters too. Pass false for screens on which the player spends coins or diamonds.</param>
    public virtual void HideMainUI(bool withCounters = true)
    {
        this.withCounters = withCounters;
        if (isHidden) return;
        isHidden = true;
        SlideParts(hiddenFraction: 1, withCounters);
        SetInteractive(false);
        if (UIController.Current?.ObjectivesPanel is not { IsSlidIn: true } panel) return;
        panel.SlideOut();
        reopenObjectives = true;
    }

    public void ShowMainUI()
    {
        if (!isHidden) return;
        isHidden = false;
        SlideParts(hiddenFraction: 0, withCounters);
        SetInteractive(true);
        if (reopenObjectives) UIController.Current?.ObjectivesPanel?.SlideIn(delay: 1);
        reopenObjectives = false;
    }

    public void ShowMainUI(float delay) => Routines.RunAfter(delay, () => { if (!IsDestroyed) ShowMainUI(); });

    void SetInteractive(bool isInteractive) => screen.Holder.IsInteractive = isInteractive;

    void SlideParts(float hiddenFraction, bool includesCounters)
    {
        foreach (var (part, hiddenShift) in screen.SlidingParts) Slide(part, hiddenShift * hiddenFraction);
        // When the main screen returns, the counters always return with it. If they were never hidden, this changes nothing.
        if (includesCounters || hiddenFraction == 0) Slide(screen.Counters, new(0, -110 * hiddenFraction));
    }

    static void Slide(Element part, System.Numerics.Vector2 to)
    {
        var from = part.VisualOffset;
        part.Animate(Durations.Slide, t => part.VisualOffset = from + (to - from) * t, Ease.Out, channel: nameof(part.VisualOffset));
    }
}
