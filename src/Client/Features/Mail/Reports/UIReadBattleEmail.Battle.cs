/*
 * Fills the battle block of the report page. UpdateBattle is the way in: it reads from
 * "build_empty" whether there was a fight, switches the parts of the block on or off, and hands
 * them to helpers for spoils, captives, verdict, traps, lords and losses. The halves "1" and "2"
 * of the report are the attacker and the defender. The helpers also read the fields win and side,
 * which must be set before UpdateBattle is called; side is the number of the reader's half.
 */
namespace Crownmere;

/// <remarks>A battle: what was won, who fought, who fell, and what helped them.</remarks>
public sealed partial class UIReadBattleEmail
{
    /// <summary>
    /// These are compared with "map_type" in the report. A lair has its own note on spoils and no
    /// captives, while a fight over a base or a flag shows no spoils at all.
    /// </summary>
    const int Lair = 5, AllianceBase = 7, AllianceFlag = 8;

    /// <summary>The camp of rebels, whose leader grows with each attack.</summary>
    const string RebelLair = "lair9_1";

    /// <summary>The face of guards who have no hero.</summary>
    const string Guard = "icon_Skull@Stone";

    /// <summary>
    /// These parts make sense only after a fight. UpdateBattle switches them together and shows
    /// "battleInfoTip" when they are hidden.
    /// </summary>
    static readonly string[] s_fought =
        ["LordInfo", "InjuriesInfo", "BattleBuff", "BuffInfo", "DmgBuffInfo", "TimeBuffInfo", "detail"];

