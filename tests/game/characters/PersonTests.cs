using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

public class PersonTests
{
    static Person CreatePerson(float x, float z)
    {
        var person = new Person();
        new SceneObject("somebody") { Position = new Vector3(x, 0, z) }.Add(person);
        return person;
    }

    static Vector3 GetDrawnCentre(Person person)
    {
        var collector = new Portraits.ShapeCollector();
        person.Draw(collector, stepFraction: 1);
        return collector.Shape.Bounds.Centre;
    }

    [Fact]
    public void Two_people_on_one_tile_are_drawn_side_by_side_without_moving()
    {
        using var engine = new Engine();
        var first = CreatePerson(5, 5);
        var second = CreatePerson(5, 5);
        for (var i = 0; i < 60; i++)
        {
            engine.Step();
            GetDrawnCentre(first);
        }
        Assert.True(Vector3.Distance(GetDrawnCentre(first), GetDrawnCentre(second)) > 0.4f);
        Assert.Equal((new Vector3(5, 0, 5), new Vector3(5, 0, 5)), (first.Object.Position, second.Object.Position));
    }

    [Fact]
    public void A_tap_finds_the_front_most_person_only_where_one_stands()
    {
        using var engine = new Engine();
        var frontPerson = CreatePerson(5, 5);
        CreatePerson(5.3f, 5.3f);
        engine.Step();
        Assert.Same(frontPerson, PersonTapHandler.FindPersonAt(engine.World.WorldToScreen(new Vector3(5, 0.5f, 5))));
        Assert.Null(PersonTapHandler.FindPersonAt(engine.World.WorldToScreen(new Vector3(6, 0.5f, 4))));
    }

    [Fact]
    public void Patients_look_ill_until_they_are_cured_and_a_reused_figure_shows_no_trace_of_it()
    {
        using var engine = new Engine();
        var people = new SceneObject("people");
        var creator = people.Add(new CharacterCreator { Pools = people.Add(new CharactersList { clinicPatientsNumber = 1 }) });
        var patient = creator.RandomPatient(male: true);
        patient.Get<ClinicCharacterInfo>()!.Initialize(new ClinicDiseaseDatabaseEntry(5, "", "RedDoc"));
        var person = patient.Get<Person>()!;
        Assert.Equal((Mood.Ill, Ailment.Cold), (person.Mood, person.Ailment));

        Assert.True(creator.Pools.PutBack(patient));
        Assert.Same(patient, creator.RandomPatient(male: false));
        Assert.Equal((Mood.Well, Ailment.None), (person.Mood, person.Ailment));
    }
}
