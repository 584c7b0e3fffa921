namespace Wendmoor.Tests;

public sealed class SavedObjectTests : IDisposable
{
    readonly TestHospital hospital = new();

    public void Dispose() => hospital.Dispose();

    string? LoadAndSave(string line, long secondsAway = 0)
    {
        var now = hospital.Engine.Clock.Now.ToUnixTimeSeconds();
        var placedObject = RotatableObject.GenerateSingleFromSave(line, new HospitalTimePassedObject(now - secondsAway, now));
        return placedObject?.SaveObject();
    }

    [Theory]
    [InlineData("pond$(47,40)/North/working/null")]
    [InlineData("pond$(47,40)/North/working/null/2!BaseElixir(1)&1!BaseElixir(1)")]
    [InlineData("Xray$(35,29)/South/building/60.50")]
    [InlineData("Xray$(35,29)/South/building/-1.00")]                 // finished with diamonds just before the save
    [InlineData("Xray$(35,29)/South/working/null/5!null&3!PEnergy")]
    [InlineData("Xray$(35,29)/South/working/null/2!BloodResult!p7")]                // the result of a patient's blood test
    [InlineData("Xray$(35,29)/South/working/null/")]                  // all rewards have been collected
    [InlineData("EliStore$(62,54)/South/working", "EliStore$(62,54)/South/working/null")]
    [InlineData("Xray$(35,29)/South/waitingForUser/whatever", "Xray$(35,29)/South/waitingForUser/null")]
    [InlineData("Xray$(35,29)/South/building/soon", "Xray$(35,29)/South/building/0.00")]
    [InlineData("Xray$(35,29)/South/working/null/x!null&-3!null&4!Beer(2)&6!null", "Xray$(35,29)/South/working/null/6!null")]
    [InlineData("pond$(47,40)/North/building/5", "pond$(47,40)/North/working/null")]
    // Subclasses write the part after the semicolon, so it isn't compared here.
    public void A_line_loads_and_is_written_again(string line, string? expected = null) => Assert.Equal(expected ?? line, LoadAndSave(line)?.Split(';')[0]);

    [Fact]
    public void A_construction_goes_on_while_nobody_plays()
    {
        Assert.StartsWith("Xray$(35,29)/South/building/40.50;", LoadAndSave("Xray$(35,29)/South/building/60.50", secondsAway: 20));
        Assert.StartsWith("BalmLab$(58,49)/East/building/0.00;", LoadAndSave("BalmLab$(58,49)/East/building/60.50", secondsAway: 100_000));
    }

    [Theory]
    [InlineData("bench_of_old$(28,38)/East/working/null", "bench_of_old")]  // an unknown type
    [InlineData("YellowDoc$(1,1)/East/working/null", "YellowDoc")]          // not on the clinic's land
    [InlineData("YellowDoc$(28,38)/Up/working/null", "YellowDoc")]
    [InlineData("YellowDoc$(28)/East/working/null", "YellowDoc")]
    [InlineData("YellowDoc$(28,38)/East/3/null", "YellowDoc")]
    [InlineData("YellowDoc(28,38)/East/working/null", null)]
    [InlineData("a;b/2$(28,38)/East/working/null", null)]
    public void Objects_that_cannot_be_placed_go_into_storage(string line, string? storedTag)
    {
        Assert.Null(LoadAndSave(line));
        Assert.Equal(storedTag is null ? [] : [KeyValuePair.Create(storedTag, 1)], BaseGameState.StoredObjects);
        Assert.DoesNotContain(BaseGameState.BuildedObjects, type => type.Value != 0);
    }

    [Fact]
    public void A_storage_building_whose_place_is_taken_moves_elsewhere()
    {
        Assert.NotNull(LoadAndSave("EliTank$(62,54)/South/working"));
        Assert.StartsWith("EliStore$(", LoadAndSave("EliStore$(62,54)/South/working"));
    }

    sealed class Jukebox : RotatableObject
    {
        public bool FailsToSave;
        public override string SaveToString() => FailsToSave ? throw new FormatException("stuck") : base.SaveToString() + ";song 7";
    }

    [Fact]
    public void An_object_that_fails_to_save_keeps_its_last_saved_text()
    {
        var jukebox = new SceneObject("Jukebox").Add(new Jukebox());
        jukebox.Initialize(hospital.Map.GetPrefabInfo("Xray")!, new(35, 29), Rotation.South, RotatableObject.State.working, shouldDisappear: false);
        Assert.EndsWith(";song 7", jukebox.SaveObject());
        jukebox.FailsToSave = true;
        jukebox.CreateCollectable(medicine: null, amount: 5, isPositiveEnergy: false);
        Assert.Equal("Xray$(35,29)/South/working/null/5!null;song 7", jukebox.SaveObject());
        Assert.Equal(1, hospital.CountAndClearErrors());
    }
}
