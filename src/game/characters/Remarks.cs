using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>
/// What somebody says who always stands at the same place, as the gardener to visitors: one of a few things, for as long as it takes to read it.
/// </summary>
public sealed class Remarks
{
    const float ReadSeconds = 6, Head = 1.5f;

    SpeechCloud? said;

    /// <param name="keys">Of the texts, which end with their numbers.</param>
    public void Say(SceneObject? who, string keys, int count)
    {
        if (!who.IsAlive() || UIController.Current is null) return;
        Stop();
        var cloud = said = SpeechCloud.Big(() => who.IsAlive() ? who.WorldPosition + new Vector3(0, Head, 0) : default, "",
            Texts.Get(keys + Engine.Current.LooksChance.Below(count)), tapped: null);
        Routines.After(ReadSeconds, cloud.Close);
    }

    public void Stop() => said?.Close();
}
