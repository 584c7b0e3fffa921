using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Amazon.DynamoDBv2;
using Amazon.Runtime;

namespace Wendmoor.Tests;

/// <summary>
/// Runs an emulator of the cloud's database and identity service on this computer. The emulator is either "dynalite" (npm install dynalite), to
/// which this class adds the identity service, or "moto_server" (pip install "moto[server]"). If neither is installed, the address is empty, and
/// the tests that need an emulator are skipped.
/// </summary>
public sealed class Emulator : IDisposable
{
    static readonly HttpClient Http = new();

    readonly Process? process;
    readonly IdentityService? identityService;

    public static string? Program { get; } = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .SelectMany(static folder => new[] { Path.Combine(folder, "dynalite"), Path.Combine(folder, "moto_server") })
        .FirstOrDefault(static file => File.Exists(file) && CanRun(file));

    public static bool IsDynalite => Path.GetFileName(Program) == "dynalite";

    // An emulator may be installed but unable to run, because something that it needs is missing.
    static bool CanRun(string file)
    {
        using var helpProcess = Process.Start(new ProcessStartInfo(file, ["--help"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        helpProcess.StandardOutput.ReadToEnd();
        helpProcess.WaitForExit();
        return helpProcess.ExitCode == 0;
    }

    public Emulator()
    {
        if (Program is null) return;
        var port = FindFreePort();
        Address = IdentityAddress = $"http://127.0.0.1:{port}";
        if (IsDynalite)
        {
            identityService = new IdentityService($"http://127.0.0.1:{FindFreePort()}/");
            IdentityAddress = identityService.Address;
        }
        process = Process.Start(new ProcessStartInfo(Program, IsDynalite
            ? ["--host", "127.0.0.1", "--port", $"{port}", "--createTableMs", "0"]
            : ["-H", "127.0.0.1", "-p", $"{port}"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        process.OutputDataReceived += static (_, _) => { };
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        Task.Run(WaitAndCreateTown).GetAwaiter().GetResult();
    }

    public string Address { get; } = "";
    public string IdentityAddress { get; } = "";

    public string IdentityPoolId { get; private set; } = "";

    public static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    async Task WaitAndCreateTown()
    {
        for (var tries = 0; ; tries++)
            try
            {
                await Http.GetAsync(Address);
                break;
            }
            catch (HttpRequestException) when (tries < 150 && !process!.HasExited) { await Task.Delay(200); }

        using var request = new HttpRequestMessage(HttpMethod.Post, IdentityAddress)
        {
            Content = new StringContent("""{"IdentityPoolName":"players","AllowUnauthenticatedIdentities":true}""", Encoding.UTF8,
                "application/x-amz-json-1.1"),
        };
        request.Headers.Add("X-Amz-Target", "AWSCognitoIdentityService.CreateIdentityPool");
        using var response = await Http.SendAsync(request);
        IdentityPoolId = JsonDocument.Parse(await response.Content.ReadAsStringAsync()).RootElement.GetProperty("IdentityPoolId").GetString()!;

        await CreateTown();
    }

    /// <summary>
    /// Creates the tables and settings that the emulator lacks, as an administrator would, and returns a message that says what was created.
    /// </summary>
    public async Task<string> CreateTown()
    {
        using var client = new AmazonDynamoDBClient(new BasicAWSCredentials("local", "local"),
            new AmazonDynamoDBConfig { ServiceURL = Address, AuthenticationRegion = IdentityPoolId.Split(':')[0] });
        return await TableSetup.Prepare(client);
    }

    public void Dispose()
    {
        if (process is null) return;
        process.Kill(entireProcessTree: true);
        process.Dispose();
        identityService?.Dispose();
    }

    /// <summary>An identity service that gives out new ids and made-up credentials.</summary>
    sealed class IdentityService : IDisposable
    {
        readonly HttpListener listener = new();

        public IdentityService(string address)
        {
            listener.Prefixes.Add(Address = address);
            listener.Start();
            _ = ServeRequests();
        }

        public string Address { get; }

        async Task ServeRequests()
        {
            while (true)
            {
                HttpListenerContext context;
                try { context = await listener.GetContextAsync(); }
                catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException) { return; }
                object response = context.Request.Headers["X-Amz-Target"]?.Split('.')[^1] switch
                {
                    "CreateIdentityPool" => new { IdentityPoolId = "eu-west-1:players" },
                    "GetId" => new { IdentityId = $"eu-west-1:{Guid.NewGuid()}" },
                    _ => new
                    {
                        Credentials = new
                        {
                            AccessKeyId = "a", SecretKey = "b", SessionToken = "c", Expiration = DateTimeOffset.UtcNow.AddHours(1).ToUnixTimeSeconds(),
                        },
                    },
                };
                await context.Response.OutputStream.WriteAsync(JsonSerializer.SerializeToUtf8Bytes(response));
                context.Response.Close();
            }
        }

        public void Dispose() => listener.Close();
    }
}

public sealed class EmulatorFactAttribute : FactAttribute
{
    public EmulatorFactAttribute() => Skip = Emulator.Program is null ? "neither moto_server nor dynalite is installed" : null!;
}
