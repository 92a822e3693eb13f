/*
 * Fills four kinds of report: a monster hunt, a list of gathered or sent goods, the wounded, and
 * an army that was lost entirely. Each has its own Update method, which takes the report's data
 * and the objects to fill. Hunts and the wounded build their sections with helpers shared with the
 * scout report, such as ShowSection and Finish, which also lay out each section. Where a panel has
 * a grid of its own, that grid is refreshed last, because its size depends on the sections inside.
 */
using System.Globalization;

namespace Crownmere;

/// <remarks>Hunts, goods that were gathered or sent, the wounded, and armies of which nobody came back.</remarks>
public sealed partial class UIReadBattleEmail
{
    /// <summary>
    /// Hunter and monster fall back to an empty tree when the report lacks them, so their halves
    /// are still filled. The reward comes from mailData and not from data, as it belongs to the
    /// mail, together with its state of being taken.
    /// </summary>
    void UpdateMonsterHunt(JsonTree data, GameObject monsterHuntInfo, JsonTree mailData)
    {
        ShowHunter(monsterHuntInfo.GetElement("LeftInfo"), data.GetSubJsonTree("lord") ?? new());
        ShowMonster(monsterHuntInfo.GetElement("RightInfo"), data.GetSubJsonTree("boss") ?? new());

        var rewards = monsterHuntInfo.GetElement("RewardInfo");
        rewards.SetActive(mailData.GetSubJsonTree("reward") is { Count: > 0 });
        XListEx.UpdateReward(rewards.GetWidget<XList>("list"), mailData.GetSubJsonTree("reward"));
        rewards.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        var take = rewards.GetWidget<Button>("TakeBtn");
        // The gift can be taken only while "reward_fn" is 1 and m_fuidk is empty.
        SetTakeBtnEnable(take, mailData.GetInt("reward_fn") == 1 && m_fuidk.Length == 0);
        take.SetListener(_ => TakeGift(take));

        ShowHeroSection(monsterHuntInfo, "HeroInfo", data.GetSubJsonTree("hero"), "");
        // No number is passed here, so a hunt without bonuses shows "-" beside the heading; the
        // soldiers below pass "" and leave it blank.
        ShowSection(monsterHuntInfo, "BuffInfo", data.GetTree("buff").GetKeys().Select(id => BuffOfHunt(id, data.GetDouble("buff." + id))));
        var soldiers = data.GetTree("soldier");
        // Each total runs over all soldier kinds of the report. The last row is what remains: of
        // 1000 sent with 150 hurt and 50 dead, 800 came through unharmed.
        var (all, hurt, dead) = (Sum("sum"), Sum("hurt"), Sum("dead"));
        ShowSection(monsterHuntInfo, "SoldierInfo",
        [
            (Localization.Get("mail_function_389"), XUtil.ToFormatString(all, 1)),
                (Localization.Get("mail_function_109"), XUtil.ToFormatString(hurt, 1)),
            ($"{Tints.Worse}{Localization.Get("mail_function_110")}[-]", $"{Tints.Worse}{XUtil.ToFormatString(dead, 1)}[-]"),
            ($"{Tints.Better}{Localization.Get("mail_function_108")}[-]",
                $"{Tints.Better}{XUtil.ToFormatString(all - hurt - dead, 1)}[-]"),
        ], "");
        monsterHuntInfo.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();

        long Sum(string what) => soldiers.GetKeys().Sum(id => soldiers.GetInt64($"{id}.{what}"));
    }

    /// <summary>
    /// Both numbers are wrapped in a tint and closed with "[-]" before they go into the translated
    /// sentence, so only the number is coloured.
    /// </summary>
    static void ShowHunter(GameObject at, JsonTree lord)
    {
        at.GetWidget<XLordHeadIcon>("LordHeadNew").SetHead(lord);
        at.GetWidget<Label>("atkNum").SetText(Localization.Get("mail_function_379",
            $"{Tints.Better}{lord.GetInt("atk_num")}[-]"));
        at.GetWidget<Label>("realNum").SetText(Localization.Get("mail_function_380",
            $"{Tints.Better}{lord.GetInt("real_num")}[-]"));
    }

    static void ShowMonster(GameObject at, JsonTree boss)
    {
        // "rate" is a percentage from 0 to 100 while the slider takes a fraction: 35 sets the
        // slider to 0.35 and the label to "35%".
        var left = boss.GetFloat("rate");
        // The row may be null for an unknown monster; name and icon then become empty, while level
        // and health still show.
        var row = WorldController.GetMonsterCfg(boss.GetInt("id"), boss.GetInt("lv"), boss.GetInt("isAncient"));
        at.GetWidget<Label>("Lv").SetText(BuildingStars.Level(boss.GetInt("lv")));
        at.GetWidget<Slider>("slider").Value = left / 100;
        at.GetWidget<Label>("slider/Label").SetText(Percent(left));
        at.GetWidget<Label>("deRate").SetText($"{Tints.Worse}-{Percent(boss.GetFloat("de_rate"))}[-]");
        at.GetWidget<Label>("monsterName").SetTextKey(row?.GetString("name_key") ?? "");
        at.GetWidget<Sprite>("vb").SetSpriteName(row?.GetString("icon") ?? "");

        // The decimal mark follows the player's culture, so 12.5 may show as "12,5%".
        static string Percent(float value) => value.ToString(CultureInfo.CurrentCulture) + "%";
    }

