using System.Numerics;
using Wendmoor.Platform;

namespace Wendmoor.Art;

/// <summary>
/// Draws people side by side if they would otherwise overlap, for example in a queue or a doorway. This only affects the drawing. Their positions
/// in the game stay the same.
/// </summary>
sealed class ElbowRoom
{
    const float Far = 0.75f, Apart = 0.50f, Most = 0.26f, TurnsASecond = 6;

    static readonly PerRun<ElbowRoom> current = new(() => new());
    public static ElbowRoom Current => current.Value;

    readonly List<Person> people = [];
    readonly Engine engine = Engine.Current;
    double known = -1;

    public void Enter(Person person) => people.Add(person);
    public void Leave(Person person) => people.Remove(person);

    /// <summary>
    /// Updates how far people step aside. This is called for each person that is drawn, but only the first call in each step of the game has an
    /// effect.
    /// </summary>
    public void Keep()
    {
        var now = engine.Clock.Time;
        if (now == known) return;
        var share = MathF.Min(1, (float)(now - known) * TurnsASecond);
        known = now;
        foreach (var person in people) (person.Place, person.Push) = (new Vector2(person.Object.Position.X, person.Object.Position.Z), default);
        for (var i = 1; i < people.Count; i++)
            for (var j = 0; j < i; j++)
            {
                var way = people[i].Place - people[j].Place;
                if (MathF.Abs(way.X) < Far && MathF.Abs(way.Y) < Far) Part(people[i], people[j], way);
            }
        foreach (var person in people)
        {
            var length = person.Push.Length();
            var wanted = length > Most ? person.Push * (Most / length) : person.Push;
            (person.AsideBefore, person.Aside) = (person.Aside, Vector2.Lerp(person.Aside, wanted, share));
        }
    }

    /// <summary>
    /// Moves two people apart if they are too close together. If one of them is walking, they move to the sides of that person's path. Otherwise,
    /// they move to the left and right on the screen.
    /// </summary>
    static void Part(Person a, Person b, Vector2 way)
    {
        if (!a.MakesWay && !b.MakesWay) return;
        var stand = !a.Walks && !b.Walks;
        var ahead = stand ? Vector2.Normalize(Vector2.One) : Vector2.Normalize(a.Walks ? a.Facing : b.Facing);
        var side = new Vector2(ahead.Y, -ahead.X);
        // Because people are seen from above, they need more room behind one another than side by side.
        var (along, across) = (Vector2.Dot(way, ahead) * (stand ? 0.65f : 1), Vector2.Dot(way, side));
        var lacking = MathF.Sqrt(MathF.Max(0, Apart * Apart - along * along)) - MathF.Abs(across);
        if (lacking <= 0) return;
        var step = side * (across < 0 ? -lacking : lacking);
        if (a.MakesWay) a.Push += b.MakesWay ? step / 2 : step;
        if (b.MakesWay) b.Push -= a.MakesWay ? step / 2 : step;
    }
}
