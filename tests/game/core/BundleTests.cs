using System.IO.Compression;

namespace Wendmoor.Game.Tests.Core;

public sealed class BundleTests : IDisposable
{
    Engine engine = new();
    readonly DirectoryInfo dataFolder = Directory.CreateTempSubdirectory("wendmoor"), serverFolder = Directory.CreateTempSubdirectory("wendmoor");

    public void Dispose()
    {
        engine.Dispose();
        dataFolder.Delete(recursive: true);
        serverFolder.Delete(recursive: true);
    }

    string PublishBundle(string name, int version = 7)
    {
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(serverFolder.FullName, "Android", "Android", name, $"{version}")).FullName, name);
        using var bundle = ZipFile.Open(file, ZipArchiveMode.Create);
        using var entry = bundle.CreateEntry("hello.txt").Open();
        entry.Write("hello"u8);
        return file;
    }

    void StartGame()
    {
        DevelopGameParameters.Current = DevelopGameParameters.Current with
        {
            UseAssetBundles = true,
            BundleAddress = serverFolder.FullName + "/",
            FontsAssetBundleVersion = 7,
            MaternitySceneAssetBundleVersion = 7,
        };
        GameStart.StartGame(engine, new StartOptions { DataFolder = dataFolder.FullName });
    }

    bool RunUntil(Func<bool> condition)
    {
        for (var i = 0; i < 300 && !condition(); i++) engine.Step();
        return condition();
    }

    [Fact]
    public void A_missing_bundle_is_fetched_and_kept_once_the_player_agrees()
    {
        PublishBundle(LoadingGame.FontsABName);
        StartGame();
        Assert.True(RunUntil(() => engine.Ui.Find("Loading/Start/Play") is { IsActive: true }), "The player is not asked.");
        ((Button)engine.Ui.Find("Loading/Start/Play")!).Click();
        Assert.True(RunUntil(() => BundleManager.Instance.fontsBundle is not null), "The fonts do not arrive.");
        Assert.Equal("hello"u8.ToArray(), BundleManager.Instance.fontsBundle!.Read("hello.txt"));

        // The other bundle isn't on the server yet. Once it is there, the game must find it without any help from the player.
        Assert.False(RunUntil(() => LoadingGame.maternityBundle is not null));
        PublishBundle(LoadingGame.MaternitySceneABName);
        Assert.True(RunUntil(() => engine.Scenes.CurrentName == "MainScene"), "The hospital doesn't open.");

        // The bundles are now stored on this computer, so the game can be loaded and started again without the server.
        Directory.Delete(Path.Combine(serverFolder.FullName, "Android"), recursive: true);
        engine.Scenes.Load("LoadingScene");
        Assert.True(RunUntil(() => engine.Scenes.CurrentName == "LoadingScene") && RunUntil(() => engine.Scenes.CurrentName == "MainScene"));
        engine.Dispose();
        engine = new Engine();
        StartGame();
        Assert.True(RunUntil(() => engine.Scenes.CurrentName == "MainScene"), "The hospital doesn't open again.");
        Assert.NotNull(BundleManager.Instance.fontsBundle);
    }

    [Fact]
    public void A_broken_bundle_and_a_new_version_are_fetched_again()
    {
        var cache = new BundleCache(dataFolder.FullName);
        var file = PublishBundle("flags");
        File.WriteAllText(file, "no bundle");
        Assert.Throws<InvalidDataException>(() => GetBundle(version: 7));
        Assert.False(cache.Has(file, version: 7));
        File.Delete(file);
        PublishBundle("flags");
        Assert.Equal(["hello.txt"], GetBundle(version: 7).FileNames);
        Assert.True(cache.Has(file, version: 7));
        Assert.False(cache.Has(file, version: 8));

        AssetBundle GetBundle(int version)
        {
            var bundle = cache.GetOrDownload(file, version);
            Assert.True(RunUntil(() => bundle.IsCompleted));
            return bundle.GetAwaiter().GetResult();
        }
    }

    [Fact]
    public void If_the_same_bundle_is_requested_twice_the_last_request_gets_it()
    {
        Platform.Storage.PlayerData.Open(dataFolder.FullName);
        DevelopGameParameters.Current = DevelopGameParameters.Current with { BundleAddress = serverFolder.FullName + "/" };
        PublishBundle("signs");
        var results = new List<string>();
        void RequestBundle(string requester, string name) => GameAssetBundleManager.GetAssetBundle(name, "signs", version: 7,
            bundle => results.Add($"{requester} got {bundle.FileNames[0]}"), reason => results.Add($"{requester} got nothing"));
        RequestBundle("first", "Signs");
        RequestBundle("second", "Signs");
        RequestBundle("third", "Flags");
        Assert.True(RunUntil(() => results.Count == 2));
        Assert.Equal(["second got hello.txt", "third got nothing"], results);
        RequestBundle("fourth", "Signs");
        Assert.Equal("fourth got hello.txt", results[^1]);
    }

    [Theory]
    [InlineData("flags#CacheOnlyAssetBundle#any#12", 12)]
    [InlineData("flags#CacheOnlyAssetBundle#12", null)]
    [InlineData("flags#CacheOnlyAssetBundle#any#new", null)]
    public void The_description_of_a_feature_bundle_has_four_parts(string text, int? version)
    {
        if (version is { } expectedVersion) Assert.Equal(expectedVersion, GameAssetBundleInfo.Parse("key", text).version);
        else Assert.Throws<FormatException>(() => GameAssetBundleInfo.Parse("key", text));
    }
}
