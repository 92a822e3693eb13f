namespace Crownmere;

/// <summary>The gifts for a week, two weeks and a month of coming, one at a time. The layout is the part "login_gifts".</summary>
public sealed class LoginGifts : XUIBehaviour
{
    public const int Milestones = 3;

    const int LastMilestone = 30;

    Action m_close = static () => { };

    /// <summary>The first gift of which something is true.</summary>
    public static int First(Predicate<int> isWanted, int otherwise) =>
        Enumerable.Range(1, Milestones).FirstOrDefault(id => isWanted(StateOf(id)), otherwise);

    /// <param name="open">The gift to begin with, 1 for the first.</param>
    /// <param name="close">Closes the screen, when a gift was taken or the player goes on.</param>
    public void Show(int open, Action close)
    {
        m_close = close;
        var days = Player.GetInt("login_days");
        xWidget<Slider>("faithfulDays").Value = days / (float)LastMilestone;
        xLabel("login_desc").SetText($"{Localization.Get("TOTALLOGIN_tips2")}: {days}");
        foreach (var id in Enumerable.Range(1, Milestones))
        {
            var day = DayOf(id);
            xButton($"login_{day}").SetText(Localization.Get("faithful_day", day));
            xButton($"login_{day}").SetListener(_ => UpdateDown(id, days));
        }
        UpdateDown(open, days);
    }

    /// <summary>All that is in the parts of a gift.</summary>
    internal static JsonTree GiftsOf(JsonTree row)
    {
        var all = new JsonTree();
        foreach (var part in row.GetSubJsonTree("reward")?.Values.OfType<JsonTree>() ?? [])
            all.AddNumberic(part);
        return all;
    }

    /// <summary>Presents the hero whose stones are among the gifts, or else one who welcomes the lord.</summary>
    internal static void ShowHero(XModelPreviewer stage, JsonTree rewards)
    {
        const string Host = "H3";
        var hero = rewards.GetKeys().Select(HeroController.GetHeroCfgByStoneId).FirstOrDefault(static hero => hero is { Count: > 0 })
            ?? ConfigManager.GetRow("hero", Host);
        stage.PreviewModel(hero.GetString("res_path"), hero.GetFloat("scale", 1));
    }

    static int DayOf(int milestone) => ConfigManager.GetRow("payment_login", $"{milestone}").GetInt("condition_day");

    static int StateOf(int milestone) => Player.GetInt($"login_days_fn.{milestone}");

    void UpdateDown(int index, int days)
    {
        foreach (var id in Enumerable.Range(1, Milestones))
            xButton($"login_{DayOf(id)}").SetButtonSpriteName(id == index ? "button_sky" : "button_menu");
        var (row, state) = (ConfigManager.GetRow("payment_login", $"{index}"), StateOf(index));
        var (day, vip) = (row.GetInt("condition_day"), row.GetInt("condition_vip"));
        var rewards = GiftsOf(row);
        xLabel("vip_tip").SetText(Localization.Get("YD_tips9", vip));
        xLabel("Down/text").SetTextKey($"faithful_{index}");
        XListEx.UpdateReward(xWidget<XList>("Down/list"), rewards);
        ShowHero(xWidget<XModelPreviewer>("faithful"), rewards);

        var button = xButton("Down/btn");
        button.IsEnabled = state != RewardState.Taken;
        button.SetTextKey(state == RewardState.Taken ? "word_aReceive" : "word_receive");
        if (state == RewardState.Ready || days >= day || Lord.vip_level >= vip)
            button.SetListener(_ =>
            {
                UIMgr.instance.PlaySound("sound/click_finish");
                Bag.GetLoginInsReward(index, m_close);
            });
        else
            button.SetListener(_ => UIMgr.instance.ShowMessageBox(Localization.Get("YD_tips6", day - days, vip),
                MessageBoxMode.CUSTOM_CLOSE, [Localization.Get("word_upgradeImm")], _ =>
                {
                    m_close();
                    UIVIP.Show();
                }));
    }
}
