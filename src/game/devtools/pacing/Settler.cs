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
/// Creates the neighbours' hospitals with the simulated player of <see cref="Beginner"/>. Each neighbour builds in a certain style. The player
/// gets extra coins and experience, because building a hospital would otherwise take too long.
/// </summary>
public static class Settler
{
    const int LooksPerLevel = 8, SecondsBetweenLooks = 15, BusyLooks = 16;

    static readonly JsonSerializerOptions Fields = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static GameState Player => GameState.Get();

    /// <summary>
    /// Adds a command for automated plays. "grow larkspur-lodge FOLDER" creates the hospitals of this neighbour, one for each stage of its
    /// growth, and writes them to the given content folder. "grow SuperWise FOLDER" creates the hospital of the old doctor, who is every player's
    /// first friend.
    /// </summary>
    public static void Teach(PlayVocabulary plays) => plays.Add("grow", line =>
    {
        var (id, content) = (line.Word("a neighbour's id"), plays.Near(line.Word("the content folder")));
        return id == VisitingController.Wise ? GrowWise(Path.Combine(content, "records", "wise.json"))
            : Grow(Street.Residents.First(who => who.id == id), Path.Combine(content, HospitalRecords.Folder));
    });

    /// <summary>Creates the old doctor's hospital, which has a fixed layout, and fills it with people.</summary>
    static IEnumerable<int> GrowWise(string file)
    {
        const int Level = 50, LooksUntilOpen = 4;
        const string BestOfAll = "5/0";
        Taste.Current = Content.Read<Dictionary<string, Taste>>("neighbours/styles.json")["wise"] with { isFinished = true };
        while (Player.hospitalLevel < Level)
        {
            Player.AddExperience(Player.GetExpForLevel(Player.hospitalLevel) - Player.GetExperienceAmount(), EconomySource.DebugCheats);
            Beginner.Look();
            yield return 30;
        }
        Content.Read<SampleHospitals>("neighbours/wise.json").BuildLateGame(HospitalAreasMapController.HospitalMap!);
        Adorn();
        for (var day = 0; day < LooksUntilOpen; day++)
        {
            Player.SetCoinAmount(1_000_000);
            Beginner.Look();
            RenovateAll();
            yield return SecondsBetweenLooks * 30;
            foreach (var pause in PlayVocabulary.Current.Do(new PlayLine("away 86400"))) yield return pause;
        }
        var guests = HospitalAreasMapController.HospitalMap!.Building<Vip.VipRoom>()!.VIPSystem;
        foreach (var mastery in (ManualMasterableProperties[])[guests.vipMastership, guests.heliMastership]) mastery.LoadFromString(BestOfAll, 0);
        foreach (var pause in ReceiveMany()) yield return pause;
        var record = Written();
        (record["ID"], record["HospitalName"], record["Level"], record["PharmacySlots"]) = (VisitingController.Wise, "Dr Wise", 100, 6);
        File.WriteAllText(file, record.ToJsonString(new JsonSerializerOptions(Fields) { WriteIndented = true }));
    }

    static IEnumerable<int> Grow(Street.Resident who, string folder)
    {
        var styles = Content.Read<Dictionary<string, Taste>>("neighbours/styles.json");
        Taste.Current = styles[who.style] with { Dice = new Chance(who.id.Sum(static letter => letter)) };
        foreach (var level in who.Stages)
        {
            while (Player.hospitalLevel < level)
                foreach (var pause in GainLevel()) yield return pause;
            foreach (var pause in ReceiveMany()) yield return pause;
            Write(Path.Combine(folder, HospitalRecords.NameOf(who, level)));
        }
    }

    static IEnumerable<int> GainLevel()
    {
        Player.AddExperience(Player.GetExpForLevel(Player.hospitalLevel) - Player.GetExperienceAmount(), EconomySource.DebugCheats);
        Adorn();
        for (var look = 0; look < LooksPerLevel; look++)
        {
            Player.SetCoinAmount(Math.Max(Player.GetCoinAmount(), 300 * Player.hospitalLevel * Player.hospitalLevel));
            Beginner.Look();
            RenovateAll();
            yield return SecondsBetweenLooks * 30;
        }
        for (var left = Taste.Current.pretty; left > 0; left--)
            if (left >= 1 || Taste.Current.Dice!.Happens(left)) Beginner.Decorate(Taste.Current);
        foreach (var pause in PlayVocabulary.Current.Do(new PlayLine("away 28800"))) yield return pause;
    }

    static void RenovateAll()
    {
        foreach (var house in HospitalAreasMapController.HospitalMap!.Houses) Beginner.Renovate(house);
    }

    /// <summary>Plays for some minutes and then fills all beds, so that the hospital looks busy.</summary>
    static IEnumerable<int> ReceiveMany()
    {
        for (var look = 0; look < BusyLooks; look++)
        {
            Beginner.Look();
            yield return SecondsBetweenLooks * 30;
        }
        var wards = HospitalAreasMapController.HospitalMap!.Placed.OfType<HospitalRoom>().ToArray();
        foreach (var ward in wards)
            foreach (var bed in ward.Beds) ward.SpawnPersonInBedOnID(bed.LocalBedId);
        yield return 1;
    }

    static void Adorn()
    {
        var (taste, looks) = (Taste.Current, AllFeatures.Of<Customisation>());
        foreach (var (area, paints) in ((HospitalArea, string[])[])[(HospitalArea.Clinic, taste.clinic), (HospitalArea.Laboratory, taste.laboratory)])
            if (GameData.Current.Shop.DrawerItems.OfType<CanInfo>().Where(can => paints.Contains(can.Tag) && can.unlockLVL <= Player.hospitalLevel)
                .MaxBy(can => Array.IndexOf(paints, can.Tag)) is { } can)
                looks.PaintFloor(HospitalAreasMapController.HospitalMap!, area, can, new Vector2i(30, 30));
        if (Player.hospitalLevel < SignsAndFlags.GalleryLevel) return;
        (looks.Data.currentSignName, looks.Data.currentFlagName) = (taste.sign ?? looks.Data.currentSignName, taste.flag ?? looks.Data.currentFlagName);
    }

    static JsonObject Written()
    {
        var record =
            (JsonObject)JsonSerializer.SerializeToNode(SaveSynchronizer.Instance.WriteRecord() ?? throw new PlayFailure("no hospital is loaded"), Fields)!;
        foreach (var (name, value) in record.ToArray())
            if (value is null) record.Remove(name);
        return record;
    }

    static void Write(string file)
    {
        using var packed = new GZipStream(File.Create(file), CompressionLevel.SmallestSize);
        using var text = new Utf8JsonWriter(packed, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        Written().WriteTo(text, Fields);
    }
}
