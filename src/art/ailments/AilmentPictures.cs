using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// What patients suffer from, by the ailment's id, and by the room of whoever cures it for those in the hall. Each is one thing and one joke, which must
/// be understood as small as a button. A new one gets its line in a table here and a method below it.
/// </summary>
static partial class AilmentPictures
{
    static readonly Dictionary<string, Action<ShapeBuilder>> all = new([.. hall, .. hidden, .. first, .. heads, .. faces, .. trunks, .. limbs,
        .. tired]);

    internal static PictureSource? Find(string which) =>
        all.GetValueOrDefault(which) is { } model ? new PictureSource(() => ShapeBuilder.Build(model, 2), 8, 8) : null;
}
