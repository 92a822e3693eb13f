/*
 * Lists the heroes in the mythic call's pool and sends the player's pick to the server. Show hands
 * over the tavern's state and a callback; OnShow keeps both and starts at the hero chosen now.
 * UpdateList draws the cells, and the cell of m_selected also fills the panel with name, model and
 * button. Choose puts the server's answer into m_data, draws everything again and hands m_data to
 * the callback.
 */
namespace Crownmere;

/// <summary>Lets the player choose whom the stars bring most often.</summary>
public sealed class UIPubLotterySelectHero : XUI
{
    const string Mask = "texture/mask/hero_head_mask";
    const int Legend = 4;

    JsonTree m_data = JsonTree.Empty;
    UIEventCallback? m_changeHeroCb;

    /// <summary>The soul stone of the hero whom the player looks at.</summary>
    string m_selected = "";

    public UIPubLotterySelectHero() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Built anew on each read, so it goes by the current m_data, also after Choose has replaced
    /// the mythic call in it.
    /// </summary>
    MythicCallView Call => new(m_data);

    /// <param name="data">The tavern's state.</param>
    /// <param name="changeHeroCb">Gets it back with the new choice.</param>
    public static void Show(JsonTree data, UIEventCallback? changeHeroCb) =>
        UIMgr.instance.ShowUI("PubLotterySelectHeroUI", JsonTree.Create("data", data, "changeHeroCb", changeHeroCb));

    public override void OnStart() => xButton("selectBtn").SetListener(_ => Choose());

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetTree("data");
        m_changeHeroCb = e.ps.GetUIEventCallback("changeHeroCb");
        // Needs m_data to be set, and must precede UpdateList, which lights the cell of
        // m_selected.
        m_selected = GetNowHeroStoneId();
        UpdateList();
    }

    string GetNowHeroStoneId() => Call.GetHeroStoneId() ?? "";

    void UpdateList()
    {
        // Several prizes may carry the same stone, so Distinct leaves one cell for each. Stones
        // without a hero's row drop out, which is what lets the cells use hero.Row! below.
        var heroes = Call.Pool.Values.OfType<JsonTree>().Select(static prize => prize.GetString("item")).Distinct()
            .Select(static stone => (Stone: stone, Row: HeroController.GetHeroCfgByStoneId(stone)))
            .Where(static hero => hero.Row is not null);
        xWidget<XList>("list").Fill(heroes, (cell, hero) =>
        {
            var (stone, row) = (hero.Stone, hero.Row!);
            cell.Name = stone;
            cell.GetElement("heroType").SetActive(row.GetInt("grade") == Legend);
            cell.GetWidget<Sprite>("heroType").SetSpriteName(HeroController.GetHeroSoliderTypeIcon(row.GetInt("soldier_type")));
            var icon = cell.GetWidget<XTextureWithMask>("heroIcon");
            icon.SetTextureBySpriteName(row.GetString("icon"));
            icon.SetMaskTexture(Mask);
            // Gray marks the hero in force, the light marks the one looked at; on opening, both
            // fall on the same cell.
            icon.SetGray(stone == GetNowHeroStoneId());
            cell.GetElement("light").SetActive(stone == m_selected);
            cell.SetListener(_ =>
            {
                m_selected = stone;
                UpdateList();
            });
            if (stone == m_selected)
                UpdateHeroInfo(stone, row);
        });
    }

    void UpdateHeroInfo(string heroStoneId, JsonTree row)
    {
        var (name, id) = (Localization.Get(row.GetString("name")), row.GetString("id"));
        xLabel("HeroName").SetText(name);
        xLabel("hero_type").SetText(HeroController.GetHeroGradeName(row.GetInt("grade"), true));
        xLabel("selectTips").SetText(Localization.Get("chooseHeroRateUp", name));
        xWidget<Sprite>("hero_type_icon").SetSpriteName(HeroController.GetHeroSoliderTypeIcon(row.GetInt("soldier_type")));
        xWidget<XModelPreviewer>("heroMode").PreviewModel(row.GetString("res_path"), row.GetFloat("scale", 1), new Vector3(0, -30, 0));
        xButton("hero_detail").SetListener(_ => UIHero.Show(id, [id], true));
        UpdateSelectBtn(heroStoneId);
    }

    /// <summary>The chosen hero can't be chosen again, and for a while nobody else either.</summary>
    void UpdateSelectBtn(string heroStoneId)
    {
        // With ChoiceEnd at 1000 and Now at 940, rest is 60: another hero gets a disabled button
        // without text and a countdown from 60, while the hero in force gets a disabled button
        // with text and no countdown. At the end the check runs for m_selected as it is then,
        // since the player may have tapped another cell meanwhile.
        var (isNow, rest) = (heroStoneId == GetNowHeroStoneId(), Call.ChoiceEnd - Now);
        var mustWait = !isNow && rest > 0;
        var button = xButton("selectBtn");
        button.IsEnabled = !isNow && !mustWait;
        button.gameObject.GetWidget<Label>("Label").SetText(mustWait
            ? ""
            : Localization.Get(isNow ? "wold_blessing_hero_2" : "wold_blessing_hero_1"));
        xSubObject("countdown").SetActive(mustWait);
        if (mustWait)
            xWidget<XCountdown>("selectHeroTime").StartCountdown(rest, () => UpdateSelectBtn(m_selected));
    }

    void Choose()
    {
        if (m_selected == "" || m_selected == GetNowHeroStoneId())
            UIMgr.instance.ShowMessage("msg_choose_hero");
        else
            Tavern.SetMythicCallHero(m_selected, reply =>
            {
                // Must come before UpdateList, because the gray icon, the button and the countdown
                // all follow from this entry.
                m_data["mythic_call"] = reply["mythic_call"];
                UpdateList();
                m_changeHeroCb?.Invoke(m_data);
            });
    }
}
