namespace Wendmoor.Platform.Tests;

static class Program
{
    static Task Main(string[] arguments) => KillTests.SaveForever(arguments[0]);
}
