namespace Wendmoor.SimpleUI;

/// <summary>Provides what screens need to know about the device, which is always a desktop and never a phone or a tablet.</summary>
public static class ExtendedCanvasScaler
{
    public static bool isPhone() => false;
    public static bool IsIpad() => false;
    public static bool HasNotch() => false;
    public static float GetIphoneNotchOffset(bool left) => 0;
    public static float CalcScreenRatioWtoH() => (float)Engine.Current.Ui.PixelWidth / Engine.Current.Ui.PixelHeight;
}
