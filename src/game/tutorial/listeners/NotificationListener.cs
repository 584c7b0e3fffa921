using System.Numerics;
using System.Runtime.CompilerServices;
using Wendmoor.TutorialSystem;
using static Wendmoor.TutorialSystem.TutorialPointerAnimationType;

namespace Wendmoor.TutorialChain;

/// <summary>
/// Turns events of the game into progress in the tutorial. For each event that a step can wait for, there is a method that starts listening. If the
/// player has already done what is needed, many of these methods continue the tutorial at once.
/// <para>
/// The listeners of a step are removed when the step ends, so that they can't end a later step by mistake. Others stay, such as the listeners for
/// steps that can come at any time.
/// </para>
/// </summary>
public sealed partial class NotificationListener : Component
{
    sealed class Slot { public NotificationListener? Listener; }
    static readonly PerRun<Slot> slot = new(static () => new());

    sealed record Armed(string Name, bool EndsWithStep) { public Action Disarm = null!; }

    readonly List<Armed> armed = [];

    /// <summary>The listener of the current scene; null in a scene without a tutorial.</summary>
    public static NotificationListener? Instance => slot.Value.Listener is { IsDestroyed: false } listener ? listener : null;

    protected override void OnCreated() => slot.Value.Listener = this;

    protected override void OnDestroyed() => Forget(static _ => true);

    static NotificationCenter Events => NotificationCenter.Instance;
    static TutorialController Chain => TutorialController.Instance!;
    static TutorialUIController Ui => TutorialUIController.Instance!;
    static HospitalAreasMapController Map => HospitalAreasMapController.HospitalMap!;
    static BaseCameraController? Camera => AreaMapController.Map?.engineController.MainCamera;
    static BaseUIController Hub => UIController.get;
    static StepTag Tag => Chain.CurrentTutorialStepTag;

    // Listening -----------------------------------------------------------------------------------------------------------

    /// <param name="counts">Returns whether to react to an event; null to react to every event.</param>
    /// <param name="stays">Whether to react to every event until another record is loaded, instead of only to the first event.</param>
    /// <param name="name">Identifies the listener. A new listener replaces an earlier one with the same name.</param>
    void Await<T>(NotificationCenter.Notifier<T> notifier, Action<T> then, Func<T, bool>? counts = null, bool endsWithStep = true, bool stays = false,
        [CallerMemberName] string name = "") where T : BaseNotificationEventArgs
    {
        var mine = Arm(name, endsWithStep && !stays);
        notifier.Notification += Hear;
        mine.Disarm = () => notifier.Notification -= Hear;

        void Hear(T args)
        {
            // Another listener to the same event may have ended the step.
            if (!armed.Contains(mine) || counts is not null && !counts(args)) return;
            if (!stays) Forget(name);
            then(args);
        }
    }

    void Await<T>(NotificationCenter.Notifier<T> notifier, Action then, [CallerMemberName] string name = "") where T : BaseNotificationEventArgs =>
        Await(notifier, _ => then(), name: name);

    void Await<T>(ProgressNotifier<T> notifier, Action then, [CallerMemberName] string name = "") where T : BaseNotificationEventArgs
    {
        var mine = Arm(name, endsWithStep: true);
        notifier.Notification += Hear;
        mine.Disarm = () => notifier.Notification -= Hear;

        void Hear(T _)
        {
            if (!armed.Contains(mine)) return;
            Forget(name);
            then();
        }
    }

    Armed Arm(string name, bool endsWithStep)
    {
        Forget(name);
        var mine = new Armed(name, endsWithStep);
        armed.Add(mine);
        return mine;
    }

    void Forget(string name) => Forget(listener => listener.Name == name);

    void Forget(Func<Armed, bool> isMeant)
    {
        foreach (var listener in armed.Where(isMeant).ToArray())
        {
            armed.Remove(listener);
            listener.Disarm();
        }
    }

    /// <summary>Called when a step is over. Removes its listeners, and stops all routines that were started for it.</summary>
    public void ForgetStep()
    {
        Forget(static listener => listener.EndsWithStep);
        StopRoutines();
    }

    /// <summary>Called when another record is being loaded. Removes all listeners, because they belong to the previous record.</summary>
    public void ForgetRecord() => Forget(static _ => true);

    // Moving the chain on -------------------------------------------------------------------------------------------------

    static void Advance() => Chain.IncrementCurrentStep();

    /// <summary>Marks the condition of the current step as met and shows the step.</summary>
    static void ConfirmAndSet()
    {
        Chain.ConfirmConditionExecution();
        Chain.SetCurrentStep();
    }

    static void NonLinearDone(StepTag tag)
    {
        // If the tutorial is switched off, the step isn't marked as done, because the player may want the tutorial again later.
        if (!Guides.ShowTutorials || Chain.Completion.IsDone(tag)) return;
        Chain.MarkNonLinearStepAsCompleted(tag);
        Chain.SetNonLinearStep(tag);
    }

    void Later(float seconds, Action action)
    {
        Run(Wait());

        IEnumerator<float> Wait()
        {
            yield return Routines.Seconds(seconds);
            action();
        }
    }

    static void PointAt(SceneObject? thing, bool isPatient = false, float above = 0) => Ui.ShowIndictator(thing, new(0, above, 0), isPatient, false, tap);
    static void PointAt(Vector3 place) => Ui.ShowIndictator(place, tap);

    static void Glide(Vector3 there, float seconds = 1, bool blocks = false, float zoom = 7) => Camera?.LeadAway(there, seconds, blocks, zoom);
}
