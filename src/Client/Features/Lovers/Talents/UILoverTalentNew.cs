/*
 * Shows a lover's talents with their progress and lets the player study, by hand or in an
 * automatic run. Requests go through LoverTalentController, and replies come back to Refresh,
 * which redraws the window from the lover's record and the bag. A result that waits for a decision
 * is read through Pending, one that has already taken effect through Applied. An automatic run
 * goes from BeginAuto to AutoStudy to OnAuto, which after a pause calls AutoStudy again, until
 * EndAuto clears open_auto and the results.
 */
namespace Crownmere;

/// <summary>A lover's talents. The player studies with her once, many times, or on and on, and keeps what has become better.</summary>
public sealed class UILoverTalentNew : XUI
{
    const float AutoEvery = 2, BlinkSeconds = 0.5f;

    static readonly int[] s_studies = [1, 10, 50, 100];

    /// <summary>
    /// An empty sel_item means that no way to pay is chosen yet; UpdateItem then picks one.
    /// </summary>
    string m_lover_id = "", sel_item = "";
    /// <summary>
    /// The number of studies itself, used for costs and labels. The request carries its place in
    /// s_studies instead.
    /// </summary>
    int m_studies = s_studies[0];

    /// <summary>One study follows the other.</summary>
    bool open_auto;

    /// <summary>
    /// Holds a tree with new_num and power for each talent, whereas Applied holds a bare number for
    /// each. Readers of the two need different paths.
    /// </summary>
    JsonTree? Pending => LoverTalentController.GetHeroTalentAddData(m_lover_id);

    JsonTree? Applied => Lovers.GetGirlInfo(m_lover_id)?.GetSubJsonTree("last_add_values");

    public static void Show(string loverId) => UIMgr.instance.ShowUI("LoverTalentNewUI", JsonTree.Create("loverId", loverId));

    public override void OnStart()
    {
        xButton("btn_help").SetListener(static _ => UIRule.Show(0, LoverTalents.HeroTalentRule(), "word_ruleDescription"));
        xButton("btn_multiple_change").SetListener(_ => StudyLoverTalent());
        xButton("btn_change_again").SetListener(_ => StudyLoverTalent());
        xButton("btn_auto_change").SetListener(_ => BeginAuto());
        xButton("btn_stop").SetListener(_ =>
        {
            // Cleared before the request goes out, so that a round already waiting in CallLater
            // finds the run ended and sends nothing.
            open_auto = false;
            LoverTalentController.StopAutoStudy(m_lover_id, _ => Refresh());
        });
        xButton("btn_replace").SetListener(_ => LoverTalentController.ReplaceLoverTalent(m_lover_id, change =>
        {
            Refresh();
            ShowEffect(change);
        }));
        xWidget<XDropList>("ChangePopupList").SetInfo(s_studies, static choice => ((GameObject)choice["cell"]!).GetWidget<Label>("name")
            .SetText(Localization.Get("loverTaNew9", choice["data"]!)), choice =>
            {
                m_studies = choice.GetInt("data");
                xLabel("ChangePopupList/value").SetText(Localization.Get("loverTaNew9", m_studies));
                // The list can report a choice before OnShow has named a lover, and without a
                // lover there are no costs to show.
                if (m_lover_id != "")
                    UpdateItem();
            });
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        (m_lover_id, open_auto, sel_item) = (e.ps.GetString("loverId"), false, "");
        xWidget<Sprite>("face").SetSpriteName("bust_" + Lovers.FigureOf(m_lover_id));
        xWidget<Toggle>("checkBox").Value = LoverTalentController.IsRedOn(m_lover_id);
        Refresh();
    }

    public override void OnClose(XEvent e)
    {
        if (GlobalManager.m_isQuiting || GlobalManager.main_actor is null)
            return;
        if (open_auto)
            EndAuto();
        // The switch is stored before the details window is told to check its dot, since IsRedOn
        // reads the stored value.
        LoverTalentController.NeedTalentRed(m_lover_id, xWidget<Toggle>("checkBox").Value);
        UIMgr.instance.OnEvent("LoverDetailsUI", "CheckRed");
    }

