/*
 * Checks the choice of the language, the lookup and filling of texts, and the writing of numbers
 * and dates. LocalizationMgr.language is static and steers the formatting, so tests set it before
 * they write and Dispose puts English back. Stored and sent values are the exception: they must
 * look the same whatever the language.
 */
namespace Crownmere.Tests;

public sealed class LocalizationTests : ResourceTest
{
    public override void Dispose()
    {
        LocalizationMgr.language = "English";
        base.Dispose();
    }

    /// <summary>
    /// A stored choice wins if it is supported, then the device's language, then the first
    /// supported one: ja with German and French gives German. With an empty list the device
    /// decides, and hi_IN ends at English.
    /// </summary>
    [Theory]
    [InlineData("English German", "Korean", "de_AT.UTF-8", "German")]
    [InlineData("English German", "Korean", "ko_KR", "English")]
    [InlineData("English German", "German", "en_GB", "German")]
    [InlineData("German French", "", "ja", "German")]
    [InlineData("", "", "zh_HK", "Chinese-T")]
    [InlineData("", "", "hi_IN", "English")]
    [InlineData("", "", "fa-IR", "Persian")]
    public void The_language_follows_the_settings_the_player_and_the_device(string supported, string chosen, string device, string expected)
    {
        // Without RemoveEmptyEntries an empty string would give a list with one empty name instead
        // of an empty list.
        ResourceManager.serverConfig["support_langs"] = supported.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        PlayerPrefs.SetString("Language", chosen);
        DeviceLanguage.Code = device;
        LocalizationMgr.Start();
        Assert.Equal(expected, LocalizationMgr.language);
        // The outcome is also stored, replacing a choice that isn't supported.
        Assert.Equal(expected, PlayerPrefs.GetString("Language"));
    }

    [Fact]
    public void Texts_have_lines_and_places()
    {
        AddText("Thai", """{ "two_lines": "x<br/>y", "cost": "{0} of {1}", "odd": "{0} {", "days": "{0:one day|# days} of {1}" }""");
        LocalizationMgr.LoadDictionary("Thai");
        Assert.Equal("x\ny", Localization.Get("two_lines"));
        Assert.Equal("1 of 2", Localization.Get("cost", 1, 2));
        // With null for the arguments, the places stay unfilled.
        Assert.Equal("{0} of {1}", Localization.Get("cost", null));
        // The number picks the form and # stands for it. Colour tags are ignored when it is read,
        // so a red 1 is still one day, but they are kept where # is filled in.
        Assert.Equal(("one day of 7", "1,200 days of 7", "[FF0000]1,200[-] days of 7"),
            (Localization.Get("days", "[FF0000]1[-]", 7), Localization.Get("days", 1200, 7),
                Localization.Get("days", "[FF0000]1,200[-]", 7)));
        // The open brace makes this no valid format, so the text comes back untouched.
        Assert.Equal("{0} {", Localization.Get("odd", 1));
        Assert.Equal("no_text", Localization.Get("no_text"));
        Assert.Contains(Misses.All.Keys, miss => miss is { Kind: "text", Name: "no_text" });

        // What has a name in the player's language keeps its English one too.
        LocalizationMgr.LoadDictionary("German");
        Assert.Equal(("Stufe ", "Level "), (Localization.Get("Lv_tips"), Localization.Get("Lv_tips_en")));
    }

    [Fact]
    public void What_is_stored_and_sent_reads_the_same_in_every_language()
    {
        // German writes a comma in decimals, which would break both the JSON number and the list
        // that is split at commas.
        LocalizationMgr.language = "German";
        var tree = JsonTree.Create("share", .25f);
        Assert.Equal(("0.25", "{\"share\":0.25}"), (tree.GetString("share"), tree.ToString()));
        Assert.Equal([1.5f, 2], JsonTree.ToFloatArray("1.5,2"));
    }

    [Fact]
    public void Numbers_and_dates_follow_the_language()
    {
        LocalizationMgr.language = "English";
        // Day and month differ, so a swapped order would show.
        var date = new DateTime(2026, 3, 9, 17, 5, 0);
        Assert.Equal(("1,234,567", "1.2M", "2026/03/09", "2026/03/09 17:05", "03/09"), Write());
        LocalizationMgr.language = "German";
        Assert.Equal(("1.234.567", "1,2M", "09.03.2026", "09.03.2026 17:05", "09.03."), Write());
        Assert.Equal(1234567, XUtil.NumStringToInt(XUtil.ToFormatString(1234567, 1)));

        (string, string, string, string, string) Write() => (
            XUtil.ToFormatString(1234567, 1), LocalizationMgr.FormatNumberByResource2(1234567), $"{date:d}",
            LanguageCulture.Write(date, "yy-MM-dd HH:mm"), LanguageCulture.WriteDay(date));
    }

    [Fact]
    public void Large_numbers_get_short()
    {
        // Digits are cut, not rounded: the rest of 234,567 becomes 234.5K.
        Assert.Equal(("1M234.5K", "1234.5K", "1M234.5K", "1.2M"), Write(1234567));
        Assert.Equal(("1.0K", "1.0K", "1K", "1K"), Write(1050));
        // Here rounding does happen: 999.5 becomes 1000, and only the last format turns that into
        // 1K.
        Assert.Equal(("1000", "1000", "1000", "1K"), Write(999.5));
        // Of plenty three digits say enough, and nobody has more than he reads.
        Assert.Equal(("169M", "99.9M", "169K"), (Brief(169_900_000), Brief(99_950_000), Brief(169_999)));
        AddText("locale_num", """{ "English": { "unit_1": "K", "unit_1_val": 1000, "precision": 10 } }""");
        // The cached tables have to go, or the new locale_num might not be read.
        ConfigManager.ClearScript();
        Assert.Equal("1.05K", LocalizationMgr.FormatNumberByResource(1050));

        static string Brief(long n) => Amount.Text(n, isBrief: true);

        static (string, string, string, string) Write(double n) =>
            (LocalizationMgr.FormatNumber(n), LocalizationMgr.FormatNumberOnlyThousand(n),
                LocalizationMgr.FormatNumberByResource(n), LocalizationMgr.FormatNumberByResource2(n));
    }
}
