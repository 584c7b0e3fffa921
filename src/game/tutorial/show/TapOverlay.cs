namespace Wendmoor.TutorialSystem;

/// <summary>A panel that covers the whole screen, so that the player can click anywhere.</summary>
sealed class TapOverlay : Panel
{
    public TapOverlay(string name, SceneObject layer, Action onTapped, PanelStyle? style = null)
        : base(name, layer, style ?? new PanelStyle(Colour.Clear, Radius: 0))
    {
        this.onTapped = onTapped;
        this.Fill();
    }

    readonly Action onTapped;

    /// <summary>An element that is shown once the player can click to continue.</summary>
    public Element? Hint { get; set; }

    protected override bool TakesPointer => true;
    protected override void OnClicked() => onTapped();

    /// <summary>Stops receiving clicks, and fades out.</summary>
    public void FadeAway()
    {
        BlocksPointer = IsInteractive = false;
        this.Animate(Durations.PopupOut, t =>
        {
            Alpha = 1 - t;
            if (t >= 1) Destroy();
        }, channel: nameof(Alpha));
    }
}
