namespace Wendmoor.Art.Sound;

public static class Instruments
{
    extension(SoundBuffer buffer)
    {
        public void Bell(float at, float note, float volume = 0.4f, float length = 0.9f)
        {
            var pitch = SoundBuffer.GetFrequency(note);
            buffer.Tone(at, length, pitch, pitch, volume);
            buffer.Tone(at, length * 0.5f, pitch * 2.76f, pitch * 2.76f, volume * 0.3f);
            buffer.Tone(at, length * 0.2f, pitch * 5.4f, pitch * 5.4f, volume * 0.12f);
        }

        /// <summary>Plays a wooden bar with a soft mallet.</summary>
        public void Marimba(float at, float note, float volume = 0.5f, float length = 0.35f)
        {
            var pitch = SoundBuffer.GetFrequency(note);
            buffer.Tone(at, length, pitch, pitch, volume);
            buffer.Tone(at, length * 0.3f, pitch * 3.93f, pitch * 3.93f, volume * 0.25f);
            buffer.Noise(at, length: 0.012f, startPitch: 1800, endPitch: 900, volume * 0.3f);
        }

        public void Pluck(float at, float note, float volume = 0.5f, float length = 0.8f)
        {
            // The sound circulates in a buffer whose length determines the pitch. The buffer can only hold whole samples, so a filter delays the
            // sound by the remaining fraction of a sample. Otherwise notes would be out of tune.
            var exactPeriod = SoundBuffer.SampleRate / SoundBuffer.GetFrequency(note) - 0.5f;
            var period = (int)(exactPeriod - 0.2f);
            var fraction = exactPeriod - period;
            var filterCoefficient = (1 - fraction) / (1 + fraction);
            var delayLine = new float[period];
            for (var i = 0; i < period; i++) delayLine[i] = buffer.Random.Between(-1f, 1f);
            for (var i = 1; i < period; i++) delayLine[i] = (delayLine[i] + delayLine[i - 1]) / 2;
            var average = delayLine.Average();
            for (var i = 0; i < period; i++) delayLine[i] -= average;
            var index = 0;
            var previousSample = 0f;
            var previousInput = 0f;
            var delayedSample = 0f;
            buffer.AddWave(at, length, volume, 0.002f, 0.3f, _ =>
            {
                var sound = delayLine[index];
                var next = (sound + previousSample) * 0.498f;
                delayedSample = filterCoefficient * (next - delayedSample) + previousInput;
                previousSample = sound;
                previousInput = next;
                delayLine[index] = delayedSample;
                index = (index + 1) % period;
                return sound;
            });
        }

        public void Sequence(Action<float, float> instrument, float at, float interval, params ReadOnlySpan<float> notes)
        {
            for (var i = 0; i < notes.Length; i++) instrument(at + i * interval, notes[i]);
        }

        /// <summary>Plays the sound of a bubble. Small bubbles have a high pitch.</summary>
        public void Bubble(float at, float pitch = 500, float volume = 0.5f, float length = 0.09f) =>
            buffer.Tone(at, length, pitch, pitch * 2.1f, volume, attack: length * 0.1f);

        public void Bubbles(float startTime, float endTime, int count, float lowestPitch, float highestPitch, float volume = 0.35f)
        {
            for (var i = 0; i < count; i++)
                buffer.Bubble(buffer.Random.Between(startTime, endTime), buffer.Random.Between(lowestPitch, highestPitch), volume * buffer.Random.Between(0.4f, 1), buffer.Random.Between(0.05f, 0.12f));
        }

        public void Thump(float at, float pitch = 110, float volume = 0.7f, float length = 0.16f)
        {
            buffer.Tone(at, length, pitch * 1.6f, pitch * 0.7f, volume);
            buffer.Noise(at, length: 0.03f, startPitch: 700, endPitch: 300, volume * 0.4f);
        }

        /// <summary>Plays a short, hard knock.</summary>
        public void Tick(float at, float pitch = 2200, float volume = 0.4f)
        {
            buffer.Tone(at, length: 0.025f, pitch, pitch * 0.6f, volume, attack: 0.001f);
            buffer.Noise(at, length: 0.012f, startPitch: pitch * 1.4f, pitch, volume * 0.5f, attack: 0.001f);
        }

        public void Clink(float at, float note = 98, float volume = 0.3f)
        {
            var pitch = SoundBuffer.GetFrequency(note);
            buffer.Tone(at, length: 0.4f, pitch, pitch, volume, attack: 0.001f);
            buffer.Tone(at, length: 0.25f, pitch * 1.52f, pitch * 1.52f, volume * 0.5f, attack: 0.001f);
            buffer.Tone(at, length: 0.06f, pitch * 2.3f, pitch * 2.3f, volume * 0.3f, attack: 0.001f);
        }

        /// <summary>Plays a series of random high bells.</summary>
        public void Sparkle(float startTime, float endTime, int count = 7, float volume = 0.14f)
        {
            ReadOnlySpan<float> scale = [96, 98, 100, 103, 105, 108];
            for (var i = 0; i < count; i++)
                buffer.Bell(startTime + (endTime - startTime) * i / count, note: scale[buffer.Random.Below(scale.Length)], volume, length: 0.35f);
        }

        /// <summary>Plays the rattle of many small, hard things, such as pills, seeds or gravel.</summary>
        public void Rattle(float startTime, float endTime, int count, float lowestPitch, float highestPitch, float volume = 0.3f)
        {
            for (var i = 0; i < count; i++)
                buffer.Tick(buffer.Random.Between(startTime, endTime), buffer.Random.Between(lowestPitch, highestPitch), volume * buffer.Random.Between(0.3f, 1));
        }

        /// <summary>Plays the rustling of paper, leaves or cloth.</summary>
        public void Rustle(float at, float length, float pitch = 3500, float volume = 0.4f)
        {
            for (var time = 0f; time < length; time += buffer.Random.Between(0.015f, 0.05f))
                buffer.Noise(at + time, length: 0.06f, startPitch: pitch * buffer.Random.Between(0.7f, 1.3f), endPitch: pitch * 0.8f, volume * buffer.Random.Between(0.3f, 1), attack: 0.01f);
        }

        /// <summary>Plays rushing air with a regular beat, such as that of rotor blades.</summary>
        public void PulsingNoise(float at, float length, float pitch, float rate, float volume = 0.5f, float attack = 0.01f, float hold = 0)
        {
            var filter = new BandPassFilter();
            buffer.AddWave(at, length, volume, attack, hold, time =>
            {
                var beat = 1 - time * rate % 1;
                return filter.Filter(buffer.Random.Between(-1f, 1f), pitch, width: 0.8f) * beat * beat * 3;
            });
        }

        /// <summary>Plays the sound of a small motor that speeds up or slows down.</summary>
        public void Motor(float at, float length, float startPitch, float endPitch, float volume = 0.5f, float attack = 0.1f, float hold = 0.6f)
        {
            var filter = new BandPassFilter();
            var phase = 0f;
            buffer.AddWave(at, length, volume, attack, hold, time =>
            {
                var pitch = startPitch + (endPitch - startPitch) * time / length;
                phase = (phase + pitch / SoundBuffer.SampleRate) % 1;
                var puff = 1 - phase;
                return filter.Filter((puff * puff - 0.33f) * 2 + buffer.Random.Between(-0.15f, 0.15f), pitch * 3, width: 1.2f) * 1.5f;
            });
        }
    }
}
