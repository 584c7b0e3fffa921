namespace Wendmoor.TutorialSystem;

/// <summary>The microscope of the lesson about germs.</summary>
public sealed class TutorialMicroscope : Component
{
    public bool isShown { get; private set; }

    public void ShowMicroscope() => isShown = true;

    public void HideMicroscope()
    {
        isShown = false;
        NotificationCenter.Instance.MicroscopeClosed.Invoke(new BaseNotificationEventArgs());
    }
}
