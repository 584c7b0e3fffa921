using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Garden;

// Creates the ground and the gardener, and makes ripe plants glitter.
public sealed partial class Plantation
{
    static readonly PerRun<Dictionary<int, StillShape>> groundShapes = new(static () => []);

    SceneObject? gardener;
    Glitter? glitter;

    void UpdateAppearance()
    {
        if (Get<StillModel>() is not { } ground) return;
        if (!groundShapes.Value.TryGetValue(PlantationLevel, out var shape))
            groundShapes.Value[PlantationLevel] = shape = IsOpened ? HerbGarden.BuildWithoutBeds(Width, Depth, PlantationLevel)
                : SiteModels.Orchard(Width, Depth);
        ground.Shape = shape;
        foreach (var patch in rows.SelectMany(static row => row)) patch.Object.Active = IsOpened;
        if (!IsOpened || gardener is not null) return;
        // Prepare the models of the herbs in advance. Otherwise, this would happen when a herb is first shown.
        _ = Background.Run(Plants.PrepareModels);
        // Also create the rows that aren't open yet. They look overgrown.
        CreateRows(Settings.unlockLevels.Length);
        gardener = new SceneObject("gardener", Object) { Position = new Vector3(-7.1f, 0, -1.1f) };
        var person = gardener.Add(new Person { Look = Gardener });
        person.Play("STAND_IDLE");
        person.FaceScreenDirection(-1, -1);
        glitter = new SceneObject("ripe", Object).Add(new Glitter());
        UpdateGlitter();
        new SceneObject("hearts", Object) { Position = new Vector3(0, 0.6f, 0) }.Add(new ValentineHearts(Hearts));
    }

    static readonly ParticleStyle Hearts = new()
    {
        Shape = ParticleShape.Heart, ParticlesPerSecond = 5, Lifetime = new(3f, 5f), Speed = new(0.15f, 0.4f), Spread = 0.4f, SpawnRadius = 6,
        Size = new(0.16f, 0.34f),
        EndSizeFactor = 1.2f,
        Colours = [Palette.Pink, Palette.Coral, Palette.White], IsInFront = true,
    };

    const int Width = 16, Depth = 12;

    static readonly PersonLook Gardener = Wardrobe.GetLook(PersonGroup.Patient, race: 0, gender: 0, head: 1, body: 1, legs: 1) with
    {
        Head = new HeadLook(Hair.SunHat, Palette.Sun, FaceWear.Moustache, Palette.Coral),
        Body = new BodyLook(Outfit.Dungarees, Palette.Green, Palette.Cream),
    };

    internal void UpdateGlitter()
    {
        if (glitter is null) return;
        glitter.Positions.Clear();
        glitter.Positions.AddRange(OpenPatches.Where(static patch => patch.PatchState == EPatchState.waitingForUser).Select(static patch => patch.Middle));
        glitter.Object.Active = glitter.Positions.Count > 0;
    }

    readonly Remarks remarks = new();

    void LetGardenerSpeak(string keyPrefix, int textCount) => remarks.SayRandomText(gardener, keyPrefix, textCount);

    protected override void OnDisabled() => remarks.Stop();
}
