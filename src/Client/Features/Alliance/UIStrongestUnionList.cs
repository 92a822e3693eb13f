/*
 * Shows alliances to join, either the ranking or the result of a search by name and language.
 * OnShow clears the language and runs Search, which stores the wanted name and language in
 * m_sought and calls Find. Renew repeats Find with those stored values after an application, a
 * cancellation or a refusal, so the rows change but not the query. Typing a name or choosing a
 * language has no effect on the list until the next Search.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Lists alliances for a player who looks for one.</summary>
public sealed class UIStrongestUnionList : XUI
{
    public const string Name = "StrongestUnionListUI";

    /// <summary>
    /// The chosen language code, empty when none is chosen; it reaches the list through Search.
    /// </summary>
    string lang = "";

    /// <summary>What the list shows. By now the player may have typed something else.</summary>
    (string Name, string Language) m_sought;

    public UIStrongestUnionList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TextInput Wanted => xWidget<TextInput>("UnionName");

    public static void Show() => UIMgr.instance.ShowUI(Name);

    /// <summary>The player has asked an alliance on its own page, and goes on with the list if he came from there.</summary>
    internal static void Follow() => UIMgr.instance.GetUI(Name)?.GetComponent<UIStrongestUnionList>()?.Renew();

    public override void OnStart()
    {
        Wanted.SetInputCharacterLimitByCfg("search_union");
        Wanted.OnSubmit.Add(Search);
        xButton("UnionLanguage").SetListener(_ => UISelectLanguage.ShowSelectUnionLanguage(WhileOpen(ChooseLanguage)));
        xButton("ClearLang").SetListener(_ => ClearLanguage());
        xButton("searchBtn").SetListener(_ => Search());
        xButton("CreatUnionBtn").SetListener(static _ =>
        {
            if (!AllianceCard.IsAway("transmission_rule1"))
                UICreatStrongestUnion.Show();
        });
    }

    /// <summary>
    /// The language has to be cleared first, since Search copies it into m_sought.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        ClearLanguage();
        Search();
    }

    /// <summary>
    /// OnShow clears the language but not the name, so without this the next opening would search
    /// for the old name again.
    /// </summary>
    public override void OnClose(XEvent e) => Wanted.Value = "";

    /// <summary>An alliance may be full or gone by now.</summary>
    protected internal override void OnRefused() => Renew();

    /// <summary>
    /// Begin runs after the rows are filled, so a new search starts at the top of the list; Renew
    /// passes null and leaves the scroll position alone.
    /// </summary>
    void Search()
    {
        m_sought = (Wanted.Value, lang);
        Find(() => xWidget<ScrollView>("UnionList").Begin());
    }

    /// <summary>Whoever asks one alliance after the other goes on where he is.</summary>
    void Renew() => Find(null);

    /// <summary>
    /// With name and language both empty it asks for the ranking, whose rows come under "rank"; a
    /// name, a language or both start a search, whose rows come under "group_arr". Each request
    /// asks for page 1.
    /// </summary>
    void Find(Action? then)
    {
        if (m_sought == ("", ""))
            Alliance.GetJoinUnionListInfo(1, Show("rank"));
        else
            Alliance.LanguageSearchUnion(m_sought.Name, m_sought.Language, 1, Show("group_arr"));

        UIEventCallback Show(string alliances) => WhileOpen(reply =>
        {
            xWidget<XList>("UnionList").Fill(reply.GetSubJsonTreeList(alliances), ShowRow);
            then?.Invoke();
        });
    }

    void ChooseLanguage(JsonTree chosen)
    {
        lang = AllianceCard.LanguageCode(chosen.GetString("lang"));
        xLabel("UnionLanguage/Label").SetText(AllianceCard.Language(lang));
        xSubObject("ClearLang").SetActive(true);
    }

    void ClearLanguage()
    {
        lang = "";
        xSubObject("ClearLang").SetActive(false);
        xLabel("UnionLanguage/Label").SetTextKey("clan_search_4");
    }

    void ShowRow(GameObject row, JsonTree alliance)
    {
        // The key is kept in a local so that this row's button handlers act on its own alliance.
        var gid = row.Name = alliance.GetString("gid");
        row.GetWidget<Label>("name").SetText(AllianceCard.Name(alliance, "S"));
        row.GetWidget<Label>("power").SetText(XUtil.ToFormatString(alliance.GetInt64("g_sword"), 1));
        row.GetWidget<Label>("MemberNum").SetText(AllianceCard.Members(alliance));
        row.GetWidget<Label>("languageName").SetText(AllianceCard.Language(alliance.GetString("lang")));
        row.GetWidget<Sprite>("UnionIcon").SetSpriteName(alliance.GetString("g_img"));
        var country = alliance.GetString("country_code");
        // Set both ways, so a row that is filled again for an alliance without a country doesn't
        // keep an earlier flag.
        row.GetElement("LanguageIcon").SetActive(country != "");
        if (country != "")
            row.GetWidget<Sprite>("LanguageIcon").SetSpriteName("flag_" + country);
        row.GetElement("OtherUnionInfoBtn").SetListener(_ => UIOthersStrongestUnion.Show(gid, true, false));

        // Exactly one of the two buttons shows: "JoinBtn" when the player meets the alliance's
        // demand, otherwise "PowerBtn". The required power is written in either case.
        var isStrongEnough = JoinState.IsStrongEnough(alliance);
        row.GetElement("PowerBtn").SetActive(!isStrongEnough);
        row.GetElement("JoinBtn").SetActive(isStrongEnough);
        row.GetWidget<Label>("PowerValue").SetText(alliance.GetInt64("power_limit").ToString("N0", CultureInfo.CurrentCulture));
        JoinState.Show(row.GetWidget<Button>("JoinBtn"), alliance, () => Alliance.JoinUnion(gid, OnJoin),
            () => Alliance.CancelJoinUnion(gid, WhileOpen(_ => Renew())));
    }

    /// <summary>
    /// A "pass" of 1 closes the list. Any other reply keeps it open and fetches the rows again, so
    /// the button can show the new state. JoinUnion gets this callback without WhileOpen, hence the
    /// check that the screen is still active.
    /// </summary>
    void OnJoin(JsonTree reply)
    {
        UIStrongestUnion.Welcome(reply);
        if (reply.GetInt("pass") == 1)
            CloseUI();
        else if (IsActive())
            Renew();
    }
}
