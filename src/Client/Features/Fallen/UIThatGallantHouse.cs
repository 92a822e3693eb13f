/*
 * Shows the fallen of one war and has them brought back, with what differs between wars kept in
 * the s_wars table. Show picks the entry, asks the server through it and opens the panel with the
 * answer, which OnShow keeps as m_data. IsDone, Fallen and CanRevive are worked out from m_data
 * and m_type whenever they are read. After a revival OnRevived changes m_data in place and
 * redraws, without asking for the view again.
 */
namespace Crownmere;

/// <summary>The goddess of war: whom the player has lost in a war, and how many of them she brings back, once.</summary>
public sealed partial class UIThatGallantHouse : XUI
{
    /// <summary>
    /// Done is written into wake_up after a revival; IsDone accepts any value but 0 there, except
    /// in the ancient realm.
    /// </summary>
    const int OwnText = -1, Done = 1;

    /// <summary>The wars after which she can be asked.</summary>
    public enum ActivityType { none, type_cross_war, type_ancient, type_union_battle, type_empire_view }

    /// <param name="View">Asks for the fallen.</param>
    /// <param name="WakeUp">Brings them back.</param>
    /// <param name="Rules">
    /// The names of the rules: which part comes back, which part the emergency room can save, and the least that counts.
    /// </param>
    /// <param name="Desc">The text that says what she does.</param>
    /// <param name="IsHere">Whether she can help now, when she hasn't yet.</param>
    sealed record War(Action<UIEventCallback> View, Action<UIEventCallback> WakeUp, (string Part, string Emergency, string Least) Rules,
        string Desc,
        Func<JsonTree, bool> IsHere);

    /// <summary>
    /// The first two wars name an emergency rule and a least number. The other two leave both
    /// empty, and UpdateUI and Explain choose their texts by that, so a new entry must fill them or
    /// leave them empty on purpose.
    /// </summary>
    static readonly Dictionary<ActivityType, War> s_wars = new()
    {
        [ActivityType.type_cross_war] = new(CrossWarController.GetWarGoddessView, CrossWarController.WakeUpSoldier,
            ("cross_recovery", "cross_war_emergency", "recovery_minimum1"), "shelterDesc1", static _ =>
                CrossWarController.GetEndTime() <= Now && Now < CrossWarController.GetRecoveryEnd()),
        [ActivityType.type_ancient] = new(WorldController.GetAncientWarGoddessView, WorldController.AncientWakeUpSoldier,
            ("ancient_recovery", "ancient_emergency", "recovery_minimum2"), "BFRuleDesc", static view => view.GetInt("wake_up_time") != 0),
        [ActivityType.type_union_battle] = new(ZemUnionController.GetUnionBattleWarGoddessView, ZemUnionController.UnionBattleWakeUpSoldier,
            ("union_battle_recovery", "", ""), "war_goddess_desc",
            static _ => Player.GetInt("UnionBattle.times.weekNumber") == BattleRules.RestDay),
        [ActivityType.type_empire_view] = new(ZemActivityController.EmpireWarGoddessView, ZemActivityController.EmpireWakeUpSoldier,
            ("empire_recovery", "", ""), "war_emperorGloryRemaindesc", static _ =>
                Player.GetInt("empireView.pk_end_time") is >= 1 and var end
                && end + ConfigManager.rules.GetInt("empire_recovery_time") >= Now),
    };

    ActivityType m_type;
    JsonTree m_data = new();

    public UIThatGallantHouse() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// The lookup throws for a type without an entry, such as none. Show lets only types from the
    /// table through, so the panel should be opened by it.
    /// </summary>
    War Rules => s_wars[m_type];

    JsonTree Fallen => m_data.GetTree("dead_soldier");

    /// <summary>The ancient realm's goddess tells by a time which of her visits was used.</summary>
    bool IsDone => m_type == ActivityType.type_ancient
        ? m_data.GetInt("wake_up") is not 0 and var used && used == m_data.GetInt("wake_up_time") : m_data.GetInt("wake_up") != 0;

    bool CanRevive => !IsDone && Fallen.Count > 0 && Rules.IsHere(m_data);

