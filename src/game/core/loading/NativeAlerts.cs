namespace Wendmoor.Core;

/// <summary>
/// Shows an urgent message or question. It stays open, even if the scene changes, until the player answers it or another one replaces it.
/// </summary>
public sealed class NativeAlerts
{
    static readonly PerRun<NativeAlerts> current = new(static () => new());

    Element? box;

    public static void ShowNativeAlert(string message, string buttonName, string title, Action? OnSuccessCallback = null) =>
        current.Value.Show(title, message, (buttonName, OnSuccessCallback));

    public static void ShowNativeAlert(string message, string buttonNamePossitive, string buttonNameNegative, string title,
        Action? OnSuccessCallback = null, Action? OnCancelCallback = null) =>
        current.Value.Show(title, message, (buttonNameNegative, OnCancelCallback), (buttonNamePossitive, OnSuccessCallback));

    void Show(string title, string message, params (string, Action?)[] answers)
    {
        if (box.IsAlive()) box.Destroy();
        box = AlertBox.Show(Engine.Current.Ui.PersistentLayer, title, message, answers);
    }
}
