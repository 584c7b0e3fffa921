namespace Wendmoor.TutorialSystem;

/// <summary>Something more that a step of the chain brings with it.</summary>
public abstract class AdditionalTutorialGraphic
{
    /// <summary>The step begins.</summary>
    public abstract void Show();

    public abstract void Hide(object? args);
}
