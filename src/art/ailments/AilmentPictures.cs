using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// Pictures of what patients suffer from. Most of them show a thing with a face, as a joke that must be clear even at the size of a button. To
/// add a picture, write a method that draws it and add a line to one of the tables.
/// </summary>
static partial class AilmentPictures
{
    static readonly Dictionary<string, Action<ShapeBuilder>> all = new([.. hall, .. hidden, .. first, .. heads, .. faces, .. trunks, .. limbs,
        .. tired]);

    internal static PictureSource? Find(string which) =>
        all.GetValueOrDefault(which) is { } model ? new PictureSource(() => ShapeBuilder.Build(model, 2), 8, 8) : null;
}
