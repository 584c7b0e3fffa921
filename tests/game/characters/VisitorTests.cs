namespace Wendmoor.Tests;

public class VisitorTests
{
    [Fact]
    public void Different_visitors_keep_coming_and_going_home_whatever_they_are_notified_of()
    {
        using var hospital = new TestHospital(clinicAreas: [0]);
        HospitalPeople.AddTo(hospital.Root.Object);
        var maxVisitors = 0;
        var insideCount = 0;
        var biographies = new HashSet<string>();
        for (var step = 0; step < 15 * 60 * 30; step++)
        {
            hospital.Engine.Step();
            foreach (var person in BasePatientAI.patients)
            {
                if (person.position.x > 24) insideCount++;
                biographies.Add(person.sprites!.personalBIO);
            }
            maxVisitors = Math.Max(maxVisitors, BasePatientAI.patients.Count);
            Assert.Distinct(BasePatientAI.patients.Select(person => person.sprites!.Looks with { Race = 0, Legs = 0 }));
            // Now and then, notify everybody as if the player had put down a decoration. Nobody may disappear because of this.
            if (step % 500 != 0) continue;
            var visitors = BasePatientAI.patients.ToArray();
            foreach (var person in visitors) person.Notify((int)StateNotifications.OfficeAnchored, true);
            Assert.Equal(visitors, BasePatientAI.patients);
        }
        Assert.InRange(maxVisitors, 4, 7);
        Assert.True(insideCount > 1000, "hardly anybody comes in");
        Assert.True(biographies.Count > 20, $"only {biographies.Count} people in a quarter of an hour");
        BasePatientAI.ResetAllPatients();
        hospital.Engine.Step();
        hospital.Engine.Step();
        Assert.DoesNotContain(hospital.Root.Object.Find("People/ClinicPatients")!.Children, person => person.Active);
    }

    [Fact]
    public void Even_in_a_crowd_nobody_looks_like_anybody_else_and_men_have_mens_names()
    {
        const int PersonCount = 60;
        using var hospital = new TestHospital(clinicAreas: [0]);
        HospitalPeople.AddTo(hospital.Root.Object);
        var creator = hospital.Root.Object.Find("People")!.Get<CharacterCreator>()!;
        for (var i = 0; i < PersonCount; i++) creator.RandomPatient(male: true).Add(new Bystander()).Initialize(new Vector2i(0, i));
        Assert.Equal(PersonCount, BasePatientAI.patients.Count);
        Assert.All(BasePatientAI.patients, static person => Assert.StartsWith("NAME_MALE", person.sprites!.Name));
        Assert.Distinct(BasePatientAI.patients.Select(person => person.sprites!.Looks with { Race = 0, Legs = 0 }));
    }

    sealed class Bystander : BasePatientAI;

    [Theory]
    [InlineData("Looking")]
    [InlineData("GoingToLook")]
    public void Nobody_stands_in_the_walls_of_a_new_building_site(string activity)
    {
        using var hospital = new TestHospital(clinicAreas: [0]);
        HospitalPeople.AddTo(hospital.Root.Object);
        BasePatientAI? visitor = null;
        for (var second = 0; second < 1800 && visitor is null; second++)
        {
            hospital.PlaySeconds(1);
            visitor = BasePatientAI.patients.Find(person => person.CurrentActivity == activity && new Rectangle(28, 34, 5, 5).Contains(GetDestination(person)));
        }
        var site = RotatableObject.CreateRotatableObject("BlueDoc", GetDestination(visitor!) - new Vector2i(2, 2), Rotation.East, RotatableObject.State.building)!;
        Assert.Same(site, hospital.Map.AllObjects.Last());
        Assert.NotNull(hospital.Map.Ground.GetObject(GetDestination(visitor!).x, GetDestination(visitor!).y));
        site.SetAnchored(true);
        for (var second = 0; second < 60 && visitor!.CurrentActivity != "Looking"; second++) hospital.PlaySeconds(1);
        Assert.Equal("Looking", visitor!.CurrentActivity);
        Assert.Null(hospital.Map.Ground.GetObject(visitor.position.x, visitor.position.y));

        static Vector2i GetDestination(BasePatientAI person) => person.CurrentActivity == "Looking" ? person.position : person.destinationTilePos;
    }

    [Theory]
    [InlineData(30, 34)]
    // This site is beside the outer wall. The pavement outside is nearer than the next free tile in the building.
    [InlineData(24, 38)]
    public void A_patient_leaves_the_building_site_that_was_put_down_on_them(int x, int y)
    {
        using var hospital = new TestClinic($"3/0/-1.00/{TestClinic.SavedPatient}/0;0/0");
        hospital.PlaySeconds(1);
        var patient = BasePatientAI.patients[0];
        patient.TeleportTo(new Vector2i(x, y));
        var site = RotatableObject.CreateRotatableObject("BlueDoc", patient.position, Rotation.North, RotatableObject.State.building)!;
        Assert.True(hospital.Map.Ground.IsEnclosed(patient.position, PathType.GoWanderingPath));
        site.SetAnchored(true);
        Assert.Null(hospital.Map.Ground.GetObject(patient.position.x, patient.position.y));
        Assert.True(hospital.Map.IsPosInsideClinic(patient.position), $"{patient.position} isn't in the building");
    }
}
