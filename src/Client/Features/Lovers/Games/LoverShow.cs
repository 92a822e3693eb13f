namespace Crownmere;

/// <summary>
/// A dancer shows herself: she dances, hears what the player thinks of it, and changes her dress behind a curtain when he swipes
/// upwards, until he has seen all dresses.
/// </summary>
public abstract class LoverShow : XUI
{
    const string Dancer = LoverController.FirstLover;
    const float Swipe = 200, ChangeSeconds = 2, FlowerSeconds = 1.5f;

    /// <summary>The first of the lines that she answers praise with.</summary>
    const int FirstLine = 4;

    static readonly string[] modelName = [$"model_{Dancer}", $"model_{Dancer}_2", $"model_{Dancer}_3"];

    /// <summary>Dances that are over, and so the number of the dress that comes next.</summary>
    int index;

    float moveY;

    /// <summary>How many dresses she shows.</summary>
    public int DanceTest { get; private set; }

    protected LoverStage Stage => xWidget<LoverStage>("stage");

    XModelPreviewer model => Stage.Figure;

    public override void OnStart()
    {
        xButton("danceBtn").SetListener(_ =>
        {
            OnDance();
            Offer();
            Dance();
        });
        xButton("goodBtn").SetListener(_ => ClickLikes(true));
        xButton("noBtn").SetListener(_ => ClickLikes(false));
    }

    public override void OnShow(XEvent e)
    {
        DanceTest = Math.Min(Player.GetInt("a_b_m"), modelName.Length);
        index = 0;
        foreach (var part in (ReadOnlySpan<string>)["flower", "arrow"])
            xSubObject(part).SetActive(false);
        xLabel("title").SetTextKey("girl_name_" + Dancer);
        xLabel("talkLab").SetTextKey("danceShow_tips2");
        xWidget<LoverCurtain>("lianzi").Part(0);
        Stage.Hush();
        Stage.Show(modelName[0]);
        model.shield_click = true;
        Offer("danceBtn");
        UIGuideDlg.Hush();
        GlobalManager.PlayBackGroundMusic("sound/bgm/HG1");
    }

    public override void OnClose(XEvent e)
    {
        StopWatching();
        model.animFinishCb = null;
        // What was to come ends with the show.
        index = modelName.Length;
        if (!GlobalManager.m_isQuiting)
            UIMain.PlayMusic();
    }

    /// <summary>She begins to dance, for the first time or in another dress.</summary>
    protected abstract void OnDance();

    /// <summary>There is nothing more to see.</summary>
    protected abstract void OnEnd();

    void Offer(params ReadOnlySpan<string> buttons)
    {
        foreach (var button in (ReadOnlySpan<string>)["danceBtn", "goodBtn", "noBtn"])
            xSubObject(button).SetActive(buttons.Contains(button));
        xSubObject("answers").LayRow(gap: 16);
    }

    void Dance()
    {
        model.animFinishCb = DanceOver;
        model.PlayAnimation("Dance");
    }

    void DanceOver()
    {
        model.animFinishCb = null;
        Offer("goodBtn", "noBtn");
        xSubObject("flower").SetActive(false);
        if (++index >= DanceTest)
            xLabel("talkLab").SetTextKey("danceShow_tips1");
    }

    void ClickLikes(bool bol)
    {
        Offer();
        if (bol)
            Stage.Say($"sound_M1_{index + FirstLine}");
        model.animFinishCb = CheckLike;
        model.PlayAnimation(bol ? "Happy" : "Sad");
    }

    void CheckLike()
    {
        model.animFinishCb = null;
        Stage.Hush();
        if (index >= DanceTest)
        {
            OnEnd();
            return;
        }
        xSubObject("arrow").SetActive(true);
        xLabel("talkLab").SetTextKey("dance_swipe");
        moveY = 0;
        Touches.Dragged += OnDrag;
        Touches.Pressed += OnPress;
    }

    void OnDrag(GameObject go, Vector2 delta) => moveY += delta.Y;

    /// <summary>Only a long swipe counts, wherever it begins.</summary>
    void OnPress(GameObject go, bool pressed)
    {
        var isSwipe = !pressed && moveY >= Swipe;
        moveY = 0;
        if (isSwipe)
            NextModel();
    }

    void NextModel()
    {
        StopWatching();
        xSubObject("arrow").SetActive(false);
        xLabel("talkLab").SetTextKey("danceShow_tips2");
        UIMgr.instance.PlaySound("sound/changecloth", OtherManager.Voice_ZhuangYuan);
        xWidget<LoverCurtain>("lianzi").Part(ChangeSeconds);
        var next = index;
        Stage.Show(modelName[next]);
        model.shield_click = true;
        CallLater(FlowerSeconds, () => xSubObject("flower").SetActive(next == index));
        CallLater(ChangeSeconds, () =>
        {
            if (next != index)
                return;
            OnDance();
            Dance();
        });
    }

    void StopWatching()
    {
        Touches.Dragged -= OnDrag;
        Touches.Pressed -= OnPress;
    }
}
