namespace Crownmere;

/// <summary>The lord's talents. He has several pages of them, each of which spends all his points anew; the present one counts.</summary>
public sealed class LordGeniusController : XActorBehaviour
{
    const string Free = "genius_point", Levels = "genius", Used = "genius_page.used_point", NextPage = "genius_page.unlock_genius_id";
    const int StayHere = 1;

    /// <summary>What the first pages are meant for.</summary>
    static readonly string[] s_purposes = ["pack_type_3", "talent_develop", "talent_plunder"];

    /// <summary>The names of all pages, empty for those without one.</summary>
    public List<string> geniusNameList { get; private set; } = [];

    public override void OnStart()
    {
        Player.SetPropertyChangeEventListenerNextFrameOnce(Free, nameof(CheckLordGeniusRed), this, _ => CheckLordGeniusRed());
        Player.SetPropertyChangeEventListener("lord.lv", this, OnLevel);
        NextFrameOnce(nameof(CheckLordGeniusRed), _ => CheckLordGeniusRed());
        CheckExceptionData();
    }

    /// <summary>The page's own name, else its number and what it is meant for.</summary>
    public static string NameOf(int page, string name) => name != "" ? Markup.Escape(name)
        : Localization.Get("Maincity_273", page) + (s_purposes.ElementAtOrDefault(page - 1) is { } purpose
            ? $" ({Localization.Get(purpose)})"
            : "");

    /// <summary>The name of the page that counts now.</summary>
    public static string CurrentName =>
        NameOf(Player.GetInt("genius_page.current_page"), Player.GetString("genius_page.genius_name"));

    /// <summary>The name of any page. Until the names of all are known, only the present one has its own.</summary>
    public string NameOf(int page) => page == Player.GetInt("genius_page.current_page") ? CurrentName
        : NameOf(page, geniusNameList.ElementAtOrDefault(page - 1) ?? "");

    public void GetLordGeniusInfo(UIEventCallback? cb) => Ask("LordAction.geniusView", null, info =>
    {
        SetAllGeniusData(info.GetInt(Free), info.GetSubJsonTree(Levels));
        geniusNameList = info.GetStringList("genius_name_list");
        SetGeniusPageData(info.GetInt("current_page"), info.GetString("genius_name"), info.GetInt("used_point"),
            info.GetInt("unlock_genius_id"));
        cb?.Invoke(info);
    });

    /// <summary>Raises a talent by a level.</summary>
    /// <param name="type">The branch on which it stands.</param>
    public void StudyGenius(string type, string genius_id, UIEventCallback? cb) =>
        Study(JsonTree.Create("type", type, "genius_id", genius_id), cb);

    /// <summary>Raises what a closed talent needs.</summary>
    public void UnlockStudyGenius(string type, string genius_id, string unlock, UIEventCallback? cb) =>
        Study(JsonTree.Create("type", type, "genius_id", genius_id, "unlock", unlock), cb);

    /// <summary>Raises a talent as far as the points go.</summary>
    public void FullLevelGenius(string type, string genius_id, string max, UIEventCallback? cb) =>
        Study(JsonTree.Create("type", type, "genius_id", genius_id, "max", max), cb);

    /// <param name="type">"1" spends an item, "2" diamonds.</param>
    public void ResetLordGenius(string type, UIEventCallback? cb) => Ask("LordAction.geniusReset", JsonTree.Create("type", type), info =>
    {
        SetAllGeniusData(info.GetInt(Free), new());
        SetGeniusPageData(0);
        cb?.Invoke(info);
    });

    public static void GeniusPageView(UIEventCallback cb) => Ask("LordAction.geniusPageView", null, cb);

    public void GeniusPageRename(int page, string name, UIEventCallback? cb) =>
        Ask("LordAction.geniusPageRename", JsonTree.Create("page_id", page, "name", name), info =>
        {
            SetGeniusPageName(page, name);
            while (geniusNameList.Count < page)
                geniusNameList.Add("");
            geniusNameList[page - 1] = name;
            PlayerEvents.FireEvent(CommonEventName.ChangeGeniusName);
            cb?.Invoke(info);
        });

