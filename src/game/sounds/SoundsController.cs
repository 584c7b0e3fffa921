using Wendmoor.Art.Sound;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>
/// Plays the game's sounds, the music and the background noise of the hospital, unless the player has switched them off. Calls that start or stop
/// sounds are queued and carried out in order.
/// </summary>
public sealed partial class SoundsController
{
    const string SoundKey = "sound_muted", MusicKey = "music_muted";

    static readonly PerRun<SoundsController> instance = new(() => new());
    public static SoundsController Instance => instance.Value;

    const float MusicVolume = 0.5f;

    /// <summary>
    /// The minimum time in seconds between two starts of the same sound, if it has no numeric id. Without this limit, sowing ten elixirs with one
    /// movement would be much louder than sowing one.
    /// </summary>
    const float MinRepeatInterval = 0.06f;

    public const int NumberedSoundCount = Sounds.NumberedCount;

    readonly Engine engine = Engine.Current;
    readonly PlayingSound?[] playing = new PlayingSound?[NumberedSoundCount];
    readonly Dictionary<string, double> lastStartTimes = [];
    PlayingSound? music, meadowSound, crowdSound;

    int requestCount;

    SoundsController() => engine.Sounds.GetLength = Sounds.GetLength;

    // Sounds --------------------------------------------------------------------------------------------------------------

    public void PlaySound(int index)
    {
        requestCount++;
        PostToMainThread(() =>
        {
            if ((uint)index >= NumberedSoundCount || Sounds.GetByNumber(index) is var sound && !TryRegisterStart(sound)) return;
            playing[index]?.Stop();
            playing[index] = engine.Sounds.Play(sound.Name, loops: sound.Loops);
        });
    }

    /// <summary>Plays a sound by its name in src/art/sound.</summary>
    /// <param name="volume">The volume, where 1 is normal. This is ignored for sounds with a numeric id.</param>
    public void PlaySound(string name, float volume = 1)
    {
        if (Sounds.FindByName(name) is { Number: >= 0 and var number })
        {
            PlaySound(number);
            return;
        }
        requestCount++;
        PostToMainThread(() =>
        {
            if (Sounds.FindByName(name) is not { } sound || TryRegisterStart(sound)) engine.Sounds.Play(name, volume);
        });
    }

    bool TryRegisterStart(Sound sound)
    {
        // Sounds with a numeric id don't need MinRepeatInterval, because starting such a sound again stops the previous one.
        var now = engine.Clock.RealTime;
        var minInterval = sound.Number < 0 ? MathF.Max(sound.MinInterval, MinRepeatInterval) : sound.MinInterval;
        if (engine.Sounds.IsSoundMuted || minInterval > 0 && lastStartTimes.TryGetValue(sound.Name, out var last) && now - last < minInterval) return false;
        if (minInterval > 0) lastStartTimes[sound.Name] = now;
        return true;
    }

    /// <summary>Runs an action and then plays a sound, unless the action has already requested one.</summary>
    public void RunWithSound(Action action, Action playSound)
    {
        var previousCount = requestCount;
        try { action(); }
        finally { if (requestCount == previousCount) playSound(); }
    }

    public void StopSound(int index) => PostToMainThread(() => { if ((uint)index < NumberedSoundCount) playing[index]?.Stop(); });

    public void PlayAnySound(int index) => PlaySound(index);
    public void StopAnySound(int index) => StopSound(index);
    public bool IsPlaying(int index) => playing[index] is { IsPlaying: true };

    public void StopAllSounds()
    {
        for (var index = 0; index < NumberedSoundCount; index++) StopSound(index);
    }

    /// <param name="isInitalized">Whether a switch is only being set to its initial state, in which case no sound is played.</param>
    public void PlayButtonClick(bool isInitalized = false) { if (!isInitalized) PlaySound(2); }

    /// <inheritdoc cref="PlayButtonClick"/>
    public void PlayButtonClickInactive(bool isInitalized = false) { if (!isInitalized) PlaySound(45); }

    /// <summary>Handles a tap on an object on the map, and plays the object's sound if the tap hasn't caused another one.</summary>
    public void PlaySoundOnSelected(RotatableObject rObj, Action tap) => RunWithSound(tap, rObj.state switch
    {
        RotatableObject.State.waitingForUser => PlayCheering,
        RotatableObject.State.building => PlayConstruction,
        _ => () => PlaySound(rObj.info.infos.tapSound),
    });

    // The two switches ----------------------------------------------------------------------------------------------------

    public bool IsSoundEnabled() => Preferences.GetInt(SoundKey) == 0;
    public bool IsMusicEnabled() => Preferences.GetInt(MusicKey) == 0;

    public void MuteSound() => PostToMainThread(() => SetSoundEnabled(false));
    public void UnmuteSound() => PostToMainThread(() => SetSoundEnabled(true));
    public void MuteMusic() => PostToMainThread(() => SetMusicEnabled(false));
    public void UnmuteMusic() => PostToMainThread(() => SetMusicEnabled(true));

    void SetSoundEnabled(bool isOn)
    {
        Preferences.SetInt(SoundKey, isOn ? 0 : 1);
        engine.Sounds.IsSoundMuted = !isOn;
        if (!isOn) StopSoundsAndBackground();
        else
        {
            if (meadowSound is not { IsPlaying: true }) meadowSound = engine.Sounds.Play("Meadow", loops: true);
            if (crowdSound is not { IsPlaying: true }) crowdSound = engine.Sounds.Play("Murmur", CrowdVolume, loops: true);
        }
    }

    /// <summary>The volume of the background sound of people talking, from 0 to 1. It depends on how many people are in view.</summary>
    public float CrowdVolume
    {
        get;
        set
        {
            field = value;
            crowdSound?.Volume = value;
        }
    }

    void StopSoundsAndBackground()
    {
        meadowSound?.Stop();
        crowdSound?.Stop();
        foreach (var sound in playing) sound?.Stop();
    }

    void SetMusicEnabled(bool isOn)
    {
        Preferences.SetInt(MusicKey, isOn ? 0 : 1);
        engine.Sounds.IsMusicMuted = !isOn;
        if (isOn) StartMusic(); else music?.Stop();
    }

    /// <summary>Applies the player's sound settings again, for example after all sounds have been paused.</summary>
    public void CheckSoundSettings()
    {
        if (IsMusicEnabled()) UnmuteMusic(); else MuteMusic();
        if (IsSoundEnabled()) UnmuteSound(); else MuteSound();
    }

    /// <summary>Silences everything without changing the player's settings.</summary>
    public void PauseSoundsAndMusic() => PostToMainThread(() =>
    {
        engine.Sounds.IsSoundMuted = true;
        engine.Sounds.IsMusicMuted = true;
        music?.Stop();
        StopSoundsAndBackground();
    });

    public void PlayMusic() => PostToMainThread(StartMusic);

    void StartMusic()
    {
        music?.Stop();
        music = engine.Sounds.IsMusicMuted ? null : engine.Sounds.Play("Music", MusicVolume, loops: true, isMusic: true);
    }

    void PostToMainThread(Action work) => engine.MainThread.Post(work);
}
