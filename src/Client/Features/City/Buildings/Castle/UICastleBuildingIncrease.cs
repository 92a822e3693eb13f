/*
 * Builds a page of sections, each a list of CityBoon rows, from the server's answer, the player's
 * own data and the table tolvar_increase. Show and UpdateUI ask the server and hand its answer to
 * Fill, which fills the whole page; Refresh answers changes in the player's data and calls Fill
 * without asking. Fill keeps the answer in m_data, and Refresh patches that. FromTable, Skin,
 * WarFever and Peace each turn one source into a CityBoon, which then draws its own row and calls
 * UpdateUI when its time is over.
 */
namespace Crownmere;

/// <summary>Everything that can strengthen or protect the whole city: what works now and for how long, and what could.</summary>
public sealed partial class UICastleBuildingIncrease : XUI
{
    /// <summary>
    /// Keys of sections, but for LastingRow, which is the number of a row and counts only together
    /// with LastingSection. PeaceSection is also the name under which Show can find that section,
    /// with the index 888.
    /// </summary>
    const string Rules = "5", AutoGathering = "8", PeaceSection = "888", LastingSection = "2", LastingRow = "4";

    /// <summary>Items and pictures whose rows do something of their own: a move across the world, the talents, the refuge.</summary>
    const string Move = "TRANSFER_RANDOM", Talents = "btn_TALENT", Refuge = "HIDE_CAVE";

    /// <summary>The kinds of skins with the item ids that their names begin with.</summary>
    static readonly (string Record, string Prefix)[] s_skins = [("castle_skin", "CSKIN_"), ("march_skin", "MS_"), ("sign_skin", "SIGN_")];

    /// <summary>
    /// The name label of the talents row, caught while Fill draws the rows, so that a switch of the
    /// page changes one text and not the whole list.
    /// </summary>
    Label? m_geniusName;

    /// <summary>What the page shows, as the server has told it.</summary>
    JsonTree m_data = JsonTree.Empty;

    public UICastleBuildingIncrease() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="index">The section to begin with; -1 for the first.</param>
    public static void Show(int index = -1) => City.MainCityIncreaseView(data =>
        UIMgr.instance.ShowUI("CastleBuildingIncreaseUI", JsonTree.Create("data", data, "index", index)));

    public override void OnStart()
    {
        Player.SetPropertyChangeEventListener("genius_page", this, UpdateGeniusName);
        // Others take temples from his allies, and his army may end his truce.
        RefreshOn("mainCityBuff", "time_buff", "crazy_endtime");
    }

    public override void OnShow(XEvent e)
    {
        // Fill has to come first, since it gives the sections the names that are searched next.
        // The default index -1 matches no section, and the list then stays where it is.
        Fill(e.ps.GetSubJsonTree("data") ?? new());
        // The player may have come for one of the sections.
        if (xSubObject("content").Find($"{e.ps.GetInt("index", -1)}") is { } section)
            xWidget<ScrollView>("Panel").SetGameObjectToTop(section);
    }

    /// <summary>
    /// Replaces just the two parts that the player's data holds too. The rest, such as soldierCave
    /// and the skins, stays as the server last told it, until UpdateUI asks again.
    /// </summary>
    protected override void Refresh()
    {
        (m_data["buff_info"], m_data["AncientKingdomBuff"]) =
            (Buffs.mainCityBuffInfo, Player.GetSubJsonTreeList("mainCityBuff.AncientKingdomBuff"));
        Fill(m_data);
    }

    /// <summary>Asks the server and shows everything anew. Others call this by its name.</summary>
    public void UpdateUI() => City.MainCityIncreaseView(WhileOpen(Fill));

