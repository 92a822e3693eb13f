/*
 * Lists the effects on the whole city in titled sections and keeps them current while the screen
 * is open. Show first asks the server and opens the screen with the answer; OnShow fills the list
 * from it and scrolls to the wanted section. UpdateUI(data) gathers sections from the player's
 * state, the table "tolvar_increase" and the worn skins, turning each row into a CityBoon that
 * draws itself. When a row's time runs out, the UpdateUI without arguments asks the server again
 * and the list is rebuilt.
 */
namespace Crownmere;

/// <summary>Everything that can strengthen or protect the whole city: what works now and for how long, and what could.</summary>
public sealed class UICastleBuildingIncrease : XUI
{
    /// <summary>
    /// Key of a section in "tolvar_increase" that stays hidden until the lord's VIP level reaches
    /// the rule "ac_unlock_vip".
    /// </summary>
    const int AutoGathering = 8;

    /// <summary>The item that moves the city across the world.</summary>
    const string Move = "TRANSFER_RANDOM";

    /// <summary>The kinds of skins with the item ids that their names begin with.</summary>
    static readonly (string Record, string Prefix)[] s_skins = [("castle_skin", "CSKIN_"), ("march_skin", "MS_"), ("sign_skin", "SIGN_")];

    public UICastleBuildingIncrease() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="index">The section to begin with; -1 for the first.</param>
    public static void Show(int index = -1) => City.MainCityIncreaseView(data =>
        UIMgr.instance.ShowUI("CastleBuildingIncreaseUI", JsonTree.Create("data", data, "index", index)));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Has to come before the search below, because filling the list is what gives the sections
        // their names.
        UpdateUI(e.ps.GetSubJsonTree("data") ?? new());
        // The index is a section's key, not its position: 888 finds the peace section wherever it
        // stands. With -1, or a section that is left out, nothing is found and the list starts at
        // the top.
        if (xSubObject("content").Find($"{e.ps.GetInt("index", -1)}") is { } section)
            xWidget<ScrollView>("Panel").SetGameObjectToTop(section);
        else
            xWidget<ScrollView>("Panel")?.ResetPosition();
    }

    /// <summary>Asks the server and shows everything anew. Others call this by its name.</summary>
    public void UpdateUI() => City.MainCityIncreaseView(WhileOpen(UpdateUI));

    void UpdateUI(JsonTree data)
    {
        List<(string Key, string Title, List<CityBoon> Boons)> sections = [("0", "word_WarCraze", [WarFever()])];
        if (Player.GetInt("actAuthority.peace") != 0)
            sections.Add(("888", "word_paix_test", [Peace(data)]));
        foreach (var (key, section) in ConfigManager.GetConfig("tolvar_increase") ?? JsonTree.Empty)
        {
            if (key == $"{AutoGathering}" && Lord.vip_level < ConfigManager.rules.GetInt("ac_unlock_vip"))
                continue;
            // The row that moves the city is dropped while its dialog doesn't exist, so that no
            // button leads nowhere.
            var rows = ((JsonTree)section!).Values.OfType<JsonTree>()
                .Where(static row => Entry(row).GetString("pic_key") != Move || Doors.Exists("UIResetLordGenius")).ToList();
            // The title is read from the last row that is left, so a section needs at least one
            // row after the filter.
            sections.Add((key, Entry(rows[^1]).GetString("type_key"), rows.ConvertAll(row => FromTable(row, data))));
        }
        // Skin gives null for a kind that isn't worn or has no item, and OfType drops those.
        // Without a single skin the section is left out.
        if (s_skins.Select(skin => Skin(data.GetSubJsonTree(skin.Record), skin.Prefix)).OfType<CityBoon>().ToList() is { Count: > 0 } skins)
            sections.Add(("skins", "Marsch_kleidung", skins));

        xWidget<XList>("content").Fill(sections, (element, section) =>
        {
            // OnShow finds a section by this name.
            element.Name = section.Key;
            element.GetWidget<Label>("name").SetTextKey(section.Title);
            // Picks the UpdateUI without arguments, so the end of a countdown fetches fresh data
            // instead of drawing the old again.
            element.GetWidget<XList>("IncreaseList").Fill(section.Boons, (row, boon) => boon.Show(row, UpdateUI));
            // Each section takes the height of its rows first; the outer list is laid out after
            // the loop, when those heights are known.
            element.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        });
        xWidget<XList>("content").Layout(false);
    }

    /// <summary>A row of the table. Its entries are items of one effect, of which one may be at work.</summary>
    static CityBoon FromTable(JsonTree row, JsonTree data)
    {
        var entry = Entry(row);
        var boon = new CityBoon(entry.GetString("pic_key"), Localization.Get(entry.GetString("name_key")), Localization.Get(entry.GetString("desc_key")));
        // The refuge has no items to use. Its time comes from "soldierCave", and its button leads
        // to the building.
        if (boon.Icon == "HIDE_CAVE")
            return boon with { End = data.GetInt("soldierCave.end_time"), Seconds = HidingTime(data), Button = "word_goTo", Act = GoToRefuge };

        var running = data.GetSubJsonTree("buff_info") ?? JsonTree.Empty;
        // Takes the first item of the row that is a key of "buff_info". With none at work the item
        // is "", and the row keeps the text of the table.
        var item = row.Values.OfType<JsonTree>().Select(static one => one.GetString("item")).FirstOrDefault(running.ContainsKey, "");
        var time = running.GetSubJsonTree(item) ?? JsonTree.Empty;
        // A shield can't be used during war fever: the name gets a coloured note, and a tap brings
        // a message instead of the items. The value is the one from when the list was filled.
        var isBarred = boon.Icon == "SHIELD" && Buffs.IsWarFeverState();
        // A start of 1000 and an end of 4600 give 3600 seconds in all; at 2800 the row shows 1800
        // left.
        return boon with
        {
            Name = isBarred ? $"{boon.Name} {Tints.Worse}({Localization.Get("WarCraze_tips1")})[-]" : boon.Name,
            Text = item == "" ? boon.Text : ZemItemController.GetItemDes(ZemItemController.GetItemCfg(item)),
            End = time.GetInt("endTime"), Seconds = time.GetInt("endTime") - time.GetInt("startTime"),
            Act = () =>
            {
                if (isBarred)
                    UIMgr.instance.ShowMessage("WarCraze_tips1");
                else if (boon.Icon == Move)
                    Doors.Open("UIResetLordGenius", entry.GetString("item"), entry.GetString("item"), null, 1);
                else
                    UIUseIncreaseItems.Show(row, item);
            },
        };
    }

    /// <summary>
    /// Without Act the row has no button. The countdown is in seconds left, so Now is added here
    /// and CityBoon takes it off again.
    /// </summary>
    static CityBoon WarFever() => new("btn_zhanzhengkuangre", Localization.Get("word_WarCraze"), Localization.Get("WarCraze_tips4"))
    {
        End = Buffs.IsWarFeverState() ? Now + Buffs.GetWarFeverCountDown() : 0, Seconds = Buffs.GetWarFeverTotalSceonds(),
    };

    /// <summary>
    /// The bar has two uses: while peace lasts it runs to its end, and afterwards through the pause
    /// before the next. With neither, End is Now, nothing is left to count, and the row shows its
    /// text and the button. A successful request redraws with the same data, as this row reads its
    /// state from Buffs.
    /// </summary>
    CityBoon Peace(JsonTree data)
    {
        var (isOn, pause) = (Buffs.IsPeaceState(), Buffs.GetPeaceStateCdSeconds());
        return new("icon_hepingzhuangtai2", Localization.Get("word_paix_test"), Localization.Get(isOn ? "increase_desc1_1" : GlobalManager.IS_NEW_MAP ? "msg_paix_new" : "msg_paix_01"))
        {
            End = Now + (isOn ? Buffs.GetPeaceStateCountDown() : pause),
            Seconds = isOn ? Buffs.GetPeaceBuffTimeTotalTime() : ConfigManager.rules.GetInt("peace_cd"),
            Button = "Maincity_6", Act = isOn || pause > 0 ? null : () => Buffs.RequestSetPeaceBuff(new(WhileOpen(_ => UpdateUI(data)))),
        };
    }

    /// <summary>
    /// The item's id is the prefix and the skin's name together. Gains are fractions, so 0.125
    /// reads as "+12.5%". A skin without an item is logged and left out, and the other sections
    /// still show.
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
        var gains = worn.GetSubJsonTree("buff") ?? JsonTree.Empty;
        return new(ZemItemController.GetItemIcon(prefix + skin), ZemItemController.GetItemName(item),
            string.Join(", ", gains.GetKeysArray().Select(key => $"{Localization.Get("buff_name_" + key)} +{gains.GetFloat(key) * 100:0.##}%")));
    }

    static void GoToRefuge()
    {
        // This screen goes first, so that it doesn't cover the city while the view moves to the
        // refuge.
        UIMgr.instance.CloseUI("CastleBuildingIncreaseUI");
        var refuge = City.GetBuildIduById(EnumBuildName.Soldiers_Cave);
        CityLinks.MoveTo(refuge, () => UIRefugeBuildingInfo.Show(refuge));
    }

    /// <summary>
    /// The whole length of the chosen time. When it is unknown, 0 is returned and CityBoon takes
    /// the time left as the whole, so the bar still has a length.
    /// </summary>
    static int HidingTime(JsonTree data) => ConfigManager.GetConfig("tolvar_hide")?.GetInt(data.GetString("soldierCave.time_id")) ?? 0;

    /// <summary>
    /// The entry "1" speaks for the row; a row without it uses its first entry, and must have one.
    /// </summary>
    static JsonTree Entry(JsonTree row) => row.GetSubJsonTree("1") ?? row.Values.OfType<JsonTree>().First();
}
