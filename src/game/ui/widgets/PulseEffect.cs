namespace Wendmoor.SimpleUI;

/// <summary>Makes elements repeatedly grow and shrink, so that the player notices them. All of them pulse in sync.</summary>
public sealed class PulseEffect : Component
{
    const float HalfPeriod = 0.8f;

    readonly List<(Element Element, float NormalZoom, float MaxZoom)> pulses = [];

    public IEnumerable<Element> Elements => pulses.Select(static pulse => pulse.Element);

    public bool IsPulsing(Element element) => pulses.Exists(pulse => pulse.Element == element);

    public void StartPulse(Element element, float maxZoom)
    {
        if (!IsPulsing(element)) pulses.Add((element, element.Zoom, maxZoom));
    }

    public void StopPulse(Element element) => StopPulse(pulse => pulse.Element == element);
    public void StopAllPulses() => StopPulse(static _ => true);

    void StopPulse(Predicate<(Element Element, float NormalZoom, float MaxZoom)> predicate)
    {
        ResetZoom(predicate);
        pulses.RemoveAll(predicate);
    }

    void ResetZoom(Predicate<(Element Element, float NormalZoom, float MaxZoom)> predicate)
    {
        foreach (var pulse in pulses.FindAll(predicate))
            if (pulse.Element.IsAlive()) pulse.Element.Zoom = pulse.NormalZoom;
    }

    protected override void OnFrame()
    {
        pulses.RemoveAll(static pulse => !pulse.Element.IsAlive());
        if (pulses.Count == 0) return;
        var progress = 1 - MathF.Abs((float)(Engine.Current.Clock.Time % (2 * HalfPeriod)) / HalfPeriod - 1);
        foreach (var (element, normalZoom, maxZoom) in pulses) element.Zoom = normalZoom * (1 + (maxZoom - 1) * progress);
    }

    // The elements return to their normal size but stay in the list, so that they continue to pulse when this component is enabled again.
    protected override void OnDisabled() => ResetZoom(static _ => true);
}

public static class PulsingElements
{
    public static void SetPulsing(this Element element, bool isPulsing, float maxZoom = 1.07f)
    {
        var pulses = element.Get<PulseEffect>();
        if (isPulsing) (pulses ?? element.Add<PulseEffect>()).StartPulse(element, maxZoom); else pulses?.StopPulse(element);
    }
}
