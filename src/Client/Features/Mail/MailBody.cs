namespace Crownmere;

/// <summary>
/// Writes the text of a system mail. The mail names a text and what fills its places; the mail's kind says what these are: moments,
/// wonders, soldiers, or simply words.
/// </summary>
static class MailBody
{
    public const string ArenaCommand = "GoToAnera"; // sic

    const string DateFormat = "MM/dd/yyyy HH:mm:ss";

    /// <summary>The mail tells what became of a building on the map.</summary>
    public static bool IsOfBuilding(JsonTree mail) => MailKinds.Of(mail) is MailKind.Built or MailKind.Scouted or MailKind.Attacked
        or MailKind.Destroyed or MailKind.Gone || IsOfRealm(mail);

    /// <summary>Whether the text was written by somebody, in whatever language.</summary>
    public static bool IsForeign(JsonTree mail)
    {
        if (Content(mail) is not { } content)
            return false;
        if (MailKinds.IsSurvey(mail))
            return LocalizationMgr.language is not ("Arabic" or "Persian");
        var key = MailText.Key(content);
        return key is "mail_desc_kingdom_notice2" or "mail_desc_kingdom_notice"
            || content.GetStringList("replace").Count is 0 or > 4 && key.Length > 0 && !LocalizationMgr.Exists(key);
    }

    /// <param name="category">Where the mail lies; one that is kept leads nowhere.</param>
    public static string Text(JsonTree mail, int category)
    {
        if (Content(mail) is not { } content)
            return "";
        var (kind, words) = (MailKinds.Of(mail), content.GetStringList("replace"));
        var place = new MapPlace(mail.GetInt("param.k"), mail.GetInt("param.x"), mail.GetInt("param.y"));
        if (kind == MailKind.Cured)
            return Localization.Get("mail_content_fieldHospitalCure") + Soldiers(content.GetSubJsonTreeList("replace"));
        if (IsOfBuilding(mail))
            return OfBuilding(content, MailText.Word(BuildingKey(mail)), place);
        if (words.Count is 0 or > 4 && Localization.Get(MailText.Key(content)).Contains(MapPlace.Command, StringComparison.Ordinal))
            return place == default ? "" : Localization.Get(MailText.Key(content), place.Kingdom, place.X, place.Y);

        var shown = MailText.Words(content);
        var text = MailText.Line(content, Filling(kind, words, shown));
        if (kind == MailKind.Lines)
            text += string.Concat(words.Select(static word => "\n    " + Markup.Escape(word)));
        if (kind == MailKind.AllianceTitle)
            text += Title(words.ElementAtOrDefault(2));
        if (kind is MailKind.ArenaPlace or MailKind.AncientArenaPlace && words.Count is 1 or 3
            && category == (int)EnumEmailType.SystemEmail)
            text += $" [u]{Tints.Link}[url='event:{ArenaCommand}']{Localization.Get("word_goTo")}[-][-][/u]";
        // A text that names a place leads there as a whole.
        return shown is [_, var other] && MapPlace.In(other) is { } named ? named.Link + MapPlace.Mark(text) + "[-]" : text;
    }

    static JsonTree? Content(JsonTree mail) =>
        mail.GetSubJsonTree("content") ?? (mail.GetInt("p_tp") is 148 or 149 ? mail.GetSubJsonTree("preview1") : null);

    /// <summary>What fills the places of the text.</summary>
    /// <param name="shown">How the words read when the kind says nothing about them.</param>
    static List<string> Filling(MailKind kind, List<string> words, List<string> shown) => kind switch
    {
        MailKind.Lines => [],
        MailKind.Purchase => words.ConvertAll(MailText.Pack),
        MailKind.Countdown when words is [var what, var seconds, ..] => [Markup.Escape(what), Remaining(seconds)],
        MailKind.ServerMoments => Dates(words, ServerDate) ?? shown,
        MailKind.Moments => Dates(words, BothDates) ?? shown,
        MailKind.Wonder when words is [var wonder, .. var places] =>
            [MailText.Wonder(wonder), .. places.Select((place, i) => Place(place) ?? shown[i + 1])],
        MailKind.AuctionEnd when words is [var item, var end] => [ZemItemController.GetItemName(item), .. Dates([end], GetLocalTime) ?? shown[1..]],
        MailKind.AllianceTitle when words is [_, _, var title] => [.. shown[..2], TitleName(title)],
        _ => shown,
    };

