using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Lab;

// What a probe table looks like, and what happens when the player taps it.
public sealed partial class ProbeTable
{
    /// <summary>The number of steps in which the tubes visibly fill up. They are redrawn at each step.</summary>
    const int Steps = 5;

    const float TableTop = 0.46f;

    static readonly PerRun<Dictionary<(MedicineRef, int), StillShape>> brews = new(() => []);

    internal static readonly IconArt Panacea = Icons.Bottle(Wendmoor.Platform.Ui.Fill.Of(0xFFC1E0, 0xF0718F));

    SceneObject? tubes, bubble;
    (MedicineRef?, int, Rotation) shown;

    Vector3 Middle => new(position.x, 0.8f, position.y);

    public override void AddToMap()
    {
        base.AddToMap();
        ShowElixir();
        if (Guides.Chain.CurrentStepTag == StepTag.new_probe_tables)
            NotificationCenter.Instance.ObjectExistOnLevel.Invoke(new ObjectExistOnLevelEventArgs());
    }

    void ShowElixir()
    {
        if (GetObj() is not { } table || Controller is null) return;
        if (!tubes.IsAlive() || tubes.Parent != table)
        {
            tubes?.Destroy();
            tubes = new SceneObject("Tubes", table);
            shown = default;
        }
        var step = ProductionTime <= 0 || IsReadyToCollect() ? Steps : Math.Min((int)((1 - ProductionTimeLeft / ProductionTime) * Steps), Steps - 1);
        if (shown == (producedElixir, step, actualRotation)) return;
        shown = (producedElixir, step, actualRotation);
        tubes.Get<StillModel>()?.Destroy();
        if (producedElixir is { } elixir) tubes.Add(new StillModel(BrewOf(elixir, step), (int)actualRotation));
        ShowBubbles(IsReadyToCollect());
    }

    static StillShape BrewOf(MedicineRef elixir, int step) => brews.Value.TryGetValue((elixir, step), out var known) ? known
        : brews.Value[(elixir, step)] = StillShape.Of(m => m.Add(Stores.Brew(ColourOf(elixir), (float)step / Steps), Matrix4x4.Identity));

    static Colour ColourOf(MedicineRef elixir) => MedicineIcons.ColourOf(elixir.type.ToString(), elixir.id);

    void ShowBubbles(bool isReady)
    {
        bubble?.Destroy();
        bubble = null;
        if (!isReady || producedElixir is not { } elixir) return;
        var colour = ColourOf(elixir);
        bubble = new SceneObject("Bubbles", tubes) { Position = new Vector3(0, 0.95f, 0) };
        bubble.Add(new Particles(new ParticleLook
        {
            Rate = 5, Shape = ParticleShape.Bubble, Life = new(0.9f, 1.6f), Speed = new(0.25f, 0.55f),
            Spread = 0.3f, Reach = 0.28f, Size = new(0.10f, 0.22f), Growth = 1.3f,
            Colours = [colour, Palette.Pale(colour), Palette.White], InFront = true,
        }));
    }

    /// <summary>Shows a splash when the elixir is collected.</summary>
    void Splash(MedicineRef elixir)
    {
        var colour = ColourOf(elixir);
        new SceneObject("splash", map.Object) { Position = Middle }.Add(new Particles(new ParticleLook
        {
            Burst = 14, Shape = ParticleShape.Bubble, Life = new(0.35f, 0.8f), Speed = new(1.2f, 2.6f),
            Spread = 0.8f, Reach = 0.2f, Gravity = 5, Size = new(0.07f, 0.17f),
            Colours = [colour, Palette.Pale(colour), Palette.White], InFront = true,
        })
        { EndsObject = true });
    }

    protected override void Jump(SceneObject shown) => Bounce.Play(shown, isScale: false, seconds: 0.1f);

    void Jump()
    {
        if (GetObj() is { } table) Jump(table);
    }

    // The tap -------------------------------------------------------------------------------------------------------------

    public override void OnClickWorking()
    {
        if (UIController.Current is not { IsDrawerOpen: false }) return;
        if (Guides.Chain.CurrentStepTag != StepTag.elixir_collect_text && Guides.Chain.IsBefore(StepTag.elixir_seed_text_after)) return;
        SoundsController.Instance.PlayProbeTableSelect();
        base.OnClickWorking();
        ShowHover();
    }

    public void SelectForSpeedUp()
    {
        OnClickWorking();
        Jump();
    }

    public override bool HasTimeForMore => ReadyToFill();

    public override void ShowPanel()
    {
        if (state == State.working) ShowHover(); else base.ShowPanel();
    }

    public void ShowHover()
    {
        map.ChangeOnTouchType(_ => { if (this.IsAlive()) CloseHover(); });
        var opened = ProbeTableHover.Open(this);
        // The outline is drawn at the height of the tabletop. On the floor, it would seem to surround the table in front.
        border!.Height = TableTop;
        opened.MoveCameraToShow();
    }

    public void CloseHover() => hover?.Close();
}
