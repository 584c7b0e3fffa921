using System.Numerics;
using System.Text;

namespace Wendmoor.Game.Tests;

public class TextTests
{
    [Theory]
    [InlineData(0, "0 sec", "1s", "1s")]
    [InlineData(59, "59 sec", "59s", "59s")]
    [InlineData(65, "1 min 5 sec", "1m 5s", "1m 5s")]
    [InlineData(3725, "1 h 2 min ", "1h 2m ", "1h 2m ")]
    [InlineData(86400, "1 day ", "1d 0m ", "1d ")]
    [InlineData(86405, "1 day 5 sec", "1d 0m ", "1d 5s")]
    [InlineData(90005, "1 day 1 h ", "1d 1h ", "1d 1h ")]
    [InlineData(176400, "2 days 1 h ", "2d 1h ", "2d 1h ")]
    public void Times_are_written_in_long_and_short_form(int seconds, string text, string shortText, string shortTextOfLong)
    {
        using var engine = new Engine();
        Assert.Equal(text, UIController.GetFormattedTime(seconds));
        Assert.Equal(shortText, UIController.GetFormattedShortTime(seconds));
        Assert.Equal(shortTextOfLong, UIController.GetFormattedShortTime((long)seconds));
    }

    [Theory]
    [InlineData("de", "1 Tg. 2 Std. 5 Min. ", "1 d 2 h ", "50 %", "Rex, Ben, Leo", "Leo Lavender")]
    [InlineData("ja", "1日2時間5分", "1日2時間", "50%", "Rex、Ben、Leo", "Leo・Lavender")]
    [InlineData("tr", "1 gün 2 sa 5 dk ", "1 gün 2 sa ", "%50", "Rex, Ben, Leo", "Leo Lavender")]
    public void Each_language_writes_numbers_lists_and_names_in_its_own_way(
        string language, string time, string shortTime, string fiftyPercent, string list, string name)
    {
        using var engine = new Engine();
        Assert.True(Texts.SetLanguage(language));
        string[] actual = [UIController.GetFormattedTime(93900), UIController.GetFormattedShortTime(93900), Texts.FormatPercent(0.5f),
            Texts.FormatList(["Rex", "Ben", "Leo"]), BaseCharacterInfo.JoinNames("Leo", "Lavender")];
        Assert.Equal([time, shortTime, fiftyPercent, list, name], actual.Select(static text => text.Replace('\u00A0', ' ')));
    }

    [Theory]
    [InlineData("en", "Mei Tanaka", "Mei Rao")]
    [InlineData("ja", "田中メイ", "メイ・ラオ")]
    [InlineData("zh-Hans", "田中小梅", "小梅·拉奥")]
    [InlineData("ko", "다나카 메이", "메이 라오")]
    public void A_baby_gets_its_mothers_surname_in_the_order_of_the_language(string language, string ofTanaka, string ofRao)
    {
        using var engine = new Engine();
        Assert.True(Texts.SetLanguage(language));
        Assert.Equal([ofTanaka, ofRao], new[] { "SURNAME_2_19", "SURNAME_2_17" }.Select(static family =>
            new BabyCharacterInfo(new ClinicCharacterInfo { Surname = family }) { Name = "NAME_FEMALE_2_0" }.FullName));
    }

    [Fact]
    public void Large_numbers_are_grouped_as_the_language_does()
    {
        using var engine = new Engine();
        Assert.Equal("1,234,567", Texts.FormatNumber(1234567));
        Assert.True(Texts.SetLanguage("de"));
        Assert.Equal("1.234.567", Texts.FormatNumber(1234567));
        Assert.Equal("-20", Texts.FormatNumber(-20));
    }

    [Theory]
    [InlineData("aaa bbb ccc", 8, "aaa bbb |ccc ")]
    [InlineData("longestword", 4, "longestword")]
    [InlineData("longestword b", 4, "|longestword |b ")]
    [InlineData("a b", 0, "")]
    public void Lines_break_between_words(string text, int length, string lines) =>
        Assert.Equal(lines.Replace("|", Environment.NewLine), UIController.DivideStringIntoLines(text, length));

