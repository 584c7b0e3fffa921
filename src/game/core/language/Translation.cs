using System.Security.Cryptography;
using System.Text;

namespace Wendmoor.Core;

/// <summary>
/// Shows which texts of a translation are missing or out of date. <c>texts/made-from/fr.txt</c> keeps a hash of each English text that was
/// translated, so that later changes to the English can be detected. Players don't get these files.
/// </summary>
public sealed class Translation(string folder, string language)
{
    readonly Dictionary<string, string> english = Read(folder, "en"), own = Read(folder, language);

    string Notes => Path.Combine(folder, "made-from", language + ".txt");

    public IEnumerable<string> Missing => english.Keys.Where(key => !own.ContainsKey(key));

    /// <summary>The keys of texts whose English version has changed since they were translated.</summary>
    public IEnumerable<string> OutOfDate => !File.Exists(Notes) ? [] : File.ReadLines(Notes).Select(static line => line.Split(' '))
        .Where(note => own.ContainsKey(note[0]) && english.TryGetValue(note[0], out var text) && PrintOf(text) != note[1]).Select(static note => note[0]);

    /// <summary>The keys of texts that are the same as in English. They may be names, or texts that nobody has translated yet.</summary>
    public IEnumerable<string> Same => own.Keys.Where(key => english.TryGetValue(key, out var text) && own[key] == text);

    public string English(string key) => english[key];

    /// <summary>Records that this translation matches the current English texts.</summary>
    public void Confirm()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Notes)!);
        File.WriteAllLines(Notes, own.Keys.Where(english.ContainsKey).Order(StringComparer.Ordinal).Select(key => $"{key} {PrintOf(english[key])}"));
    }

    static string PrintOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..8];

    static Dictionary<string, string> Read(string folder, string language) => TextBook.FilesOf(folder, language)
        .SelectMany(file => Content.Read<Dictionary<string, string>>(file)).ToDictionary();
}
