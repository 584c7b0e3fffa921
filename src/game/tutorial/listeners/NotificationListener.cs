using System.Numerics;
using System.Runtime.CompilerServices;
using Wendmoor.TutorialSystem;
using static Wendmoor.TutorialSystem.TutorialPointerAnimationType;

namespace Wendmoor.TutorialChain;

/// <summary>
/// Turns events of the game into progress in the tutorial. Its methods start listening for the events that steps wait for. If the player has
/// already done what is needed, many of these methods continue the tutorial at once.
/// <para>
/// The listeners of a step are removed when the step ends, so that they can't end a later step by mistake. Others stay, such as the listeners for
/// steps that can come at any time.
/// </para>
/// </summary>
public sealed partial class NotificationListener : Component
{
    sealed class Slot { public NotificationListener? Listener; }
    static readonly PerRun<Slot> slot = new(static () => new());

    sealed record Subscription(string Name, bool EndsWithStep) { public Action Unsubscribe = null!; }

    readonly List<Subscription> subscriptions = [];

    /// <summary>The listener of the current scene; null in a scene without a tutorial.</summary>
    public static NotificationListener? Instance => slot.Value.Listener is { IsDestroyed: false } listener ? listener : null;

    protected override void OnCreated() => slot.Value.Listener = this;

    protected override void OnDestroyed() => Unsubscribe(static _ => true);

    static NotificationCenter Events => NotificationCenter.Instance;
    static TutorialController Chain => TutorialController.Instance!;
    static TutorialUIController Ui => TutorialUIController.Instance!;
    static HospitalAreasMapController Map => HospitalAreasMapController.HospitalMap!;
    static BaseCameraController? Camera => AreaMapController.Map?.engineController.MainCamera;
    static BaseUIController Hub => UIController.get;
    static StepTag CurrentStepTag => Chain.CurrentTutorialStepTag;

    // Listening -----------------------------------------------------------------------------------------------------------

    /// <param name="filter">Returns whether an event counts; if null, every event does.</param>
    /// <param name="endsWithStep">Whether to stop listening when the step ends. Ignored if <paramref name="isPermanent"/> is true.</param>
    /// <param name="isPermanent">Whether to keep listening after the first event that counts, and after the end of the step.</param>
    /// <param name="name">Identifies the listener. A new listener replaces an earlier one with the same name.</param>
    void Listen<T>(NotificationCenter.Notifier<T> notifier, Action<T> action, Func<T, bool>? filter = null, bool endsWithStep = true, bool isPermanent = false,
        [CallerMemberName] string name = "") where T : BaseNotificationEventArgs
    {
        var subscription = AddSubscription(name, endsWithStep && !isPermanent);
        notifier.Notification += Handle;
        subscription.Unsubscribe = () => notifier.Notification -= Handle;

        void Handle(T args)
        {
            // Another listener to the same event may have ended the step.
            if (!subscriptions.Contains(subscription) || filter is not null && !filter(args)) return;
            if (!isPermanent) Unsubscribe(name);
            action(args);
        }
    }

    void Listen<T>(NotificationCenter.Notifier<T> notifier, Action action, [CallerMemberName] string name = "") where T : BaseNotificationEventArgs =>
        Listen(notifier, _ => action(), name: name);

    void Listen<T>(ProgressNotifier<T> notifier, Action action, [CallerMemberName] string name = "") where T : BaseNotificationEventArgs
    {
        var subscription = AddSubscription(name, endsWithStep: true);
        notifier.Notification += Handle;
        subscription.Unsubscribe = () => notifier.Notification -= Handle;

        void Handle(T _)
        {
            if (!subscriptions.Contains(subscription)) return;
            Unsubscribe(name);
            action();
        }
    }

    Subscription AddSubscription(string name, bool endsWithStep)
    {
        Unsubscribe(name);
        var subscription = new Subscription(name, endsWithStep);
        subscriptions.Add(subscription);
        return subscription;
    }

    void Unsubscribe(string name) => Unsubscribe(listener => listener.Name == name);

    void Unsubscribe(Func<Subscription, bool> filter)
    {
        foreach (var listener in subscriptions.Where(filter).ToArray())
        {
            subscriptions.Remove(listener);
            listener.Unsubscribe();
        }
    }

    /// <summary>Removes the listeners of the current step, and stops all routines that were started for it.</summary>
    public void UnsubscribeStep()
    {
        Unsubscribe(static listener => listener.EndsWithStep);
        StopRoutines();
    }

    /// <summary>Removes all listeners when a record is loaded, because they belong to the previous one.</summary>
    public void UnsubscribeAll() => Unsubscribe(static _ => true);

    // Moving the chain on -------------------------------------------------------------------------------------------------

    static void GoToNextStep() => Chain.IncrementCurrentStep();

    static void ConfirmAndShowStep()
    {
        Chain.ConfirmConditionExecution();
        Chain.SetCurrentStep();
    }

    static void CompleteAndShowNonLinearStep(StepTag tag)
    {
        // If the tutorial is switched off, the step isn't marked as done, because the player may want the tutorial again later.
        if (!TutorialStatus.ShowTutorials || Chain.Completion.IsUnreadOrDone(tag)) return;
        Chain.MarkNonLinearStepAsCompleted(tag);
        Chain.SetNonLinearStep(tag);
    }

    void RunAfterSeconds(float seconds, Action action)
    {
        StartRoutine(Wait());

        IEnumerator<float> Wait()
        {
            yield return Routines.Seconds(seconds);
            action();
        }
    }

    static void PointAt(SceneObject? target, bool isPatient = false, float height = 0) =>
        Ui.ShowIndictator(target, new(0, height, 0), isPatient, isKidsArea: false, tap);
    static void PointAt(Vector3 position) => Ui.ShowIndictator(position, tap);

    static void MoveCamera(Vector3 position, float seconds = 1, bool blocksInput = false, float zoom = 7) =>
        Camera?.ShowTemporarily(position, seconds, blocksInput, zoom);
}
