/*
 * Plays an evening as a timed sequence: each call in the list gets its curtain, greeting and
 * gains, and then the conceived children are shown. OnShow copies the view data into fields and
 * starts Excute, which runs InitInfo, Greet and ShowChild in turn. InitInfo sets id, which Greet
 * reads and OnClose uses to choose the page to reopen, so it has to run before Greet. Until Excute
 * has ended, canClose holds back the tap and the escape key; with more than one call, the skip
 * button can end it sooner.
 */
using System.Collections;

namespace Crownmere;

/// <summary>An evening with the lovers who were called: a curtain, a few words, and the hearts that they give.</summary>
public sealed class UILoverCallRoom : XUI
{
    /// <summary>
    /// All in seconds. With the curtain a call takes three beats, 3 s; without it 0 + 0.1 + 1 = 1.1
    /// s.
    /// </summary>
    const float Beat = 1, NewsPause = 3, QuickNewsPause = 0.5f, QuickFlower = 0.1f, ChildSeconds = 1.5f;

    List<JsonTree> list = [];
    string id = "";
    bool canClose, addD2, isSkip = true;

    LoverStage Stage => xWidget<LoverStage>("stage");

    /// <param name="jst">Who was called ("Id"), how often ("Num"), and the quality of a child that was conceived ("Qual").</param>
    /// <param name="addD2">One was chosen: she has come closer, and her page opens again afterwards.</param>
    /// <param name="isSkip">Without curtain.</param>
    /// <param name="gifts">What they have given him to take along, as changes of the bag.</param>
    public static void Show(List<JsonTree> jst, bool addD2, bool isSkip, List<JsonTree>? gifts = null) =>
        UIMgr.instance.ShowUI("LoverCallRoomUI", JsonTree.Create("list", jst, "addD2", addD2, "isSkip", isSkip, "gifts", gifts));

    public override void OnStart()
    {
        xSubObject("tap").SetListener(_ =>
        {
            if (canClose)
                CloseUI();
        });
        // Does not ask canClose, so it works in the middle of the sequence. The messages then
        // cover the whole list, also calls already seen; list is a field that closing leaves
        // filled.
        xButton("skipBtn").SetListener(_ =>
        {
            CloseUI();
            foreach (var call in list)
            {
                var name = Lovers.NameOf(call.GetString("Id"));
                UIMgr.instance.ShowMessage($"{name} {Localization.Get("item_name_HEART")} +{Lovers.HeartsOf(call)}");
                if (call.GetInt("Qual") > 0)
                    UIMgr.instance.ShowMessage("child_born");
            }
        });
    }

    public override void OnShow(XEvent e)
    {
        GlobalManager.StopBackGroundMusic();
        list = e.ps.GetSubJsonTreeList("list");
        addD2 = e.ps.GetBool("addD2");
        isSkip = e.ps.GetBool("isSkip");
        xSubObject("newChild").SetActive(false);
        xSubObject("skipBtn").SetActive(list.Count > 1);
        // A sequence left from an earlier show would otherwise run beside the new one and write to
        // the same widgets.
        StopAllRoutines();
        StartRoutine(Excute());
    }

    public override void OnClose(XEvent e)
    {
        StopAllRoutines();
        if (GlobalManager.m_isQuiting || GlobalManager.main_actor is null)
            return;
        GlobalManager.PlayBackGroundMusic("sound/bgm/HG1");
        // id is the last one that InitInfo set, and stays empty as long as no call was played, as
        // with an empty list.
        if (IsLeft && addD2 && id != "")
            UILoverDetails.Show(id);
        UITaskReward.ShowGetRewardsFlowToTopLeft(viewData?.GetSubJsonTreeList("gifts"));
    }

    public override void OnEscape()
    {
        if (canClose)
            CloseUI();
    }

    /// <summary>One after the other comes, and then the children that they bring.</summary>
    IEnumerator Excute() // sic
    {
        canClose = false;
        foreach (var call in list)
        {
            InitInfo(call.GetString("Id"));
            yield return new WaitSeconds(isSkip ? 0 : Beat);
            UIMgr.instance.PlaySound("sound/sound_JC", OtherManager.Voice_ZhuangYuan);
            yield return new WaitSeconds(isSkip ? QuickFlower : Beat);
            Greet(call);
            yield return new WaitSeconds(Beat);
        }
        // Quality 0 stands for no child: the qualities 0, 3, 0, 5 leave 3 and 5, in the order of
        // the calls.
        var children = list.Select(static call => call.GetInt("Qual")).Where(static quality => quality > 0).ToList();
        // The last greeting has already waited one beat, so 2 s more make up the 3 s of NewsPause.
        // Without curtain 0.5 s follow that beat.
        if (children.Count > 0)
            yield return new WaitSeconds(isSkip ? QuickNewsPause : NewsPause - Beat);
        foreach (var quality in children)
        {
            ShowChild(quality);
            yield return new WaitSeconds(ChildSeconds);
        }
        if (children.Count > 0)
            GuideManager.Tell("NewChild", $"{Lovers.GetChilds().Count}");
        canClose = true;
        xSubObject("hint").SetActive(true);
    }

    /// <summary>She is there, behind the curtain.</summary>
    void InitInfo(string who)
    {
        id = who;
        // Takes away what the one before has left on the screen; Greet brings the first two back,
        // and the end of Excute the hint.
        foreach (var part in (ReadOnlySpan<string>)["flower", "nameSp", "hint"])
            xSubObject(part).SetActive(false);
        Stage.Hush();
        Stage.Show(Lovers.FigureOf(id));
        // Two beats are the time that Excute waits between this call and Greet.
        xWidget<LoverCurtain>("lianzi").Part(isSkip ? 0 : Beat * 2);
    }

    void Greet(JsonTree call)
    {
        xSubObject("flower").SetActive(true);
        // A message would cover her face.
        var closer = Lovers.GetGirlInfo(id)?.GetInt("D2_offset") ?? 0;
        xSubObject("closer").SetActive(addD2 && closer > 0);
        xLabel("closer/value").SetText($"{Localization.Get("lover_12")} +{closer}");
        xLabel("hearts/value").SetText($"{Localization.Get("lover_25")} +{Lovers.HeartsOf(call)}");
        xSubObject("nameSp").SetActive(true);
        // Comes after the texts are set and "closer" is shown or hidden, so that the row is laid
        // with its final contents.
        xSubObject("gains").LayRow(gap: 20);
        xLabel("nameLabel").SetText(Lovers.NameOf(id));
        Stage.Say(Lovers.KeyFor(id, LoverController.GetRow(id).GetString("close_sound")));
    }

    void ShowChild(int qual)
    {
        xSubObject("newChild").SetActive(true);
        UIMgr.instance.PlaySound("sound/en/sound_Cry", OtherManager.Voice_ZhuangYuan);
        xLabel("childDesc").SetText($"{Localization.Get("child_10")}: {Localization.Get($"baby_{qual}")}");
        var picture = xSubObject("figureSp");
        // Set back for each child, or the second one would start at the full size that the first
        // tween ended with.
        picture.LocalScale = new(0.5f, 0.5f, 1);
        TweenScale.Begin(picture, 0.4f, Vector3.One);
    }
}
