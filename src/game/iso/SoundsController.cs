namespace Wendmoor.IsoEngine;

/// <summary>Plays the game's sounds by their numbers. Any thread may call.</summary>
public sealed partial class SoundsController
{
    static readonly PerRun<SoundsController> instance = new(() => new());
    public static SoundsController Instance => instance.Value;

    /// <summary>As many sounds as have numbers.</summary>
    public const int Count = 108;

    readonly Engine engine = Engine.Current;
    readonly PlayingSound?[] playing = new PlayingSound?[Count];

    /// <summary>The name by which the sound table knows a number.</summary>
    public static string NameOf(int index) => $"sound{index}";

    public void PlaySound(int index) => engine.MainThread.Post(() =>
    {
        if ((uint)index >= Count || engine.Sounds.SoundIsMuted) return;
        playing[index]?.Stop();
        playing[index] = engine.Sounds.Play(NameOf(index));
    });

    public void PlayAnySound(int index) => PlaySound(index);

    public void StopSound(int index) => engine.MainThread.Post(() => { if ((uint)index < Count) playing[index]?.Stop(); });

    public void StopAnySound(int index) => StopSound(index);

    public void StopAllSounds()
    {
        for (var index = 0; index < Count; index++) StopSound(index);
    }
}
