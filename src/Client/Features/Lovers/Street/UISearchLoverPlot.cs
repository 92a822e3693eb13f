/*
 * Plays what follows a walk, in a form that OnShow picks from the person's row, the flag and
 * whether she is married. A talk or a wedding goes through Tell and PlayPlot line by line, driven
 * by taps in ScreenClick, and ends in EndPlot; a wedding has two more pages there. A question goes
 * through ShowQuestion and ends with Answer. Several weddings follow each other on the same
 * screen, each handing the remaining names to the next, so OnShow must set back whatever the one
 * before has changed.
 */
namespace Crownmere;

/// <summary>What happened on a walk: a talk with a lover, her wedding, or somebody's question with two answers.</summary>
public sealed class UISearchLoverPlot : XUI
{
    /// <summary>
    /// Decided once for each showing. Event stands apart: it has buttons instead of lines, and no
    /// entry in s_stories.
    /// </summary>
    public enum PlotType { Event, Unmarried, Married, Wedding }

    const float FadeSeconds = 0.4f;

    /// <summary>How far she makes room for the lord.</summary>
    const float Aside = 130;

    /// <summary>What is said in each kind of story, and the gain that it tells of.</summary>
    static readonly Dictionary<PlotType, (string Talk, string Sound, string Gain, string Amount)> s_stories = new()
    {
        [PlotType.Unmarried] = ("strange_talk", "strange_sound", "visit_10", "train_add"),
        [PlotType.Married] = ("married_talk", "married_sound", "lover_12", "train_add_intimacy"),
        [PlotType.Wedding] = ("marrying_talk", "marrying_sound", "", ""),
    };

    string findId = "";
    PlotType type;
    List<JsonTree> eventList = [], dialogList = [];
    JsonTree flyItemJst = new(), flyResJst = new();
    /// <summary>
    /// dialogIndex is the line that comes next, and lies past the end once the talk is over.
    /// m_weddingPage is 0 during the talk, 1 before the temple, 2 in the room and 3 when the
    /// wedding is done.
    /// </summary>
    int dialogIndex, m_weddingPage;

    LoverStage Stage => xWidget<LoverStage>("stage");

    JsonTree NpcCfg => LoverController.GetRow(findId);

    /// <param name="jst">
    /// Who was met ("Id"), with "Flag" 1 when she is won now; a question has "task_id" and "task_limit", and gains are in "syncItem".
    /// </param>
    public static void Show(JsonTree jst) => UIMgr.instance.ShowUI("SearchLoverPlotUI", jst);

    /// <summary>Shows the weddings of all who have joined the lord, one after the other.</summary>
    public static void Marry(List<string> lovers)
    {
        // With three names the first is shown and the other two travel along in "others", from
        // where EndPlot calls this again. An empty list shows nothing.
        if (lovers is [var first, .. var others])
            Show(JsonTree.Create("Id", first, "Flag", 1, "others", others));
    }

    public override void OnStart()
    {
        xSubObject("tap").SetListener(_ => ScreenClick());
        xButton("goOn").SetListener(_ => ScreenClick());
        xButton("leftBtn").SetListener(_ => Answer(0));
        xButton("rightBtn").SetListener(_ => Answer(1));
    }

    public override void OnShow(XEvent e)
    {
        (findId, m_weddingPage) = (e.ps.GetString("Id"), 0);
        (flyItemJst, flyResJst) = LoverController.SplitGains(e.ps);
        // The order matters. Whoever isn't of type 1 only asks questions, whatever the flag says,
        // and the flag goes before IsMarried, because a bride may already count as married when
        // her wedding is shown.
        type = NpcCfg.GetInt("type") != 1 ? PlotType.Event : e.ps.GetInt("Flag") == 1 ? PlotType.Wedding
            : Lovers.IsMarried(findId) ? PlotType.Married : PlotType.Unmarried;
        // The screen may be shown again without having been closed, so the voice and the place of
        // the figure are set back from the last story.
        Stage.Hush();
        Stage.Show(Lovers.FigureOf(findId));
        MoveAside(0);
        ShowPlace("street_view_" + NpcCfg.GetString("building"));
        ShowPart(type == PlotType.Event ? "NpcInfo" : "girlInfo");
        if (type == PlotType.Married)
            Tasks.SetGrowthTask(TASK_SUB_TYPE.GIRL_DANCE);
        if (type == PlotType.Event)
            ShowQuestion(e.ps.GetString("task_id"), e.ps.GetInt("task_limit"));
        else
            Tell();
    }

    /// <summary>Who is asked must answer, and a wedding is not missed.</summary>
    public override void OnEscape()
    {
        // For a talk or a wedding this is the same as a tap, so nothing is skipped.
        if (type != PlotType.Event)
            ScreenClick();
    }

    void ShowPlace(string picture) => Stage.xWidget<Sprite>("room").SetSpriteName(picture);

    void MoveAside(float x) =>
        Stage.Figure.gameObject.LocalPosition = Stage.Figure.gameObject.LocalPosition with { X = x };

    void ShowPart(string shown)
    {
        foreach (var part in (ReadOnlySpan<string>)["girlInfo", "NpcInfo", "weddingInfo"])
            xSubObject(part).SetActive(part == shown);
        // Hidden for each part. Only the wedding brings him back, after this call.
        xSubObject("lord").SetActive(false);
    }

