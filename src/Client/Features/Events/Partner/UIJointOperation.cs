/*
 * Shows one of two periods in which another game is recommended: the ways to it, the player's
 * account there and the rewards for levels. Show fetches the view and passes it on with the
 * period's id, and OnShow keeps both. Act and User cut the part for that id out of m_data, which
 * the drawing methods read. A followed link, a collected reward and a new day each bring a newer
 * view, which replaces m_data before anything is drawn again.
 */
namespace Crownmere;

/// <summary>Recommends another game: how to get it, and what its players are rewarded with here.</summary>
public sealed class UIJointOperation : XUI
{
    /// <summary>
    /// Sent to the server as chick_type, so the numbers must stay what the server expects.
    /// </summary>
    const int Open = 1, Copy = 2, Link = 3;

    /// <summary>The other game is found by its page only.</summary>
    const string Scheme = "", Package = "";

    /// <summary>
    /// The controllers and the content object are assigned in OnStart and must not be used before
    /// it.
    /// </summary>
    PropController m_propCtrl = null!;
    ActivityController m_activityCtrl = null!;
    GameObject m_content = null!;
    /// <summary>
    /// The view as last fetched. It is this screen's own reference, so a change to the player's
    /// data shows here only once m_data is replaced.
    /// </summary>
    JsonTree m_data = JsonTree.Empty;
    string m_active_id = "";

    public UIJointOperation() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Any id but the first counts as period 2. The number goes to the server and also completes
    /// the names of a rule and a picture.
    /// </summary>
    int Period => m_active_id == "JOINT_OPS1" ? 1 : 2;

    string Url => m_data.GetString("url");

    JsonTree Act => ActivityController.JointOperationActData(m_data, m_active_id);

    JsonTree User => ActivityController.JointOperationUserData(m_data, m_active_id);

    /// <param name="id">"JOINT_OPS1" or "JOINT_OPS2".</param>
    public static void Show(string id) => Calendar.GetJointOperationView(view =>
        UIMgr.instance.ShowUI("JointOperationUI", JsonTree.Create("data", view, "active_id", id)));

    /// <summary>Puts a value into a text, in a colour of its own.</summary>
    public static string FormatStr(string str1, string str2) => NumberForms.Fill(str1, $"{Tints.Better}{str2}[-]");

