namespace Crownmere;

/// <summary>What all screens say of an alliance in the same way, from the record that the server gives of it.</summary>
static class AllianceCard
{
    const float NameAt = 117, NameBesideFlagAt = 155;

    /// <summary>The name with its tag, ready for a label. One from another kingdom says so, with a mark before its number.</summary>
    public static string Name(JsonTree alliance, string mark) => KingdomOf(alliance, mark)
        + XPlayerName.WithTag(alliance.GetString("g_s_name"), alliance.GetString("g_name"));

    public static string Leader(JsonTree alliance, string mark) => KingdomOf(alliance, mark) + Markup.Escape(alliance.GetString("cu_name"));

    public static string Members(JsonTree alliance) => $"{alliance.GetString("member")}/{alliance.GetString("maxmember")}";

    /// <summary>What the player calls a language. Its own name stands only where somebody chooses one.</summary>
    public static string Language(string code) => code == "" ? "" : Localization.Get("lang_" + code);

    /// <summary>The code of a language that the player has chosen by its name; "" when there is none.</summary>
    public static string LanguageCode(string name) => ConfigManager.GetTable("union_language")
        .FirstOrDefault(row => row.Value is JsonTree language && language.GetInt("open_or_not") == 1
            && language.GetString("name") == name).Key ?? "";

    /// <summary>Lets an officer choose in which language his alliance speaks.</summary>
    public static void ChooseLanguage() => UISelectLanguage.ShowSelectUnionLanguage(static chosen =>
    {
        var code = LanguageCode(chosen.GetString("lang"));
        Alliance.SetGroupLang(code, () => UIMgr.instance.ShowMessage(Localization.Get("guild_setLanguage") + Language(code)));
    });

    /// <summary>Shows the flag, if the alliance has one, and lets the name begin behind it.</summary>
    public static void ShowFlag(XUI screen, string country)
    {
        var (flag, name) = (screen.xWidget<Sprite>("flag"), screen.xSubObject("UnionName"));
        flag.gameObject.SetActive(country != "");
        if (country != "")
            flag.SetSpriteName("flag_" + country);
        name.LocalPosition = name.LocalPosition with { X = country == "" ? NameAt : NameBesideFlagAt };
    }

    /// <summary>Shows the notice translated, or what was written when it is shown translated already.</summary>
    public static void Translate(Label label, string text, Action<string, XCallbackFunc> translate)
    {
        if (label.Text != Markup.Escape(text))
            label.SetText(Markup.Escape(text));
        else if (text != "")
            translate(text, reply =>
            {
                // By now another alliance may stand there.
                if (label.Alive()?.Text == Markup.Escape(text))
                    label.SetText(Markup.Escape(reply.GetString("content")));
            });
    }

    /// <summary>Who is far from home can't found or leave an alliance.</summary>
    public static bool IsAway(string message)
    {
        var isAway = GlobalManager.SELF_IN_ANCIENT || CrossWar.IsJoinCrossWar();
        if (isAway)
            UIMgr.instance.ShowMessage(message);
        return isAway;
    }

    static string KingdomOf(JsonTree alliance, string mark) =>
        Player.GetSubJsonTreeList("serverInfo.user_server").FirstOrDefault() is { } home
        && home.GetString("curKid") != alliance.GetString("s_id") ? $"{mark}{alliance.GetString("s_id")} " : "";
}
