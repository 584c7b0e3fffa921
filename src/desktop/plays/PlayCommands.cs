using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Services;

namespace Wendmoor.Desktop.Plays;

/// <summary>The general commands for plays.</summary>
static class PlayCommands
{
    public static void Add(PlayRun run, Engine engine)
    {
        var plays = PlayVocabulary.Current;
        new TimeCommands(run, engine).AddTo(plays);
        new InputCommands(engine).AddTo(plays);
        new KeyCommands(engine).AddTo(plays);
        new OutputCommands(run, engine).AddTo(plays);
        new MeasureCommand(run, engine).AddTo(plays);
        ServiceCommands.AddTo(plays);
    }
}
