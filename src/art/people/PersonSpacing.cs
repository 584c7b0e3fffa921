using System.Numerics;
using Wendmoor.Platform;

namespace Wendmoor.Art;

/// <summary>
/// Draws people side by side if they would otherwise overlap, for example in a queue or a doorway. This only affects the drawing. Their positions
/// in the game stay the same.
/// </summary>
sealed class PersonSpacing
{
    const float MaxCheckDistance = 0.75f, MinDistance = 0.50f, MaxOffset = 0.26f, SmoothingRate = 6;

    static readonly PerRun<PersonSpacing> current = new(() => new());
    public static PersonSpacing Current => current.Value;

    readonly List<Person> people = [];
    readonly Engine engine = Engine.Current;
    double lastUpdate = -1;

    public void Add(Person person) => people.Add(person);
    public void Remove(Person person) => people.Remove(person);

    /// <summary>
    /// Updates how far people step aside. This is called for each person that is drawn, but only the first call in each step of the game has an
    /// effect.
    /// </summary>
    public void Update()
    {
        var now = engine.Clock.Time;
        if (now == lastUpdate) return;
        var progress = MathF.Min(1, (float)(now - lastUpdate) * SmoothingRate);
        lastUpdate = now;
        foreach (var person in people)
        {
            person.SpacingPosition = new Vector2(person.Object.Position.X, person.Object.Position.Z);
            person.PushOffset = default;
        }
        for (var i = 1; i < people.Count; i++)
            for (var j = 0; j < i; j++)
            {
                var difference = people[i].SpacingPosition - people[j].SpacingPosition;
                if (MathF.Abs(difference.X) < MaxCheckDistance && MathF.Abs(difference.Y) < MaxCheckDistance) MoveApart(people[i], people[j], difference);
            }
        foreach (var person in people)
        {
            var length = person.PushOffset.Length();
            var targetOffset = length > MaxOffset ? person.PushOffset * (MaxOffset / length) : person.PushOffset;
            person.LastSideOffset = person.SideOffset;
            person.SideOffset = Vector2.Lerp(person.SideOffset, targetOffset, progress);
        }
    }

    /// <summary>
    /// Moves two people apart if they are too close together. If one of them is walking, they move to the sides of that person's path. Otherwise,
    /// they move to the left and right on the screen.
    /// </summary>
    static void MoveApart(Person a, Person b, Vector2 difference)
    {
        if (!a.CanStepAside && !b.CanStepAside) return;
        var areBothStanding = !a.IsWalking && !b.IsWalking;
        var forward = areBothStanding ? Vector2.Normalize(Vector2.One) : Vector2.Normalize(a.IsWalking ? a.Facing : b.Facing);
        var side = new Vector2(forward.Y, -forward.X);
        // People who are standing need more room behind one another than side by side, because they are seen from above.
        var (along, across) = (Vector2.Dot(difference, forward) * (areBothStanding ? 0.65f : 1), Vector2.Dot(difference, side));
        var missingDistance = MathF.Sqrt(MathF.Max(0, MinDistance * MinDistance - along * along)) - MathF.Abs(across);
        if (missingDistance <= 0) return;
        var step = side * (across < 0 ? -missingDistance : missingDistance);
        if (a.CanStepAside) a.PushOffset += b.CanStepAside ? step / 2 : step;
        if (b.CanStepAside) b.PushOffset -= a.CanStepAside ? step / 2 : step;
    }
}
