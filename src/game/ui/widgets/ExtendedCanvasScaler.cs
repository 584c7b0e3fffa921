namespace Wendmoor.SimpleUI;

/// <summary>What screens ask about the machine. A desktop counts as a large tablet: nothing is laid out for a phone.</summary>
public static class ExtendedCanvasScaler
{
    public static bool isPhone() => false;
    public static bool IsIpad() => false;
    public static bool HasNotch() => false;
    public static float GetIphoneNotchOffset(bool left) => 0;
    public static float CalcScreenRatioWtoH() => (float)Engine.Current.Ui.PixelWidth / Engine.Current.Ui.PixelHeight;
}
