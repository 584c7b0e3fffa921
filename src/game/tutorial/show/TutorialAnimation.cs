using System.Numerics;
using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>A small panel that shows how something is done. A hand repeats the movement until the panel is closed.</summary>
public sealed class TutorialAnimation : Component
{
    const float Width = 420, Height = 300, CloseButtonDelay = 4, CycleSeconds = 2.6f;

    /// <summary>
    /// For each animation, the key of its title and up to three pictures: the place that an object is taken from, the object itself, and the
    /// place that it is moved to.
    /// </summary>
    static readonly Dictionary<TutorialAnimationClips, (string Title, string From, string Taken, string To)> clips = new()
    {
        [TutorialAnimationClips.BuildDoctor] = ("BUILD_DOCTOR_TITLE", "", "BlueDoc", ""),
        [TutorialAnimationClips.ProbeTableCollect] = ("PROBE_TABLE_COLLECT_TITLE", "ProbTab", "BaseElixir(1)", ""),
        [TutorialAnimationClips.ProbeTableSeed] = ("PROBE_TABLE_SEED_TITLE", "", "BaseElixir(1)", "ProbTab"),
        [TutorialAnimationClips.DeliverElixirToDoctor] = ("DELIVER_ELIXIR_TO_DOCTOR_TITLE", "", "BaseElixir(1)", "BlueDoc"),
        [TutorialAnimationClips.ProduceCures] = ("PRODUCE_CURES_TITLE", "", "BaseElixir(1)", "SyrupLab"),
        [TutorialAnimationClips.MoveAndRotateObjects] = ("MOVE_AND_ROTATE_OBJECT_TITLE", "", "BlueDoc", ""),
    };

    Panel? panel;
    Label TitleText = null!;
    Button CloseButton = null!;
    Routine? closeButtonRoutine;

    public bool IsActive { get; private set; }

    /// <summary>The area of the panel; null if it isn't shown.</summary>
    internal Rect? Area => panel is { IsDestroyed: false } shown ? shown.Area : null;

    public void ShowAnimation(TutorialAnimationClips clip)
    {
        panel?.Destroy();
        closeButtonRoutine?.Stop();
        if (!clips.TryGetValue(clip, out var shown))
        {
            Log.Error("This animation clip case does not exist. Please add it.");
            return;
        }
        IsActive = true;
        var newPanel = panel = new Panel("How to", Engine.Current.Ui.Toasts, Theme.Frame) { BlocksPointer = false }
            .Pin(Anchor.TopRight, Width, Height, -Theme.Margin, 150);
        var sheet = new Panel("Sheet", newPanel, Theme.PictureWell with { Radius = 20 }) { BlocksPointer = false }.Fill(10, 54, 10, 10);
        TitleText = new Label("Title", newPanel, Theme.Outlined(22, Theme.Blue.Outline)).FillWidthAtTop(50, 4, 50);
        SetTitle("TUTORIAL/" + shown.Title);
        CloseButton = new Button("Close", newPanel, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Active = false, Clicked = HideAnimation }
            .Centre(Anchor.TopRight, 44, 44, -8, 8);
        new Demonstration(sheet, shown.From, shown.Taken, shown.To).Fill(6);
        newPanel.Animate(Durations.PopupIn, t => (newPanel.Zoom, newPanel.Alpha) = (0.6f + 0.4f * t, Math.Clamp(t * 2, 0, 1)), Ease.OutBack,
            channel: nameof(newPanel.Zoom));
        closeButtonRoutine = StartRoutine(ShowCloseButtonLater());
    }

    IEnumerator<float> ShowCloseButtonLater()
    {
        yield return Routines.Seconds(CloseButtonDelay);
        CloseButton.Active = true;
    }

    public void SetTitle(string title) => TitleText.WithTextKey(title);

    public void HideAnimation()
    {
        IsActive = false;
        closeButtonRoutine?.Stop();
        panel?.Destroy();
    }

    protected override void OnDestroyed() => panel?.Destroy();

    /// <summary>Shows a hand that moves something from left to right.</summary>
    sealed class Demonstration : Element
    {
        const float PictureSize = 128, SmallPictureSize = 74;

        readonly Picture taken;
        readonly PaintedElement hand;
        readonly double startTime = Engine.Current.Clock.RealTime;

        public Demonstration(SceneObject parent, string from, string taken, string to) : base("Demonstration", parent)
        {
            ClipsChildren = true;
            // Without a floor, the objects would seem to float.
            new Picture("Floor", this, "Floor(free)").Centre(Anchor.Middle, Width, Width);
            foreach (var (model, x) in new[] { (from, -100f), (to, 100f) })
                if (model.Length > 0) new Picture(model, this, model).Centre(Anchor.Middle, PictureSize, PictureSize, x, 6);
            var size = from.Length + to.Length == 0 ? PictureSize : SmallPictureSize;
            this.taken = new Picture("Taken", this, taken).Centre(Anchor.Middle, size, size);
            hand = new PaintedElement("Hand", this, static (painter, room) => PointingHand.PaintGlove(painter, room / 2, zoom: 1)).Centre(Anchor.Middle, 92, 92);
            Add(new Motion());
        }

        void UpdateAnimation()
        {
            var t = (float)((Engine.Current.Clock.RealTime - startTime) % CycleSeconds / CycleSeconds);
            var progress = Ease.InOut(Math.Clamp((t - 0.2f) / 0.45f, 0, 1));
            var position = new Vector2(float.Lerp(-100, 100, progress), -MathF.Sin(progress * MathF.PI) * 36);
            taken.Offset = position;
            hand.Offset = position + new Vector2(0, t < 0.2f ? 30 * (1 - t / 0.2f) : t > 0.72f ? 60 * MathF.Min(1, (t - 0.72f) * 6) : 0);
            taken.Zoom = t is > 0.65f and < 0.8f ? 1 + 0.15f * MathF.Sin((t - 0.65f) / 0.15f * MathF.PI) : 1;
            taken.Alpha = Math.Clamp((1 - t) * 12, 0, 1);
            hand.Alpha = Math.Clamp(MathF.Min(t * 12, (1 - t) * 12), 0, 1);
        }

        sealed class Motion : Component
        {
            protected override void OnFrame() => ((Demonstration)Object).UpdateAnimation();
        }
    }
}