    /// <summary>Buys the next page.</summary>
    /// <param name="type">1 stays on the present page; others change to the new one.</param>
    /// <param name="show_message">Whether the player is asked before he pays.</param>
    public void GeniusPageUnlock(int type, UIEventCallback? cb, bool show_message)
    {
        var id = Player.GetString(NextPage);
        var price = ConfigManager.GetConfig("tolvar_genius_funtion", id)?.GetInt("item_num.D", -1) ?? -1;
        if (!show_message)
            _GeniusPageUnlock(type, cb);
        else if (price == -1)
            GlobalManager.LogError("tolvar_genius_funtion Config Not Found, id:" + id);
        else
            Shop.UseDiamond(price, () => _GeniusPageUnlock(type, cb), message: "Maincity_276");
    }

    /// <param name="not_change_buff">1 only asks what the page would give to an army.</param>
    public void GeniusPageSwitch(int page_id, int not_change_buff, UIEventCallback? cb) =>
        Ask("LordAction.geniusPageSwitch", JsonTree.Create("page_id", page_id, "not_change_buff", not_change_buff), info =>
        {
            if (not_change_buff == 0)
            {
                SetAllGeniusData(info.GetInt("not_use_point"), info.GetSubJsonTree(Levels));
                SetGeniusPageData(info.GetInt("current_page"), info.GetString("name"), info.GetInt("used_point"), 0);
            }
            cb?.Invoke(info);
        });

    void _GeniusPageUnlock(int type, UIEventCallback? cb) => Ask("LordAction.geniusPageUnlock", null, info =>
    {
        SetUnlockGeniusId(Player.GetInt(NextPage) + 1);
        geniusNameList.Add("");
        PlayerEvents.FireEvent(CommonEventName.ChangeGeniusName);
        if (type == StayHere)
            cb?.Invoke(info);
        else
            GeniusPageSwitch(info.GetInt("new_page"), 0, cb);
    });

    void Study(JsonTree request, UIEventCallback? cb) => Ask("LordAction.studyGenius", request, info =>
    {
        SetGeniusData(info.GetString("genius_id"), info.GetInt("genius_lv"), info.GetInt(Free));
        SetGeniusPageData(info.GetInt("used_point"));
        cb?.Invoke(info);
    });

    void SetAllGeniusData(int genius_point, JsonTree? genius) =>
        Player.UpdatePropertySet(new() { [Free] = genius_point, [Levels] = genius ?? new() });

    void SetGeniusData(string id, int lv, int genius_point) =>
        Player.UpdatePropertySet(new() { [Free] = genius_point, [$"{Levels}.{id}"] = lv });

    void SetGeniusPageData(int current_page, string genius_name, int used_point, int unlock_genius_id)
    {
        Player.UpdatePropertySet(new()
        {
            ["genius_page.current_page"] = current_page, [Used] = used_point, ["genius_page.genius_name"] = genius_name,
        });
        if (unlock_genius_id > 0)
            SetUnlockGeniusId(unlock_genius_id);
    }

    void SetGeniusPageData(int used_point) => Player.UpdatePropertySet(new() { [Used] = used_point });

    void SetUnlockGeniusId(int unlock_genius_id) => Player.UpdatePropertySet(new() { [NextPage] = unlock_genius_id });

    void SetGeniusPageName(int page, string name)
    {
        if (page == Player.GetInt("genius_page.current_page"))
            Player.UpdatePropertySet(new() { ["genius_page.genius_name"] = name });
    }

    void CheckLordGeniusRed() => Guide.SetHandleState("lord.genius", Player.GetInt(Free) > 0);

    /// <summary>The first page is never for sale: such data are from before the player had any.</summary>
    void CheckExceptionData()
    {
        if (Player.GetInt(NextPage) == 1)
            GetLordGeniusInfo(null);
    }

    /// <summary>A new level brings points, of which only the server tells.</summary>
    void OnLevel(XEvent e) => NextFrameOnce(nameof(OnLevel), _ => ZemBridge.Quietly(() => GetLordGeniusInfo(null)));
}

public static partial class Game
{
    public static LordGeniusController Genius => GlobalManager.main_actor.GetComponent<LordGeniusController>()!;
}
