using Wendmoor.Art;

namespace Wendmoor.Achievements;

/// <summary>Briefly shows that a stage of an achievement has been completed.</summary>
static class AchievementInfoPopUpController
{
    public static void Open(Achievement reached) =>
        NewsBanner.Show("Achievement news", Icons.Trophy, Texts.Get(reached.achievementInfo.titleString), Texts.Get("ACHIEVEMENTS/REACHED"));
}