    /// <summary>
    /// The argument data is the content of the report, and allData the mail around it, which gives
    /// the text on rewards and the date.
    /// </summary>
    void UpdateBattle(JsonTree data, GameObject battleInfo, JsonTree allData)
    {
        var (isFought, place) = (data.GetInt("build_empty") != 1, data.GetInt("map_type"));
        // A missing half becomes an empty tree, so that the reads below needn't check for it. Its
        // "total" and "lord" can still be null, which LossBox, ShowVerdict and IsOurs allow for.
        var (one, other) = (data.GetSubJsonTree("1") ?? new(), data.GetSubJsonTree("2") ?? new());
        foreach (var part in s_fought)
            battleInfo.GetElement(part).SetActive(isFought);
        battleInfo.GetElement("battleInfoTip").SetActive(!isFought);
        battleInfo.GetWidget<Label>("battleInfoTip").SetTextKey("no_war_soldier");
        ShowWater(battleInfo, "Zhufu", "label_shengshui", data.GetInt("church_water"));
        // The spoils are hidden just for a fight over an alliance's base or flag. If nobody fought
        // there, the block stays and can say so in its note.
        battleInfo.GetElement("BattleRewards").SetActive(!isFought || place is not (AllianceBase or AllianceFlag));
        ShowSpoils(battleInfo.GetElement("BattleRewards"), data, allData.GetString("reward_des"), isFought);
        UpdateLordCaptiveInfo(data, battleInfo.GetWidget<Label>("LordCaptiveDesc"), isFought);
        ShowVerdict(battleInfo.GetWidget<Label>("Verdict"), one.GetSubJsonTree("total"), other.GetSubJsonTree("total"), isFought);
        // Whoever has lost learns why. An enemy need not know.
        var hasLost = win == 1 && side == 2 && isFought;
        battleInfo.GetElement("UnledInfo").SetActive(hasLost && IsCityUnled(data));
        battleInfo.GetElement("AwayInfo").SetActive(hasLost && other.GetInt("total.away") == 1);
        var risen = isFought ? other.GetInt("total.risen") : 0;
        battleInfo.GetElement("RisenInfo").SetActive(risen > 0);
        battleInfo.GetWidget<Label>("RisenInfo").SetText(Localization.Get("report_risen", risen));
        // The losses of traps come from the defender's half, or from the attacker's if only that
        // one has them.
        ShowTraps(battleInfo.GetWidget<Label>("TrapInfo"),
            other.GetSubJsonTree("total_trap") ?? one.GetSubJsonTree("total_trap"), isFought);
        if (isFought)
        {
            UpdateLordInfo(battleInfo.GetElement("AtkLordInfo"), one, "word_oSide", side == 1);
            UpdateLordInfo(battleInfo.GetElement("DefLordInfo"), other, "word_dSide", side == 2);
            LossBox.Show(battleInfo.GetElement("AtkInjuriesInfo"), one.GetSubJsonTree("total"),
                IsOurs(one.GetSubJsonTree("lord")), side == 1);
            LossBox.Show(battleInfo.GetElement("DefInjuriesInfo"), other.GetSubJsonTree("total"),
                IsOurs(other.GetSubJsonTree("lord")), side == 2);
            // The hint concerns the reader's own half. If side is neither 1 nor 2, the empty tree
            // yields an empty hint, and the button is hidden.
            UpdateBattleHint(battleInfo.GetElement("btnHint"), side == 1 ? one : side == 2 ? other : new());
            ShowBattleBuffs(battleInfo, data);
            UpdateTimeBuffInfo(data, allData.GetInt64("date"));
            battleInfo.GetElement("detailBtn").SetListener(_ => UIBattleDetail.Show(mailId, m_mailtype, data, m_fuidk));
        }
        // The layout comes last, when it is settled which parts are shown and how much room their
        // texts take.
        battleInfo.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    /// <summary>Rebels have come to the city, where nobody seeks spoils.</summary>
    static bool AreRebels(JsonTree content) => content.GetString("1.lord.id") == RebelLair;

    void ShowSpoils(GameObject block, JsonTree data, string description, bool isFought)
    {
        var spoils = data.GetSubJsonTree("reward");
        // A report without "reward" gives null here, and the comparison with true turns that into
        // false.
        var hasEssence = spoils?.GetKeys()
            .Exists(static id => ConfigManager.GetConfig("item", id)?.GetInt("type") == (int)enItemType.Dark_Essence) == true;
        // A lair counts as spent if the spoils hold no Dark_Essence and win isn't 2. Attacks by
        // rebels are left out, and so are mails of another type than BattleEmail.
        var isSpent = !hasEssence && win != 2 && data.GetInt("map_type") == Lair && !AreRebels(data)
            && m_mailtype == (int)EnumEmailType.BattleEmail;
        block.GetElement("RewardDesc").SetActive(isFought);
        // With win 2 both sides get the first text. With win 1 only the attacker gets it, and the
        // defender reads the second.
        block.GetWidget<Label>("RewardDesc")
            .SetTextKey((win, side) is (2, _) or (1, 1) ? "mail_function_121" : "mail_function_118");
        XListEx.UpdateReward(block.GetWidget<XList>("RewardsList"), spoils);
        block.GetElement("RewardsList").SetActive(spoils is { Count: > 0 });
        // The first that fits is taken: the mail's own text, the note on a spent lair, nothing
        // when spoils are listed, and else the note that there are none. A spent lair can
        // therefore show spoils and its note together.
        var note = description.Length > 0 ? description : isSpent ? "report_lair_spent" : spoils is { Count: > 0 } ? ""
            : "report_no_spoils";
        block.GetElement("reward_des").SetActive(note.Length > 0);
        block.GetWidget<Label>("reward_des").SetTextKey(note);
        block.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    static void ShowWater(GameObject at, string line, string label, int water)
    {
        at.GetElement(line).SetActive(water > 0);
        at.GetWidget<Label>(label).SetText(Localization.Get("mail_content_bless", water));
    }

    /// <summary>One lord: who he is, on which side, and whether he was there himself.</summary>
    void UpdateLordInfo(GameObject info, JsonTree army, string sideKey, bool isMine)
    {
        var lord = army.GetSubJsonTree("lord") ?? new();
        info.GetComponent<Sprite>().SetSpriteName(GetBattleBg(isMine));
        var formation = lord.GetInt("soldier_formation");
        var order = formation > 0 ? "\n" + ZemCityController.GetFormationName(formation) : "";
        info.GetWidget<Label>("Camp").SetText(SideName(lord, sideKey) + order);
        // An "uidk" marks a player's lord. Without it the half belongs to a lair, a wonder or
        // other guards, and ShowGuard fills the same widgets.
        if (lord.GetString("uidk").Length > 0)
        {
            ShowLord(info, lord, "LordName");
            info.GetWidget<Label>("LordLv").SetText($"{Localization.Get("word_lordGrade1")}: {lord.GetInt("lv")}");
        }
        else
            ShowGuard(info, lord);
        info.GetElement("UnionDuty").SetActive(lord.GetInt("g_status") > 0);
        info.GetWidget<Sprite>("UnionDuty").SetSpriteName(ZemUnionController.GetUnionDutyIcon(lord.GetInt("g_status")));
        ShowPlace(info.GetWidget<Label>("LordPos"), lord);

        // The shadow of a lord who stays at home can fight too.
        var shadow = lord.GetBool("on") ? 0 : army.GetFloat("buff.9_lord_fight");
        // Guards have no "uidk" and get an empty state. For a lord who was there himself shadow is
        // 0, so the words about the shadow can only follow the text for an absent one.
        info.GetWidget<Label>("LordState")
            .SetText(lord.GetString("uidk").Length == 0 ? ""
                : Localization.Get(lord.GetBool("on") ? "mail_function_237" : "mail_function_238")
            + (shadow > 0 ? Localization.Get("shadowHeroDesc1") : ""));
        info.GetElement("LordBuffDetailBtn").SetActive(shadow > 0);
        info.GetElement("LordBuffDetailBtn").SetTip(() =>
            UITip.ShowTextTip(Localization.Get("shadowHeroDesc2", XUtil.ToPercent(shadow))));
    }

    /// <summary>"Attacker", and whether that is the player.</summary>
    internal static string SideName(JsonTree lord, string key) =>
        Localization.Get(key) + (lord.GetString("uid") is { Length: > 0 } uid
            && uid == City.lord?.GetString("uid") ? Markup.Escape($" [{Localization.Get("word_ourIn")}]") : "");

    /// <summary>Who leads a lair or guards a wonder.</summary>
    static void ShowGuard(GameObject info, JsonTree leader)
    {
        // The id is looked up among the lairs first, then among the wonders. If neither table has
        // it, the general name for guards stays, without a note, and the head falls back to Guard.
        var id = leader.GetString("id");
        var level = leader.GetInt("lv");
        var head = info.GetWidget<XLordHeadIcon>("LordHeadNew");
        var name = Localization.Get("word_temple_garde");
        var note = "";
        var hero = ""; // sic
        if (ConfigManager.GetConfig("tolvar_lair", id) is { } lair)
        {
            (name, hero) = (Localization.Get(id), lair.GetString("hero_head"));
            // The leader of the rebels is rated by "index" and not by "lv". Other lairs show their
            // level only above 0.
            note = id == RebelLair ? Localization.Get("activity_traitor_level", leader.GetInt("index")) : level > 0
                ? BuildingStars.Level(level) : "";
        }
        else if (ConfigManager.GetConfig("temple", id) is { } wonder)
            (note, hero) = ($"{Localization.Get("word_lordGrade1")}: {wonder.GetInt("npc_lv")}",
                wonder.GetString("hero_head", "H21"));
        info.GetWidget<Label>("LordName").SetText(name);
        info.GetWidget<Label>("LordLv").SetText(note);
        // Null replaces any listener that an earlier report has left on the name or the head, so a
        // tap on a guard can't lead to that lord.
        info.GetWidget<Label>("LordName").SetListener(null);
        head.SetListener(null);
        head.SetIcon(ConfigManager.GetConfig("hero", hero)?.GetString("icon") ?? Guard);
    }

    void UpdateLordCaptiveInfo(JsonTree data, Label lordCaptiveDesc, bool isFought)
    {
        // Captives are a matter between two lords: both halves need a "uid", and a lair is ruled
        // out.
        var areLords = isFought && data.GetInt("map_type") != Lair && data.GetString("1.lord.uid").Length > 0
            && data.GetString("2.lord.uid").Length > 0;
        // The order of the cases counts. An attacker with a captive is caught by the first, so the
        // third is left for other readers of a report with a captive. An attacker who won a city
        // without one reads the reason in "1.why_free": with side 1, win 1 and no such entry, that
        // is "mail_function_367". All else gives an empty text and hides the label.
        var text = (areLords, side, data.GetBool("1.captureLord")) switch
        {
            (true, 1, true) => "mail_function_366",
            // Only whoever takes a city can take its lord along.
            (true, 1, false) when win == side && data.GetInt("map_type") == (int)MAP_TP.CITY =>
                data.GetString("1.why_free", "mail_function_367"),
            (true, _, true) => "mail_function_67",
            _ => "",
        };
        lordCaptiveDesc.gameObject.SetActive(text.Length > 0);
        lordCaptiveDesc.SetTextKey(text);
    }

    /// <summary>What decided the fight. Reports from before this was told say nothing of it.</summary>
    static void ShowVerdict(Label label, JsonTree? attackers, JsonTree? defenders, bool isFought)
    {
        // Both halves need "broken", since the verdict sets one share against the other.
        var isKnown = isFought && attackers?.ContainsKey("broken") == true && defenders?.ContainsKey("broken") == true;
        label.gameObject.SetActive(isKnown);
        if (isKnown)
            label.SetText(Localization.Get("report_verdict", Broken(attackers!), Broken(defenders!)));

        // Three digits of the share leave one decimal in the percentage: 0.4567 becomes 0.457,
        // that is 45.7 percent.
        static string Broken(JsonTree total) => XUtil.ToPercent(Math.Round(total.GetDouble("broken"), 3));
    }

    /// <summary>A city was attacked while none of its lord's heroes was there.</summary>
    internal static bool IsCityUnled(JsonTree data) =>
        data.GetInt("map_type") is (int)MAP_TP.CITY or (int)MAP_TP.BOSS && data.GetTree("2.hero").IsEmpty();

    /// <summary>
    /// The text takes its numbers in this order: all, hurt, dead and what is left. Of 100 traps
    /// with 30 hurt and 20 dead, 50 are left.
    /// </summary>
    static void ShowTraps(Label label, JsonTree? traps, bool isFought)
    {
        label.gameObject.SetActive(isFought && traps is not null);
        if (traps is not null)
            label.SetText(Localization.Get("report_trap_losses", traps.GetInt("trap_num"), traps.GetInt("hurt"),
                traps.GetInt("dead"),
                traps.GetInt("trap_num") - traps.GetInt("dead") - traps.GetInt("hurt")));
    }

    /// <summary>The side is the player, or his alliance.</summary>
    static bool IsOurs(JsonTree? lord) => lord?.GetString("gname") is { Length: > 0 } alliance && alliance == Alliance.gname
        || lord?.GetString("name") == City.lord?.GetString("name");

    static void UpdateBattleHint(GameObject btnHint, JsonTree data)
    {
        // The hint is put together once, and the tip shows that same text later. An empty hint
        // hides the button.
        var hint = GetBattleHint(data);
        btnHint.SetActive(hint.Length > 0);
        btnHint.SetTip(() => UITip.ShowTextTip(hint));
    }

    /// <summary>What the player had chosen for the fight: talents, equipment, formation and looks.</summary>
    static string GetBattleHint(JsonTree data)
    {
        (string Title, string Value)[] lines =
        [
            ("preset_talent", Named("geniusPresetsId", static id => $"{Localization.Get("lord_information_9")} {id}")),
            ("quickChangEqi", Named("equipPageId", static id => Localization.Get("equip_outfit", id))), // sic
            ("Institute_queue", data.GetInt("soldierFormationId") is > 0 and var formation
                ? ZemCityController.GetFormationName(formation) : ""),
            ("kostumeCastle", GetSkinName(enItemType.CastleSkin, data.GetString("castleSkin"))),
            ("kostumeMarsch", GetSkinName(enItemType.MarchSkin, data.GetString("marchSkin"))),
            ("kostumSign", GetSkinName(enItemType.SignSkin, data.GetString("signSkin"))),
        ];
        // Lines without a value drop out. If none is left, the result is empty, which
        // UpdateBattleHint takes as the sign that there is nothing to show.
        return string.Join('\n',
            lines.Where(static line => line.Value.Length > 0).Select(static line => $"{Localization.Get(line.Title)}: {line.Value}"));

        // A page that the player has named, or its number.
        string Named(string page, Func<string, string> numbered) =>
            data.GetString(page + ".n") is { Length: > 0 } name ? Markup.Escape(name)
            : data.GetString(page + ".id") is { Length: > 0 } id ? numbered(id) : "";
    }

    /// <summary>What a skin is called, by the number of its look.</summary>
    static string GetSkinName(enItemType type, string cate_id) => cate_id == "" ? "" : MarchSkinController.GetMarchSkinName(type, cate_id);
}
