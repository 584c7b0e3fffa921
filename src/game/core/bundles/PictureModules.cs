namespace Wendmoor.Core;

/// <summary>Gives features their pictures, by the names that <see cref="Engine.Pictures"/> knows.</summary>
public abstract class BaseAssetBundleModule
{
    public delegate void OnSuccessSprite(string picture);
    public delegate void OnFailure(Exception reason);

    protected static void GetSpriteFromResources(string name, OnSuccessSprite? onSuccess, OnFailure? onFailure)
    {
        if (Engine.Current.Pictures.Has(name)) onSuccess?.Invoke(name);
        else onFailure?.Invoke(new KeyNotFoundException($"Can not load {name} from resources"));
    }

    protected static KeyNotFoundException NotFound(string name) =>
        new($"Sign info {name} not found. Probably game was lauched from mainScene. Schould from LoadingScene.");
}

public sealed class HospitalSignAssetBundleModule : BaseAssetBundleModule
{
    public HospitalSignInfo? GetInfo(string signName) => ResourcesHolder.GetHospital()?.signsDatabase.GetSignInfo(signName);

    public void GetSprite(string signName, OnSuccessSprite? onSuccess, OnFailure? onFailure)
    {
        if (GetInfo(signName) is { } sign) GetSpriteFromResources(sign.signName, onSuccess, onFailure);
        else onFailure?.Invoke(NotFound(signName));
    }

    public void GetMiniatureSprite(string signName, OnSuccessSprite? onSuccess, OnFailure? onFailure) => GetSprite(signName, onSuccess, onFailure);
}

public sealed class HospitalFlagAssetBundleModule : BaseAssetBundleModule
{
    public HospitalFlagInfo? GetInfo(string flagName) => ResourcesHolder.GetHospital()?.flagsDatabase.GetFlagInfo(flagName);

    public void GetSprite(string flagName, OnSuccessSprite? onSuccess, OnFailure? onFailure)
    {
        if (GetInfo(flagName) is { } flag) onSuccess?.Invoke(flag.ingameTexture);
        else onFailure?.Invoke(NotFound(flagName));
    }

    public void GetMiniatureSprite(string flagName, OnSuccessSprite? onSuccess, OnFailure? onFailure)
    {
        if (GetInfo(flagName) is { } flag) GetSpriteFromResources(flag.miniature, onSuccess, onFailure);
        else onFailure?.Invoke(NotFound(flagName));
    }

    public void UnloadFlag(string flagName)
    {
        if (GetInfo(flagName) is { } flag) GameAssetBundleManager.UnloadAssetBundle(flag.miniature);
    }
}
