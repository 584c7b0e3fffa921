namespace Wendmoor.Core;

/// <summary>
/// Asks the player something that can't wait. The question stays open, even if the scene changes, until it is answered or replaced by another
/// one.
/// </summary>
public sealed class NativeAlerts
{
    static readonly PerRun<NativeAlerts> Run = new(static () => new());

    Element? box;

    public static void ShowNativeAlert(string message, string buttonName, string title, Action? OnSuccessCallback = null) =>
        Run.Value.Show(title, message, (buttonName, OnSuccessCallback));

    public static void ShowNativeAlert(string message, string buttonNamePossitive, string buttonNameNegative, string title,
        Action? OnSuccessCallback = null, Action? OnCancelCallback = null) =>
        Run.Value.Show(title, message, (buttonNameNegative, OnCancelCallback), (buttonNamePossitive, OnSuccessCallback));

    void Show(string title, string message, params (string, Action?)[] answers)
    {
        if (box.IsAlive()) box.Destroy();
        box = AlertBox.Show(Engine.Current.Ui.Lasting, title, message, answers);
    }
}
