namespace Wendmoor.TutorialSystem;

/// <summary>Covers the whole screen and takes every tap, so that the player doesn't have to aim.</summary>
sealed class TapSheet : Panel
{
    public TapSheet(string name, SceneObject layer, Action tapped, PanelStyle? style = null) : base(name, layer, style ?? new PanelStyle(Colour.Clear, 0))
    {
        this.tapped = tapped;
        this.Fill();
    }

    readonly Action tapped;

    /// <summary>An element that is shown as soon as a tap counts.</summary>
    public Element? Hint { get; set; }

    protected override bool TakesPointer => true;
    protected override void OnClicked() => tapped();

    /// <summary>Stops taking taps, and disappears a moment later.</summary>
    public void FadeAway()
    {
        BlocksPointer = IsInteractive = false;
        this.Animate(Pace.PopupOut, t =>
        {
            Alpha = 1 - t;
            if (t >= 1) Destroy();
        }, channel: nameof(Alpha));
    }
}
