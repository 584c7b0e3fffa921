using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Amazon.DynamoDBv2;
using Amazon.Runtime;

namespace Wendmoor.Tests;

/// <summary>
/// The cloud's database and identities on this machine, for as long as a test class runs. They come with "moto_server"
/// (pip install "moto[server]"); without it there is no address, and the tests that need one are skipped.
/// </summary>
public sealed class Emulator : IDisposable
{
    static readonly HttpClient Web = new();

    readonly Process? process;

    public static string? Program { get; } = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Select(folder => Path.Combine(folder, "moto_server")).FirstOrDefault(file => File.Exists(file) && Runs(file));

    // It may be there and lack what it needs.
    static bool Runs(string file)
    {
        using var help = Process.Start(new ProcessStartInfo(file, ["--help"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        help.StandardOutput.ReadToEnd();
        help.WaitForExit();
        return help.ExitCode == 0;
    }

    public Emulator()
    {
        if (Program is null) return;
        Address = $"http://127.0.0.1:{FreePort()}";
        process = Process.Start(new ProcessStartInfo(Program, ["-H", "127.0.0.1", "-p", new Uri(Address).Port.ToString()])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        process.OutputDataReceived += static (_, _) => { };
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        Task.Run(Prepare).GetAwaiter().GetResult();
    }

    public string Address { get; } = "";

    /// <summary>An identity pool that gives out ids.</summary>
    public string Pool { get; private set; } = "";

    public static int FreePort()
    {
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        return ((IPEndPoint)free.LocalEndpoint).Port;
    }

    async Task Prepare()
    {
        for (var tries = 0; ; tries++)
            try
            {
                await Web.GetAsync(Address + "/moto-api/");
                break;
            }
            catch (HttpRequestException) when (tries < 150 && !process!.HasExited) { await Task.Delay(200); }

        using var request = new HttpRequestMessage(HttpMethod.Post, Address)
        {
            Content = new StringContent("""{"IdentityPoolName":"players","AllowUnauthenticatedIdentities":true}""", Encoding.UTF8, "application/x-amz-json-1.1"),
        };
        request.Headers.Add("X-Amz-Target", "AWSCognitoIdentityService.CreateIdentityPool");
        using var made = await Web.SendAsync(request);
        Pool = JsonDocument.Parse(await made.Content.ReadAsStringAsync()).RootElement.GetProperty("IdentityPoolId").GetString()!;

        using var client = new AmazonDynamoDBClient(new BasicAWSCredentials("local", "local"),
            new AmazonDynamoDBConfig { ServiceURL = Address, AuthenticationRegion = Pool.Split(':')[0] });
        await SharedTown.Found(client);
    }

    public void Dispose()
    {
        if (process is null) return;
        process.Kill(entireProcessTree: true);
        process.Dispose();
    }
}

/// <summary>Says that it is skipped where the emulator is missing.</summary>
public sealed class EmulatorFactAttribute : FactAttribute
{
    public EmulatorFactAttribute() => Skip = Emulator.Program is null ? "moto_server is not installed" : null!;
}
