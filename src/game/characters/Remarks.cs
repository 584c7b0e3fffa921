using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>Shows random remarks by people such as the gardener, each for a few seconds.</summary>
public sealed class Remarks
{
    const float ShownSeconds = 6, HeadHeight = 1.5f;

    SpeechCloud? openCloud;

    /// <param name="keyPrefix">The part of the text keys that comes before the number.</param>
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
