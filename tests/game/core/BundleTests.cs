using Wendmoor.Core;

namespace Wendmoor.Game.Tests.Core;

public class BundleTests
{
    [Theory]
    [InlineData("flags#CacheOnlyAssetBundle#any#12", 12)]
    [InlineData("flags#CacheOnlyAssetBundle#12", null)]
    [InlineData("flags#CacheOnlyAssetBundle#any#new", null)]
    public void A_feature_bundle_has_four_parts(string text, int? version)
    {
        if (version is { } known) Assert.Equal(known, GameAssetBundleInfo.Read("key", text).version);
        else Assert.Throws<FormatException>(() => GameAssetBundleInfo.Read("key", text));
    }
}
