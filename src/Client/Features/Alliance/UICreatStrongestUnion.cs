/*
 * Collects what a new alliance needs and sends it with Alliance.CreateUnion. Each change of a name
 * goes to its own NameCheck, while the language and the banner are kept in chooseLang and flag.
 * The button reads all of them at the tap, and OnCreated then leads on to the new alliance.
 */
namespace Crownmere;

/// <summary>Founds an alliance: names, banner, language and what kind of people it looks for.</summary>
public sealed class UICreatStrongestUnion : XUI // sic
{
    const string Screen = "CreatStrongestUnionUI", English = "en";
    /// <summary>
    /// UsualFlags is the number of banners when the table has no "Flag_colour". FirstFlags is the
    /// exclusive bound of the random start, so that is 0 to 4, or BAN1 to BAN5.
    /// </summary>
    const int UsualFlags = 6, FirstFlags = 5;

    readonly NameCheck m_nameCheck, m_shortNameCheck;
    string chooseLang = "";
    /// <summary>
    /// Counts from 0, while the names of the pictures count from 1.
    /// </summary>
    int flag;

    public UICreatStrongestUnion()
    {
        m_modal = MODAL_TYPE.MODAL_WITH_DARK;
        (m_nameCheck, m_shortNameCheck) = (new(this, "checkLbl"), new(this, "checkLbl_1"));
    }

    TextInput FullName => xWidget<TextInput>("InputeName");

    TextInput ShortName => xWidget<TextInput>("InputeShortName");

    UIToggleEx Kind => xWidget<UIToggleEx>("SelectNoticToggle");

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    public override void OnStart()
    {
        Kind.SetTab("1", true);
        FullName.SetInputCharacterLimitByCfg("union_name");
        ShortName.SetInputCharacterLimitByCfg("union_short_name");
        xLabel("InputeLimit1").SetTextKey("clan_function_81");
        xWidget<PriceTag>("CreatUnionBtn").Show("D", ConfigManager.GetTable("union").GetInt("diamond"));
        FullName.OnChange.Add(() => m_nameCheck.Ask(FullName, Alliance.CheckName));
        ShortName.OnChange.Add(() => m_shortNameCheck.Ask(ShortName, Alliance.CheckShortName));
        ShowLanguage(LocalizationMgr.languageShortCode);
        flag = GlobalManager.random.Next(FirstFlags);
        // A step of 0 draws the random banner, and wraps it if the table has fewer.
        UpdateFlagIcon(0);
        xButton("CreatUnionBtn").SetListener(_ => Alliance.CreateUnion(
            FullName.Value, ShortName.Value, Kind.currentTab?.gameObject.Name ?? "", chooseLang, GetFlagStr(), WhileOpen(OnCreated)));
        xButton("langBtn").SetListener(_ => ChangeLang());
        xButton("btn_pre").SetListener(_ => UpdateFlagIcon(-1));
        xButton("btn_next").SetListener(_ => UpdateFlagIcon(1));
    }

    public override void OnShow(XEvent e)
    {
        m_nameCheck.Hide();
        m_shortNameCheck.Hide();
    }

    protected internal override void OnRefused()
    {
        // Nothing here tells which name was the trouble, so both are checked again.
        m_nameCheck.AskAgain();
        m_shortNameCheck.AskAgain();
    }

    public string GetFlagStr() => $"BAN{flag + 1}";

    public static int GetFlagNum() => ConfigManager.GetConfig("union")?.GetSubJsonTree("Flag_colour")?.Count ?? UsualFlags;

    /// <summary>Shows the next (1) or the last (-1) banner. After the last one comes the first.</summary>
    public void UpdateFlagIcon(int n)
    {
        // The count is added first because a remainder keeps its sign in C#. Of 6 banners, 0 and a
        // step of -1 give 5; 5 and a step of 1 give 0.
        flag = (flag + n + GetFlagNum()) % GetFlagNum();
        xWidget<Sprite>("UnionIcon").SetSpriteName(GetFlagStr());
    }

    /// <summary>Alliances speak the language of the game, or English.</summary>
    public void ChangeLang() => ShowLanguage(chooseLang == English ? LocalizationMgr.languageShortCode : English);

    void ShowLanguage(string code)
    {
        chooseLang = code;
        xLabel("CurLanguageType").SetText(AllianceCard.Language(code));
    }

    void OnCreated(JsonTree info)
    {
        CloseUI();
        UIMgr.instance.CloseUI(UIStrongestUnionList.Name);
        // Show fetches the record itself, so info isn't passed on.
        UIStrongestUnion.Show("UnionTab");
    }
}
