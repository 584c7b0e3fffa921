namespace Wendmoor.SimpleUI;

/// <summary>Provides what screens need to know about the device. A desktop counts as a large tablet, so no screen uses a layout for phones.</summary>
public static class ExtendedCanvasScaler
{
    public static bool isPhone() => false;
    public static bool IsIpad() => false;
    public static bool HasNotch() => false;
    public static float GetIphoneNotchOffset(bool left) => 0;
    public static float CalcScreenRatioWtoH() => (float)Engine.Current.Ui.PixelWidth / Engine.Current.Ui.PixelHeight;
}
