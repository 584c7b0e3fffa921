using System.Net.Http;
using Wendmoor.Platform.Services;

namespace Wendmoor.Platform.Tests;

public class ServiceTests
{
    [Theory]
    [InlineData(ServiceState.Online, 1, null)]
    [InlineData(ServiceState.Slow, 150, null)]
    [InlineData(ServiceState.Offline, 1, typeof(HttpRequestException))]
    [InlineData(ServiceState.Failing, 1, typeof(ServiceException))]
    public void A_service_answers_or_fails_as_its_state_says(ServiceState state, int steps, Type? failure)
    {
        using var engine = new Engine();
        var service = new Service("tea") { State = state };
        var response = service.Send(() => Task.FromResult("milk"));
        for (var step = 0; step < steps; step++)
        {
            Assert.False(response.IsCompleted);
            engine.Step();
        }
        if (state is ServiceState.Slow) engine.Step();
        Assert.True(response.IsCompleted);
        Assert.Equal(failure, response.Exception?.InnerException?.GetType());
    }

    [Fact]
    public void Repeatable_runs_get_answers_in_the_order_of_the_requests()
    {
        using var engine = new Engine();
        var service = new Service("tea");
        var answers = new List<int>();
        async void SendRequest(int number, int delay) => answers.Add(await service.Send(async () =>
        {
            await Task.Delay(delay);
            return number;
        }));
        SendRequest(1, 30);
        SendRequest(2, 0);
        engine.Step();
        Assert.Equal([1, 2], answers);
    }

    [Fact]
    public void With_a_window_answers_arrive_on_the_main_thread()
    {
        using var engine = new Engine { IsDeterministic = false };
        var service = new Service("tea");
        var thread = 0;
        async void SendRequest()
        {
            await service.Send(() => Task.Delay(1));
            thread = Environment.CurrentManagedThreadId;
        }
        SendRequest();
        for (var i = 0; i < 2000 && thread == 0; i++)
        {
            Thread.Sleep(1);
            engine.Step();
        }
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void With_a_window_no_answer_arrives_before_the_request_has_returned()
    {
        using var engine = new Engine { IsDeterministic = false };
        var service = new Service("tea");
        for (var i = 0; i < 100_000; i++) Assert.False(service.Send(static () => Task.FromResult("milk")).IsCompleted);
    }

    [Theory]
    [InlineData("(\n    \"de-AT\",\n    \"en-GB\"\n)\n", "de-AT")]
    [InlineData("(\n    de,\n    en\n)\n", "de")]
    [InlineData("", "")]
    public void On_a_Mac_the_first_language_of_the_systems_list_is_used(string list, string language) =>
        Assert.Equal(language, Device.ParseFirstLanguage(list));
}
