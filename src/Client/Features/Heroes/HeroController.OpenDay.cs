namespace Crownmere;

/// <remarks>Heroes who come to a kingdom only after some days.</remarks>
public sealed partial class HeroController
{
    const int RareGroup = 3;

    /// <param name="use_publish">Counts one who comes within the days for which heroes are announced.</param>
    public bool CheckHeroUnLockByOpenDay(string heroId, bool use_publish)
    {
        var row = ConfigManager.GetConfig("hero", heroId) ?? JsonTree.Empty;
        var own = row.GetInt("hero_g") >= RareGroup ? Player.GetInt("hero_openday") : 0;
        var age = own >= 1 ? own : TimeMgr.instance.GetPassedServerDays2(GlobalManager.LordServer?.GetInt("start_time") ?? 0, Now);
        return row.GetInt("open_day") <= age + (use_publish ? ConfigManager.rules.GetInt("publish") : 0);
    }
}
