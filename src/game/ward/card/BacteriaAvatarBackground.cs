namespace Wendmoor.Wards;

/// <summary>The light behind somebody's face: steady when they carry germs, and pulsing when they are about to catch them.</summary>
sealed class BacteriaAvatarBackground : Panel
{
    static readonly PanelStyle light = new(Fill.Of(0xC6F27A, 0x7CC532), 14);

    float pulsesAgainAt;

    public BacteriaAvatarBackground(SceneObject parent) : base("Germs", parent, light) => BlocksPointer = false;

    /// <param name="frequency">Pulses a second; 0 for a steady light.</param>
    public void SetBlinking(bool isActive, float frequency)
    {
        Active = isActive;
        if (!isActive) return;
        if (frequency <= 0) Alpha = 1;
        else if (Engine.Current.Clock.RealTime is var now && now >= pulsesAgainAt)
        {
            pulsesAgainAt = now + 1 / frequency;
            this.Animate(1 / frequency, t => Alpha = 0.25f + 0.75f * (1 - MathF.Abs(2 * t - 1)), channel: nameof(Alpha));
        }
    }
}