    static string Remaining(string seconds) => !int.TryParse(seconds, out var left) ? ""
        : XCountdown.GetTimeString(left);

    /// <summary>The words as moments; null when one of them is none.</summary>
    static List<string>? Dates(List<string> words, Func<int, string> write) =>
        words.TrueForAll(static word => int.TryParse(word, out _)) ? words.ConvertAll(word => write(int.Parse(word))) : null;

    static string ServerDate(int time) => TimeMgr.instance.GetServerDateString(time, DateFormat);

    static string GetLocalTime(int timeStamp) =>
        LanguageCulture.Write(XDateEx.UnixTimeStampToDateTime(timeStamp), DateFormat);

    static string BothDates(int time) => $"{ServerDate(time)} ({Localization.Get("voteLocalTime")}: {GetLocalTime(time)})";

    /// <summary>Places come as "1_250_311" too.</summary>
    static string? Place(string word) => word.Split('_') is [var k, var x, var y] ? $"K:{k} X:{x} Y:{y}" : null;

    /// <summary>How many of each kind; the list holds them as one tree.</summary>
    static string Soldiers(List<JsonTree> soldiers) =>
        string.Join(", ", soldiers.Take(1).SelectMany(static all => all).Select(static kind =>
            $"{UIReadBattleEmail.SoldierName(kind.Key)} {kind.Value}".Trim()));

    /// <summary>What stands on the map under a building's id; the ancient realm has its own names.</summary>
    static string BuildingKey(JsonTree mail) => ConfigManager.GetRow("union_build", mail.GetString("param.buildId"))
        .GetString(IsOfRealm(mail) ? "ancient_id_key" : "id_key");

    static bool IsOfRealm(JsonTree mail) => MailKinds.Of(mail) is MailKind.AncientBuilt or MailKind.AncientScouted
        or MailKind.AncientAttacked or MailKind.AncientDestroyed or MailKind.AncientGone;

    static string OfBuilding(JsonTree content, string name, MapPlace place)
    {
        if (place == default)
            return "";
        var key = MailText.Key(content);
        return Localization.Get(key).Contains(MapPlace.Command, StringComparison.Ordinal)
            ? Localization.Get(key, name, place.Kingdom, place.X, place.Y)
            : $"{place.Link}{MapPlace.Mark(Localization.Get(key, name, $"({place})"))}[-]";
    }

    static string TitleName(string id) => Localization.Get(ConfigManager.GetRow("union_title", id).GetString("1.key"));

    /// <summary>A title of the alliance and what it brings.</summary>
    static string Title(string? id)
    {
        if (id is null || ConfigManager.GetConfig("union_title", id) is not { } row)
            return "";
        var effects = row.Values.OfType<JsonTree>().SelectMany(static step => Effects(step, "effect_show"));
        return "\n\n" + string.Join('\n', effects.Prepend(TitleName(id)));
    }

    /// <summary>A line for each effect that a tree lists with its value. "target_f" says on whom it works.</summary>
    public static IEnumerable<string> Effects(JsonTree source, string list)
    {
        foreach (var effect in source.GetSubJsonTree(list)?.GetKeys() ?? [])
        {
            var id = $"{source.GetString("target_f")}_{effect}";
            var value = source.GetFloat($"{list}.{effect}");
            if (ConfigManager.GetConfig("tolvar_buff_type", id) is not { } row)
                continue;
            var name = Localization.Get(row.GetString("name_key", "buff_name_" + id)!);
            yield return $"{name} {Tints.Better}+{(row.GetInt("percentage") == 1 ? XUtil.ToPercent(value) : $"{value:0}")}[-]";
        }
    }
}
