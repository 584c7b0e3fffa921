namespace Wendmoor.SimpleUI;

/// <summary>Makes elements repeatedly grow and shrink, so that the player notices them. All of them pulse in sync.</summary>
public sealed class PulseEffect : Component
{
    const float HalfPeriod = 0.8f;

    readonly List<(Element Element, float Calm, float Most)> all = [];

    public IEnumerable<Element> Elements => all.Select(static pulse => pulse.Element);

    public bool Has(Element element) => all.Exists(pulse => pulse.Element == element);

    /// <summary>Makes an element pulse, unless it is already pulsing.</summary>
    public void Begin(Element element, float maxZoom)
    {
        if (!Has(element)) all.Add((element, element.Zoom, maxZoom));
    }

    public void End(Element element) => End(pulse => pulse.Element == element);
    public void EndAll() => End(static _ => true);

    void End(Predicate<(Element Element, float Calm, float Most)> which)
    {
        ResetZoom(which);
        all.RemoveAll(which);
    }

    void ResetZoom(Predicate<(Element Element, float Calm, float Most)> which)
    {
        foreach (var pulse in all.FindAll(which))
            if (pulse.Element.IsAlive()) pulse.Element.Zoom = pulse.Calm;
    }

    protected override void OnFrame()
    {
        all.RemoveAll(static pulse => !pulse.Element.IsAlive());
        if (all.Count == 0) return;
        var share = 1 - MathF.Abs((float)(Engine.Current.Clock.Time % (2 * HalfPeriod)) / HalfPeriod - 1);
        foreach (var (element, rest, maxZoom) in all) element.Zoom = rest * (1 + (maxZoom - 1) * share);
    }

    // The elements return to their normal size but stay in the list, so that they continue to pulse when this component is enabled again.
    protected override void OnDisabled() => ResetZoom(static _ => true);
}

public static class PulsingElements
{
    /// <summary>Makes an element pulse if isPulsing is true, and stops it otherwise: <c>button.SetPulsing(isFree)</c></summary>
    public static void SetPulsing(this Element element, bool isPulsing, float maxZoom = 1.07f)
    {
        var pulses = element.Get<PulseEffect>();
        if (isPulsing) (pulses ?? element.Add<PulseEffect>()).Begin(element, maxZoom); else pulses?.End(element);
    }
}