    /// <summary>A talent grows in equal stages. Gives where the present one begins and ends.</summary>
    public static (float From, float To) CurBuffStage(float cur_buff, float buff_max)
    {
        // With a buff_max of 1 and four stages a step is 0.25, so 0.3 gives (0.25, 0.5). A value
        // on a border belongs to the stage it opens: 0.5 gives (0.5, 0.75).
        var stages = ConfigManager.rules.GetInt("girl_gift_stage");
        // Without stages the whole range counts as one, and the division below is not reached with
        // zero.
        if (stages < 1)
            return (0, buff_max);
        var step = buff_max / stages;
        for (var stage = 1; stage <= stages; stage++)
            if (step * (stage - 1) <= cur_buff && cur_buff < step * stage)
                return (step * (stage - 1), step * stage);
        // A full talent ends here with both bounds at the maximum, so callers must not divide by
        // their difference unchecked.
        return (step * stages, buff_max);
    }

    protected override void Refresh()
    {
        UpdateUpInfo();
        UpdateTalentList();
        UpdateItem();
        UpdateBtn();
    }

    /// <summary>
    /// Adds a plus to gains, while a loss must bring its own minus in the text.
    /// </summary>
    static string Colored(double value, string text) =>
        $"{(value > 0 ? Tints.Better : value < 0 ? Tints.Worse : Tints.Plain)}{(value > 0 ? "+" : "")}{text}[-]";

    static void Blink(Widget widget, bool isOn)
    {
        if (isOn)
        {
            widget.Alpha = 1;
            var blink = TweenAlpha.Begin(widget.gameObject, BlinkSeconds, 0);
            (blink.Delay, blink.Style) = (BlinkSeconds, TweenStyle.PingPong);
        }
        else if (widget.GetComponent<TweenAlpha>() is { } blink)
        {
            // The tween may stop at any point of the fade, so the widget is made fully visible
            // again.
            blink.Enabled = false;
            widget.Alpha = 1;
        }
    }

    void UpdateUpInfo()
    {
        xLabel("lab_sword").SetText($"{Tints.Strong}{XUtil.ToFormatString(Lovers.talent_sword(m_lover_id), 1)}[-]");
        var applied = Lovers.GetGirlInfo(m_lover_id)?.GetInt("add_talent_sword") ?? 0;
        // What has been applied goes first. Otherwise the powers of the pending changes are
        // summed: 80, 38 and -4 give 114.
        var gain = applied != 0 ? applied : Pending?.Values.OfType<JsonTree>().Sum(static change => change.GetInt("power")) ?? 0;
        var label = xLabel("lab_add_sword");
        label.SetText(gain == 0 ? "" : Colored(gain, $"{gain}"));
        Blink(label, applied != 0);
        xSubObject("UpInfo").LayRow(Pivot.Left);
    }

    void UpdateTalentList()
    {
        var values = LoverTalentController.GetHeroTalentData(m_lover_id) ?? JsonTree.Empty;
        xWidget<XList>("list").Fill(LoverTalentController.TalentsOf(m_lover_id), (row, talent) =>
        {
            var (id, most) = talent;
            var (value, cfg) = (values.GetFloat(id), ConfigManager.GetConfig("girl_gift", id));
            var (from, to) = CurBuffStage(value, most);
            // ShowEffect later finds the row by this name.
            row.Name = id;
            row.GetWidget<Sprite>("icon").SetSpriteName(cfg?.GetString("icon") ?? "");
            row.GetWidget<Label>("lab_name").SetText(TalentCell.EffectName(cfg));
            row.GetWidget<Label>("lab_v_des").SetText($"{TalentCell.Share(cfg, value)}/{TalentCell.Share(cfg, to)}");
            // The bar covers the present stage and not the whole talent: 0.3 between 0.25 and 0.5
            // fills a fifth of it. If both bounds are equal the bar is full at the maximum and
            // empty otherwise.
            row.GetWidget<Slider>("progress").Value = to != from ? (value - from) / (to - from) : to == most ? 1 : 0;
            ShowChange(row, cfg, Pending is { } pending ? pending.GetFloat(id + ".new_num") : Applied?.GetFloat(id), Pending is null);
        });
    }

