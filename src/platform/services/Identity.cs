using System.Security.Cryptography;
using System.Text;

namespace Wendmoor.Platform.Services;

/// <summary>Gives an installation the identity by which its player is known, without any sign-in.</summary>
public interface IIdentity
{
    /// <param name="pool">The id of the identity pool. It begins with the pool's region and a colon.</param>
    Task<string> GetIdentityId(string pool);
}

/// <summary>Creates an identity in the same form as the real identity service: the region, ":" and a UUID.</summary>
public sealed class LocalIdentity : IIdentity
{
    readonly Guid id = NewGuid();

    /// <summary>Returns a unique id. If a reproducible run is repeated, it gets the same ids again.</summary>
    /// <param name="random">The random number generator for reproducible runs. If this is null, the engine's own is used.</param>
    public static Guid NewGuid(RandomGenerator? random = null) =>
        Engine.Current.IsDeterministic ? CreateRandomGuid(random ?? Engine.Current.Random) : Guid.NewGuid();

    /// <summary>
    /// Returns a short hash of an id, such as a player's identity; empty if there is no id. Show other people only this hash, because anyone who
    /// knows the identity itself can play as its owner.
    /// </summary>
    public static string GetShortHash(string? identity) =>
        string.IsNullOrEmpty(identity) ? "" : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(identity)), 0, 6);

    public Task<string> GetIdentityId(string pool) => Task.FromResult($"{pool.Split(':')[0]}:{id}");

    static Guid CreateRandomGuid(RandomGenerator random)
    {
        var bytes = new byte[16];
        for (var i = 0; i < bytes.Length; i++) bytes[i] = (byte)random.Below(256);
        return new Guid(bytes);
    }
}
