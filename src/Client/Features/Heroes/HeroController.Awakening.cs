namespace Crownmere;

/// <remarks>Who may awaken, and which items turn into soul stones.</remarks>
public sealed partial class HeroController
{
    const string Awakening = "HERO_AWK", Exchange = "HEROS";

    /// <summary>Whether something sleeps in a hero at all.</summary>
    public static bool CheckIsUnlockHeroAwake(string heroId) =>
        Features.CheckFeatureIsUnlock(Awakening) && HeroRow(heroId).GetString("ur_gift1") != "";

    public bool CheckHeroAwakeRed() => ownHero.GetKeys().Exists(id => CheckHeroAwakeUp(id, false, false));

    /// <summary>Whether a hero can awaken one level further now.</summary>
    /// <param name="heroId">The hero.</param>
    /// <param name="showTips">Tells the player what is in the way.</param>
    /// <param name="getWay">Shows him where to get what is missing.</param>
    public bool CheckHeroAwakeUp(string heroId, bool showTips, bool getWay)
    {
        if (WhyNotAwake(heroId, out var next) is not { } obstacle)
        {
            var (item, count) = (next.GetString("cost_item"), next.GetInt("cost_num"));
            if (Bag.GetItemCount(item) >= count)
                return true;
            if (getWay)
            {
                UIGetItem.Show("Item", item, null, count);
                return false;
            }
            obstacle = "msg_code_202";
        }
        if (showTips)
            UIMgr.instance.ShowMessage(obstacle);
        return false;
    }

    /// <summary>Whether items can be turned into soul stones yet; else what is needed for that.</summary>
    public static bool CheckHeroSFunctionIsUnlock(out string? tip)
    {
        var isOpen = CheckHeroSFunctionIsUnlock();
        tip = isOpen ? null : Features.GetUnlockTip(Exchange);
        return isOpen;
    }

    public static bool CheckHeroSFunctionIsUnlock() => Features.CheckFeatureIsUnlock(Exchange);

    /// <summary>The item that turns into a hero's soul stones.</summary>
    public static string? GetHeroSStrong(string hero_id)
    {
        if (hero_id == "" || !CheckHeroSFunctionIsUnlock())
            return null;
        var items = ConfigManager.GetTable("heros_exchang");
        return items.GetKeys().Find(item => items.GetInt($"{item}.{hero_id}S.exchang") == 1);
    }

    /// <summary>What keeps a hero from his next awakening, apart from its price.</summary>
    string? WhyNotAwake(string heroId, out JsonTree next)
    {
        next = JsonTree.Empty;
        if (GetHeroServerDataByID(heroId) is not { } hero)
            return "hero_notHave";
        if (!CheckIsUnlockHeroAwake(heroId))
            return "lookForwardTo";
        if (ConfigManager.GetConfig("hero_gift_ur_lv", HeroRow(heroId).GetString("ur_gift1"))
            ?.GetSubJsonTree($"{hero.GetInt("awake_lv") + 1}") is not { } row)
            return "word_maxLevel";
        next = row;
        var (quality, star) = (row.GetInt("grade"), row.GetInt("star"));
        return HeroGrowth.HasReached(hero, quality, star) ? null
            : Localization.Get("word_Exclusive_awakening11", QualityToName(quality, false), star);
    }
}
