using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.SimpleUI;

/// <summary>The type of a flying reward. It determines the default icon and target.</summary>
public enum GiftType
{
    Coin = 0, Diamond = 1, Exp = 2, Panacea = 3, Medicine = 4, Special = 5, Drawer = 6, Booster = 7, Case = 8, PositiveEnergy = 9,
    GlobalEventPersonal = 10, BloodTest = 11, Reputation = 12,
}

/// <summary>
/// Something on the screen to which certain types of reward fly, such as a counter. Features can register their own in the
/// <see cref="GiftSystem"/>.
/// </summary>
public interface IGiftable
{
    /// <summary>Returns the position on the canvas to which rewards fly.</summary>
    Vector2 GetPosition();
    void RunItemAddedAnimation();
}

/// <summary>
/// Shows animations for rewards and payments, such as icons that fly to their counters. The caller must also give the reward or take the payment.
/// </summary>
public sealed class GiftSystem : Component
{
    /// <summary>The amount to pass for an icon without a number.</summary>
    public const int NoNumber = int.MaxValue;

    readonly Dictionary<GiftType, IGiftable> giftables = [];

    public void RegisterTarget(GiftType type, IGiftable target) => giftables[type] = target;

    /// <summary>
    /// Returns the target on a screen that covers the usual target for this type of reward; null if no such screen is open. Set by a screen with
    /// counters of its own.
    /// </summary>
    public Func<GiftType, IGiftable?> FindTargetInFront { get; set; } = static _ => null;

    /// <summary>Shows a reward that flies from the map, usually to its counter. Does nothing if the amount is 0.</summary>
    /// <param name="picture">The name of a medicine or model to show instead of the type's icon.</param>
    /// <param name="setAsLast">Whether the reward is drawn in front of those that are already flying, instead of behind them.</param>
    /// <param name="to">The point on the map where the reward arrives; null for the usual target.</param>
    public void CreateGiftParticle(GiftType type, Vector3 worldPos, int amount, float delay, float duration, Vector3 startScale, Vector3 endScale,
        string? picture = null, Action? start = null, Action? end = null, bool setAsLast = true, Vector3? to = null)
    {
        if (amount == 0) return;
        var target = to is { } mapPosition ? () => Engine.Current.Ui.WorldToCanvas(mapPosition) : GetTargetPosition(type);
        var icon = FlyIcon(type, GetStartPosition(worldPos), target, amount, delay, duration, startScale.X, endScale.X, picture, start, end);
        if (!setAsLast) icon.SiblingIndex = 0;
    }

    /// <summary>Shows a reward that flies from the map to a point on the canvas.</summary>
    public void CreateGiftParticle(GiftType type, Vector3 worldPos, Vector2 to, int amount, float delay, float duration, Vector3 startScale,
        Vector3 endScale, string? picture = null, Action? start = null, Action? end = null)
    {
        if (amount != 0)
            FlyIcon(type, GetStartPosition(worldPos), () => to, amount, delay, duration, startScale.X, endScale.X, picture, start, end);
    }

    /// <summary>Returns where a flight begins. Rewards from the map of the maternity ward start in the middle of the view.</summary>
    static Func<Vector2> GetStartPosition(Vector3 worldPos) => UIController.Current is null or HospitalUIController
        ? () => Engine.Current.Ui.WorldToCanvas(worldPos) : static () => Engine.Current.Ui.CanvasSize / 2;

    /// <summary>Shows a reward that flies from a point on the canvas to the target for its type.</summary>
    public void CreateGiftParticleUI(GiftType type, Vector2 from, int amount, float delay, float duration, Vector3 startScale, Vector3 endScale,
        string? picture = null, Action? start = null, Action? end = null) =>
        FlyIcon(type, () => from, GetTargetPosition(type), amount, delay, duration, startScale.X, endScale.X, picture, start, end);

    /// <summary>Shows a reward that flies from one point on the canvas to another.</summary>
    public void CreateItemMoveParticle(GiftType type, Vector2 from, Vector2 to, int amount, float delay, Vector3 startScale, Vector3 endScale,
        string? picture = null, Action? start = null, Action? end = null) =>
        FlyIcon(type, () => from, () => to, amount < 1 ? NoNumber : amount, delay, 1.75f, startScale.X, endScale.X, picture, start, end);

    // Where rewards arrive ------------------------------------------------------------------------------------------------

    IGiftable? FindGiftable(GiftType type) => FindTargetInFront(type) is { } inFront ? inFront
        : giftables.TryGetValue(type, out var giftable) ? giftable : UIController.Current is not { } hub ? null : type switch
        {
            GiftType.Coin => GetCounterOrHomeButton(hub.coinCounter),
            GiftType.Diamond => GetCounterOrHomeButton(hub.diamondCounter),
            GiftType.PositiveEnergy => GetCounterOrHomeButton(hub.energyCounter),
            GiftType.Exp => GetCounterOrHomeButton(hub.MainScreen.LevelBar),
            GiftType.Panacea or GiftType.Medicine or GiftType.Special => hub.storageCounter,
            _ => null,
        };

