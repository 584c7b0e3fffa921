using System.Text.Json;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>A made-up language whose words are half as long again as in English. If a text fits in this language, it should fit in any other.</summary>
static class LongTexts
{
    public static void Activate()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-texts").FullName;
        var english = TextBook.GetFiles(Path.Combine(Content.Folder, "texts"), "en").SelectMany(static file => Content.Read<Dictionary<string, string>>(file));
        File.WriteAllText(Path.Combine(folder, "en.json"), JsonSerializer.Serialize(english.ToDictionary(text => text.Key, text => Lengthen(text.Value))));
        Texts.LoadFrom(folder);
        _ = Texts.Language;
        Directory.Delete(folder, recursive: true);
    }

    static string Lengthen(string text) => string.Join(' ', text.Split(' ').Select(word =>
        word.Contains('{') || word.Contains('<') ? word : word + string.Concat(word.Where(char.IsLetter).Take((word.Length + 1) / 2)).ToLowerInvariant()));
}
