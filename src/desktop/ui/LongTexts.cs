using System.Text.Json;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>A made-up language whose words are half as long again as in English. If a text fits in this language, it should fit in any other.</summary>
static class LongTexts
{
    public static void Speak()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-texts").FullName;
        var english = TextBook.FilesOf(Path.Combine(Content.Folder, "texts"), "en").SelectMany(static file => Content.Read<Dictionary<string, string>>(file));
        File.WriteAllText(Path.Combine(folder, "en.json"), JsonSerializer.Serialize(english.ToDictionary(text => text.Key, text => Stretched(text.Value))));
        Texts.ReadFrom(folder);
        _ = Texts.Language;
        Directory.Delete(folder, recursive: true);
    }

    static string Stretched(string text) => string.Join(' ', text.Split(' ').Select(word =>
        word.Contains('{') || word.Contains('<') ? word : word + string.Concat(word.Where(char.IsLetter).Take((word.Length + 1) / 2)).ToLowerInvariant()));
}