    /// <summary>What a study changes, or has changed: that blinks.</summary>
    void ShowChange(GameObject row, JsonTree? cfg, float? change, bool isDone)
    {
        var (label, arrow) = (row.GetWidget<Label>("lab_v"), row.GetWidget<Sprite>("arrow"));
        label.SetText(change is { } by ? Colored(by, TalentCell.Share(cfg, by)) : "");
        arrow.gameObject.SetActive(change is not (null or 0));
        arrow.SetSpriteName(change > 0 ? "image_bingzhongshengjijiantou" : "image_hongsejiantou");
        Blink(label, change is not null && isDone);
        Blink(arrow, change is not null && isDone);
    }

    void UpdateBtn()
    {
        // During an automatic run a result may lie in the record, yet the buttons for deciding
        // stay hidden and btn_stop takes their place.
        var isPending = Pending is { Count: > 0 };
        foreach (var (button, isShown) in (ReadOnlySpan<(string, bool)>)
            [
                ("btn_multiple_change", !isPending && !open_auto),
                ("btn_auto_change", !isPending && !open_auto && ConfigManager.rules.GetInt("loverTalentAutoOpen") == 1),
                ("btn_replace", isPending && !open_auto), ("btn_change_again", isPending && !open_auto),
                ("studies", !isPending || open_auto), ("btn_stop", open_auto),
            ])
            xSubObject(button).SetActive(isShown);
        foreach (var study in (ReadOnlySpan<string>)["btn_multiple_change", "btn_auto_change"])
            xSubObject(study).SetPossible(!LoverTalentController.HasLearnedAll(m_lover_id));
        xSubObject("btnInfo").LayRow(gap: 14);
    }

    /// <summary>Both ways to pay. The first that suffices is chosen until the player says otherwise.</summary>
    void UpdateItem()
    {
        var costs = LoverTalentController.StudyItems(m_lover_id).ToList();
        // Find gives an empty tuple when nothing suffices, so its Item is null and the first cost
        // is taken instead, or "" if there are no costs. Once set, the choice stays even if the
        // stock no longer covers the chosen number of studies.
        if (sel_item == "")
            sel_item = costs.Find(cost => Bag.GetItemCount(cost.Item) >= cost.Count * m_studies).Item ?? costs.FirstOrDefault().Item ?? "";
        foreach (var (place, column) in (ReadOnlySpan<(string, string)>)[("item_1", "girl_debris"), ("item_2", "girl_use")])
        {
            // A column without a cost for this lover leaves item null, and its place is hidden.
            var (_, item, count) = costs.Find(cost => cost.Column == column);
            xSubObject(place).SetActive(item is not null);
            if (item is null)
                continue;
            // The need grows with the chosen number: 2 for one study makes 100 for fifty.
            var (owned, need) = (Bag.GetItemCount(item), count * m_studies);
            xWidget<XZemViewBox>(place + "/vb").SetItem(item, owned);
            xLabel(place + "/name").SetText(ZemItemController.GetItemName(item));
            xLabel(place + "/Label").SetText(XUtil.OutOf(owned, need, Tints.Worse, Tints.Plain));
            foreach (var mark in (ReadOnlySpan<string>)["light", "dui"])
                xSubObject($"{place}/{mark}").SetActive(item == sel_item);
            xSubObject(place + "/btn").SetListener(_ =>
            {
                sel_item = item;
                UpdateItem();
            });
        }
        xLabel("btn_multiple_change/label_des").SetText(Localization.Get("loverTaNew9", m_studies));
    }

