namespace Wendmoor.TutorialSystem;

/// <summary>How far the player is in the tutorial. None is played yet, so every step lies behind everybody.</summary>
public static class TutorialSteps
{
    public static bool IsBefore(string stepTag) => false;
    public static bool IsAt(string stepTag) => false;
}