    /// <summary>The button that takes the player home from a visit.</summary>
    public IGiftable? HomeButton { get; set; }

    /// <summary>Returns the counter or, if it is hidden during a visit, the button that leads home.</summary>
    IGiftable GetCounterOrHomeButton<T>(T counter) where T : Element, IGiftable => counter.Active || HomeButton is not { } home ? counter : home;

    Func<Vector2> GetTargetPosition(GiftType type) => () => FindGiftable(type)?.GetPosition()
        ?? Engine.Current.Ui.CanvasSize * (type is GiftType.Drawer or GiftType.Booster ? new Vector2(0.07f, 0.93f) : new Vector2(0.5f));

    const float MaxFlightSeconds = 4;

    int flyingCount;
    double flyingSince;

    /// <summary>
    /// Whether any rewards are still flying to their counters. Before covering the screen, callers can wait until this is false. After a few
    /// seconds, it becomes false even if new rewards keep coming.
    /// </summary>
    public bool IsAnyFlying => flyingCount > 0 && Engine.Current.Clock.RealTime < flyingSince + MaxFlightSeconds;

    // The flight ----------------------------------------------------------------------------------------------------------

    Element FlyIcon(GiftType type, Func<Vector2> start, Func<Vector2> target, int amount, float delay, float seconds, float startScale, float endScale,
        string? picture, Action? onStart, Action? onEnd)
    {
        if (type == GiftType.Special) seconds *= 1.5f;
        if (flyingCount++ == 0) flyingSince = Engine.Current.Clock.RealTime;
        var icon = new Element("Gift", Engine.Current.Ui.Toasts) { Alpha = 0 }.Centre(Anchor.TopLeft, 64, 64);
        if (type == GiftType.Special) new Icon("Glow", icon, Icons.GoldStar) { Alpha = 0.5f }.Fill(-18);
        if (picture is null || MedicineIcons.FindByName(picture) is not null)
            new Icon("Icon", icon, MedicineIcons.FindByName(picture) ?? GetIcon(type)) { HasWhiteRim = true }.Fill();
        else new Picture("Icon", icon, picture).Fill();
        if (amount != NoNumber)
            new Label("Amount", icon, Theme.Outlined(24, Theme.Blue.Outline)) { Text = $"+{Texts.FormatNumber(amount)}" }.Centre(Anchor.Bottom, 120, 30, y: 6);
        var baseScale = type == GiftType.Panacea ? 0.8f : 1;
        var curve = GetRandomCurve(type);
        Vector2? from = null;
        Vector2 GetPoint(float t)
        {
            var a = from ??= start();
            var b = target();
            // The control point of the curve is kept on the screen, so that the icon doesn't leave the screen on its way.
            var middle = Vector2.Clamp((a + b) / 2 + new Vector2(b.Y - a.Y, a.X - b.X) * (0.25f * curve), Vector2.Zero, Engine.Current.Ui.CanvasSize);
            return Vector2.Lerp(Vector2.Lerp(a, middle, t), Vector2.Lerp(middle, b, t), t);
        }
        if (amount != NoNumber && type is GiftType.Coin or GiftType.Diamond or GiftType.Exp or GiftType.Special)
        {
            // Special items glow, so their icons are further apart. Otherwise, the glow would hide the icons next to it.
            var art = MedicineIcons.FindByName(picture) ?? GetIcon(type);
            var interval = type == GiftType.Special ? 0.16f : 0.05f;
            for (var i = Math.Min(amount - 1, MaxExtraIcons); i > 0; i--) AddExtraIcon(art, GetPoint, delay + i * interval, seconds);
        }
        icon.MoveAfterSiblings();
        icon.Animate(seconds, progress =>
        {
            if (progress <= 0) return;
            var t = Ease.InOut(progress);
            icon.Offset = GetPoint(t);
            // Don't fade the icon out completely before it reaches the counter.
            icon.Alpha = MathF.Min(MathF.Min(1, progress * seconds / 0.25f), 1 - (progress - 0.85f) / 0.65f);
            // Special items are largest in the middle of their flight.
            var extraScale = type != GiftType.Special ? 1 : t < 0.5f ? 2 * t + 1 : 3 - 2 * t;
            icon.Zoom = float.Lerp(startScale, endScale, t) * baseScale * extraScale;
        }, delay: delay);
        // The callbacks must run even if the icon isn't drawn, so they don't depend on its animation.
        if (delay > 0) Routines.RunAfter(delay, () => onStart?.Invoke()); else onStart?.Invoke();
        Routines.RunAfter(delay + seconds, () =>
        {
            flyingCount--;
            icon.Destroy();
            // Callers update the amount on the screen in this callback, so it must run even if the counter's animation fails.
            try { FindGiftable(type)?.RunItemAddedAnimation(); }
            finally { onEnd?.Invoke(); }
        });
        return icon;
    }

    const int MaxExtraIcons = 4;

