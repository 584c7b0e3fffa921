namespace Wendmoor.Tools;

/// <summary>For what differs between the hospital and the maternity ward.</summary>
public static class SceneManagingTool
{
    static bool IsHospital => Engine.Current.Scenes.CurrentName == "MainScene";

    /// <summary>0 in the hospital, 1 elsewhere.</summary>
    public static int GetScene() => IsHospital ? 0 : 1;

    public static void SetActionBasedOnScene(Action<bool> inHospital, bool hospitalValue, Action<bool> elsewhere, bool otherValue)
    {
        if (IsHospital) inHospital(hospitalValue); else elsewhere(otherValue);
    }
}
