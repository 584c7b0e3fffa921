using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Characters;

/// <summary>
/// Makes people react when they are tapped, for example by waving or saying something. The tap also goes to whatever is behind them, so that
/// somebody walking past can't keep the player from tapping a room.
/// </summary>
public sealed class PersonTapHandler : Component
{
    const float MaxTapSeconds = 0.4f, MaxTapDistance = 10, HalfWidth = 0.26f, Height = 1.1f;

    static readonly ParticleStyle GreetingParticles = new()
    {
        Burst = 3, Duration = 0.1f, Shape = ParticleShape.Heart, Lifetime = new(0.7f, 1.1f), Speed = new(0.5f, 0.9f), SpawnRadius = 0.15f,
        Size = new(0.13f, 0.20f),
        Colours = [Palette.Pink, Palette.Coral], IsInFront = true,
    };

    Vector2 pressPosition;
    double pressedTime = double.NegativeInfinity;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        var now = Engine.Current.Clock.Time;
        var pixel = input.PointerPosition;
        if (input.WasPressed(MouseButton.Left))
        {
            pressPosition = pixel;
            // While the player is placing an object, clicks aren't meant for people.
            pressedTime = input.IsOverInterface(pixel) || AreaMapController.Map is { DraggedObject: not null } ? double.NegativeInfinity : now;
        }
        if (!input.WasReleased(MouseButton.Left) || now - pressedTime > MaxTapSeconds || Vector2.Distance(pixel, pressPosition) > MaxTapDistance) return;
        pressedTime = double.NegativeInfinity;
        if (FindPersonAt(pixel) is { } person
            && !IsHidden(person, pixel)) Greet(person, isQuiet: Engine.Current.World.FindColliderAt(pixel)?.Get<IPointerTarget>() is not null);
    }

    /// <summary>Whether the person is hidden behind a fixed object, such as the reception.</summary>
    static bool IsHidden(Person person, Vector2 pixel)
    {
        var world = Engine.Current.World;
        var chestPosition = person.Object.WorldPosition + new Vector3(0, 0.6f, 0);
        if (world.FindColliderAt(pixel) is not { } front || front.Get<SpecialObjectController>() is null) return false;
        var ray = world.Camera.PixelToRay(pixel);
        var isInside = front.GetHitDistance(new Ray(chestPosition, Vector3.UnitY)) == 0;
        return !isInside && front.GetHitDistance(ray) < Vector3.Dot(chestPosition - ray.Origin, ray.Direction);
    }

    /// <summary>Returns the frontmost person at a pixel.</summary>
    public static Person? FindPersonAt(Vector2 pixel)
    {
        var world = Engine.Current.World;
        var found = (Person?)null;
        var lowestFeetY = float.NegativeInfinity;
        var pixelsPerTile = 1 / world.Camera.UnitsPerPixel;
        foreach (var model in world.MovingModels)
        {
            if (model is not Person person) continue;
            var feet = world.WorldToScreen(person.Object.WorldPosition);
            var size = person.Look.Scale * pixelsPerTile;
            var offset = pixel - feet;
            if (MathF.Abs(offset.X) > HalfWidth * size || offset.Y > 0.12f * size || offset.Y < -Height * size || feet.Y <= lowestFeetY) continue;
            found = person;
            lowestFeetY = feet.Y;
        }
        return found;
    }

    /// <param name="isQuiet">Whether the person stays silent, because an object behind them also reacts to the tap.</param>
    static void Greet(Person person, bool isQuiet)
    {
        person.ReactToTap();
        if (person.Mood is Mood.Well or Mood.Happy)
        {
            var hearts = new SceneObject("greeting", person.Object) { Position = new Vector3(0, 1.1f, 0) };
            hearts.Add(new Particles(GreetingParticles));
            hearts.DestroyAfter(seconds: 2);
        }
        if (isQuiet || person.Get<BasePatientAI>()?.Cloud.ExpandCloud() == true) return;
        var info = person.Get<BaseCharacterInfo>();
        SoundsController.Instance.PlaySound(person.Mood == Mood.Ill ? "Sneeze"
            : info?.Type is PersonType.Kid or PersonType.Baby ? Engine.Current.VisualRandom.NextBool(0.5f) ? "HelloChild" : "Giggle"
            : info?.Sex == (int)GenderTypes.Woman ? "HelloWoman" : "HelloMan");
    }
}
