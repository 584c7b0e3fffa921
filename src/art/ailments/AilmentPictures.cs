using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// Pictures of ailments. Most of them are visual jokes with a face, and all of them must be recognisable at the size of a button. To add a
/// picture, write a method that draws it and add an entry to one of the tables.
/// </summary>
static partial class AilmentPictures
{
    static readonly Dictionary<string, Action<ShapeBuilder>> modelsByName = new([.. doctorsRoomAilments, .. undiagnosedAilments, .. firstBedAilments, .. headAilments, .. faceAilments, .. trunkAilments, .. limbAilments,
        .. infectionsAndTiredness]);

    internal static PictureSource? Find(string pictureName) =>
        modelsByName.GetValueOrDefault(pictureName) is { } model ? new PictureSource(() => ShapeBuilder.Build(model, detailFactor: 2), Yaw: 8, Pitch: 8) : null;
}
