using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Garden;

// Determines how a patch looks and what a click on it does.
public sealed partial class PlantationPatch
{
    const float Size = 1.46f, SoilHeight = 0.2f;

    static readonly ParticleStyle dirtParticles = ParticleEffects.Dust with
    {
        Burst = 12,
        ParticlesPerSecond = 0,
        Duration = 0.1f,
        SpawnRadius = 0.5f,
        Colours = [Palette.Hex(0xA57A58), Palette.Hex(0xC9A27C), Palette.Leaf],
        IsInFront = true,
    };

    StillModel ground = null!, plant = null!, sign = null!;
    Routine? seedingRoutine;
    GroundMark? selectionFrame;

    /// <summary>A position just above the soil.</summary>
    public Vector3 Middle => Object.WorldPosition + new Vector3(0, 0.6f, 0);

    internal Vector3 SoilPosition => Object.WorldPosition + new Vector3(0, SoilHeight, 0);

    PlantationPatchHover? hover => UIController.Current is { } hub && hub.ActiveHover is PlantationPatchHover open && open.Patch == this ? open : null;

    protected override void OnCreated()
    {
        ground = Object.Add(new StillModel());
        plant = new SceneObject("plant", Object).Add(new StillModel());
        sign = new SceneObject("sign", Object).Add(new StillModel());
        RegrowthLeft = Settings.maxRegrowth;
        UpdateModels();
    }

    internal bool Contains(Vector2 point) =>
        MathF.Abs(point.X - Object.WorldPosition.X) <= Size / 2 + 0.06f && MathF.Abs(point.Y - Object.WorldPosition.Z) <= Size / 2 + 0.06f;

    void UpdateModels()
    {
        if (ground is null) return;
        ground.Shape = PatchState switch
        {
            EPatchState.disabled or EPatchState.waitingForRenew or EPatchState.renewing =>
                Plants.GetUnclearedPatch(position.x * 13 / 2 + position.y * 3),
            EPatchState.fallow or EPatchState.waitingForHelp => Plants.GetPatch(Plants.Soil.WornOut),
            _ => Plants.GetPatch(Plants.Soil.Ready),
        };
        sign.Shape = PatchState == EPatchState.waitingForHelp ? Plants.HelpSign : CanAskForHelp && !isVisited ? Plants.HelpPeg : null;
        if (seedingRoutine is not { IsRunning: true }) ShowGrowth();
        garden.UpdateGlitter();
    }

    void ShowGrowth()
    {
        if (seedingRoutine is { IsRunning: true }) return;
        plant.Shape = (PatchState, GrowingPlant) switch
        {
            (_, null) => null,
            (EPatchState.producing, var herb) => Plants.GetGrowingPlants(herb.id, Math.Clamp((float)(timeFromSeed / Math.Max(productionTime, 1)), 0, 0.99f)),
            (EPatchState.waitingForUser, var herb) => Plants.GetGrowingPlants(herb.id, 1),
            (EPatchState.fallow or EPatchState.waitingForHelp, var herb) => Plants.GetWitheredPlants(herb.id),
            _ => null,
        };
    }

    /// <summary>Shows some earth flying up and, after a moment, the seedling.</summary>
    void ShowSeeding()
    {
        seedingRoutine?.Stop();
        plant.Shape = null;
        PlayBounce();
        seedingRoutine = StartRoutine(AnimateSeeding());

        IEnumerator<float> AnimateSeeding()
        {
            yield return Routines.Seconds(0.5f);
            ShowParticleBurst(dirtParticles);
            SoundsController.Instance.PlaySeeding();
            yield return Routines.Seconds(0.7f);
            seedingRoutine = null;
            ShowGrowth();
        }
    }

    void ShowHarvest(BasePlantInfo herb, int amount)
    {
        SoundsController.Instance.PlayRustle();
        ShowParticleBurst(HarvestParticles.Get(herb.reference.id));
        if (PlantationPatchTool.GetBasketPosition is not { } basket) { PlayBounce(); return; }
        for (var i = 0; i < amount; i++)
        {
            var herbObject = new SceneObject("herb", Object) { Position = new Vector3(i * 0.3f - 0.3f, 0.2f, 0) };
            herbObject.Add(new MovingShapeModel(Plants.GetHarvestedHerb(herb.reference.id)) { BlobShadowRadius = 0.2f });
            herbObject.Add(new HarvestedHerbAnimation(basket, i * 0.06f));
        }
    }

    void ShowDigging()
    {
        ShowParticleBurst(dirtParticles);
        SoundsController.Instance.PlayShoveling();
        PlayBounce();
    }

    void ShowParticleBurst(ParticleStyle style) => new SceneObject("burst", Object) { Position = new Vector3(0, 0.3f, 0) }.Add(new Particles(style) { DestroysObject = true });

    void PlayBounce() => Bounce.Play(Object);

    /// <summary>Whether the patch has a frame around it. It has one while its panel is open.</summary>
    public bool IsSelected
    {
        get => selectionFrame is { Object.Active: true };
        set
        {
            if (value && selectionFrame is null)
            {
                selectionFrame = new SceneObject("frame", Object).Add(new GroundMark { Colour = Palette.SelectedObject, Height = SoilHeight });
                var centre = new Vector2(Object.WorldPosition.X, Object.WorldPosition.Z);
                selectionFrame.Line.AddRange([centre + new Vector2(-Size, -Size) / 2, centre + new Vector2(Size, -Size) / 2,
                    centre + new Vector2(Size, Size) / 2,
                    centre + new Vector2(-Size, Size) / 2]);
            }
            if (selectionFrame is not null) selectionFrame.Object.Active = value;
        }
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    public void HandleTap()
    {
        if (isVisited)
        {
            if (PatchState == EPatchState.waitingForHelp) HelpDone();
            return;
        }
        if (PatchState == EPatchState.disabled)
        {
            BaseGameState.Display.ShowMessage(Toast.GardenRowIsLocked);
            return;
        }
        PlayBounce();
        if (PatchState == EPatchState.waitingForRenew) StartPreparingSoil();
        ShowHover();
    }

    public void ShowHover()
    {
        if (UIController.Current is not { } hub || AreaMapController.Map is not { } map) return;
        map.ChangeOnTouchType(_ => { if (this.IsAlive()) CloseHover(); });
        hub.Hover<PlantationPatchHover>().Open(this);
    }

    public void CloseHover() => hover?.Close();
}
