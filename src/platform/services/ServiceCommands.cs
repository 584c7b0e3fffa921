using Wendmoor.Platform.Plays;

namespace Wendmoor.Platform.Services;

/// <summary>Adds the command with which automated plays set the state of an outside service, for example <c>service tables offline</c>.</summary>
public static class ServiceCommands
{
    public static void AddTo(PlayVocabulary vocabulary) => vocabulary.AddCommand("service", static line =>
    {
        var name = line.ReadWord("a service");
        var word = line.ReadWord("online, offline, slow, failing or mute");
        var state = word switch
        {
            "online" => ServiceState.Online,
            "offline" => ServiceState.Offline,
            "slow" => ServiceState.Slow,
            "failing" => ServiceState.Failing,
            "mute" => ServiceState.Mute,
            _ => throw new PlayFailure($"a service can be online, offline, slow, failing or mute, not \"{word}\""),
        };
        var services = OutsideServices.Current;
        if (!services.SetState(name, state))
            throw new PlayFailure($"there is no service \"{name}\", only all, {string.Join(", ", services.All.Select(service => service.Name))}");
    });
}
