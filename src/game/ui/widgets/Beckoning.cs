using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>Lets an element grow and shrink for as long as it should be noticed: <c>button.Beckon(isFree)</c></summary>
public sealed class Beckoning : Component
{
    const float Seconds = 1.6f, Most = 0.07f;

    protected override void OnFrame() =>
        ((Element)Object).Zoom = 1 + Most * (0.5f - 0.5f * MathF.Cos(Engine.Current.Clock.Time % Seconds / Seconds * MathF.Tau));

    protected override void OnDestroyed() => ((Element)Object).Zoom = 1;
}

public static class BeckoningElements
{
    public static void Beckon(this Element element, bool isWanted = true)
    {
        var now = element.Get<Beckoning>();
        if (isWanted && now is null) element.Add<Beckoning>(); else if (!isWanted) now?.Destroy();
    }
}
