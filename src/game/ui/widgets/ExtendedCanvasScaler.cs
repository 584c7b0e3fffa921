namespace Wendmoor.SimpleUI;

/// <summary>Describes the device that the game runs on, which is always a desktop computer. The game doesn't use this class at the moment.</summary>
public static class ExtendedCanvasScaler
{
    public static bool isPhone() => false;
    public static bool IsIpad() => false;
    public static bool HasNotch() => false;
    public static float GetIphoneNotchOffset(bool left) => 0;
    public static float CalcScreenRatioWtoH() => (float)Engine.Current.Ui.PixelWidth / Engine.Current.Ui.PixelHeight;
}
