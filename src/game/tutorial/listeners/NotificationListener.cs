using System.Numerics;
using System.Runtime.CompilerServices;
using Wendmoor.TutorialSystem;
using static Wendmoor.TutorialSystem.TutorialPointerAnimationType;

namespace Wendmoor.TutorialChain;

/// <summary>
/// Turns what happens in the game into progress of the chain. For each event that a step can wait for there is one operation that begins to
/// listen; steps of the script name it. It looks first whether the thing has been done already: nobody is asked twice.
/// <para>
/// A listener acts once and is then gone. Those of a step end with the step, whoever ended it, for after a jump they would push later steps
/// on unseen. Only those of steps that come at any time stay.
/// </para>
/// </summary>
public sealed partial class NotificationListener : Component
{
    sealed class Slot { public NotificationListener? Listener; }
    static readonly PerRun<Slot> slot = new(static () => new());

    sealed record Armed(string Name, bool EndsWithStep) { public Action Disarm = null!; }

    readonly List<Armed> armed = [];

    /// <summary>The scene's own; null while a scene without a tutorial is shown.</summary>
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

    /// <param name="counts">An event that doesn't leaves everything as it is.</param>
    /// <param name="stays">Hears every event, until the hospital is left.</param>
    /// <param name="name">Who begins twice to listen for the same hears it once.</param>
    void Await<T>(NotificationCenter.Notifier<T> notifier, Action<T> then, Func<T, bool>? counts = null, bool endsWithStep = true, bool stays = false,
        [CallerMemberName] string name = "") where T : BaseNotificationEventArgs
    {
        var mine = Arm(name, endsWithStep && !stays);
        notifier.Notification += Hear;
        mine.Disarm = () => notifier.Notification -= Hear;

        void Hear(T args)
        {
            // Another one that has heard the same event may have ended the step.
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

    /// <summary>The step is over: nothing that was listened for counts any more, and nothing that was to come later comes.</summary>
    public void ForgetStep()
    {
        Forget(static listener => listener.EndsWithStep);
        StopRoutines();
    }

    /// <summary>Another record is being loaded: what the last one had still to come means nothing in this one.</summary>
    public void ForgetRecord() => Forget(static _ => true);

    // How a step goes on --------------------------------------------------------------------------------------------------

    static void Advance() => Chain.IncrementCurrentStep();

    /// <summary>What the step waited for has come: now it is shown.</summary>
    static void ConfirmAndSet()
    {
        Chain.ConfirmConditionExecution();
        Chain.SetCurrentStep();
    }

    static void NonLinearDone(StepTag tag)
    {
        // Whoever wants no guide now may want one later.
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
