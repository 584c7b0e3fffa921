namespace Wendmoor.Platform.Tests;

public class SceneTests
{
    sealed class LoggingComponent(List<string> lines, string name = "") : Component
    {
        protected override void OnCreated() => lines.Add(name + "created");
        protected override void OnEnabled() => lines.Add(name + "enabled");
        protected override void OnStarted() => lines.Add(name + "started");
        protected override void OnFrame() => lines.Add(name + "frame");
        protected override void OnDisabled() => lines.Add(name + "disabled");
        protected override void OnDestroyed() => lines.Add(name + "destroyed");
    }

    [Fact]
    public void A_components_callbacks_come_in_order_and_only_once_its_object_is_active()
    {
        using var engine = new Engine();
        var lines = new List<string>();
        var parent = new SceneObject("parent") { Active = false };
        var child = new SceneObject("child", parent);
        var component = child.Add(new LoggingComponent(lines));
        engine.Step();
        Assert.Empty(lines);

        parent.Active = true;
        engine.Step();
        child.Active = false;
        engine.Step();
        child.Active = true;
        engine.Step();
        parent.Destroy();
        engine.Step();

        Assert.Equal(["created", "enabled", "started", "frame", "disabled", "enabled", "frame", "disabled", "destroyed"], lines);
        Assert.False(child.IsAlive());
        Assert.False(component.IsAlive());
    }

    [Fact]
    public void A_component_may_destroy_others_in_its_frame()
    {
        using var engine = new Engine();
        var lines = new List<string>();
        var victim = new SceneObject("victim");
        new SceneObject("killer").Add(new Killer(victim));
        victim.Add(new LoggingComponent(lines));
        engine.Step();
        engine.Step();
        Assert.DoesNotContain("frame", lines);
    }

    [Fact]
    public void Objects_that_destroy_themselves_when_deactivated_dont_affect_their_siblings()
    {
        using var engine = new Engine();
        var parent = new SceneObject("parent");
        var lines = new List<string>();
        foreach (var name in (string[])["first", "second"])
        {
            var child = new SceneObject(name, parent);
            child.Add<DestroyedWhenDisabled>();
            child.Add(new LoggingComponent(lines));
        }
        engine.Step();
        lines.Clear();
        parent.Active = false;
        engine.Step();
        Assert.Equal(["disabled", "destroyed", "disabled", "destroyed"], lines);
        Assert.Empty(parent.Children);
    }

    sealed class DestroyedWhenDisabled : Component
    {
        protected override void OnDisabled() => Object.Destroy();
    }

    sealed class Killer(SceneObject victim) : Component
    {
        protected override void OnFrame() => victim.Destroy();
    }

