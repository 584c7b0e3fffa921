using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>
/// Remarks by somebody who always stands in the same place, such as the gardener talking to visitors. One of several texts is shown for a few
/// seconds.
/// </summary>
public sealed class Remarks
{
    const float ShownSeconds = 6, HeadHeight = 1.5f;

    SpeechCloud? openCloud;

    /// <param name="keyPrefix">The start of the texts' keys, which is followed by a number.</param>
    public void SayRandomText(SceneObject? speaker, string keyPrefix, int textCount)
    {
        if (!speaker.IsAlive() || UIController.Current is null) return;
        Stop();
        var cloud = openCloud = SpeechCloud.CreateBig(() => speaker.IsAlive() ? speaker.WorldPosition + new Vector3(0, HeadHeight, 0) : default, name: "",
            Texts.Get(keyPrefix + Engine.Current.VisualRandom.Below(textCount)), tapped: null);
        Routines.RunAfter(ShownSeconds, cloud.Close);
    }

    public void Stop() => openCloud?.Close();
}