    /// <summary>Opens when the server has told who has fallen.</summary>
    public static void Show(ActivityType type)
    {
        if (s_wars.TryGetValue(type, out var war))
            war.View(view => UIMgr.instance.ShowUI("ThatGallantHouseUI", JsonTree.Create("data", view, "type", (int)type)));
    }

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(_ => UIRule.Show(OwnText, Explain(), "word_ruleDescription"));
        xButton("ReviveBtn").SetListener(_ =>
        {
            // Asked again at the click, because IsHere can depend on the clock and may have
            // changed since the button was drawn. The message tests the same three conditions in
            // turn, so "goddess_away" is left for the case that IsHere fails.
            if (CanRevive)
                Rules.WakeUp(OnRevived);
            else
                UIMgr.instance.ShowMessage(IsDone ? "hasResurreced" : Fallen.Count == 0 ? "goddess_nobody" : "goddess_away"); // sic
        });
    }

    public override void OnShow(XEvent e)
    {
        (m_data, m_type) = (e.ps.GetSubJsonTree("data") ?? new(), (ActivityType)e.ps.GetInt("type"));
        UpdateUI();
    }

    public void UpdateUI()
    {
        xLabel("Tips").SetText(Localization.Get(Rules.Rules.Emergency == "" ? "war_goddess_desc"
            : "shelterDesc", Percent(Rules.Rules.Part), Percent(Rules.Rules.Emergency)));
        // In the empire's war the button vanishes outside her time, even after a revival. In the
        // other wars it stays and is only marked as not possible.
        xSubObject("ReviveBtn").SetActive(m_type != ActivityType.type_empire_view || Rules.IsHere(m_data));
        xSubObject("ReviveBtn").SetPossible(CanRevive);
        xLabel("ReviveBtn/Label").SetTextKey(IsDone ? "goddess_done" : "word_Revive");
        // This must come before UpdateDownTime, which hides the part again when the season's start
        // isn't known.
        xSubObject("DownTime").SetActive(m_type == ActivityType.type_ancient);
        if (m_type == ActivityType.type_ancient)
            UpdateDownTime();
        UpdateList();
    }

    void OnRevived(JsonTree reply)
    {
        // The answer may arrive after the panel was closed; then neither data nor widgets are
        // touched.
        if (!IsActive())
            return;
        if (m_type == ActivityType.type_empire_view)
        {
            // This war's reply brings its own numbers of fallen and woken, so the list can show
            // both afterwards. For the other wars the reply isn't read, and the list becomes
            // empty.
            foreach (var part in (ReadOnlySpan<string>)["wake_up", "dead_soldier", "wake_up_soldier"])
                m_data[part] = reply[part];
            UIMgr.instance.ShowMessage(Localization.Get("war_emperorWakeUpdesc", XUtil.ToFormatString(Sum(reply, "dead_soldier"), 1),
                XUtil.ToFormatString(Sum(reply, "wake_up_soldier"), 1)));
        }
        else
        {
            // In the ancient realm a visit counts as used when both times are equal. With a
            // wake_up_time of 500, wake_up becomes 500 and IsDone holds; a later view with 900 and
            // 500 would make her available again. A plain 1 would not match.
            m_data["wake_up"] = m_type == ActivityType.type_ancient ? m_data["wake_up_time"] : Done;
            m_data.Remove("dead_soldier");
            UIMgr.instance.ShowMessage("church_suc_revive");
        }
        UpdateUI();
    }

    /// <summary>The best soldiers come first.</summary>
    void UpdateList()
    {
        var rows = ConfigManager.GetTable("soldier");
        // The kinds come from dead_soldier alone. One with 0 fallen is still listed if some of it
        // have woken, and one with 0 in both is dropped.
        var ids = Fallen.GetKeysArray().Where(id => Count("dead_soldier", id) + Count("wake_up_soldier", id) > 0)
            .OrderByDescending(id => rows.GetInt(id + ".grade")).ThenByDescending(id => rows.GetInt(id + ".type")).ToList();
        xWidget<XList>("list").Fill(ids, (row, id) =>
        {
            row.GetWidget<Sprite>("SoldierIcon").SetSpriteName("Rect" + rows.GetString(id + ".head"));
            row.GetWidget<Label>("SoldierName").SetTextKey(rows.GetString(id + ".name"));
            row.GetWidget<Label>("DiedCount").SetText(XUtil.ToFormatString(Count("dead_soldier", id), 1));
            row.GetWidget<Label>("ReviveCount").SetText(XUtil.ToFormatString(Count("wake_up_soldier", id), 1));
        });
        xSubObject("tittle").SetActive(ids.Count > 0); // sic
        // Most of those who fall in the battle of the alliances lie in the field hospital.
        xLabel("DiedTitle").SetTextKey(m_type == ActivityType.type_union_battle ? "deathValue1" : "deathValue");
        xWidget<EmptyState>("ListTips").Show(ids.Count == 0);
    }

    long Count(string part, string id) => m_data.GetTree(part).GetInt64(id);

    /// <summary>
    /// A part that is missing counts as 0, so the message after a revival can still be built.
    /// </summary>
    static long Sum(JsonTree view, string part) =>
        view.GetSubJsonTree(part) is { } soldiers ? soldiers.GetKeysArray().Sum(id => soldiers.GetInt64(id)) : 0;

    /// <summary>
    /// Halves go to the even number, as MathF.Round does by default: 0.125 gives 12.5 and is shown
    /// as 12%.
    /// </summary>
    static string Percent(string rule) => $"{MathF.Round(ConfigManager.rules.GetFloat(rule) * 100)}%";

    string Explain()
    {
        var (part, emergency, least) = Rules.Rules;
        // The ancient text takes the day as its first value, which moves the percentages back by
        // one place. A visit that begins three full days into the season gives day 4.
        var text = m_type == ActivityType.type_ancient
            ? Localization.Get(Rules.Desc, FirstDay, Percent(part), Percent(emergency))
            : Localization.Get(Rules.Desc, Percent(part), Percent(emergency));
        return least == "" ? text : $"{text}\n\n{Localization.Get("BFRuleDesc2", ConfigManager.rules.GetInt(least))}";
    }
}
