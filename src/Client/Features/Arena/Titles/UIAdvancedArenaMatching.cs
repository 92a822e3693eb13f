/*
 * Lists the rivals, counts down to the next refresh, sells attempts and leads into an attack.
 * UpdateUI draws everything from one view of the server and keeps it in m_data, which the buttons
 * consult later. An attack loads the player's defence formation, then the rival's, and only then
 * opens the team choice. Buying attempts and the turn of the day ask for the view again without
 * asking for other rivals.
 */
namespace Crownmere;

/// <summary>The lords whom the player may attack in the advanced arena.</summary>
public sealed class UIAdvancedArenaMatching : XUI
{
    /// <summary>The server needs a moment for the new day.</summary>
    const int AfterMidnight = 5;

    JsonTree m_data = JsonTree.Empty;

    public UIAdvancedArenaMatching() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() =>
        AdvancedArenaController.MatchingView(false, static view => UIMgr.instance.ShowUI("AdvancedArenaMatchingUI", view));

    public override void OnStart()
    {
        xButton("BtnRefresh").SetListener(_ =>
        {
            // refresh_time is a moment, not a span: at 940 with a refresh_time of 1000 the player
            // must still wait 60.
            if (Now < m_data.GetInt("refresh_time"))
                UIMgr.instance.ShowMessage("plzWait");
            else
                ReqUpdate(true);
        });
        xButton("btn_challengetimes").SetListener(_ => BuyTimes());
    }

    public override void OnShow(XEvent e) => UpdateUI(e.ps);

    /// <param name="isrefresh">Asks for other rivals.</param>
    void ReqUpdate(bool isrefresh) => AdvancedArenaController.MatchingView(isrefresh, WhileOpen(UpdateUI));

    void UpdateUI(JsonTree view)
    {
        m_data = view;
        var rest = view.GetInt("refresh_time") - Now;
        xWidget<Widget>("BtnRefresh").SetGrey(rest > 0);
        xSubObject("refreshCountdown").SetActive(rest > 0);
        // At the end the same view is drawn again; its moment has then passed, so the button loses
        // its grey and the countdown hides without a request.
        if (rest > 0)
            xWidget<XCountdown>("refreshCountdown").StartCountdown(rest, XCountdown.MODE.H_M_S, () => UpdateUI(m_data));
        xLabel("fight_times").SetText(view.GetString("attack_num"));
        xLabel("ResetTips").SetText(Localization.Get("getHervor", ConfigManager.rules.GetInt("h_challenge_free")));
        // If the next day starts in 100, this runs for 105 and then asks for the new view.
        xWidget<XCountdown>("ResetCountdown").StartCountdown(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + AfterMidnight,
            () => ReqUpdate(false));
        xWidget<XList>("OpList").Fill(view.GetSubJsonTreeList("rival_data"), (row, rival) =>
        {
            RankEntry.ShowFace(row, rival);
            row.GetWidget<XPlayerName>("XPlayerName").SetName(RankEntry.NameOf(rival));
            row.GetWidget<Label>("label_power").SetText(XUtil.ToFormatString(rival.GetInt64("sword"), 1));
            row.GetWidget<Label>("label_lv").SetText(BuildingStars.Level(rival.GetInt("lv")));
            row.GetWidget<Label>("YingBiValue").SetText($"X{rival.GetInt("high_got")}");
            row.GetElement("BtnBattle").SetListener(_ => Attack(rival));
        });
    }

    void Attack(JsonTree rival)
    {
        // The end of the season is checked before the attempts, and both before any request.
        if (AdvancedArenaController.isStartGetReward)
            UIMgr.instance.ShowMessage("msg_event_end");
        else if (m_data.GetInt("attack_num") <= 0)
            UIMgr.instance.ShowMessage("msg_code_812");
        else
            AdvancedArenaController.ViewFormation(WhileOpen(own => AdvancedArenaController.ViewEnemyFormation(rival.GetString("uidk"),
                WhileOpen(foe => ChooseTeams(rival, own, foe)))), ArenaRules.Defence);
    }

    static void ChooseTeams(JsonTree rival, JsonTree own, JsonTree foe)
    {
        // Each key of the order is a team number: team 2 takes its heroes from that key and its
        // power from high_hsword.2. A place without a hero becomes an empty tree, so the
        // conversion to HeroInfo gets no null.
        var enemies = foe.GetTree("hformation.order");
        var teams = enemies.GetKeys().ConvertAll(number => new TeamInfo(
            enemies.GetSubJsonTreeList(number).ConvertAll(static place => place.GetSubJsonTree("hero") ?? [])
                .ConvertAll(static hero => new HeroInfo(XHeads.WithRow(hero, hero.GetString("id")), hero.GetInt("hero_pos"))),
            foe.GetInt("high_hsword." + number)));
        UISelectTeam.ShowUI(new(UISelectTeam.FormatTeamDataFromServerFormat(own).ConvertAll(static team => new TeamInfo(team, 0)), teams,
            ArenaRules.Teams, UISelectTeam.TEAM_HERO_COUNT_MAX,
            () => HighArena.GetAttackInfo(rival.GetString("uidk"), UISelectTeam.GetTeam()), rival, showPropAgainst: true)
        {
            buttonText = "word_StartBattle",
        });
    }

    void BuyTimes()
    {
        var bought = m_data.GetInt("buy_num");
        // The limit includes the free attempts: with a limit of 15, 5 free and 4 bought, 6 are
        // left to buy.
        var left = ConfigManager.rules.GetInt("h_challenge_num") - bought - ConfigManager.rules.GetInt("h_challenge_free");
        if (left > 0 && m_data.GetInt("can_buy") != 0)
            UIConfirmUseDiamond.Show("word_prompt", "choosePay", bought, left, choice => AdvancedArenaController.BuyTimes(
                choice.GetInt("num"), WhileOpen(_ => ReqUpdate(false)), 1), UIConfirmUseDiamond.enBuyType.AdvancedArena);
        else
            UIMgr.instance.ShowMessage("arena_purchaseTimes");
    }
}
