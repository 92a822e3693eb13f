/*
 * Lists the members that pass four tests at once and kicks the ticked ones. OnShow takes the
 * member list from the event and sets up two drop lists, whose callbacks store the limits that
 * UpdateList filters by. Ticks are kept only in the row toggles, and each row's name carries the
 * uid that Fire sends. After a kick the member list in the reply replaces _memberData and the rows
 * are built again.
 */
namespace Crownmere;

/// <summary>Finds members who have long been away and never grew, and dismisses those whom the player ticks.</summary>
public sealed class UIStrongestUnionMemberFire : XUI
{
    List<JsonTree> _memberData = [];
    /// <summary>
    /// Hours away and castle level, written only by the drop list callbacks. A new choice changes
    /// no rows by itself; it counts from the next UpdateList.
    /// </summary>
    int selectTime, selectLv;

    public UIStrongestUnionMemberFire() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    IEnumerable<GameObject> Rows => xWidget<XList>("members").Select(static row => row.gameObject);

    Toggle All => xWidget<Toggle>("allSelect");

    public static void Show(List<JsonTree> data) =>
        UIMgr.instance.ShowUI("StrongestUnionMemberFireUI", JsonTree.Create("list", data));

    public override void OnStart()
    {
        All.gameObject.SetListener(_ =>
        {
            foreach (var row in Rows)
                row.GetWidget<Toggle>("selected").Value = All.Value;
            ShowButton();
        });
        xButton("findBtn").SetListener(_ =>
        {
            // Must come before UpdateList, which copies All.Value into each row: a search shows
            // everybody found already ticked, while OnShow starts with nobody ticked.
            All.Value = true;
            UpdateList();
            UIMgr.instance.ShowMessage("msg_search_done");
        });
        xButton("fireBtn").SetListener(_ => UIMgr.instance.ShowOKCancelCloseMessageBox("confime_exit_clan", Fire)); // sic
    }

    public override void OnShow(XEvent e)
    {
        _memberData = e.ps.GetSubJsonTreeList("list");
        All.Value = false;
        Offer("offTimeSp", "expel_time", Away, hours => selectTime = hours);
        Offer("castleSp", "expel_castle", static level => BuildingStars.Level(level), level => selectLv = level);
        UpdateList();
    }

    static string Away(int hours) => Localization.Get("Maincity_8", hours);

    /// <summary>Fills a list of choices, of which one is the usual.</summary>
    void Offer(string list, string rule, Func<int, string> write, Action<int> choose)
    {
        var choices = ConfigManager.rules.GetIntList(rule);
        var drop = xWidget<XDropList>(list);
        // IndexOf gives -1 when the default is not among the choices, and Max turns that into the
        // first one: choices 24 and 72 with default 48 select 24.
        drop.defaultIndex = Math.Max(choices.IndexOf(ConfigManager.rules.GetInt(rule + "_default")), 0);
        drop.SetInfo(choices, choice =>
            (choice["cell"] as GameObject).GetWidget<Label>("name").SetText(write(choice.GetInt("data"))), choice =>
        {
            choose(choice.GetInt("data"));
            drop.gameObject.GetWidget<Label>("value").SetText(write(choice.GetInt("data")));
        });
    }

    void UpdateList()
    {
        // Whoever has gone already can't be sent away, though his post is kept.
        var found = _memberData.FindAll(member => member.GetInt("remain_position") == 0 && member.GetInt("b1_lv") <= selectLv
            && (Now - member.GetInt("last_login_time")) / Span.Hour >= selectTime
            && member.GetInt("status") < Alliance.status);
        xWidget<XList>("members").Fill(found, (row, member) =>
        {
            row.Name = member.GetString("uid");
            row.GetWidget<Toggle>("selected").Value = All.Value;
            row.GetWidget<Toggle>("selected").gameObject.SetListener(_ =>
            {
                // Unticking one row clears the common toggle, and ticking the last open one sets
                // it.
                All.Value = Rows.All(static one => one.GetWidget<Toggle>("selected").Value);
                ShowButton();
            });
            row.GetWidget<XLordHeadIcon>("head").SetHead2(member.GetString("head"), row.Name, member.GetInt("p_head"),
                member.GetString("headBox"), member.GetString("lordShow"));
            row.GetWidget<Label>("name").SetText(Markup.Escape(member.GetString("name")));
            row.GetWidget<Label>("sword").SetText(XUtil.ToFormatString(member.GetInt64("sword"), 1));
            row.GetWidget<Label>("lv").SetText(BuildingStars.Goal(Localization.Get("build_name_B1"), member.GetInt("b1_lv")));
            row.GetWidget<Label>("offTime").SetText(ZemUnionController.GetTimeStr(member.GetInt("last_login_time")));
        });
        xWidget<ScrollView>("members").Begin();
        ShowButton();
    }

    /// <summary>
    /// Has to run after each change of ticks or rows. With no rows Any is false, so the button is
    /// off.
    /// </summary>
    void ShowButton() => xButton("fireBtn").IsEnabled = Rows.Any(static row => row.GetWidget<Toggle>("selected").Value);

    void Fire() => Alliance.DoKick(string.Join(',',
        Rows.Where(static row => row.GetWidget<Toggle>("selected").Value).Select(static row => row.Name)),
        WhileOpen(left =>
        {
            _memberData = left.GetSubJsonTreeList("member");
            UpdateList();
        }), 0);
}
