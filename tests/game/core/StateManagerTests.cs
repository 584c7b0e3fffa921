namespace Wendmoor.Game.Tests.Core;

public sealed class StateManagerTests : IDisposable
{
    readonly Engine engine = new();
    readonly List<string> log = [];

    public void Dispose() => engine.Dispose();

    sealed class LoggingState(StateManagerTests test, string name, Func<IState>? next = null, StateManager? manager = null) : BaseState<StateManagerTests>(test)
    {
        public override void OnEnter()
        {
            parent.log.Add("enter " + name);
            if (next is not null) manager!.State = next();
        }

        public override void OnExit() => parent.log.Add("exit " + name);
        public override void OnUpdate() => parent.log.Add("update");
    }

    [Fact]
    public void A_state_can_switch_to_the_next_while_it_is_being_entered()
    {
        var manager = new StateManager { State = new LoggingState(this, "old") };
        var next = new LoggingState(this, "next");
        manager.State = new LoggingState(this, "first", () => next, manager);
        manager.State = next;
        Assert.Equal(["enter old", "exit old", "enter first", "exit first", "enter next"], log);
        Assert.Same(next, manager.State);
    }

    [Fact]
    public void On_a_weak_machine_states_are_updated_every_two_seconds()
    {
        var manager = new StateManager { State = new LoggingState(this, "only") };
        StateManager.ram = true;
        for (var i = 0; i < 30 * 7; i++)
        {
            engine.Step();
            manager.Update();
        }
        Assert.Equal(3, log.Count(static line => line == "update"));
    }
}
