using System.Security.Cryptography;
using System.Text;

namespace Wendmoor.Core;

/// <summary>
/// Shows which texts of a translation are missing or out of date. <c>texts/made-from/fr.txt</c> keeps a hash of each English text that was
/// translated, so that later changes to the English can be detected. Players don't get these files.
/// </summary>
public sealed class Translation(string folder, string language)
{
    readonly Dictionary<string, string> english = Read(folder, "en"), translated = Read(folder, language);

    string HashFile => Path.Combine(folder, "made-from", language + ".txt");

    public IEnumerable<string> MissingKeys => english.Keys.Where(key => !translated.ContainsKey(key));

    /// <summary>The keys of texts whose English version has changed since they were translated.</summary>
    public IEnumerable<string> OutdatedKeys => !File.Exists(HashFile) ? [] : File.ReadLines(HashFile).Select(static line => line.Split(' '))
        .Where(entry => translated.ContainsKey(entry[0]) && english.TryGetValue(entry[0], out var text) && GetHash(text) != entry[1])
        .Select(static entry => entry[0]);

    /// <summary>The keys of texts that are the same as in English. They may be names, or texts that nobody has translated yet.</summary>
    public IEnumerable<string> UnchangedKeys => translated.Keys.Where(key => english.TryGetValue(key, out var text) && translated[key] == text);

    public string GetEnglishText(string key) => english[key];

    /// <summary>Records that this translation matches the current English texts.</summary>
    public void MarkUpToDate()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(HashFile)!);
        File.WriteAllLines(HashFile, translated.Keys.Where(english.ContainsKey).Order(StringComparer.Ordinal).Select(key => $"{key} {GetHash(english[key])}"));
    }

    static string GetHash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..8];

    static Dictionary<string, string> Read(string folder, string language) => TextBook.GetFiles(folder, language)
        .SelectMany(file => Content.Read<Dictionary<string, string>>(file)).ToDictionary();
}