    /// <summary>Many studies are kept as they come, so the player is asked first.</summary>
    void StudyLoverTalent()
    {
        // The request takes the place in s_studies counted from one, so 1, 10, 50 and 100 are sent
        // as 1, 2, 3 and 4. Reordering that array would change what is asked for.
        var num = Array.IndexOf(s_studies, m_studies) + 1;
        // Whoever can't study is told so at once.
        if (num == 1 || LoverTalentController.HasLearnedAll(m_lover_id))
            Study();
        else
            UIMgr.instance.AskDaily(Lord.uidk + "LOVER__GIFT_STONE", "loverTaNew11", Study);

        void Study() => LoverTalentController.StudyLoverTalent(m_lover_id, 1, sel_item, num, WhileOpen(_ => Refresh()));
    }

    void BeginAuto()
    {
        // The flag is true while she may study, in spite of its name, so the refusal belongs to
        // false.
        if (!LoverTalentController.GetLoverTalentForbidState(m_lover_id))
        {
            UIMgr.instance.ShowMessage("msg_code_109");
            return;
        }
        open_auto = true;
        AutoStudy();
    }

    void AutoStudy()
    {
        // Looked up anew in each round because the stock shrinks. A round is a single study, so
        // the cost is not multiplied by m_studies.
        var cost = LoverTalentController.StudyItems(m_lover_id).FirstOrDefault(cost => cost.Item == sel_item);
        if (!open_auto)
            UpdateBtn();
        else if (cost.Item is null || Bag.GetItemCount(sel_item) < cost.Count)
        {
            EndAuto();
            UIMgr.instance.ShowMessage("no_enough_item");
        }
        else
            LoverTalentController.StudyLoverTalent(m_lover_id, 2, sel_item, 1, WhileOpen(OnAuto), EndAuto);
    }

    void OnAuto(JsonTree reply)
    {
        Refresh();
        if (reply.GetInt("is_stop") < 1 && LoverTalentController.GetLoverTalentForbidState(m_lover_id))
            CallLater(AutoEvery, () =>
            {
                // The player may have pressed stop or closed the window during the pause.
                if (open_auto)
                    AutoStudy();
            });
        else
            EndAuto();
    }

    /// <summary>What was better is kept already, so nothing waits for a decision.</summary>
    void EndAuto()
    {
        // Must come before Refresh, since UpdateBtn reads it. Passing null below also drops
        // last_add_values, which ends the blinking. OnClose comes through here too, hence the
        // check that the window is still active before drawing.
        open_auto = false;
        LoverTalentController.SetHeroTalentAddData(m_lover_id, null);
        if (gameObject.Active)
            Refresh();
    }

    /// <summary>Celebrates each talent that has reached its next stage, or its end.</summary>
    void ShowEffect(JsonTree? change)
    {
        var values = LoverTalentController.GetHeroTalentData(m_lover_id) ?? JsonTree.Empty;
        foreach (var (talent, most) in LoverTalentController.TalentsOf(m_lover_id))
        {
            var now = values.GetFloat(talent);
            // The record holds the new value by now, so the old one is found by taking the change
            // off again.
            var before = now - (change?.GetFloat(talent + ".new_num") ?? 0);
            // With a maximum of 1 and four stages, going from 0.48 to 0.52 moves the stage's end
            // from 0.5 to 0.75 and plays the burst. From 0.98 to 1 the end stays at 1, so reaching
            // the maximum needs the second test.
            if (CurBuffStage(now, most).To == CurBuffStage(before, most).To && (now < most || before >= most))
                continue;
            var burst = xWidget<XList>("list").gameObject.Find(talent)?.GetElement("up_ani");
            burst?.SetActive(true);
            burst?.GetComponent<SpriteAnimation>()?.ResetToBeginning();
            CallLater(BlinkSeconds, () => burst?.SetActive(false));
        }
    }
}
