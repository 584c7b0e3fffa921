using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Lab;

// What a probe table looks like, and what happens when the player taps it.
public sealed partial class ProbeTable
{
    /// <summary>The number of steps in which the tubes visibly fill up. They are redrawn at each step.</summary>
    const int FillSteps = 5;

    const float TableTop = 0.46f;

    static readonly PerRun<Dictionary<(MedicineRef, int), StillShape>> brewShapes = new(() => []);

    internal static readonly IconArt PanaceaIcon = Icons.Bottle(Wendmoor.Platform.Ui.Fill.Gradient(0xFFC1E0, 0xF0718F));

    SceneObject? tubes, bubbles;
    (MedicineRef?, int, Rotation) shownState;

    Vector3 Middle => new(position.x, 0.8f, position.y);

    public override void AddToMap()
    {
        base.AddToMap();
        ShowElixir();
        if (TutorialStatus.Progress.CurrentStepTag == StepTag.new_probe_tables)
            NotificationCenter.Instance.ObjectExistOnLevel.Invoke(new ObjectExistOnLevelEventArgs());
    }

    void ShowElixir()
    {
        if (GetObj() is not { } table || Controller is null) return;
        if (!tubes.IsAlive() || tubes.Parent != table)
        {
            tubes?.Destroy();
            tubes = new SceneObject("Tubes", table);
            shownState = default;
        }
        var step = ProductionTime <= 0 || IsReadyToCollect() ? FillSteps
            : Math.Min((int)((1 - ProductionTimeLeft / ProductionTime) * FillSteps), FillSteps - 1);
        if (shownState == (producedElixir, step, actualRotation)) return;
        shownState = (producedElixir, step, actualRotation);
        tubes.Get<StillModel>()?.Destroy();
        if (producedElixir is { } elixir) tubes.Add(new StillModel(GetBrewShape(elixir, step), (int)actualRotation));
        ShowBubbles(IsReadyToCollect());
    }

    static StillShape GetBrewShape(MedicineRef elixir, int step) => brewShapes.Value.TryGetValue((elixir, step), out var cached) ? cached
        : brewShapes.Value[(elixir, step)] =
        StillShape.Build(m => m.Add(StorageModels.ElixirInTubes(GetColour(elixir), (float)step / FillSteps), Matrix4x4.Identity));

    static Colour GetColour(MedicineRef elixir) => MedicineIcons.GetColour(elixir.type.ToString(), elixir.id);

    void ShowBubbles(bool isReady)
    {
        bubbles?.Destroy();
        bubbles = null;
        if (!isReady || producedElixir is not { } elixir) return;
        var colour = GetColour(elixir);
        bubbles = new SceneObject("Bubbles", tubes) { Position = new Vector3(0, 0.95f, 0) };
        bubbles.Add(new Particles(new ParticleStyle
        {
            ParticlesPerSecond = 5, Shape = ParticleShape.Bubble, Lifetime = new(0.9f, 1.6f), Speed = new(0.25f, 0.55f),
            Spread = 0.3f, SpawnRadius = 0.28f, Size = new(0.10f, 0.22f), EndSizeFactor = 1.3f,
            Colours = [colour, Palette.Lighten(colour), Palette.White], IsInFront = true,
        }));
    }

    void ShowSplash(MedicineRef elixir)
    {
        var colour = GetColour(elixir);
        new SceneObject("splash", map.Object) { Position = Middle }.Add(new Particles(new ParticleStyle
        {
            Burst = 14, Shape = ParticleShape.Bubble, Lifetime = new(0.35f, 0.8f), Speed = new(1.2f, 2.6f),
            Spread = 0.8f, SpawnRadius = 0.2f, Gravity = 5, Size = new(0.07f, 0.17f),
            Colours = [colour, Palette.Lighten(colour), Palette.White], IsInFront = true,
        })
        { DestroysObject = true });
    }

    protected override void PlayTapAnimation(SceneObject modelObject) => Bounce.Play(modelObject, isScale: false, seconds: 0.1f);

    void PlayBounce()
    {
        if (GetObj() is { } table) PlayTapAnimation(table);
    }

    // The tap -------------------------------------------------------------------------------------------------------------

    public override void OnClickWorking()
    {
        if (UIController.Current is not { IsDrawerOpen: false }) return;
        if (TutorialStatus.Progress.CurrentStepTag != StepTag.elixir_collect_text && TutorialStatus.Progress.IsBefore(StepTag.elixir_seed_text_after)) return;
        SoundsController.Instance.PlayProbeTableSelect();
        base.OnClickWorking();
        ShowHover();
    }

    public void SelectForSpeedUp()
    {
        OnClickWorking();
        PlayBounce();
    }

    public override bool CanQueueMore => ReadyToFill();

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
