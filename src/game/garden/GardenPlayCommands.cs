using Wendmoor.Platform.Plays;

namespace Wendmoor.Garden;

static class GardenPlayCommands
{
    public static void AddTo(PlayVocabulary plays, MedicinalGarden feature)
    {
        plays.AddCommand("garden", line =>
        {
            var garden = feature.Garden is { IsOpened: true } open ? open : throw new PlayFailure("there is no garden yet");
            var type = line.ReadWord("collect, seed, renew or help") switch
            {
                "collect" => PlantationPatchToolType.collect,
                "seed" => PlantationPatchToolType.seed,
                "renew" => PlantationPatchToolType.renew,
                "help" => PlantationPatchToolType.help,
                var other => throw new PlayFailure($"the garden has no tool \"{other}\""),
            };
            var herb = type == PlantationPatchToolType.seed ? MedicineRef.Parse(line.ReadWord("a herb, such as BasePlant(0)")) : null;
            return DragTool(garden, type, herb);
        });
        plays.AddTarget("patch", line => feature.Garden?.FindPatch(new Vector2i(line.ReadInt("a patch's column"), line.ReadInt("its row")))?.Object.WorldPosition
            ?? throw new PlayFailure("the garden has no such patch"));
        plays.AddPrintCommand("garden", _ => feature.Garden?.SaveToStringList() ?? []);
    }

    static IEnumerable<int> DragTool(Plantation garden, PlantationPatchToolType type, MedicineRef? herb)
    {
        if (garden.OpenPatches.FirstOrDefault(patch => CanUseTool(patch, type)) is not { } first) throw new PlayFailure($"no patch needs the tool \"{type}\"");
        first.ShowHover();
        yield return 15;
        var plays = PlayVocabulary.Current;
        var tile = $"ui \"PlantationPatchHover/{herb?.ToString() ?? type.ToString()}/Hand\"";
        foreach (var pause in plays.Execute(new PlayLine($"press {tile}"))) yield return pause;
        foreach (var patch in garden.OpenPatches.SkipWhile(patch => patch != first).ToArray())
        {
            if (!patch.IsAlive()) yield break;
            Engine.Current.Input.MovePointer(Engine.Current.World.Camera.WorldToPixel(patch.Object.WorldPosition + new System.Numerics.Vector3(0, 0.25f, 0)));
            yield return 3;
        }
        foreach (var pause in plays.Execute(new PlayLine("release"))) yield return pause;
    }

    static bool CanUseTool(PlantationPatch patch, PlantationPatchToolType type) => type switch
    {
        PlantationPatchToolType.collect => patch.PatchState == EPatchState.waitingForUser,
        PlantationPatchToolType.seed => patch.PatchState == EPatchState.empty,
        PlantationPatchToolType.help => patch.CanAskForHelp,
        _ => patch.PatchState is EPatchState.fallow or EPatchState.waitingForHelp,
    };
}