    /// <param name="room">A text whose width is the maximum width of a line.</param>
    [Theory]
    [InlineData("en", "Bring the blue one back", "Bring the blue", "Bring the blue|one back")]
    [InlineData("en", "  An indented line", "  An indented", "  An indented|line")]
    [InlineData("en", "One\n\nTwo and three ", "Two and three", "One||Two and three ")]
    [InlineData("en", "A wheelbarrow comes", "A wheel", "A|wheelbarrow|comes")]
    [InlineData("en", "A wheelbarrow ", "A wheel", "A|wheelbarrow ")]
    [InlineData("en", " wheelbarrow", "wheel", " wheelbarrow")]
    [InlineData("en", "cheaper by 20 % today", "cheaper by 20", "cheaper by|20 % today")]
    [InlineData("en", "cheaper by 20 \n% signs", "cheaper by 20 ", "cheaper by 20 |% signs")]
    [InlineData("tr", "bugün yarı fiyat %50 ucuz", "bugün yarı fiyat", "bugün yarı fiyat|%50 ucuz")]
    [InlineData("fr", "Et voilà\u00A0! Bravo\u202F!", "Et voilà Bravo", "Et voilà\u00A0!|Bravo\u202F!")]
    [InlineData("fr", "Et voilà\u00A0!", "Et voilà", "Et|voilà\u00A0!")]
    [InlineData("de", "Schrauben\u00ADschlüssel", "Schrauben-", "Schrauben-|schlüssel")]
    [InlineData("de", "Schrauben\u00ADschlüssel", "Schraubenschlüssel", "Schraubenschlüssel")]
    [InlineData("de", "Ein Schrauben\u00ADschlüssel", "Ein Schrauben", "Ein|Schrauben-|schlüssel")]
    [InlineData("de", "Bernstein-Elixier", "Schrauben-", "Bernstein-|Elixier")]
    [InlineData("ru", "Вот кто-то", "Вот кто-", "Вот|кто-то")]
    [InlineData("ru", "Вот кое-\u2060что", "Вот кое-", "Вот|кое-что")]
    [InlineData("ja", "今日は晴れ、明日も。", "今日は晴れ", "今日は晴|れ、|明日も。")]
    [InlineData("ja", "薬ができました。", "薬ができました", "薬ができ|ました。")]
    [InlineData("ja", "頭痛を治します。", "頭痛を治しま", "頭痛を|治します。")]
    [InlineData("ja", "薬はミキサーで作る", "薬はミキサ", "薬は|ミキサーで|作る")]
    [InlineData("ja", "エリクサーミキサー", "エリクサー", "エリクサー|ミキサー")]
    [InlineData("ja", "朝食がベッドに！昼食まで！治りたくない……。", "朝食がベ", "朝食が|ベッド|に！昼食|まで！治|りた|くな|い……。")]
    [InlineData("zh-Hans", "回来收金币", "回来收金", "回来收|金币")]
    [InlineData("zh-Hans", "他说：“你好”。", "他说：你", "他说：|“你好”。")]
    [InlineData("ja", "薬はミ\u2060キ\u2060サーで", "薬はミキ", "薬は|ミキサー|で")]
    [InlineData("ja", "薬は箱\u2060庫中で", "薬は箱", "薬は|箱庫中|で")]
    [InlineData("ko", "병원이 깨어났어요", "병원이 깨어", "병원이|깨어났어요")]
    [InlineData("th", "โรงพยาบาล\u200Bนี้\u200Bหลับสนิท", "โรงพยาบาลนี้หลับ", "โรงพยาบาลนี้|หลับสนิท")]
    [InlineData("th", "จะ\u200Bพัก\u200Bก่อน\u200Bไหม", "จะพักก่อน", "จะพัก|ก่อนไหม")]
    public void Lines_break_by_the_rules_of_the_language(string language, string text, string room, string lines)
    {
        using var engine = new Engine();
        Assert.True(Texts.SetLanguage(language));
        var width = new TextBlock(room, Theme.BodyText).Width + 1;
        TextBlock expected = new(lines.Replace('|', '\n'), Theme.BodyText), block = new(text, Theme.BodyText, width);
        Assert.Equal(GetLetters(expected), GetLetters(block));
        Assert.Equal((expected.LineCount, expected.Width), (block.LineCount, block.Width));

        static IEnumerable<(int, int, int)> GetLetters(TextBlock block) =>
            block.Glyphs.Select(static letter => (letter.Glyph.Index, (int)MathF.Round(letter.Origin.X), (int)MathF.Round(letter.Origin.Y)));
    }