    /// <summary>
    /// Only a "percentage" of exactly 1 is written as a percentage. Otherwise, or without a table
    /// row, the number keeps at most two decimals: 12.346 becomes "+12.35". Negative values bring
    /// their own sign and zero gets none. The name is the row's "name_key" or, failing that,
    /// "buff_name_" with the id.
    /// </summary>
    static (string, string) BuffOfHunt(string id, double value)
    {
        var row = BuffTypes.GetSubJsonTree(id);
        var text = row?.GetInt("percentage") == 1 ? XUtil.ToPercent(value) : $"{value:0.##}";
        return (Localization.Get(row?.GetString("name_key", "buff_name_" + id) ?? "buff_name_" + id),
            (value > 0 ? "+" : "") + text);
    }

    void UpdateResList(List<JsonTree> dataList, ReportKind kind, XList resList) => resList.Fill(dataList, (element, record) =>
    {
        var level = record.GetInt("resourceLv");
        // The first match wins: villages come before the kind of report, gathering before the
        // names, and the sender before the receiver when both are given. Names are escaped, so
        // that brackets in them aren't read as markup. A record that fits no case gets an empty
        // title.
        var name = (record.GetString("from_name"), record.GetString("to_name")) switch
        {
            _ when record.GetInt("villages") == 1 => Localization.Get("report_villages"),
            _ when kind == ReportKind.Gathering =>
                Localization.Get("res_point_" + record.GetInt("resourceId")) + (level > 0 ? " " + BuildingStars.Level(level) : ""),
            ({ Length: > 0 } from, _) => Localization.Get("mail_function_170", Markup.Escape(from)),
            (_, { Length: > 0 } to) => Localization.Get("mail_function_64", Markup.Escape(to)),
            _ => "",
        };
        element.GetWidget<Label>("ResMineName").SetText(name);
        element.GetWidget<Label>("Time").SetText(MailText.Date(record));
        ShowPlace(element.GetWidget<Label>("ResMinePos"), record.GetSubJsonTree("pos") ?? new());
        XListEx.UpdateReward(element.GetWidget<XList>("ItemList"), record.GetSubJsonTree("item_list"));
    });

    /// <summary>
    /// Both trees map a soldier id to a count. Each fills its own box, and the sum of its counts
    /// stands beside the heading.
    /// </summary>
    static void UpdateWoundedSoldierInfo(JsonTree data, GameObject woundedSoldierInfo, JsonTree info)
    {
        woundedSoldierInfo.GetWidget<Label>("content").SetTextKey(info.GetString("content"));
        ShowSoldiers("lastBox", data.GetTree("out_soul"));
        ShowSoldiers("nowBox", data.GetTree("in_soul"));
        woundedSoldierInfo.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();

        void ShowSoldiers(string name, JsonTree soldiers)
        {
            var section = woundedSoldierInfo.GetElement(name);
            section.GetWidget<XList>("List").Fill(soldiers.GetKeys(), (row, id) =>
            {
                // Soldiers missing from the table still get a row with their count; only the
                // sprite names then lack their ending.
                var soldier = ConfigManager.GetConfig("soldier", id);
                row.GetWidget<Sprite>("Icon").SetSpriteName("Rect" + soldier?.GetString("head"));
                row.GetWidget<Sprite>("Lv").SetSpriteName("dj_" + soldier?.GetString("grade"));
                row.GetWidget<Label>("name").SetText(SoldierName(id));
                row.GetWidget<Label>("num").SetText(XUtil.ToFormatString(soldiers.GetInt64(id), 1));
            });
            // Goes after the fill, as it hides a list without rows and lays out the box before the
            // panel's own grid is refreshed.
            Finish(section, soldiers.Count, XUtil.ToFormatString(soldiers.GetKeys().Sum(id => soldiers.GetInt64(id)), 1));
        }
    }

    /// <summary>
    /// Shows the church's water and the box of total losses, then refreshes the grid once both are
    /// filled.
    /// </summary>
    static void UpdateAllDeathInfo(JsonTree data, GameObject allDeathInfo)
    {
        ShowWater(allDeathInfo, "churchInfoBg", "churchInfoDes", data.GetInt("church_water"));
        LossBox.Show(allDeathInfo.GetElement("InfoBG"), data.GetSubJsonTree("total"), true, true);
        allDeathInfo.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }
}
