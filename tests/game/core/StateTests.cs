namespace Wendmoor.Game.Tests.Core;

public sealed class StateTests : IDisposable
{
    readonly Engine engine = new();
    readonly List<string> heard = [];

    public void Dispose() => engine.Dispose();

    sealed class Step(StateTests test, string name, Func<IState>? next = null, StateManager? holder = null) : BaseState<StateTests>(test)
    {
        public override void OnEnter()
        {
            parent.heard.Add("enter " + name);
            if (next is not null) holder!.State = next();
        }

        public override void OnExit() => parent.heard.Add("exit " + name);
        public override void OnUpdate() => parent.heard.Add("update");
    }

    [Fact]
    public void A_state_can_switch_to_the_next_while_it_is_being_entered()
    {
        var holder = new StateManager { State = new Step(this, "old") };
        var next = new Step(this, "next");
        holder.State = new Step(this, "first", () => next, holder);
        holder.State = next;
        Assert.Equal(["enter old", "exit old", "enter first", "exit first", "enter next"], heard);
        Assert.Same(next, holder.State);
    }

    [Fact]
    public void On_a_weak_machine_states_are_updated_every_two_seconds()
    {
        var holder = new StateManager { State = new Step(this, "only") };
        StateManager.ram = true;
        for (var i = 0; i < 30 * 7; i++)
        {
            engine.Step();
            holder.Update();
        }
        Assert.Equal(3, heard.Count(static line => line == "update"));
    }
}
