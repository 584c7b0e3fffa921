using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Services;

namespace Wendmoor.Desktop.Plays;

static class PlayCommands
{
    public static void AddAll(PlayRun run, Engine engine)
    {
        var vocabulary = PlayVocabulary.Current;
        new TimeCommands(run, engine).AddTo(vocabulary);
        new InputCommands(engine).AddTo(vocabulary);
        new KeyCommands(engine).AddTo(vocabulary);
        new OutputCommands(run, engine).AddTo(vocabulary);
        new MeasureCommand(run, engine).AddTo(vocabulary);
        ServiceCommands.AddTo(vocabulary);
    }
}
