[assembly: TestCollectionOrderer("Wendmoor.Tests.LongestFirst", "Wendmoor.Plays.Tests")]

namespace Wendmoor.Tests;

public sealed partial class LongestFirst
{
    // The first entry matches whole classes, whose tests run one after the other. Add a new play here if it takes more than ten seconds.
    static readonly string[] longest =
        ["Test collection for", "lessons.play", "tutorial.play", "Players_who", "japanese.play", "late-game.play", "No_hospital_is_lost"];
}