    public override void OnStart()
    {
        (m_propCtrl, m_activityCtrl, m_content) = (Player, Calendar, xSubObject("content"));
        xButton("gotoBtn").SetListener(_ => Follow(Open, OpenApp));
        xSubObject("url").SetListener(_ => Follow(Link, () => WebPages.Open(Url)));
        // Downloading and copying are reported to the server with the same number; only what
        // happens on the device differs.
        xButton("downloadBtn").SetListener(_ => Follow(Copy, () => WebPages.Open(Url)));
        xButton("copyBtn").SetListener(_ => Follow(Copy, () =>
        {
            Keys.WriteClipboard(Url);
            UIMgr.instance.ShowMessage("Invitation_tips34");
        }));
        // He grows in the other game from day to day.
        RenewOn(Renew, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        (m_data, m_active_id) = (e.ps.GetTree("data"), e.ps.GetString("active_id"));
        UpdateUI();
    }

    /// <summary>
    /// True once the view holds data of this player for the period. The mail address shown in
    /// UpdateAccount comes from mailBindInfo and plays no part in it.
    /// </summary>
    public bool IsMailBind() => ActivityController.CheckJointOperationActIsMailBind(m_data, m_active_id);

    /// <summary>Whether the link still brings its gift.</summary>
    public bool CanClickReward() => Act.GetInt("click") == 0;

    public void OpenApp() => AppLauncher.OpenApp(Scheme, Package, Url);

    /// <summary>The player may only leave when the server knows that he follows the link. From then on he plays the other game.</summary>
    void Follow(int how, Action leave) => m_activityCtrl.GetJointOperationLink(Period, how, WhileOpen(_ =>
    {
        // GetJointOperationLink notes the click in the player's data and hands on the bare reply,
        // not a view. Renew therefore fetches the view, so that m_data learns of the click and the
        // gift bubbles can go.
        leave();
        Renew();
    }));

    void Renew() => m_activityCtrl.GetJointOperationView(WhileOpen(view =>
    {
        m_data = view;
        UpdateUI();
    }));

    void UpdateUI()
    {
        UpdateTop();
        UpdateAccount();
        xSubObject("content2").SetActive(!IsMailBind());
        xLabel("url/lbl").SetText($"[u]{Url}[/u]");
        ShowGift("downloadBtn/qipao");
        UpdateRewards();
        // The layout waits for the next frame, after the parts above have been switched on or off
        // and filled.
        NextFrame(_ => LayOut());
    }

    void UpdateTop()
    {
        xLabel("tipInfo/Label").SetText(Localization.Get("wold_joint_desc", ConfigManager.rules.GetInt($"ops_value_{Period}")));
        xWidget<Sprite>("BG").SetSpriteName($"img_lianheyunyingguanggao{Period}");
        var (clock, left) = (xWidget<XCountdown>("CountDown"), Act.GetInt("e_t") - Now);
        // UpdateUI runs again with each renewal, so a countdown from before is stopped first.
        // Otherwise it could run on over the text that says the event has ended.
        clock.StopCountDown();
        if (left > 0)
        {
            clock.before_string = Localization.Get("leftTimeEvent") + " ";
            clock.StartCountdown(left, CloseAsOver);
        }
        else
            xLabel("CountDown").SetTextKey("activity_alreadyEnd");
    }

    void UpdateAccount()
    {
        var isLinked = IsMailBind();
        xSubObject("content1_1").SetActive(!isLinked);
        xSubObject("content1_2").SetActive(isLinked);
        // The address is shown only when mail_bind is 1; otherwise a fixed text takes its place.
        var mail = m_propCtrl.GetInt("mailBindInfo.mail_bind") == 1 ? m_propCtrl.GetString("mailBindInfo.mail")
            : Localization.Get("Maincity_495");
        Write("content1_1/1/lbl", "wold_joint_rule2", Localization.Get("wold_joint_rule6"));
        // The address is escaped because FormatStr puts it between colour tags, and brackets
        // within it could be read as markup.
        Write("content1_1/2/lbl", "wold_joint_rule8", Markup.Escape(mail));
        Write("content1_2/1/lbl", "wold_joint_rule2", Localization.Get("wold_joint_rule7"));
        Write("content1_2/2/lbl", "wold_joint_rule3", User.GetString("user.b_lv"));
        Write("content1_2/3/lbl", "wold_joint_rule4", User.GetString("user.vip"));
        ShowGift("gotoBtn/qipao");
    }

    void Write(string label, string text, string value) => xLabel(label).SetText(FormatStr(Localization.Get(text), value));

    /// <summary>The bubble beside a button that still brings something.</summary>
    void ShowGift(string bubble)
    {
        xSubObject(bubble).SetActive(CanClickReward());
        // Without a configured gift the icon and number stay untouched, and key 0 is never asked
        // of an empty list. Of a gift with several items only the first is shown.
        if (ConfigManager.rules.GetSubJsonTree("ops_click_reward") is not { Count: > 0 } gift)
            return;
        var item = gift.GetKeys()[0];
        xWidget<Sprite>(bubble + "/icon").SetSpriteName(ZemItemController.GetItemIcon(item));
        xLabel(bubble + "/dNum").SetText(gift.GetString(item));
    }

    void UpdateRewards()
    {
        xLabel("title3/Label").SetTextKey(IsMailBind() ? "wold_joint_rule9" : "wold_joint_rule20");
        var table = ActivityController.Ops_reward_cfg(m_active_id);
        // Types keep the order of the table, and within a type the rows go by level as a number:
        // 5, 10, 20, where keys sorted as text would give 10, 20, 5.
        var rows = from type in table.GetKeys()
                   from row in table.GetTree(type).Rows.OrderBy(static row => row.Row.GetInt("lv"))
                   select (Type: type, row.Id, row.Row);
        xWidget<XList>("list").Fill(rows, (cell, reward) => ShowReward(cell, reward.Type, reward.Id, reward.Row));
    }

    void ShowReward(GameObject cell, string type, string id, JsonTree reward)
    {
        // A type other than "1" or "2" gets the bare level as its title, and its reward never
        // becomes ready.
        var title = type switch { "1" => Localization.Get("wold_joint_rule3"), "2" => Localization.Get("wold_joint_rule4"), _ => "{0}" };
        cell.GetWidget<Label>("labTitle").SetText(NumberForms.Fill(title, reward.GetInt("lv")));
        XListEx.UpdateReward(cell.GetWidget<XList>("listRewards"), reward.GetSubJsonTree("reward"));
        var isTaken = ActivityController.IsJointRewardTaken(m_data, m_active_id, type, id);
        // For type "1" and a level of 10, a player with b_lv 12 is ready unless the reward is
        // taken; with b_lv 9, or with no account in the other game, he isn't.
        var isReady = ActivityController.IsJointRewardReady(m_data, m_active_id, type, id, reward);
        cell.GetElement("aReceive").SetActive(isTaken);
        var button = cell.GetWidget<Button>("reveiceBtn"); // sic
        // A taken reward hides the button, while one not yet reached leaves it visible but
        // disabled.
        button.gameObject.SetActive(!isTaken);
        button.IsEnabled = isReady;
        button.SetTextKey(isReady ? "word_receive" : "task_fn_2");
        // The callback receives the view contained in the reply, so collecting needs no second
        // fetch. The listener is set with each fill, as a cell may then stand for another reward.
        button.SetListener(_ => m_activityCtrl.GetJointOperationReward(Period, type, id, WhileOpen(view =>
        {
            m_data = view;
            UpdateRewards();
        })));
    }

    /// <summary>What doesn't show leaves no gap.</summary>
    void LayOut()
    {
        // Hidden parts are skipped. The visible ones are laid out before the grid that holds them,
        // because that grid places them by the sizes they get here.
        foreach (var part in (ReadOnlySpan<string>)["content1_1", "content1_2", "content2", "content3"])
            if (xSubObject(part).ActiveSelf)
                xWidget<UIGridEx>(part).ResetPositionAndAdjustParentSize();
        m_content.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }
}