    [Fact]
    public void A_space_at_the_end_of_a_text_has_its_width() =>
        Assert.True(new TextBlock("Ready in ", Theme.BodyText).Width > new TextBlock("Ready in", Theme.BodyText).Width + 2);

    [Fact]
    public void The_sheet_of_letters_grows_to_hold_all_Chinese_characters_without_moving_any()
    {
        using var engine = new Engine();
        Assert.True(Texts.SetLanguage("zh-Hant"));
        var letters = TextBook.GetFiles(Path.Combine(Content.Folder, "texts"), "zh-Hant")
            .SelectMany(static file => Content.Read<Dictionary<string, string>>(file).Values)
            .SelectMany(static text => text.EnumerateRunes()).Distinct().ToList();
        var before = GetPosition(letters[0]);
        foreach (var letter in letters) GetPosition(letter);
        Assert.Equal(before, GetPosition(letters[0]));
        Assert.Equal(2, engine.Ui.Shapes.Generation);

        (int, int) GetPosition(Rune letter)
        {
            var source = engine.Ui.Shapes.GetOrAdd(Typeface.Plain.FindGlyph(letter.Value)).Source;
            return ((int)MathF.Round(source.X * ShapeAtlas.Width), (int)MathF.Round(source.Y * engine.Ui.Shapes.Height));
        }
    }

    [Theory]
    [InlineData("en", "Diş ağrısı", "DIŞ AĞRISI")]
    [InlineData("tr", "Diş ağrısı", "DİŞ AĞRISI")]
    [InlineData("de", "Straße", "STRAẞE")]
    public void Capital_letters_follow_the_rules_of_the_language(string language, string text, string capitals)
    {
        using var engine = new Engine();
        Assert.True(Texts.SetLanguage(language));
        Assert.Equal(capitals, Texts.ToCapitals(text));
    }

    [Fact]
    public void Japanese_and_Chinese_have_their_own_forms_of_shared_characters()
    {
        using var engine = new Engine();
        var fonts = new[] { "ja", "zh-Hans", "zh-Hant" }.Select(static language => Texts.SetLanguage(language) ? Typeface.Plain.FindGlyph('直').Font : null).ToList();
        Assert.Equal(3, fonts.Distinct().Count());
        Assert.DoesNotContain(Typeface.Plain.Main, fonts);
    }

    [Theory]
    [InlineData(0, ValueFormat.simpleSigned, "0")]
    [InlineData(5, ValueFormat.simpleSigned, "+ 5")]
    [InlineData(-2.5f, ValueFormat.percent, "- 2.5%")]
    [InlineData(-3, ValueFormat.simple, "-3")]
    public void Amounts_carry_their_sign(float value, ValueFormat format, string text) => Assert.Equal(text, SimpleIconValueController.Format(value, format));

    [Theory]
    [InlineData(100, -350, null)]
    [InlineData(100, -400, SwipeDirection.up)]
    [InlineData(-250, -300, SwipeDirection.left)]
    [InlineData(0, 500, SwipeDirection.down)]
    public void A_swipe_must_cover_enough_of_the_screen(float x, float y, SwipeDirection? direction) =>
        Assert.Equal(direction, SwipeDetector.GetDirection(new Vector2(x, y), new Vector2(1080, 1920)));
}
