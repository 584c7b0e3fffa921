namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows several series of pictures. At regular intervals, the current picture of each series fades out and the next one fades in. The game
/// doesn't use this class at the moment.
/// </summary>
public sealed class AnimatedChangingImages : Component
{
    public const float visibleTime = 3, fadeTime = 1;

    readonly (Picture Image, IReadOnlyList<string> Models)[] settings;
    int firstIndex;

    public AnimatedChangingImages(params (Picture Image, IReadOnlyList<string> Models)[] settings) => this.settings = settings;

    protected override void OnEnabled()
    {
        firstIndex = Engine.Current.VisualRandom.Below(settings.Max(static setting => setting.Models.Count));
        StartRoutine(ChangePictures(), realTime: true);
    }

    IEnumerator<float> ChangePictures()
    {
        var group = (Element)Object;
        while (true)
        {
            foreach (var (image, models) in settings) image.Model = models[firstIndex % models.Count];
            group.Animate(fadeTime, t => group.Alpha = t, channel: nameof(group.Alpha));
            yield return Routines.Seconds(fadeTime + visibleTime);
            group.Animate(fadeTime, t => group.Alpha = 1 - t, channel: nameof(group.Alpha));
            yield return Routines.Seconds(fadeTime);
            firstIndex++;
        }
    }
}
