using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Art;

/// <summary>Pictures of people, for cards and lists.</summary>
public static class Portraits
{
    /// <summary>The picture's name for somebody from the <see cref="Wardrobe"/>.</summary>
    public static string Name(PersonGroup group, int race, int gender, int head, int body, Mood mood = Mood.Well, Ailment ailment = Ailment.None) =>
        FormattableString.Invariant($"Portrait({group} {race} {gender} {head} {body} {mood} {ailment})");

    /// <summary>The picture of the old doctor, who looks like nobody else.</summary>
    public const string OldDoctor = "Portrait(OldDoctor)";

    internal static PictureSource? Find(string looks)
    {
        if (looks == "OldDoctor") return Speakers.Find($"{Speaker.Wise} {Speakers.Bust.Name} {SpeakersFace.Smiles} 0");
        var parts = looks.Split(' ');
        var numbers = new int[4];
        if (parts.Length != 7 || !Enum.TryParse<PersonGroup>(parts[0], out var group) || !Enum.TryParse<Mood>(parts[5], out var mood) || !Enum.TryParse<Ailment>(parts[6], out var ailment)) return null;
        for (var i = 0; i < 4; i++) if (!int.TryParse(parts[i + 1], out numbers[i])) return null;
        // Silk is worn by important people alone, who have heads of their own.
        var isSilk = group == PersonGroup.WardClothes && numbers[3] == 1;
        var look = Wardrobe.Of(isSilk ? PersonGroup.Vip : group, numbers[0], numbers[1], numbers[2], numbers[3], 0);
        return Of(group == PersonGroup.WardClothes ? Wardrobe.InPyjamas(look, numbers[0], numbers[1], silk: numbers[3] == 1) : look, mood, ailment);
    }

    /// <summary>Head and shoulders.</summary>
    public static PictureSource Of(PersonLook look, Mood mood = Mood.Well, Ailment ailment = Ailment.None) =>
        new(() => Whole(look with { Scale = 1, HeadScale = 1 }, new Pose { Nod = mood == Mood.Ill ? 0.06f : -0.05f }, mood, ailment), 22, 8,
        Part: new Bounds(new Vector3(-0.30f, 0.50f, -0.30f), new Vector3(0.30f, 1.18f, 0.30f)));

    public static Shape Whole(PersonLook look, Pose pose, Mood mood = Mood.Well, Ailment ailment = Ailment.None)
    {
        var collected = new Collector();
        PersonDrawing.Draw(collected, PersonParts.Picture, look, pose, mood, ailment, Vector3.Zero, 0, look.Scale, looksUp: false);
        return collected.Shape;
    }

    /// <summary>Puts what would be drawn into one shape, in its final colours.</summary>
    internal sealed class Collector : IMovingBatch
    {
        readonly List<Vertex> Vertices = [];
        readonly List<ushort> Indices = [];

        public Shape Shape => new([.. Vertices], [.. Indices]);

        public void Add(Shape shape, in Matrix4x4 place, Colour first, Colour second, Colour tint)
        {
            var start = Vertices.Count;
            foreach (var vertex in shape.Vertices)
            {
                var colour = vertex.Colour.A switch { 0 => Colour.Multiply(vertex.Colour, first), 128 => Colour.Multiply(vertex.Colour, second), _ => vertex.Colour };
                Vertices.Add(new Vertex(Vector3.Transform(vertex.Position, place), Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, place)), colour));
            }
            foreach (var index in shape.Indices) Indices.Add(checked((ushort)(start + index)));
        }

        public void BlobShadow(Vector3 at, float radius) { }
    }
}
