using static Wendmoor.Characters.CloudsManager;

namespace Wendmoor.Characters;

/// <summary>Controls the speech bubbles of one person. A small one may appear first, and a tap opens a large one with the words.</summary>
public sealed class BaseCloudController(BasePatientAI person)
{
    const float smallCloudTime = 30, bigCloudTime = 5;

    SpeechCloud? cloud;
    double closesAt;
    bool hasSpoken;

    public CloudState State { get; private set; } = CloudState.disabled;
    public MessageType? messageType { get; private set; }
    public bool cloudExpanded { get; private set; }

    public string LastSpokenText { get; private set; } = "";

    internal bool IsPersonOnMap => person.IsAlive() && person.Object.IsActive;

    /// <summary>While the person is speaking, the given state is ignored.</summary>
    public void Set(CloudState state, MessageType? message)
    {
        if (message is { } newMessage && newMessage != messageType)
        {
            messageType = newMessage;
            hasSpoken = false;
        }
        if (!cloudExpanded) SetState(messageType is null ? CloudState.disabled : state);
    }

    void SetState(CloudState state)
    {
        cloud?.Close();
        cloud = null;
        State = state;
        instance?.Register(this, state);
    }

    internal void ShowSmallCloud()
    {
        SetState(CloudState.active);
        closesAt = Engine.Current.Clock.Time + smallCloudTime;
        hasSpoken = false;
        if (UIController.Current is not null) cloud =
            SpeechCloud.CreateSmall(person, messageType is MessageType.cured or MessageType.vipcured, () => ExpandCloud());
    }

    internal void Update(double now)
    {
        if (now >= closesAt || !IsPersonOnMap) ColapseCloud();
    }

    /// <summary>
    /// Makes the person speak when tapped. After that, the person stays silent until they have something new to say or get another small speech
    /// bubble.
    /// </summary>
    /// <returns>Whether the person spoke.</returns>
    public bool ExpandCloud()
    {
        if (cloudExpanded || State == CloudState.disabled || hasSpoken || messageType is not { } message || instance is not { } clouds || !IsSpeechEnabled)
            return false;
        SetState(CloudState.active);
        cloudExpanded = true;
        hasSpoken = true;
        closesAt = Engine.Current.Clock.Time + bigCloudTime;
        person.anim?.ReactToTap();
        LastSpokenText = clouds.GetRandomNoRepMessageOfType(message, person.sprites);
        SoundsController.Instance.PlayBubblePop();
        DailyTask.ReportProgress(DailyTask.DailyTaskType.PatientTalk);
        AreaMapController.Map?.HideTransformBorder();
        if (UIController.Current is not null) cloud = SpeechCloud.CreateBig(person, LastSpokenText, ColapseCloud);
        return true;
    }

    /// <summary>Closes the speech bubble. The person can get another one later.</summary>
    public void ColapseCloud() => CloseCloud(CloudState.notActive);

    void CloseCloud(CloudState state)
    {
        cloudExpanded = false;
        SetState(state);
    }

    /// <summary>Closes the speech bubble because the person is being removed.</summary>
    internal void Disable()
    {
        messageType = null;
        CloseCloud(CloudState.disabled);
    }
}
