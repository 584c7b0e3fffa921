namespace Wendmoor.SimpleUI;

/// <summary>Makes elements repeatedly grow and shrink, so that the player notices them. All of them pulse in sync.</summary>
public sealed class Pulses : Component
{
    const float Half = 0.8f;

    readonly List<(Element Element, float Calm, float Most)> all = [];

    public IEnumerable<Element> Elements => all.Select(static pulse => pulse.Element);

    public bool Has(Element element) => all.Exists(pulse => pulse.Element == element);

    /// <summary>Makes an element pulse, unless it is already pulsing.</summary>
    public void Begin(Element element, float most)
    {
        if (!Has(element)) all.Add((element, element.Zoom, most));
    }

    public void End(Element element) => End(pulse => pulse.Element == element);
    public void EndAll() => End(static _ => true);

    void End(Predicate<(Element Element, float Calm, float Most)> which)
    {
        Calm(which);
        all.RemoveAll(which);
    }

    void Calm(Predicate<(Element Element, float Calm, float Most)> which)
    {
        foreach (var pulse in all.FindAll(which))
            if (pulse.Element.IsAlive()) pulse.Element.Zoom = pulse.Calm;
    }

    protected override void OnFrame()
    {
        all.RemoveAll(static pulse => !pulse.Element.IsAlive());
        if (all.Count == 0) return;
        var share = 1 - MathF.Abs((float)(Engine.Current.Clock.Time % (2 * Half)) / Half - 1);
        foreach (var (element, rest, most) in all) element.Zoom = rest * (1 + (most - 1) * share);
    }

    // The elements return to their normal size but stay in the list, so that they continue to pulse when this component is enabled again.
    protected override void OnDisabled() => Calm(static _ => true);
}

public static class PulsingElements
{
    /// <summary>Makes an element pulse if isWanted is true, and stops it otherwise: <c>button.Beckon(isFree)</c></summary>
    public static void Beckon(this Element element, bool isWanted, float most = 1.07f)
    {
        var pulses = element.Get<Pulses>();
        if (isWanted) (pulses ?? element.Add<Pulses>()).Begin(element, most); else pulses?.End(element);
    }
}
