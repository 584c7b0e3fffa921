using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.Game.Tests.Core;

public sealed class EventTests : IDisposable
{
    readonly Engine engine = new();
    readonly List<string> received = [], errors = [];

    static NotificationCenter Center => NotificationCenter.Instance;

    public EventTests() => Log.SetAsyncContextListener(line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); });
    public void Dispose() => engine.Dispose();

    void RecordEvent(BaseNotificationEventArgs args) => received.Add(args is LevelUpEventArgs levelUp ? $"level {levelUp.newLevel}" : $"{args?.message}");

    [Fact]
    public void Listeners_subscribed_by_name_hear_each_event_once_until_they_unsubscribe()
    {
        Center.SubscribeToEventByName("LevelUp", RecordEvent);
        Center.SubscribeToEventByName("LevelUp", RecordEvent);
        Center.LevelUp.Invoke(new LevelUpEventArgs(4));
        Center.UnsubscribeFromEventByName("LevelUp", RecordEvent);
        Center.LevelUp.Invoke(new LevelUpEventArgs(5));
        Assert.Equal(["level 4"], received);
        Assert.True(Center.LevelUp.IsNull());

        Center.SubscribeToEventByName("LevelDown", RecordEvent);
        Center.UnsubscribeFromEventByName("LevelDown", RecordEvent);
        Assert.Equal(["No such event in dictionary!"], errors);
        Assert.Equal("TutorialBegining", Center.GetAllEventsNames()[0]);
        Assert.Contains("BubbleBoyGameClosed", Center.GetAllEventsNames());
    }

    [Fact]
    public void Listeners_added_or_removed_during_an_event_only_affect_the_next_one()
    {
        Center.KidsClicked.Notification += RecordOnce;
        Center.KidsClicked.Invoke(new BaseNotificationEventArgs("first"));
        Center.KidsClicked.Invoke(new BaseNotificationEventArgs("second"));
        Assert.Equal(["once first", "second"], received);

        void RecordOnce(BaseNotificationEventArgs args)
        {
            received.Add("once " + args.message);
            Center.KidsClicked.Notification -= RecordOnce;
            Center.KidsClicked.Notification += RecordEvent;
        }
    }

    /// <summary>Each function subscribes the listeners to a different kind of event and returns an action that raises it.</summary>
    public static TheoryData<string, Func<Action[], Action>> EventKinds => new()
    {
        { "the game's event", static listeners =>
            {
                foreach (var listener in listeners) Center.KidsClicked.Notification += _ => listener();
                return () => Center.KidsClicked.Invoke(null);
            }
        },
        { "a progress hub's event", static listeners =>
            {
                foreach (var listener in listeners) DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += _ => listener();
                return () => DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Invoke(null!);
            }
        },
        { "an event without an owner", static listeners =>
            {
                var gameEvent = new GameEvent();
                foreach (var listener in listeners) gameEvent.AddListener(listener);
                return () => gameEvent.Invoke(null);
            }
        },
        { "a shared value", static listeners =>
            {
                var shared = new IntVar();
                foreach (var listener in listeners) shared.AddOnValueChanged(_ => listener());
                return () => shared.Value++;
            }
        },
    };

    [Theory]
    [MemberData(nameof(EventKinds))]
    public void A_failing_listener_is_named_in_the_log_and_stops_no_other(string eventKind, Func<Action[], Action> subscribe)
    {
        var raiseEvent = subscribe([() => received.Add("first"), Fail, () => received.Add("last")]);
        raiseEvent();
        raiseEvent();
        Assert.Equal(["first", "last", "first", "last"], received);
        Assert.True(errors.Count == 2 && errors.TrueForAll(static error => error.Contains(nameof(Fail))), eventKind);

        static void Fail() => throw new InvalidOperationException("The quest was lost.");
    }

    [Fact]
    public void An_event_of_the_wrong_kind_reaches_nobody()
    {
        Center.LevelUp.Notification += RecordEvent;
        Assert.Throws<InvalidCastException>(() => Center.LevelUp.Invoke(new BaseNotificationEventArgs()));
        Assert.Empty(received);
    }

    [Fact]
    public void The_event_bus_passes_notifications_on_to_separate_events()
    {
        var gameEvent = new GameEvent();
        gameEvent.AddListener(() => received.Add("bare"));
        gameEvent.AddListener((_, args) => received.Add($"standard {((BaseNotificationEventArgs?)args)?.message}"));
        gameEvent.AddListener((sender, raisedEvent, _) => received.Add($"event {sender == raisedEvent}"));
        var holder = new SceneObject("Holder");
        holder.Add(new NotificationCenterEventsWrapper((gameEvent, "GiftReady")));
        Center.GiftReady.Invoke(new BaseNotificationEventArgs("now"));
        holder.Destroy();
        Center.GiftReady.Invoke(new BaseNotificationEventArgs("later"));
        Assert.Equal(["standard now", "event True", "bare"], received);
    }

    sealed class LoggingState(List<string> log, string name, Action? onEnter = null) : BaseState<List<string>>(log)
    {
        public override void OnEnter() { parent.Add("enter " + name); onEnter?.Invoke(); }
        public override void OnExit() => parent.Add("exit " + name);
    }

    [Fact]
    public void A_state_can_choose_its_successor_while_it_is_being_entered()
    {
        var states = new StateManager { State = new LoggingState(received, "old") };
        var last = new LoggingState(received, "last");
        states.State = new LoggingState(received, "first", () => states.State = last);
        states.State = last;
        Assert.Same(last, states.State);
        states.State = null;
        states.Update();
        Assert.Equal(["enter old", "exit old", "enter first", "exit first", "enter last", "exit last"], received);
    }

    [Theory]
    [InlineData("abc", "xabcx abc", "x***x ***")]
    [InlineData("abc # a remark", "ABC abc", "*** ***")]
    [InlineData("# only a remark", "abc", "abc")]
    [InlineData("a+b", "aab ab", "*** **")]
    [InlineData("(a+)+b", "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa ab", "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa **")]
    public void Bad_words_are_covered(string pattern, string text, string covered) =>
        Assert.Equal(covered, new BadWordChecker([pattern, ""]).ReplaceBadWords(text));

    [Theory]
    [InlineData("2.10", "2.9", true)]
    [InlineData("3.0", "2.9.9", true)]
    [InlineData("2.0.0", "1.10.0", true)]
    [InlineData("1.2", "1.2.5", false)]
    [InlineData("1.9", "1.10", false)]
    [InlineData("1.0", "", true)]
    [InlineData("1.0", "junk", false)]
    public void Versions_compare_part_by_part(string currentVersion, string highestVersion, bool isUpgrade) =>
        Assert.Equal(isUpgrade, SaveLoadController.CheckIfGameUpgraded(currentVersion, highestVersion, maxCanBeZeroInThisCase: false));
}
