[assembly: TestCollectionOrderer("Wendmoor.Tests.LongestFirst", "Wendmoor.Plays.Tests")]

namespace Wendmoor.Tests;

public sealed partial class LongestFirst
{
    // The first are the tests of a whole class, which wait for each other. A new play that takes over ten seconds belongs here.
    static readonly string[] longest = ["Test collection for", "lessons.play", "tutorial.play", "Whoever", "japanese.play", "late-game.play", "No_hospital_is_lost"];
}