    void Fill(JsonTree data)
    {
        // Kept before anything is drawn, because Refresh writes into this same tree and fills the
        // page from it.
        m_data = data;
        List<(string Key, string Title, List<CityBoon> Boons)> sections = [("0", Localization.Get("word_WarCraze"), [WarFever()])];
        if (Player.GetInt("actAuthority.peace") != 0)
            sections.Add((PeaceSection, Localization.Get("word_paix_test"), [Peace(data)]));
        foreach (var (key, section) in ConfigManager.GetTable("tolvar_increase").Rows)
        {
            if (key == AutoGathering && Lord.vip_level < ConfigManager.rules.GetInt("ac_unlock_vip"))
                continue;
            // The realm's rows are chosen and added to by RealmRows; other sections use the table
            // as it stands. The list may come out empty, and must then be skipped, because the
            // title is read from its last row.
            var rows = (key == Realm ? RealmRows(section, data) : section).ToList();
            if (rows.Count == 0)
                continue;
            // Temples are added after the rebuilt stages, so the last row tells of them if there
            // are any. A realm section of temples alone gets a title of its own; any other realm
            // section gets the last row's title with a note in brackets.
            var title = Localization.Get(Entry((JsonTree)rows[^1].Value!).GetString("type_key"));
            sections.Add((key, key != Realm ? title : rows.TrueForAll(static row => IsTemple(row.Key)) ? Localization.Get("word_temple_1")
                    : $"{title} ({Localization.Get("desc_buff_ancient")})",
                rows.ConvertAll(row => FromTable(key, row.Key, (JsonTree)row.Value!, data))));
        }
        // Skin returns null for a kind that isn't worn or has no item, and OfType drops those.
        // Without any skin the section is left out.
        if (s_skins.Select(skin => Skin(data.GetSubJsonTree(skin.Record), skin.Prefix)).OfType<CityBoon>().ToList() is { Count: > 0 } skins)
            sections.Add(("skins", Localization.Get("Marsch_kleidung"), skins));

        xWidget<XList>("content").Fill(sections, (element, section) =>
        {
            // OnShow finds a section by this name, so it must stay the bare key.
            element.Name = section.Key;
            element.GetWidget<Label>("name").SetText(section.Title);
            element.GetElement("ruleBtn").SetActive(section.Key == PeaceSection);
            element.GetElement("ruleBtn").SetListener(static _ => UIPeaceStateRule.Show());
            element.GetWidget<XList>("IncreaseList").Fill(section.Boons, (row, boon) =>
            {
                boon.Show(row, UpdateUI);
                if (boon.Icon == Talents)
                    m_geniusName = row.GetWidget<Label>("Name");
            });
            element.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        });
        // The sections are laid out only now, after each has been fitted to its own rows; done
        // earlier, it would go by their old heights.
        xWidget<XList>("content").Layout(false);
    }

    /// <summary>A row of the table. Its entries are items of one effect, of which one may be at work.</summary>
    static CityBoon FromTable(string section, string number, JsonTree row, JsonTree data)
    {
        // The first entry stands for the whole row in picture, name and text; the others matter
        // only in the search for a running item further down.
        var entry = Entry(row);
        var boon = new CityBoon(entry.GetString("pic_key"), Localization.Get(entry.GetString("name_key")),
            Localization.Get(entry.GetString("desc_key")));
        // The cases from here to the realm return early, as their state doesn't come from the
        // running items: hiding, for one, has its end under soldierCave and its length in another
        // table.
        if (boon.Icon == Refuge)
            return boon with
            {
                End = data.GetInt("soldierCave.end_time"),
                Seconds = HidingTime(data),
                Button = "word_goTo",
                Act = GoToRefuge,
            };
        if (boon.Icon == Talents)
            return boon with { Name = TalentsName, Button = "word_switch", Act = static () => UILordGeniusPage.Show(0, null) };
        if (section == AutoGathering)
            return boon with { Button = "SetUp_tips7", Act = SetUpGathering };
        if (section == Realm)
            return boon with { State = StateInRealm(number) };

        var running = data.GetTree("buff_info");
        // An item is at work if buff_info has its id as a key. The first such entry of the row
        // wins, and its own description replaces the general text; if there is none, the row keeps
        // the text of the table.
        var item = row.Values.OfType<JsonTree>().Select(static one => one.GetString("item")).FirstOrDefault(running.ContainsKey, "");
        var time = running.GetTree(item);
        var isBarred = boon.Icon == "SHIELD" && Buffs.IsWarFeverState();
        // During war fever the shield's name gets a note, and a click shows a message in place of
        // the items. Rows of the Rules section have no action at all, and CityBoon.Show hides the
        // button of such a row.
        return boon with
        {
            Name = isBarred ? $"{boon.Name} {Tints.Worse}({Localization.Get("WarCraze_tips1")})[-]" : boon.Name,
            Text = item == "" ? boon.Text : ZemItemController.GetItemDes(ZemItemController.GetItemCfg(item)),
            End = time.GetInt("endTime"),
            Seconds = time.GetInt("endTime") - time.GetInt("startTime"),
            IsLasting = section == LastingSection && number == LastingRow && Buffs.GetBuffValue("10_cr") == 1,
            Act = section == Rules ? null
                : isBarred ? static () => UIMgr.instance.ShowMessage("WarCraze_tips1")
                : boon.Icon == Move ? MoveAway
                : () => UIUseIncreaseItems.Show(row, item),
        };
    }

    static void SetUpGathering()
    {
        if (Player.GetInt("ac_unlock") != 1)
        {
            UIMgr.instance.ShowMessage("Maincity_not_open");
            return;
        }
        UIAutoCollect.Show();
        UIMgr.instance.CloseUI("CastleBuildingIncreaseUI");
    }

