using static Wendmoor.Characters.CloudsManager;

namespace Wendmoor.Characters;

/// <summary>What one person has to say: first a small cloud, or none, and after a tap the words.</summary>
public sealed class BaseCloudController(BasePatientAI person)
{
    const float smallCloudTime = 30, bigCloudTime = 5;

    SpeechCloud? cloud;
    float until;
    bool hasSpoken;

    public CloudState State { get; private set; } = CloudState.disabled;
    public MessageType? messageType { get; private set; }
    public bool cloudExpanded { get; private set; }

    /// <summary>What was said last.</summary>
    public string Words { get; private set; } = "";

    internal bool CanBeSeen => person.IsAlive() && person.Object.IsActive;

    /// <summary>What the person does has changed, and with it what there is to say. Whoever speaks finishes first.</summary>
    public void Set(CloudState state, MessageType? message)
    {
        if (message is { } other && other != messageType) (messageType, hasSpoken) = (other, false);
        if (!cloudExpanded) Become(messageType is null ? CloudState.disabled : state);
    }

    void Become(CloudState state)
    {
        cloud?.Close();
        cloud = null;
        State = state;
        instance?.Enter(this, state);
    }

    /// <summary>Puts the small cloud over the person, for a while.</summary>
    internal void Show()
    {
        Become(CloudState.active);
        (until, hasSpoken) = (Engine.Current.Clock.Time + smallCloudTime, false);
        if (UIController.Current is not null) cloud = SpeechCloud.Small(person, messageType is MessageType.cured or MessageType.vipcured, () => ExpandCloud());
    }

    internal void Pass(float now)
    {
        if (now >= until || !CanBeSeen) ColapseCloud();
    }

    /// <summary>Answers a tap. Whoever has just spoken falls silent until there is something new, or a small cloud.</summary>
    /// <returns>False when there is nothing to say.</returns>
    public bool ExpandCloud()
    {
        if (cloudExpanded || State == CloudState.disabled || hasSpoken || messageType is not { } message || instance is not { } clouds || !MaySpeak)
            return false;
        Become(CloudState.active);
        (cloudExpanded, hasSpoken, until) = (true, true, Engine.Current.Clock.Time + bigCloudTime);
        person.anim?.Answer();
        Words = clouds.GetRandomNoRepMessageOfType(message, person.sprites);
        SoundsController.Instance.PlayBubblePop();
        DailyTask.Count(DailyTask.DailyTaskType.PatientTalk);
        AreaMapController.Map?.HideTransformBorder();
        if (UIController.Current is not null) cloud = SpeechCloud.Big(person, Words, ColapseCloud);
        return true;
    }

    /// <summary>Whoever was called away meanwhile may show a small cloud again, until there is something new to do.</summary>
    public void ColapseCloud() => Finish(CloudState.notActive);

    void Finish(CloudState state)
    {
        cloudExpanded = false;
        Become(state);
    }

    /// <summary>The person goes, and takes its cloud along.</summary>
    internal void Leave()
    {
        messageType = null;
        Finish(CloudState.disabled);
    }
}
