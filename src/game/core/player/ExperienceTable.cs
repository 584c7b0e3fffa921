namespace Wendmoor.Core;

/// <summary>The experience needed to complete each level of the hospital.</summary>
static class ExperienceTable
{
    const int LastListedLevel = 50, IncreaseBeyondList = 11000;

    static readonly int[] experienceByLevel =
    [
        0, 6, 7, 35, 70, 80, 210, 275, 440, 810,
        990, 1200, 1610, 1810, 2290, 2870, 3190, 4150, 4750, 5400,
        6150, 7800, 9100, 10640, 12250, 13690, 15440, 17890, 20110, 23410,
        26090, 29020, 32380, 35410, 38720, 42190, 45210, 48950, 54850, 61830,
        67900, 74990, 81500, 94450, 100770, 110940, 119550, 129450, 138100, 148440,
        157100,
    ];

    public static int GetNeededExperience(int level) =>
        level <= LastListedLevel ? experienceByLevel[level] : experienceByLevel[LastListedLevel] + IncreaseBeyondList * (level - LastListedLevel);
}
