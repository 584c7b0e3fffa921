namespace Wendmoor.Platform.Modelling;

/// <summary>Describes how to show a model in the interface.</summary>
/// <param name="Build">Called each time the picture is made.</param>
/// <param name="Yaw">The direction of the view, in degrees. At 0, the model is seen straight from the front (−z), and at 45, from the same side
/// as on the map.</param>
/// <param name="Pitch">How far the view looks down, in degrees.</param>
/// <param name="HasDarkRim">Whether the picture has a dark rim, which makes small things readable on any background. Rooms look better without one.</param>
/// <param name="Part">The part that fills the picture, such as the head in a portrait; if null, the whole model.</param>
public sealed record PictureSource(Func<Shape> Build, float Yaw = 18, float Pitch = 16, bool HasDarkRim = true, Bounds? Part = null)
{
    /// <summary>
    /// Which square of a larger picture this source shows, and how many squares that picture has across and down. Columns and rows are counted
    /// from the upper left. Null if the source shows a whole picture.
    /// </summary>
    public (int Column, int Row, int Columns, int Rows)? GridCell { get; init; }

    public static PictureSource CreateWithMapView(Func<Shape> build) => new(build, Yaw: 45, Pitch: 38, HasDarkRim: false);
}

/// <summary>
/// Finds models by name, so that the interface can show them. An unknown name is shown as a chequered block, and a warning is logged once.
/// </summary>
public sealed class PictureRegistry
{
    readonly Dictionary<string, PictureSource> sources = [];
    readonly List<Func<string, PictureSource?>> providers = [];

    public void Add(string name, PictureSource source) => sources[name] = source;

    public void AddProvider(Func<string, PictureSource?> find) => providers.Add(find);

    public PictureSource Find(string name)
    {
        if (sources.TryGetValue(name, out var source)) return source;
        foreach (var provider in providers)
            if (provider(name) is { } found) return sources[name] = found;
        Log.Warning($"There is no model for the picture \"{name}\"; a chequered block is shown instead.");
        return sources[name] = Placeholder;
    }

    public bool Has(string name) => sources.ContainsKey(name) || providers.Exists(provider => provider(name) is not null);

    static readonly PictureSource Placeholder = new(() => Shape.Placeholder, Yaw: 35, Pitch: 30);
}
