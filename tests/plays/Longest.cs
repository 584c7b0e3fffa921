[assembly: TestCollectionOrderer("Wendmoor.Tests.LongestFirst", "Wendmoor.Plays.Tests")]

namespace Wendmoor.Tests;

public sealed partial class LongestFirst
{
    // Parts of the names of the slowest tests. The first entry stands for whole test classes. Add a new play here if it takes more than ten seconds.
    static readonly string[] slowTests =
        ["Test collection for", "lessons.play", "tutorial.play", "Players_who", "japanese.play", "late-game.play", "No_hospital_is_lost"];
}
