using System.Text.RegularExpressions;

namespace Wendmoor.Game.Tests;

public class TranslationTests
{
    /// <summary>Reads all texts of a language. This fails if a key occurs in two files.</summary>
    static Dictionary<string, string> ReadTexts(string language) => TextBook.GetFiles(Path.Combine(Content.Folder, "texts"), language)
        .SelectMany(static file => Content.Read<Dictionary<string, string>>(file)).ToDictionary();

    /// <summary>Returns a text without the invisible characters that control where lines can break.</summary>
    static string RemoveBreakMarks(string text) => Regex.Replace(text, "[\u200B\u00AD\u2060]", "");

    static string GetPlaceholders(string text) => string.Join(' ', Regex.Matches(text, @"\{\d\}|</?b>|required(Value|Time)").Select(static placeholder => placeholder.Value).Order());

    [Fact]
    public void German_has_every_text_that_English_has() => Assert.Empty(ReadTexts("en").Keys.Except(ReadTexts("de").Keys));

    [Fact]
    public void Every_language_has_a_file_and_the_same_placeholders()
    {
        var english = ReadTexts("en");
        foreach (var (_, code, _) in Languages.All)
            Assert.Empty(ReadTexts(code)
                .Where(text => !english.TryGetValue(text.Key, out var original) || GetPlaceholders(original) != GetPlaceholders(text.Value))
                .Select(text => $"{code}: {text.Key}"));
    }

    [Fact]
    public void Texts_call_each_button_by_the_words_on_it()
    {
        var texts = new Dictionary<string, string[]>
        {
            ["BUILD"] = ["TUTORIAL/BUILD_DOCTOR_TEXT", "TUTORIAL/SYRUP_LAB_ADD", "TUTORIAL/GREEN_DOC_ADD_TEXT", "TUTORIAL/NEW_CURES_2", "TUTORIAL/EMMA_ON_XRAY",
                "SHOP_DESCRIPTIONS/CLINIC_DECORATION_INFO", "SHOP_DESCRIPTIONS/LAB_DECORATION_INFO", "SHOP_DESCRIPTIONS/PATIO_DECORATION_INFO"],
            ["FREE"] = ["TUTORIAL/BUILD_DOCTOR_FINISH", "TUTORIAL/SYRUP_LAB_BUILD"],
            ["REPUTATION/BUTTON"] = ["TUTORIAL/REPUTATION_BUTTON_TAP"],
            ["LEVEL_GOAL_SYSTEM/BUTTON"] = ["TUTORIAL/OBJECTIVE_PANEL_CLOSED"],
            ["FRIENDS/BUTTON"] = ["TUTORIAL/BLINK_FRIENDS"],
            ["MARKET/BOARD"] = ["TUTORIAL/PHARMACY_OFFERS"],
            ["DAILY_QUESTS/BUTTON"] = ["TUTORIAL/DAILY_QUESTS_UNLOCKED"],
            ["CASES/TITLE"] = ["TUTORIAL/PACKAGE_COLLECTED", "DAILY_QUESTS/TASK_COURIER_PACKAGES_INFO", "DAILY_QUESTS/TASK_COLLECT_GIFTS_INFO"],
            ["COLLECT"] = ["TUTORIAL/ELIXIR_COLLECT"],
            ["CARD_CURE"] = ["TUTORIAL/CARD_CURE"],
            ["CARD_DISCHARGE"] = ["DAILY_QUESTS/TASK_DISMISS_PATIENT_FROM_TREATMENT_ROOM_INFO"],
            ["SETTINGS/NOTIFICATIONS_AND_MORE"] = ["SUPPORT/REMINDERS_ANSWER"],
        };
        foreach (var (_, code, _) in Languages.All)
        {
            var translations = ReadTexts(code);
            Assert.Empty(texts.SelectMany(button =>
                button.Value.Where(text => !RemoveBreakMarks(translations[text]).Contains(RemoveBreakMarks(translations[button.Key]))))
                .Select(text => $"{code}: {text}"));
        }
    }

    [Fact]
    public void A_changed_English_text_marks_its_older_translations_as_out_of_date()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-texts").FullName;
        WriteText("en.json", "{\"TEA\": \"Tea\", \"CUP\": \"Cup\", \"POT\": \"Pot\"}");
        WriteText("fr/tea.json", "{\"TEA\": \"Thé\", \"CUP\": \"Tasse\"}");
        new Translation(folder, "fr").MarkUpToDate();
        WriteText("en.json", "{\"TEA\": \"Green tea\", \"CUP\": \"Cup\", \"POT\": \"Teapot\"}");
        Assert.Equal(["TEA"], new Translation(folder, "fr").OutdatedKeys);
        Assert.Equal(["POT"], new Translation(folder, "fr").MissingKeys);
        Directory.Delete(folder, recursive: true);

        void WriteText(string file, string text)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, file))!);
            File.WriteAllText(Path.Combine(folder, file), text);
        }
    }

    /// <summary>
    /// If a letter were missing, players would see it in a different font, or as a question mark. For Asian languages, <c>tools/cut-fonts</c>
    /// adds missing letters.
    /// </summary>
    [Fact]
    public void The_games_fonts_have_every_letter_of_every_language()
    {
        foreach (var (_, code, _) in Languages.All)
            Assert.Empty(ReadTexts(code).SelectMany(static text => text.Value.EnumerateRunes()).Distinct()
                .Where(letter => letter.Value is not ('\n' or 0xAD or 0x200B or 0x2060)
                    && Typeface.Plain.Main.GetGlyphIndex(letter.Value) == 0 && (LanguageFonts.FindFontFor(code)?.GetGlyphIndex(letter.Value) ?? 0) == 0)
                .Select(letter => $"{code}: {letter}"));
    }

    /// <summary>Uses the game's own texts as examples of harmless names.</summary>
    [Fact]
    public void Harmless_words_are_not_taken_for_rude_ones()
    {
        using var engine = new Engine();
        foreach (var (_, code, _) in Languages.All)
        {
            var texts = RemoveBreakMarks(string.Join('\n', ReadTexts(code).Values));
            Assert.Equal(texts.Split('\n').Except(texts.ReplaceBadWords().Split('\n')), []);
        }
    }
}
