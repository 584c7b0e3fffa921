using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// Pictures of what patients suffer from, by the id of the ailment or, for people in the hall, by the room that cures it. Each shows one thing
/// and one joke, which must be clear even at the size of a button. A new picture needs a line in one of the tables and a method below it.
/// </summary>
static partial class AilmentPictures
{
    static readonly Dictionary<string, Action<ShapeBuilder>> all = new([.. hall, .. hidden, .. first, .. heads, .. faces, .. trunks, .. limbs,
        .. tired]);

    internal static PictureSource? Find(string which) =>
        all.GetValueOrDefault(which) is { } model ? new PictureSource(() => ShapeBuilder.Build(model, 2), 8, 8) : null;
}
