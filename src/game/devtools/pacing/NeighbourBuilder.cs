using System.IO.Compression;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wendmoor.Customising;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Plays;
using Wendmoor.Wards;

namespace Wendmoor.DevTools.Pacing;

/// <summary>
/// Uses <see cref="SimulatedPlayer"/> to build the hospitals of the neighbours and of the old doctor, each in a certain style. The player gets
/// extra coins and experience, because this would otherwise take too long.
/// </summary>
public static class NeighbourBuilder
{
    const int RoundsPerLevel = 8, SecondsBetweenRounds = 15, RoundsBeforeSaving = 16;

    static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static GameState Player => GameState.Get();

    /// <summary>
    /// Adds a command for automated plays. "grow larkspur-lodge FOLDER" builds this neighbour's hospital, and writes a record for each stage of
    /// its growth to the given content folder. "grow SuperWise FOLDER" creates the hospital of the old doctor, who is every player's first
    /// friend.
    /// </summary>
    public static void AddCommand(PlayVocabulary plays) => plays.AddCommand("grow", line =>
    {
        var id = line.ReadWord("a neighbour's id");
        var contentFolder = plays.ResolvePath(line.ReadWord("the content folder"));
        return id == VisitingController.WiseSaveID ? BuildWiseHospital(Path.Combine(contentFolder, "records", "wise.json"))
            : BuildHospitalInStages(NeighbourProfiles.All.First(profile => profile.id == id), Path.Combine(contentFolder, NeighbourHospitals.Folder));
    });

    /// <summary>Builds Dr Wise's hospital, which has a fixed layout, fills its beds, and writes its record to the file.</summary>
    static IEnumerable<int> BuildWiseHospital(string file)
    {
        const int Level = 50, RoundsUntilOpen = 4;
        const string HighestMastery = "5/0";
        BuildingStyle.Current = Content.Read<Dictionary<string, BuildingStyle>>("neighbours/styles.json")["wise"] with { isFinished = true };
        while (Player.hospitalLevel < Level)
        {
            Player.AddExperience(Player.GetExpForLevel(Player.hospitalLevel) - Player.GetExperienceAmount(), EconomySource.DebugCheats);
            SimulatedPlayer.PlayRound();
            yield return 30;
        }
        Content.Read<SampleHospital>("neighbours/wise.json").BuildHospital(HospitalAreasMapController.HospitalMap!);
        PaintAndDecorate();
        for (var day = 0; day < RoundsUntilOpen; day++)
        {
            Player.SetCoinAmount(1_000_000);
            SimulatedPlayer.PlayRound();
            RenovateAll();
            yield return SecondsBetweenRounds * 30;
            foreach (var pause in PlayVocabulary.Current.Execute(new PlayLine("away 86400"))) yield return pause;
        }
        var vipSystem = HospitalAreasMapController.HospitalMap!.GetBuilding<Vip.VipRoom>()!.VIPSystem;
        foreach (var mastery in (ManualMasterableProperties[])[vipSystem.vipMastership, vipSystem.heliMastership]) mastery.LoadFromString(HighestMastery,
            actionsDone: 0);
        foreach (var pause in PlayAndFillBeds()) yield return pause;
        var record = CreateRecord();
        record["ID"] = VisitingController.WiseSaveID;
        record["HospitalName"] = "Dr Wise";
        record["Level"] = 100;
        record["PharmacySlots"] = 6;
        File.WriteAllText(file, record.ToJsonString(new JsonSerializerOptions(JsonOptions) { WriteIndented = true }));
    }

    static IEnumerable<int> BuildHospitalInStages(NeighbourProfiles.Profile profile, string folder)
    {
        var styles = Content.Read<Dictionary<string, BuildingStyle>>("neighbours/styles.json");
        BuildingStyle.Current = styles[profile.style] with { Random = new RandomGenerator(profile.id.Sum(static letter => letter)) };
        foreach (var level in profile.SavedLevels)
        {
            while (Player.hospitalLevel < level)
                foreach (var pause in GainLevel()) yield return pause;
            foreach (var pause in PlayAndFillBeds()) yield return pause;
            WriteCompressedRecord(Path.Combine(folder, NeighbourHospitals.GetFileName(profile, level)));
        }
    }

    static IEnumerable<int> GainLevel()
    {
        Player.AddExperience(Player.GetExpForLevel(Player.hospitalLevel) - Player.GetExperienceAmount(), EconomySource.DebugCheats);
        PaintAndDecorate();
        for (var round = 0; round < RoundsPerLevel; round++)
        {
            Player.SetCoinAmount(Math.Max(Player.GetCoinAmount(), 300 * Player.hospitalLevel * Player.hospitalLevel));
            SimulatedPlayer.PlayRound();
            RenovateAll();
            yield return SecondsBetweenRounds * 30;
        }
        for (var remainingDecorations = BuildingStyle.Current.pretty; remainingDecorations > 0; remainingDecorations--)
            if (remainingDecorations >= 1 || BuildingStyle.Current.Random!.NextBool(remainingDecorations)) SimulatedPlayer.Decorate(BuildingStyle.Current);
        foreach (var pause in PlayVocabulary.Current.Execute(new PlayLine("away 28800"))) yield return pause;
    }

    static void RenovateAll()
    {
        foreach (var building in HospitalAreasMapController.HospitalMap!.ExternalRooms) SimulatedPlayer.Renovate(building);
    }

    /// <summary>Plays for a few minutes and then fills the beds of all normal wards, so that the hospital looks busy.</summary>
    static IEnumerable<int> PlayAndFillBeds()
    {
        for (var round = 0; round < RoundsBeforeSaving; round++)
        {
            SimulatedPlayer.PlayRound();
            yield return SecondsBetweenRounds * 30;
        }
        var wards = HospitalAreasMapController.HospitalMap!.AllObjects.OfType<HospitalRoom>().ToArray();
        foreach (var ward in wards)
            foreach (var bed in ward.Beds) ward.SpawnPersonInBedOnID(bed.LocalBedId);
        yield return 1;
    }

    static void PaintAndDecorate()
    {
        var style = BuildingStyle.Current;
        var customisation = AllFeatures.Get<Customisation>();
        foreach (var (area, paints) in ((HospitalArea, string[])[])[(HospitalArea.Clinic, style.clinic), (HospitalArea.Laboratory, style.laboratory)])
            if (GameData.Current.ObjectInfos.DrawerItems.OfType<CanInfo>().Where(can => paints.Contains(can.Tag) && can.unlockLVL <= Player.hospitalLevel)
                .MaxBy(can => Array.IndexOf(paints, can.Tag)) is { } can)
                customisation.PaintFloor(HospitalAreasMapController.HospitalMap!, area, can, new Vector2i(30, 30));
        if (Player.hospitalLevel < SignsAndFlags.GalleryLevel) return;
        customisation.Data.currentSignName = style.sign ?? customisation.Data.currentSignName;
        customisation.Data.currentFlagName = style.flag ?? customisation.Data.currentFlagName;
    }

    static JsonObject CreateRecord()
    {
        var record =
            (JsonObject)JsonSerializer.SerializeToNode(SaveSynchronizer.Instance.UpdateRecord() ?? throw new PlayFailure("no hospital is loaded"), JsonOptions)!;
        foreach (var (name, value) in record.ToArray())
            if (value is null) record.Remove(name);
        return record;
    }

    static void WriteCompressedRecord(string file)
    {
        using var packed = new GZipStream(File.Create(file), CompressionLevel.SmallestSize);
        using var text = new Utf8JsonWriter(packed, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        CreateRecord().WriteTo(text, JsonOptions);
    }
}
