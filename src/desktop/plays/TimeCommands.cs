using Wendmoor.Core;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Desktop.Plays;

sealed class TimeCommands(PlayRun run, Engine engine)
{
    public void AddTo(PlayVocabulary vocabulary)
    {
        vocabulary.AddCommand("wait", Wait);
        vocabulary.AddCommand("until", WaitForEvent);
        vocabulary.AddCommand("away", SkipTime);
        vocabulary.AddCommand("answers", line => engine.DelaySimulator.RandomiseDelays(line.ReadInt("a seed")));
        vocabulary.AddCommand("restart", _ => run.KillAndRestart());
        vocabulary.AddCommand("close", _ => run.CloseAndRestart(engine));
        vocabulary.AddCommand("stay", _ => run.GiveControlToPlayer());
    }

    static IEnumerable<int> Wait(PlayLine line)
    {
        yield return ReadSteps(line);
    }

    static int ReadSteps(PlayLine line)
    {
        var seconds = line.ReadDouble("a number of seconds");
        return seconds is >= 0 and <= 10_000_000 ? (int)Math.Round(seconds * 30) : throw new PlayFailure("seconds go from 0 to 10000000");
    }

    static IEnumerable<int> WaitForEvent(PlayLine line)
    {
        var name = line.ReadWord("an event");
        var steps = line.HasMoreWords ? ReadSteps(line) : 300 * 30;
        var hasHappened = false;
        if (!NotificationCenter.Instance.GetAllEventsNames().Contains(name)) throw new PlayFailure($"there is no event \"{name}\"");
        void HandleEvent(BaseNotificationEventArgs _) => hasHappened = true;
        // The game may create a new NotificationCenter while the play is waiting. The loop below then subscribes to the new one.
        var center = NotificationCenter.Instance;
        center.SubscribeToEventByName(name, HandleEvent);
        for (var i = 0; i < steps + PlayVocabulary.RetrySteps && !hasHappened; i++)
        {
            if (center != NotificationCenter.Instance) (center = NotificationCenter.Instance).SubscribeToEventByName(name, HandleEvent);
            yield return 1;
        }
        center.UnsubscribeFromEventByName(name, HandleEvent);
        if (!hasHappened) throw new PlayFailure($"\"{name}\" did not happen within {steps / 30f:0.##} seconds");
    }

    IEnumerable<int> SkipTime(PlayLine line)
    {
        var seconds = line.ReadDouble("a number of seconds");
        if (seconds is not (>= 0 and <= 3_000_000_000)) throw new PlayFailure("seconds go from 0 to 3000000000");
        engine.Pause();
        run.Clock.Skip(TimeSpan.FromSeconds(seconds));
        engine.Resume();
        return PlayRun.WaitUntilReady();
    }
}
