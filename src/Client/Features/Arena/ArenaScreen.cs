namespace Crownmere;

/// <summary>What the screens of the arena have in common: its view, other opponents, and more attacks for diamonds.</summary>
public abstract class ArenaScreen : XUI
{
    const string Feature = "CROSS_ARENA";

    /// <summary>How the arena stands, as the server has told it.</summary>
    protected JsonTree m_data = new();

    protected int m_anera_type = ArenaRules.Arena;

    protected ArenaScreen()
    {
        m_modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_isNeedGoBack = true;
    }

    protected JsonTree Own => m_data.GetTree("my_info");

    /// <summary>The place for which he was paid last.</summary>
    protected string PaidPlace =>
        m_data.GetString("last_rank") is { Length: > 0 } last ? last : Localization.Get("word_notHaveing");

    protected List<JsonTree> Opponents => m_data.GetSubJsonTreeList("pk_list");

    /// <summary>At midnight places are paid, and attempts begin anew.</summary>
    public override void OnStart() => RefreshOn(NewDay);

    /// <summary>Whether the player may enter; if not, he is told what he lacks.</summary>
    protected static bool IsOpen()
    {
        if (Features.CheckFeatureIsUnlock(Feature))
            return true;
        UIMgr.instance.ShowMessage(Features.GetUnlockTip(Feature));
        return false;
    }

    protected abstract void UpdateUI();

    protected void ChangeOpponents()
    {
        if (m_data.GetInt("refresh_time") > 0)
            UIMgr.instance.ShowMessage("refresh_cooldown");
        else
            ArenaController.RefreshRank(WhileOpen(news =>
            {
                (m_data["pk_list"], m_data["refresh_time"]) = (news["pk_list"], news["refresh_time"]);
                UpdateUI();
            }), m_anera_type);
    }

    protected void BuyTimes()
    {
        var (bought, most) = (Own.GetInt("buy_num"), ConfigManager.GetTable("cross_arena_challenge").GetInt("buy_limit_num"));
        if (bought >= most)
            UIMgr.instance.ShowMessage("arena_purchaseTimes");
        else
            UIConfirmUseDiamond.Show("word_prompt", "arena_tips10", bought, most - bought,
                choice => ArenaController.BuyTimes(choice.GetInt("num"), WhileOpen(_ => Refresh()), m_anera_type));
    }
}
