using System.Security.Cryptography;
using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Hospital.Connectors;

/// <summary>
/// Where no back end keeps the rows of remote configuration, the game brings them along in "services/configs.json". They go
/// into the table once for each version of that file.
/// </summary>
static class ShippedConfigs
{
    const string File = "services/configs.json", MarkKey = "shipped";

    public static async Task Bring(DynamoDBContext tables)
    {
        var mark = Convert.ToHexString(SHA256.HashData(await System.IO.File.ReadAllBytesAsync(Path.Combine(Content.Folder, File)).ConfigureAwait(false)));
        var brought = await tables.LoadAsync<ConfigModel>(MarkKey).ConfigureAwait(false);
        if (brought?.Value == mark) return;
        foreach (var row in Content.Read<List<ConfigModel>>(File)) await tables.SaveAsync(row).ConfigureAwait(false);
        await tables.SaveAsync(new ConfigModel { Key = MarkKey, Value = mark }).ConfigureAwait(false);
    }
}