    /// <summary>Adds a smaller icon that follows the first one, to show that the reward consists of several units, such as coins.</summary>
    static void AddExtraIcon(IconArt art, Func<float, Vector2> getPoint, float delay, float seconds)
    {
        var layer = Engine.Current.Ui.Toasts;
        var random = Engine.Current.VisualRandom;
        var icon = new Icon("Companion", layer, art) { Alpha = 0 }.Centre(Anchor.TopLeft, 38, 38);
        var offset = new Vector2(random.Between(-34, 34), random.Between(-34, 34));
        icon.Animate(seconds, progress =>
        {
            if (progress <= 0) return;
            icon.Offset = getPoint(Ease.InOut(progress)) + offset * MathF.Sin(progress * MathF.PI);
            icon.Alpha = MathF.Min(MathF.Min(1, progress * seconds / 0.25f), (1 - progress) * 8);
        }, delay: delay).Finished = icon.Destroy;
    }

    /// <summary>Returns a random value that determines how far a flight curves to the left, or to the right if negative.</summary>
    static float GetRandomCurve(GiftType type)
    {
        var (min, max) = VisitingController.Visiting ? (-1.5f, 0f) : type switch
        {
            GiftType.Coin or GiftType.Diamond or GiftType.Drawer => (-2, 2),
            GiftType.Exp => (1, 4),
            GiftType.Panacea or GiftType.Medicine or GiftType.Reputation => (-3, 0),
            _ => (0f, 0f),
        };
        return Engine.Current.VisualRandom.Between(min, max);
    }

    static IconArt GetIcon(GiftType type) => type switch
    {
        GiftType.Coin => Icons.Coin,
        GiftType.Diamond => Icons.Diamond,
        GiftType.Exp => Icons.Star,
        GiftType.PositiveEnergy => Icons.Energy,
        GiftType.Panacea => Icons.Bottle(Fill.Gradient(0xFFC1E0, 0xF0718F)),
        GiftType.Medicine => Icons.Bottle(Fill.Gradient(0xA6EC62, 0x4FBF3B)),
        GiftType.BloodTest => MaternityIcons.TestResult,
        GiftType.Special => Icons.Hammer,
        GiftType.Reputation => Icons.Medal(Fill.Gradient(0xFFE773, 0xFFB21E)),
        _ => Icons.Gift,
    };

    // Marks ---------------------------------------------------------------------------------------------------------------

    /// <summary>The distance by which a mark such as "-3" moves down if its position is on the canvas rather than on the map.</summary>
    const float MarkDistance = 125;

    /// <summary>Shows "-amount" where something was spent.</summary>
    /// <param name="pos">A position on the map or on the canvas.</param>
    public void CreateItemUsed(Vector3 pos, int amount, float delay, IconArt icon, bool isWorldSpace = true)
    {
        if (amount < 1)
        {
            Log.Warning("CreateItemUsed amount is <= 0. Returning, we dont want to show -0 something");
            return;
        }
        var ui = Engine.Current.Ui;
        // The mark is no wider than a laboratory table, so that the marks of neighbouring tables don't overlap.
        var mark = new Element("Spent", ui.WorldLayer) { Alpha = 0 }.Centre(Anchor.TopLeft, 40, 40);
        new Icon("Icon", mark, icon) { HasWhiteRim = true }.Fill();
        if (amount != NoNumber)
            new Label("Amount", mark, Theme.Outlined(24, Theme.Red.Outline)) { Text = $"-{Texts.FormatNumber(amount)}" }.Centre(Anchor.Bottom, 120, 30, y: 14);
        // The mark moves down to the place where something was spent.
        mark.Animate(seconds: 1.25f, t =>
        {
            var remaining = 1 - Ease.Out(t);
            mark.Offset = isWorldSpace ? ui.WorldToCanvas(pos + new Vector3(remaining, 0, remaining)) : new Vector2(pos.X, pos.Y - MarkDistance * remaining);
            mark.Zoom = 0.75f + 0.25f * remaining;
            mark.Alpha = 1 - t;
        }, delay: delay);
        mark.DestroyAfter(delay + 1.3f);
    }

    /// <summary>Shows a small burst of stars or hearts.</summary>
    public void SpawnPickUpParticle(Vector3 pos, bool newCurePatient)
    {
        var burst = new SceneObject("pick-up", Object) { WorldPosition = pos };
        burst.Add(new Particles(newCurePatient ? Hearts : Stars) { DestroysObject = true });
    }

    static readonly ParticleStyle
        Stars = new()
        {
            Shape = ParticleShape.Star, Burst = 12, Lifetime = new(0.4f, 0.8f), Speed = new(1, 2.4f), Spread = 0.7f, Gravity = 3,
            Colours = [Palette.Gold, Palette.GoldLight, Palette.White], IsInFront = true
        },
        Hearts = Stars with { Shape = ParticleShape.Heart, Burst = 9, Gravity = -0.5f, Colours = [Palette.Pink, Palette.Coral] };
}
