/*
 * Fills the parts of the tavern window that belong to the mythic call. UpdateLottery runs the
 * three UpdateMythic methods on every tab, so each first hides its part when another tab is open.
 * They read the state through Call, and replies from the server change m_data before anything is
 * redrawn. UpdateBoxInfo runs only on a tap on the chest.
 */
namespace Crownmere;

/// <remarks>What only the mythic tab has: how long the stars call, whom they bring, and the boxes for many draws.</remarks>
public sealed partial class UIPubLottery
{
    /// <summary>The call and the hero that the boxes were filled for.</summary>
    string last_cfg_index = "-1", last_user_hero = "";

    /// <summary>
    /// Made anew at each reading, because a view keeps the call that it found when it was created.
    /// </summary>
    MythicCallView Call => new(m_data);

    bool IsMythic => Here.Type == LOTTERYTYPE.MYTHIC;

    XBoxProgressBar Boxes => xWidget<XBoxProgressBar>("boxes");

    void UpdateMythicHeroTime()
    {
        xSubObject("ActivityTimeInfo").SetActive(IsMythic);
        xLabel("LblRecruitNum").SetText(IsMythic ? Localization.Get("every_soldier_limit_cs1", Call.DrawsLeftToday) : "");
        if (!IsMythic)
            return;
        var (isComing, isOver) = (Now < Call.Start, Now >= Call.End);
        xSubObject("LblFinish").SetActive(isOver);
        xSubObject("NotFinishGo").SetActive(!isOver);
        if (isOver)
            return;
        xLabel("ActivityDes").SetText(Localization.Get(isComing ? "word_StartSoon" : "leftTimeEvent"));
        // Calls this method again at zero: a countdown to the start is followed by one to the end,
        // and then by the finish label.
        xWidget<XCountdown>("ActivityTime").StartCountdown((isComing ? Call.Start : Call.End) - Now, UpdateMythicHeroTime);
    }

    /// <summary>The hero whom the stars bring most often; a tap lets the player choose another.</summary>
    void UpdateMythicHeroHeadIcon()
    {
        var (head, stone) = (xSubObject("heroHead"), IsMythic ? Call.GetHeroStoneId() : null);
        head.SetActive(stone is not null);
        if (stone is null)
            return;
        head.GetWidget<XTextureWithMask>("icon").SetTextureBySpriteName(HeroController.GetHeroCfgByStoneId(stone)?.GetString("icon"));
        head.SetListener(_ => UIPubLotterySelectHero.Show(m_data, view =>
        {
            m_data = view;
            UpdateMythicHeroHeadIcon();
            ShowGuest();
        }));
        var (rest, clock) = (Call.ChoiceEnd - Now, head.GetElement("countdown"));
        clock.SetActive(rest > 0);
        if (rest > 0)
            head.GetWidget<XCountdown>("selectHeroTime").StartCountdown(rest, () => clock.SetActive(false));
    }

    void UpdateMythicBoxBtn()
    {
        var button = xSubObject("MythicBoxBtn");
        button.SetActive(IsMythic);
        if (!IsMythic)
            return;
        // The limit is the first target above the draws. With targets 10, 30 and 60, 35 draws and
        // only box 10 opened, this shows 35/60 and canOpen is true because of box 30.
        button.GetWidget<Label>("num").SetText($"{Call.Draws}/{Call.GetBoxLimit(out var canOpen)}");
        button.GetElement("light").SetActive(canOpen);
        var chest = button.GetElement("icon");
        // Sets the chest upright, in case its swinging stops halfway.
        chest.LocalAngles = Vector3.Zero;
        chest.GetComponent<TweenRotation>()!.Enabled = canOpen;
        button.SetListener(_ => UpdateBoxInfo());
    }

    void UpdateBoxInfo()
    {
        xSubObject("BoxInfo").SetActive(true);
        // What the boxes hold depends on call and chosen hero, so they are rebuilt only when
        // either changes; "-1" forces the first filling.
        if ((last_cfg_index, last_user_hero) != (Call.Index, Call.UserHero))
        {
            (last_cfg_index, last_user_hero) = (Call.Index, Call.UserHero);
            Boxes.NeedInit = true;
            Boxes.InitBox(Call.Boxes);
        }
        Boxes.SetProgress(Call.Draws, Call.Opened, id => Tavern.GetMythicCallBox(id, reply =>
        {
            // Replaces the call alone; the rest of the tavern's state, such as "free_one", stays.
            m_data["mythic_call"] = reply["mythic_call"];
            Boxes.UpdateProgress(Call.Draws, Call.Opened);
            UpdateMythicBoxBtn();
        }));
    }
}