    sealed class Failing : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("oops");
    }

    [Fact]
    public void A_failing_component_is_named_in_the_log_and_stops_no_other()
    {
        using var engine = new Engine();
        var log = new List<LogLine>();
        Log.SetAsyncContextListener(log.Add);
        new SceneObject("bad").Add<Failing>();
        var lines = new List<string>();
        new SceneObject("good").Add(new LoggingComponent(lines));
        engine.MainThread.Post(() => throw new InvalidOperationException("task"));
        engine.MainThread.Post(() => lines.Add("posted"));
        static IEnumerator<float> FailAfterAStep()
        {
            yield return Routines.NextFrame;
            throw new InvalidOperationException("routine");
        }
        Routines.Run(FailAfterAStep(), tag: "the broken one");
        engine.Step();

        Assert.Contains("frame", lines);
        Assert.Contains("posted", lines);
        Assert.Collection(log,
            line => Assert.Contains("posted to the main thread", line.Text),
            line => Assert.Contains("Failing of \"bad\"", line.Text),
            line => Assert.Contains("the broken one", line.Text));
    }

    [Fact]
    public void A_component_that_fails_at_the_end_keeps_no_other_from_saving()
    {
        using var engine = new Engine();
        var log = new List<LogLine>();
        Log.SetAsyncContextListener(log.Add);
        var saveCount = 0;
        engine.Paused += () => throw new InvalidOperationException("pause");
        engine.Paused += () => saveCount++;
        engine.Quitting += () => throw new InvalidOperationException("end");
        engine.Quitting += () => saveCount++;
        engine.Pause();
        engine.Quit();
        Assert.Equal((2, 2), (saveCount, log.Count));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_time_zone_is_read_again_when_the_player_returns(bool isPaused)
    {
        using var engine = new Engine();
        if (isPaused) engine.Pause(); else engine.IsInForeground = false;
        var zoneDuringAbsence = TimeZoneInfo.Local;
        if (isPaused) engine.Resume(); else engine.IsInForeground = true;
        Assert.NotSame(zoneDuringAbsence, TimeZoneInfo.Local);
    }

    [Fact]
    public void Broken_content_ends_the_program_at_the_start_but_not_later()
    {
        using var engine = new Engine();
        Log.SetAsyncContextListener(static _ => { });
        engine.Scenes.Register("Next", static () => ((IEnumerable<float>)[]).GetEnumerator());
        engine.MainThread.Post(() => Content.Read<string>("nowhere.json"));
        Assert.Contains("nowhere.json", Assert.Throws<InvalidDataException>(engine.Step).Message);

        engine.Scenes.Load("Next");
        engine.Step();
        engine.MainThread.Post(() => Content.Read<string>("nowhere.json"));
        engine.Step();
    }

    [Fact]
    public void Routines_wait_end_with_their_owner_and_stop_by_tag()
    {
        using var engine = new Engine();
        var ticks = new Dictionary<string, int> { ["owned"] = 0, ["tagged"] = 0, ["real"] = 0 };
        IEnumerator<float> Tick(string name, Func<float> wait)
        {
            while (true)
            {
                ticks[name]++;
                yield return wait();
            }
        }
        var owner = new SceneObject("owner").Add(new LoggingComponent([]));
        var ownedRoutine = owner.StartRoutine(Tick("owned", () => Routines.Seconds(0.5f)));
        Routines.Run(Tick("tagged", () => Routines.NextFrame), tag: "t");
        Routines.Run(Tick("real", () => Routines.Seconds(0.5f)), realTime: true);
        for (var i = 0; i < 31; i++) engine.Step();
        Assert.Equal(3, ticks["owned"]);
        Assert.Equal(32, ticks["tagged"]);

        owner.Object.Active = false;
        Assert.False(ownedRoutine.IsRunning);
        Assert.Equal(1, Routines.StopTagged("t"));
        engine.Clock.Scale = 0.0001f;
        for (var i = 0; i < 30; i++) engine.Step();
        Assert.Equal((3, 32, 5), (ticks["owned"], ticks["tagged"], ticks["real"]));
    }

    [Fact]
    public void A_routine_never_outlives_its_owner_however_early_that_ends()
    {
        using var engine = new Engine();
        var owner = new SceneObject("owner").Add(new LoggingComponent([]));
        var steps = 0;
        var ends = 0;
        IEnumerator<float> CountSteps(Action firstAction)
        {
            try
            {
                firstAction();
                while (true)
                {
                    steps++;
                    yield return Routines.NextFrame;
                }
            }
            finally { ends++; }
        }
        var routine = owner.StartRoutine(CountSteps(() => owner.Object.Active = false));
        engine.Step();
        Assert.Equal((false, 1, 1), (routine.IsRunning, steps, ends));

        owner.Object.Active = true;
        routine = owner.StartRoutine(CountSteps(static () => { }));
        IEnumerator<float> StopItself()
        {
            try
            {
                yield return Routines.NextFrame;
                owner.StopRoutines();
                yield return Routines.NextFrame;
                steps = -1;
            }
            finally { ends++; }
        }
        owner.StartRoutine(StopItself());
        engine.Step();
        engine.Step();
        Assert.Equal((false, 3, 3), (routine.IsRunning, steps, ends));

        owner.Object.Destroy();
        Assert.False(owner.StartRoutine(CountSteps(static () => { })).IsRunning);
        Assert.Equal(3, steps);
    }

    [Fact]
    public void An_await_continues_on_the_main_thread_at_the_next_step()
    {
        using var engine = new Engine();
        var thread = 0;
        async Task RecordThreadAfterWait()
        {
            await Task.Run(() => Thread.Sleep(1));
            thread = Environment.CurrentManagedThreadId;
        }
        var threadTask = RecordThreadAfterWait();
        // On a busy machine, the background work may only begin after a few seconds.
        for (var i = 0; i < 20000 && !threadTask.IsCompleted; i++)
        {
            Thread.Sleep(1);
            engine.Step();
        }
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void A_quick_click_between_two_steps_is_seen_whole()
    {
        using var engine = new Engine();
        var input = engine.Input;
        input.Press(MouseButton.Left);
        input.Release(MouseButton.Left);
        engine.Step();
        Assert.True(input.WasPressed(MouseButton.Left) && !input.WasReleased(MouseButton.Left));
        engine.Step();
        Assert.True(input.WasReleased(MouseButton.Left) && !input.IsHeld(MouseButton.Left));
    }

    [Fact]
    public void A_new_scene_replaces_everything_except_permanent_objects()
    {
        using var engine = new Engine();
        static IEnumerator<float> BuildScene()
        {
            new SceneObject("half");
            yield return 0.5f;
            new SceneObject("whole");
        }
        engine.Scenes.Register("Next", BuildScene);
        var oldObject = new SceneObject("old");
        var persistentObject = new SceneObject("music", engine.Scenes.PersistentRoot);
        var sceneLoad = engine.Scenes.Load("Next");
        engine.Step();
        Assert.Equal(0.5f, sceneLoad.Progress);
        engine.Step();
        Assert.True(sceneLoad.IsDone);
        Assert.False(oldObject.IsAlive());
        Assert.True(persistentObject.IsAlive());
        Assert.Equal(["half", "whole"], engine.Scenes.Root.Children.Select(c => c.Name));
    }

    [Fact]
    public void A_scene_that_fails_to_load_ends_the_program()
    {
        using var engine = new Engine();
        static IEnumerator<float> BuildScene()
        {
            yield return 0.5f;
            throw new InvalidOperationException("no door");
        }
        engine.Scenes.Register("Next", BuildScene);
        engine.Scenes.Load("Next");
        engine.Step();
        Assert.Contains("no door", Assert.Throws<BrokenSceneException>(engine.Step).Message);
    }

    [Fact]
    public void A_scene_that_is_left_while_it_is_being_built_never_appears()
    {
        using var engine = new Engine();
        static IEnumerator<float> BuildScene(string objectName)
        {
            for (var i = 0; i < 3; i++)
            {
                new SceneObject(objectName + i);
                yield return i / 3f;
            }
        }
        engine.Scenes.Register("Hospital", () => BuildScene("room"));
        engine.Scenes.Register("Loading", () => BuildScene("bar"));
        var firstLoad = engine.Scenes.Load("Hospital");
        engine.Step();
        engine.Step();
        var secondLoad = engine.Scenes.Load("Loading");
        for (var i = 0; i < 8; i++) engine.Step();
        Assert.Equal((false, true, "Loading"), (firstLoad.IsDone, secondLoad.IsDone, engine.Scenes.CurrentName));
        Assert.Equal(["bar0", "bar1", "bar2"], engine.Scenes.Root.Children.Select(static thing => thing.Name));
    }
}
