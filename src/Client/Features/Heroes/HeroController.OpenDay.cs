namespace Crownmere;

/// <remarks>Heroes who come to a kingdom only after some days.</remarks>
public sealed partial class HeroController
{
    const int RareGroup = 3;

    /// <param name="use_publish">Counts one who comes within the days for which heroes are announced.</param>
    public bool CheckHeroUnLockByOpenDay(string heroId, bool use_publish)
    {
        var day = HeroRow(heroId).GetInt("open_day");
        return day < 1 || day - OpenDays(heroId) <= (use_publish ? ConfigManager.rules.GetInt("publish") : 0);
    }

    /// <summary>When a hero comes to the player's kingdom.</summary>
    public long GetHeroOpenTime(string heroId)
    {
        // The days that count for him may run ahead of the kingdom's own.
        var days = HeroRow(heroId).GetInt("open_day") + Servers.GetServerOpenDays(Lord.k) - OpenDays(heroId);
        return Servers.GetServerStartTime(Lord.k) + (long)days * Span.Day;
    }

    /// <summary>When the next hero comes to the kingdom, his page and the dots tell that he can be called.</summary>
    void AwaitNewcomer()
    {
        var next = ConfigManager.GetTable("hero").GetKeys().Where(id => !CheckHeroUnLockByOpenDay(id, false))
            .Select(GetHeroOpenTime).DefaultIfEmpty().Min();
        TimerMgr.instance.SetEndTimeTimer(this, "a hero comes to the kingdom", (int)next, () =>
        {
            CheckHeroRed();
            HeroPage.TellPages(nameof(HeroPage.UpdateUI));
        });
    }

    /// <summary>The age of the kingdom, or for rare heroes another one that the server may tell.</summary>
    int OpenDays(string heroId) => HeroRow(heroId).GetInt("hero_g") >= RareGroup && Player.GetInt("hero_openday") is > 0 and var days
        ? days : Servers.GetServerOpenDays(Lord.k);
}