    void Tell()
    {
        // There is no entry for Event, so this must only run for the other three types.
        var (talk, sound, gain, amount) = s_stories[type];
        (dialogList, dialogIndex) = (NpcCfg.GetSubJsonTreeList(talk), 0);
        // A message would cover her face.
        xLabel("gain").SetText(gain == "" ? "" : $"{Localization.Get(gain)} +{NpcCfg.GetInt(amount)}");
        Stage.Speak(NpcCfg.GetString(sound));
        PlayPlot();
    }

    /// <summary>The next line. Without one the story is over.</summary>
    void PlayPlot()
    {
        // The index moves on even when no line is found. An empty talk therefore ends at once, and
        // a later tap still finds the index past the end.
        if (dialogList.ElementAtOrDefault(dialogIndex++) is not { } line)
        {
            EndPlot();
            return;
        }
        // Any speaker other than "lover" is shown as the lord.
        xLabel("npcName").SetText(line.GetString("says") == "lover" ? Lovers.NameOf(findId) : Player.GetString("lord.name"));
        xLabel("desc").SetTextKey(line.GetString("key"));
        var box = xSubObject("infoSp");
        // Starts from invisible, so that the new line fades in. ScreenClick looks for this very
        // tween to tell whether the line is still appearing.
        box.GetComponent<Widget>()!.Alpha = 0;
        TweenAlpha.Begin(box, FadeSeconds, 1);
    }

    /// <summary>A tap shows the whole line first, and then the next.</summary>
    void ScreenClick()
    {
        // The fade only matters during the talk; on the later pages of a wedding a tap goes
        // straight on.
        if (m_weddingPage == 0 && xSubObject("infoSp").GetComponent<TweenAlpha>() is { IsPlaying: true } fade)
        {
            fade.Factor = 1;
            fade.Enabled = false;
        }
        else if (dialogIndex >= dialogList.Count)
            EndPlot();
        else
            PlayPlot();
    }

    /// <summary>Only a wedding goes on after the last word.</summary>
    void EndPlot()
    {
        // The page is counted up in the first test, and the second sees the new value. The end of
        // the talk makes it 1 and shows the temple, the next tap makes it 2 and shows the room,
        // and the one after makes it 3 and falls through to the end.
        if (type == PlotType.Wedding && m_weddingPage++ == 0)
            Marry();
        else if (type == PlotType.Wedding && m_weddingPage == 2)
            Welcome();
        else
        {
            // Told only after the last page, and before the next bride takes over findId.
            if (type == PlotType.Wedding)
                LoverController.TellWedding(findId);
            // The screen stays open between two weddings, so whoever waits for its closing hears
            // of it only after the last.
            if (viewData!.GetStringList("others") is { Count: > 0 } others)
            {
                Marry(others);
                return;
            }
            CloseUI();
            if (flyItemJst.Count + flyResJst.Count > 0)
                UITaskReward.ShowGetRewardsFlowToTopLeft(flyItemJst, flyResJst);
        }
    }

    /// <summary>The two of them before the temple.</summary>
    void Marry()
    {
        // This goes first, because ShowPart hides the lord, who is shown again just below.
        ShowPart("weddingInfo");
        ShowPlace("street_wedding");
        xSubObject("lord").SetActive(true);
        xWidget<XModelPreviewer>("lord").PreviewModel(MainActorController.lordResPath, 1);
        MoveAside(Aside);
        xLabel("girlName").SetTextKey("street_wedding");
        xLabel("weddingLab").SetText(Localization.Get("visit_9", Player.GetString("lord.name"), Lovers.NameOf(findId)));
    }

    void Welcome()
    {
        // Takes back what Marry has set up, but leaves the wedding part open, since its two labels
        // are used again here.
        MoveAside(0);
        xSubObject("lord").SetActive(false);
        ShowPlace("lover_room");
        Stage.Figure.PlayAnimation("Dance");
        xLabel("girlName").SetText(Lovers.NameOf(findId));
        xLabel("weddingLab").SetTextKey(NpcCfg.GetStringList("marry_talk").FirstOrDefault() ?? "");
        Stage.Speak(NpcCfg.GetString("marry_sound"));
    }

    void ShowQuestion(string question, int limit)
    {
        eventList = LoverController.GetEvent(question, limit);
        xLabel("name").SetText(Lovers.NameOf(findId));
        xLabel("question").SetTextKey(question);
        // The numbers are the places in eventList that Answer looks up again. A button without a
        // choice is hidden, so one choice leaves only the left one.
        foreach (var (i, button) in (ReadOnlySpan<(int, string)>)[(0, "leftBtn"), (1, "rightBtn")])
        {
            var choice = eventList.ElementAtOrDefault(i);
            xSubObject(button).SetActive(choice is not null);
            if (choice is null)
                continue;
            // A button has room for a single gain. Without a reward it shows the experience of the
            // lord, under the item "EXP_L".
            var (item, count) = choice.GetSubJsonTree("reward") is { Count: > 0 } reward ? LoverController.LastOf(reward)
                : ("EXP_L", choice.GetInt("lord_exp"));
            xLabel(button + "/label").SetTextKey(choice.GetString("choice"));
            xWidget<Sprite>(button + "/reward/rewardIcon").SetSpriteName(ZemItemController.GetItemIcon(item));
            xLabel(button + "/reward/rewardNum").SetText("+" + XUtil.ToFormatString(count, 1));
            xSubObject(button + "/reward").LayRow();
        }
    }

    void Answer(int number)
    {
        // The choice is sent and the screen closes without waiting for the reply. That closing
        // also lets the street ask its next question.
        if (eventList.ElementAtOrDefault(number) is { } choice)
            LoverController.RequestEventTaskReward(choice.GetString("task"), choice.GetString("id_num"));
        CloseUI();
    }
}
