namespace Crownmere;

/// <remarks>The red dots that tell which heroes can grow now, and who would come if he were called.</remarks>
public sealed partial class HeroController
{
    const float FirstCheck = 1;

    /// <summary>Works out all dots anew.</summary>
    public void CheckHeroRed()
    {
        if (Guide.Alive() is not { } dots)
            return;
        var gear = SpareGear();
        foreach (var (id, hero) in ownHero.Rows)
        {
            dots.SetHandleState($"hero.{id}.up_lv", HeroCanUpLV(hero, false));
            CheckHeroCanEquipRed(hero, gear);
            CheckHeroSkinCanUpgradeRed(hero);
            CheckHeroCanUpAwake(hero);
            var canBreach = HeroCanUpQuality(hero, true);
            var canRise = HeroCanUpStar(hero, out var own, out var need);
            dots.SetHandleState($"hero.{id}.brech", canBreach);
            dots.SetHandleState($"hero.{id}.up_star", !canBreach && canRise);
            // Items that would do for the soul stones that are still missing.
            var spare = GetHeroSStrong(id) is { } item ? Bag.GetItemCount(item) : 0;
            dots.SetHandleState($"hero.{id}.exChang", !canBreach && !canRise && need > 0 && spare > 0 && spare >= need - own);
        }
        foreach (var hero in GetNoActivateHeros(static _ => true))
            dots.SetHandleState($"hero.{hero.GetString("id")}.activate", CanSummon(hero));
        AwaitNewcomer();
    }

    public void CheckHeroCanUpAwake(JsonTree hero) =>
        Guide.SetHandleState($"hero.{hero.GetString("id")}.up_awake", CheckHeroAwakeUp(hero.GetString("id"), false, false));

    /// <summary>The heroes whom the player lacks, each as his "id" with his row behind it.</summary>
    public List<JsonTree> GetNoActivateHeros(Predicate<JsonTree> pred)
    {
        List<JsonTree> heroes = [];
        foreach (var (id, row) in ConfigManager.GetTable("hero").Rows)
            if (row.GetString("type") == "hero" && !IsOwnHero(id) && pred(row))
                heroes.Add(new() { ["id"] = id, prototype = row });
        return heroes;
    }

    /// <summary>Whether a hero has come to the kingdom, and the player has the soul stones that call him.</summary>
    public bool CanSummon(JsonTree hero) => CheckHeroUnLockByOpenDay(hero.GetString("id"), false)
        && Bag.GetItemCount(hero.GetString("soulstone")) >= Soulstones.ToCall(Tables, hero);

    /// <summary>Levels cost experience and coins, stars cost items, and every change of a hero opens or closes ways.</summary>
    void WatchForRedDots()
    {
        foreach (var path in (ReadOnlySpan<string>)[Roster, "bagView", "user_info.score"])
            Player.SetPropertyChangeEventListener(path, this, OnMeansChanged);
        CallLater(FirstCheck, CheckHeroRed);
    }

    void OnMeansChanged(XEvent e) => NextFrameOnce(nameof(CheckHeroRed), _ => CheckHeroRed());
}