    static void MoveAway()
    {
        UIResetLordGenius.Show(Move, Move, null, 1);
        UIMgr.instance.CloseUI("CastleBuildingIncreaseUI");
    }

    /// <summary>The page of talents that counts now, by the lord's own name for it or by its number and purpose.</summary>
    static string TalentsName => $"{Localization.Get("word_TALENT")}: {LordGeniusController.CurrentName}";

    void UpdateGeniusName(XEvent e) => m_geniusName.Alive().SetText(TalentsName);

    /// <summary>
    /// CityBoon wants the moment of the end, while Buffs gives the seconds left, so Now is added:
    /// with 300 seconds left, End is Now + 300, and the row takes Now off again. End is 0 when
    /// there is no fever.
    /// </summary>
    static CityBoon WarFever() => new("btn_zhanzhengkuangre", Localization.Get("word_WarCraze"), Localization.Get("WarCraze_tips4"))
    {
        End = Buffs.IsWarFeverState() ? Now + Buffs.GetWarFeverCountDown() : 0, Seconds = Buffs.GetWarFeverTotalSceonds(),
        Button = "Maincity_1", Act = static () => UIWarFever.Show(UIWarFever.STATE.NORMAL),
    };

    CityBoon Peace(JsonTree data)
    {
        // There are three cases: peace is on and its time runs; it rests, and RestsUntil hides the
        // button behind a countdown; or it can be asked for, if the castle's level reaches
        // peace_unlock. A pause of 0 makes RestsUntil equal to Now, which counts as no pause.
        var (isOn, pause) = (Buffs.IsPeaceState(), Buffs.GetPeaceStateCdSeconds());
        return new("icon_hepingzhuangtai2", Localization.Get("word_paix_test"),
            Localization.Get(isOn ? "increase_desc1_1" : GlobalManager.IS_NEW_MAP ? "msg_paix_new" : "msg_paix_01"))
        {
            End = isOn ? Now + Buffs.GetPeaceStateCountDown() : 0, Seconds = Buffs.GetPeaceBuffTimeTotalTime(),
            RestsUntil = isOn ? 0 : Now + pause,
            IsPossible = isOn || City.GetBuildLv("B1") >= ConfigManager.rules.GetInt("peace_unlock"),
            Button = isOn ? "Maincity_1" : "Maincity_6",
            Act = isOn ? UIPeaceStateRule.Show : () => Buffs.RequestSetPeaceBuff(new(WhileOpen(_ => Fill(data)))),
        };
    }

    /// <summary>
    /// A skin sets neither an end nor an action, so its row shows only its text, without bar or
    /// button. The item id is the prefix and the worn skin together: "MS_" and "3" make "MS_3".
    /// </summary>
    static CityBoon? Skin(JsonTree? worn, string prefix)
    {
        if (worn?.GetString("skin") is not { Length: > 0 } skin)
            return null;
        if (ZemItemController.GetItemCfg(prefix + skin) is not { } item)
        {
            GlobalManager.LogError($"item table not has '{prefix + skin}'item");
            return null;
        }
        var gains = worn.GetTree("buff");
        var text = string.Join(", ",
            gains.GetKeysArray().Select(key => $"{Localization.Get("buff_name_" + key)} +{XUtil.ToPercent(gains.GetFloat(key))}"));
        return new(ZemItemController.GetItemIcon(prefix + skin), ZemItemController.GetItemName(item),
            prefix == "MS_" ? $"{text}\n{Localization.Get("Marsch_effektedesc3")}" : text);
    }

    static void GoToRefuge()
    {
        // Closes this page before the city moves to the refuge; the refuge's screen is left to the
        // callback of MoveTo.
        UIMgr.instance.CloseUI("CastleBuildingIncreaseUI");
        var refuge = City.GetBuildIduById(EnumBuildName.Soldiers_Cave);
        CityLinks.MoveTo(refuge, () => UIRefugeBuildingInfo.Show(refuge));
    }

    /// <summary>
    /// The server tells which length was chosen, not how long it is; the table turns that id into
    /// the whole time, which the bar needs beside the end.
    /// </summary>
    static int HidingTime(JsonTree data) => ConfigManager.GetTable("tolvar_hide").GetInt(data.GetString("soldierCave.time_id"));

    /// <summary>
    /// Rows number their entries from "1" as a rule, and those that GetAncientTempleBuff makes have
    /// just that one. Where "1" is missing the first entry serves, so a row must hold at least one
    /// tree.
    /// </summary>
    static JsonTree Entry(JsonTree row) => row.GetSubJsonTree("1") ?? row.Values.OfType<JsonTree>().First();
}
